#pragma once

#include "gmsdk/transport/IGMConfigProvider.h"

namespace Veskar::GameManager {

/// The configuration of this build.
struct GMConfig final : IGMConfigProvider {
    std::string GameCode() const override;
    std::string DefaultLanguage() const override { return "en"; }
    std::vector<std::string> FallbackLanguages() const override { return {}; }
    VendorType Vendor() const override;
    std::string ClientVersion() const override;
    std::string Scale() const override { return "x2"; }
};

}  // namespace Veskar::GameManager
