#pragma once

// `std::from_chars` for all numbers: the standard library of phones has it for whole ones only.

#include <charconv>
#include <concepts>

namespace Orvane {

std::from_chars_result FromChars(const char* first, const char* last, float& number);
std::from_chars_result FromChars(const char* first, const char* last, double& number);

std::from_chars_result FromChars(const char* first, const char* last, std::integral auto& number) {
    return std::from_chars(first, last, number);
}

}  // namespace Orvane
