#include "game/screens/menu/FSMenuScreen.h"

#include "framework/logging/LogUtils.h"
#include "game/economy/energy/EnergyService.h"
#include "game/economy/gear/GearService.h"
#include "game/economy/saving/GameAccountService.h"
#include "game/economy/shop/ShopService.h"
#include "game/progress/unlocks/UnlockFeatureService.h"
#include "game/screens/menu/EnergyPopup.h"
#include "game/screens/menu/MainSceneCameraController.h"
#include "game/screens/popups/SettingsPopup.h"

namespace Veskar::Mirel::Game {
namespace {

constexpr std::pair<std::string_view, MenuScreen> k_tabs[] = {
    {"Arena", MenuScreen::Arena}, {"Gear", MenuScreen::Gear}, {"Shop", MenuScreen::Shop}, {"Squad", MenuScreen::Squad}};

}  // namespace

bool FSMenuScreen::HasNewGearDisplay() const {
    return Services.GearService.HasNewGearItemDisplay() &&
           !Services.UnlockFeatureService.IsFeatureLocked(FeatureType::Gear);
}

bool FSMenuScreen::HasNewShopItem() const {
    return !Services.ShopService.HasSeenPackOffer();
}

void FSMenuScreen::OnViewProvided() {
    Screen().SetCurrencyDisplays(Account().Inventory);
    Screen().SetupEnergyDisplay(Account().Inventory, Services.EnergyService);
    RefreshBadges();
    FSBase::OnViewProvided();
}

FSMenuScreen::ProcessResult FSMenuScreen::ProcessMessage(const Framework::Flow::IFlowMessage& message) {
    if (message.AsString() != k_energy) return FSBase::ProcessMessage(message);
    Framework::Logging::LogUtils::DebugLog("Detected input on Energy UI Button");
    return ProcessResult::OK_ActionedExclusive;
}

void FSMenuScreen::GoTo(MenuScreen screen) {
    if (screen == _screen) return;

    if (screen == MenuScreen::Arena) MainSceneCameraController.SetArenaView();
    if (screen == MenuScreen::Gear) MainSceneCameraController.SetGearView();
    _stack->Swap(Services.Navigator.CreateScreen(screen));
}

bool FSMenuScreen::TryFollowTab(const Framework::Flow::IFlowMessage& message) {
    for (const auto& [name, screen] : k_tabs) {
        if (message.AsString() != name) continue;
        GoTo(screen);
        return true;
    }
    return false;
}

void FSMenuScreen::ShowEnergyPopup() {
    Energy::EnergyService& energy = Services.EnergyService;
    std::function<void()> goToShop;
    if (!Services.UnlockFeatureService.IsFeatureLocked(FeatureType::Shop)) goToShop = [this] { TryGoToShopMethod(); };
    _stack->Push(std::make_shared<Energy::FSEnergyPopup>(energy, goToShop, energy, Services.CollectionParticleHandler,
                                                         energy, Services.BannerResponseHandler));
}

void FSMenuScreen::ShowSettingsPopup() {
    _stack->Push(
        std::make_shared<SettingsPopup::UI::FSSettingsPopup>(Services.SettingsService, Services.RateAppGameService));
}

void FSMenuScreen::RefreshBadges() {
    Screen().SetBadges(HasNewGearDisplay(), HasNewShopItem());
}

GameAccount& FSMenuScreen::Account() const {
    return *Services.GameAccountService.ActiveAccount();
}

}  // namespace Veskar::Mirel::Game
