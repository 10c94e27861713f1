#pragma once

// The failures that callers tell apart. Anything else that is thrown is a plain `Error`.

#include <exception>
#include <source_location>
#include <stdexcept>
#include <string>

#include "engine/base/Orvane.h"

namespace Orvane {

struct Error : std::runtime_error {
    using std::runtime_error::runtime_error;
};

/// A call was given something it cannot work with.
struct ArgumentError : Error {
    ArgumentError(std::string argument, const std::string& message);
    std::string Argument;
};

struct ArgumentOutOfRangeError : ArgumentError {
    explicit ArgumentOutOfRangeError(std::string argument, const std::string& message = "Argument is out of range.");
};

/// A call came at a moment when it cannot be served.
struct InvalidOperationError : Error {
    using Error::Error;
};

struct NotImplementedError : Error {
    explicit NotImplementedError(const std::string& message = "The operation is not implemented.") : Error(message) {}
};

struct CancelledError : Error {
    CancelledError() : Error("The operation was cancelled.") {}
};

struct FileNotFoundError : Error {
    explicit FileNotFoundError(std::string path);
    std::string Path;
};

/// What a failure says of itself, whatever was thrown.
std::string MessageOf(const std::exception_ptr& failure);

/// Logs a broken promise of our own code and ends the process.
[[noreturn]] void FailAssertion(const char* text, std::source_location place = std::source_location::current());

}  // namespace Orvane

/// For our own mistakes only, never for outside input. Release builds do not test the condition.
#ifdef NDEBUG
#define ORVANE_ASSERT(condition, text) static_cast<void>(sizeof(!(condition)))
#else
#define ORVANE_ASSERT(condition, text) ((condition) ? static_cast<void>(0) : ::Orvane::FailAssertion(text))
#endif
