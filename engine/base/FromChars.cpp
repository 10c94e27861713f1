#include "engine/base/FromChars.h"

#include <cerrno>
#include <clocale>
#include <cmath>
#include <cstdlib>
#include <string>
#include <string_view>

namespace Orvane {
namespace {

template <class Number, class Convert>
std::from_chars_result ReadFraction(const char* first, const char* last, Number& number, Convert convert) {
    static const locale_t plain = newlocale(LC_ALL_MASK, "C", nullptr);

    // The C library wants a terminated text, and would also take white space, a plus and hexadecimal digits.
    const std::string_view rest(first, last);
    const std::string text(rest.substr(0, rest.find_first_not_of("0123456789.+-eEaAfFiInNtTyY")));
    if (text.starts_with('+')) return {first, std::errc::invalid_argument};

    char* end = nullptr;
    errno = 0;
    const Number read = convert(text.c_str(), &end, plain);
    const char* next = first + (end - text.c_str());
    if (next == first) return {first, std::errc::invalid_argument};
    if (errno == ERANGE && (read == 0 || std::isinf(read))) return {next, std::errc::result_out_of_range};
    number = read;
    return {next, std::errc()};
}

}  // namespace

std::from_chars_result FromChars(const char* first, const char* last, float& number) {
    return ReadFraction(first, last, number, strtof_l);
}

std::from_chars_result FromChars(const char* first, const char* last, double& number) {
    return ReadFraction(first, last, number, strtod_l);
}

}  // namespace Orvane
