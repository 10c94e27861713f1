#pragma once

#include <functional>

#include "framework/serialisation/Json.h"

namespace Veskar::FileManagement {

/// Reads JSON that ships with the game.
struct IResourceLoader {
    virtual ~IResourceLoader() = default;

    /// None for a missing resource.
    virtual std::optional<std::string> LoadText(const std::string& filename) = 0;

    /// A missing resource is told, and gives a fresh `T`. One that does not fit throws `JsonError`.
    template <class T>
    T DeserializeTextAsset(const std::string& filename, const std::function<void()>& onResourceNotFound) {
        const std::optional<std::string> text = LoadText(filename);
        if (text) return Core::Serialisation::Json::Deserialize<T>(*text).value_or(T());
        onResourceNotFound();
        return T();
    }
};

class OrvaneResourceLoader : public IResourceLoader {
public:
    std::optional<std::string> LoadText(const std::string& filename) override;
};

}  // namespace Veskar::FileManagement
