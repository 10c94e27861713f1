/*
 * Builds the messages of the errors, reads the message out of a caught failure, and ends the
 * process on a broken assertion.
 */
#include "engine/base/Errors.h"

#include <cstdio>
#include <cstdlib>

namespace Orvane {

// The base is built before the member, so `argument` is still whole for the message and is moved
// from only afterwards.
ArgumentError::ArgumentError(std::string argument, const std::string& message)
    : Error(message + " (Parameter '" + argument + "')"), Argument(std::move(argument)) {}

ArgumentOutOfRangeError::ArgumentOutOfRangeError(std::string argument, const std::string& message)
    : ArgumentError(std::move(argument), message) {}

FileNotFoundError::FileNotFoundError(std::string path)
    : Error("Could not find file '" + path + "'."), Path(std::move(path)) {}

// The content of an exception pointer is reached by rethrowing it; an empty pointer gives an empty
// text.
std::string MessageOf(const std::exception_ptr& failure) {
    if (!failure) return {};
    try {
        std::rethrow_exception(failure);
    } catch (const std::exception& error) {
        return error.what();
    } catch (...) {
        return "Unknown failure.";
    }
}

void FailAssertion(const char* text, std::source_location place) {
    std::fprintf(stderr, "%s:%u: assertion failed: %s\n", place.file_name(), place.line(), text);
    std::abort();
}

}  // namespace Orvane
