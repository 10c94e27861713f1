#include "engine/base/Version.h"

#include "engine/base/Format.h"
#include "engine/base/Text.h"

namespace Orvane {

std::optional<Version> Version::Parse(std::string_view text) {
    std::vector<int> numbers;
    for (const std::string& part : Split(text, '.')) {
        numbers.push_back(ParseInt(part).value_or(Missing));
        if (numbers.back() < 0) return std::nullopt;
    }
    if (numbers.size() < 2 || numbers.size() > 4) return std::nullopt;
    numbers.resize(4, Missing);
    return Version{numbers[0], numbers[1], numbers[2], numbers[3]};
}

std::string Version::ToString() const {
    const char* shape = Build == Missing ? "{0}.{1}" : Revision == Missing ? "{0}.{1}.{2}" : "{0}.{1}.{2}.{3}";
    return Format(shape, Major, Minor, Build, Revision);
}

}  // namespace Orvane
