/*
 * Fills a popup with a feature's icon and text, and keeps its close button and tap object off
 * until a timer has run out. The state holds its data from construction, writes it into the
 * scene's widgets once the view is provided, then counts frame time while it is active. The close
 * message pops the state and then raises OnRead.
 */
#include "game/screens/popups/NewFeaturePopup.h"

#include "engine/assets/Assets.h"
#include "engine/base/Clock.h"
#include "engine/reflect/Enums.h"
#include "engine/render/Sprite.h"
#include "engine/ui/Picture.h"
#include "framework/flow/views/FIButton.h"
#include "framework/flow/views/ViewProviders.h"
#include "framework/logging/LogUtils.h"
#include "game/screens/widgets/InteractiveOrGrey.h"
#include "player/localisation/LocalisedLabels.h"

namespace Veskar::Mirel::NewFeature::UI {
namespace {

constexpr const char* k_close = "Close";

}  // namespace

void FMNewFeaturePopup::SetIcon(Sprite& icon) {
    _featureImage->SetSprite(&icon);
}

void FMNewFeaturePopup::SetDescription(const std::string& description) {
    _descriptionText->LocaliseWithKey(description);
}

void FMNewFeaturePopup::SetInteractable(bool isInteractable) {
    _closeButton->SetLocalState(Game::InteractiveOrGrey(isInteractable));
    _tapObject->SetActive(isInteractable);
}

std::shared_ptr<Framework::Flow::IFlowView> FMNewFeaturePopup::GetFlowView() {
    return GetOrMakeView<FVNewFeaturePopup>(*this);
}

FSNewFeaturePopup::FSNewFeaturePopup(Game::FeatureType featureType, std::string iconPath, std::string description,
                                     float notInteractablePopupDuration)
    : _featureType(featureType),
      _iconPath(std::move(iconPath)),
      _description(std::move(description)),
      _notInteractablePopupDuration(notInteractablePopupDuration) {
    _viewProvider = std::make_shared<Framework::Flow::FindMonoInSceneViewProvider<FMNewFeaturePopup>>();
}

void FSNewFeaturePopup::OnViewProvided() {
    FMNewFeaturePopup& popup = *ViewAs<FVNewFeaturePopup>()->Popup;
    popup.SetDescription(_description);
    // Without an icon the picture keeps the sprite it already has, and the popup is shown all the
    // same.
    if (Sprite* icon = LoadIcon()) popup.SetIcon(*icon);
    // The widgets belong to the scene and may have been left unlocked by an earlier showing, so
    // each new state locks them first.
    popup.SetInteractable(false);
    FSBase::OnViewProvided();
}

void FSNewFeaturePopup::StateEntry_Active() {
    FSBase::StateEntry_Active();
    // A new entry restarts the count but leaves the flag alone: a popup once unlocked stays
    // unlocked.
    _timerToSetInteractAbility = 0;
}

void FSNewFeaturePopup::StateUpdate_Active() {
    _timerToSetInteractAbility += Clock::FrameTime();
    // The flag lets the unlocking happen once. With a duration of 2 and frames of 0.5, the fourth
    // update unlocks; with a duration of 0, the first does.
    if (!_isInteractable && _timerToSetInteractAbility >= _notInteractablePopupDuration) {
        _isInteractable = true;
        ViewAs<FVNewFeaturePopup>()->Popup->SetInteractable(true);
    }
    FSBase::StateUpdate_Active();
}

FSNewFeaturePopup::ProcessResult FSNewFeaturePopup::ProcessMessage(const Framework::Flow::IFlowMessage& message) {
    if (message.AsString() != k_close) return FSBase::ProcessMessage(message);

    _stack->Pop();
    // Raised after the pop, so that a state pushed by a listener is not the one removed.
    OnRead.Raise();
    return ProcessResult::OK_ActionedExclusive;
}

Sprite* FSNewFeaturePopup::LoadIcon() const {
    using Framework::Logging::LogUtils;
    // Kept apart from a failed load because there is no path to report: this warning names the
    // feature instead.
    if (_iconPath.empty()) {
        LogUtils::WarningLog(Format("No path for unlocked feature ui data: {0}", EnumName(_featureType)));
        return nullptr;
    }

    Sprite* icon = Assets::Load<Sprite>(_iconPath);
    if (!icon) LogUtils::WarningLog("No sprite for unlocked feature ui data: " + _iconPath);
    return icon;
}

}  // namespace Veskar::Mirel::NewFeature::UI
