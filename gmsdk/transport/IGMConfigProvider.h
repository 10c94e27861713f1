#pragma once

#include <string>
#include <vector>

#include "engine/reflect/Members.h"

namespace Veskar::GameManager {

enum class VendorType { Windows, Android, Amazon, iOS };
ORVANE_ENUM(VendorType, Windows, Android, Amazon, iOS)

/// The "platform" as the server knows it.
inline std::string VendorToPlatformString(VendorType vendor) {
    if (vendor == VendorType::iOS) return "ios";
    return vendor == VendorType::Amazon ? "amazon" : "android";
}

/// What a game says of itself to the game server.
struct IGMConfigProvider {
    virtual ~IGMConfigProvider() = default;

    virtual std::string GameCode() const = 0;
    virtual std::string DefaultLanguage() const = 0;
    virtual std::vector<std::string> FallbackLanguages() const = 0;
    virtual VendorType Vendor() const = 0;
    virtual std::string ClientVersion() const = 0;
    /// Of pictures, such as "x2".
    virtual std::string Scale() const = 0;
};

}  // namespace Veskar::GameManager
