#pragma once

#include "engine/base/Errors.h"

namespace Orvane {

/// Messages name place and path, never the content: it may hold secrets.
struct JsonError : Error {
    using Error::Error;
};

/// The text is not JSON, or is too large or too deep.
struct JsonSyntaxError : JsonError {
    JsonSyntaxError(std::string reason, int line, int column);

    std::string Reason;
    int Line;
    int Column;
};

/// The text is JSON, but does not fit what it is read into.
struct JsonMismatchError : JsonError {
    JsonMismatchError(std::string reason, const std::string& path, int line);

    std::string Reason;
    std::string Path;
    int Line;
};

}  // namespace Orvane
