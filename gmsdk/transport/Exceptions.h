#pragma once

// Thrown inside the SDK. `ServiceBase` turns the first two into error answers.

#include "engine/base/Errors.h"

namespace Veskar::GameManager::Exceptions {

struct GMAPIException : Error {
    explicit GMAPIException(const std::string& message, std::exception_ptr innerException = {}, std::string domain = {},
                            std::string path = {}, int statusCode = 0)
        : Error(message),
          InnerException(std::move(innerException)),
          Domain(std::move(domain)),
          Path(std::move(path)),
          StatusCode(statusCode) {}

    std::exception_ptr InnerException;
    std::string Domain;
    std::string Path;
    int StatusCode;
};

struct GMMissingURLException : Error {
    using Error::Error;
};

struct GMVersionConflictException : Error {
    GMVersionConflictException()
        : Error("API rejected a patch as the client presented an old version (update first)") {}
};

}  // namespace Veskar::GameManager::Exceptions
