/*
 * Registers the popups' components, each with the names of the references it needs. A name is the
 * member's own without the underscore and with a capital first letter, so _rewardImage becomes
 * "RewardImage". Whoever renames a member has to keep the name here in step.
 */
#include "game/screens/popups/Types.h"

#include "engine/reflect/TypeRegistry.h"
#include "engine/ui/Picture.h"
#include "engine/ui/controls/Toggle.h"
#include "framework/flow/views/FIButton.h"
#include "game/screens/popups/CurrencyPurchaseConfirmationPopup.h"
#include "game/screens/popups/NewFeaturePopup.h"
#include "game/screens/popups/RewardPopup.h"
#include "game/screens/popups/SettingsPopup.h"
#include "game/screens/popups/Toast.h"
#include "game/screens/widgets/RewardsGrid.h"
#include "player/localisation/LocalisedLabels.h"

namespace Veskar::Mirel::Game {

void RegisterPopupsTypes(TypeRegistry& types) {
    types.Add<FMRewardPopup>().Needs({"RewardsGrid"});
    types.Add<Common::FMToast>().Needs({"InfoText"});
    types.Add<MainMenu::UI::FMCurrencyPurchaseConfirmationPopup>().Needs(
        {"RewardImage", "QuantityText", "BonusGroup", "BonusText", "ButtonText"});
    types.Add<NewFeature::UI::FMNewFeaturePopup>().Needs(
        {"FeatureImage", "DescriptionText", "CloseButton", "TapObject"});
    types.Add<SettingsPopup::UI::FMSettingsPopup>().Needs({"PlayerIdTex", "Switches"});
    // Registered apart from the settings popup, which only refers to it: the switches are a
    // component of their own with their own references.
    types.Add<SettingsSwitches>().Needs(
        {"MusicToggle", "SfxToggle", "VibrationToggle", "JoystickToggle", "VibrationRow"});
}

}  // namespace Veskar::Mirel::Game
