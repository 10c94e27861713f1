/*
 * Keeps the addresses of web pages in one asset, with defaults for some of them. The terms and the
 * privacy page are also reached through the consent interface, so consent code need not know this
 * class.
 */
#pragma once

#include "engine/assets/Asset.h"
#include "engine/reflect/Members.h"
#include "player/consent/IConsentConfig.h"

namespace Veskar::Mirel::Game {

/// The web pages that the game opens. Whoever publishes it puts theirs into the asset.
class SettingsData : public Asset, public Framework::Consent::IConsentConfig {
public:
    static constexpr const char* ResourcePath = "Data/Settings/SettingsData";

    // The getters hand out references into the asset, so they hold only as long as it does.
    const std::string& CommunitySupportLink() const { return _communitySupportLink; }
    const std::string& TosUrl() const override { return _tosUrl; }
    const std::string& PrivacyUrl() const override { return _privacyUrl; }
    const std::string& DummyShop() const { return _dummyShop; }

private:
    std::string _communitySupportLink;
    std::string _tosUrl = "https://veskar.example/legal#terms";
    std::string _privacyUrl = "https://veskar.example/legal#privacy";
    std::string _dummyShop = "https://veskar.example/legal#";

    ORVANE_MEMBERS(SettingsData, (Asset), _communitySupportLink, _tosUrl, _privacyUrl, _dummyShop)
};

}  // namespace Veskar::Mirel::Game
