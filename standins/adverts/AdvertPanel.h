#pragma once

// The advert itself: it covers the screen, takes all input and counts down in unscaled time. It is no flow state, so
// the popup that asked stays the top one.

#include "engine/base/Event.h"
#include "engine/reflect/Members.h"
#include "engine/scene/Component.h"

namespace Orvane {
class Button;
class Label;
class Picture;
}  // namespace Orvane

namespace Veskar::StandIns {

class AdvertPanel : public Component {
public:
    static constexpr const char* TemplatePath = "Prefabs/UI/AdvertPanel";
    static constexpr float Duration = 5;  // seconds

    /// Null when the template is missing or broken. Only a rewarded advert speaks of a reward.
    static AdvertPanel* Open(bool isRewarded);

    void OnWake() override;
    void OnFrame() override;

    /// Once, with whether it ran to its end. Then the panel is gone.
    Event<bool> OnEnded;

private:
    void ShowTimeLeft();
    void End(bool wasWatched);

    Ref<Label> _seconds;
    Ref<Picture> _progress;
    Ref<Button> _close;
    Ref<SceneObject> _rewardNote;
    float _secondsLeft = Duration;

    ORVANE_MEMBERS(AdvertPanel, (Component), _seconds, _progress, _close, _rewardNote)
};

}  // namespace Veskar::StandIns
