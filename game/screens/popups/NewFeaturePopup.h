#pragma once

// Announces a feature that has been unlocked. For a moment it cannot be closed, so that no stray tap dismisses it
// unread; after that any tap does.

#include <string>

#include "framework/flow/FSBase.h"
#include "game/economy/account/UnlockedFeaturesState.h"
#include "game/screens/popups/FVPopup.h"

namespace Orvane {
class Picture;
class Sprite;
}  // namespace Orvane

namespace Veskar::Core::Localisation {
class LocalisedTyplex;
}

namespace Veskar::Framework::Flow {
class FIButton;
}

namespace Veskar::Mirel::NewFeature::UI {

class FMNewFeaturePopup final : public Framework::Flow::FMBaseUI {
public:
    void SetIcon(Sprite& icon);
    /// In English.
    void SetDescription(const std::string& description);
    void SetInteractable(bool isInteractable);

    std::shared_ptr<Framework::Flow::IFlowView> GetFlowView() override;

private:
    Ref<Picture> _featureImage;
    Ref<Core::Localisation::LocalisedTyplex> _descriptionText;
    Ref<Framework::Flow::FIButton> _closeButton;
    Ref<SceneObject> _tapObject;

    ORVANE_MEMBERS(FMNewFeaturePopup, (FMBaseUI), _featureImage, _descriptionText, _closeButton, _tapObject)
};

using FVNewFeaturePopup = FVPopup<FMNewFeaturePopup>;

class FSNewFeaturePopup final : public Framework::Flow::FSBase {
public:
    /// `iconPath` names a sprite. The duration is in game seconds.
    FSNewFeaturePopup(Game::FeatureType featureType, std::string iconPath, std::string description,
                      float notInteractablePopupDuration);

    Event<> OnRead;  ///< The player has closed it.

protected:
    void OnViewProvided() override;
    void StateEntry_Active() override;
    void StateUpdate_Active() override;
    ProcessResult ProcessMessage(const Framework::Flow::IFlowMessage& message) override;

private:
    /// Null, with a warning, when there is none.
    Sprite* LoadIcon() const;

    Game::FeatureType _featureType;
    std::string _iconPath;
    std::string _description;
    float _notInteractablePopupDuration;
    float _timerToSetInteractAbility = 0;
    bool _isInteractable = false;
};

}  // namespace Veskar::Mirel::NewFeature::UI
