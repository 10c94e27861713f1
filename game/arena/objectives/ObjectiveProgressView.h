#pragma once

// The panel of the HUD that shows a running objective: its name, the time left and how far it has come. Of several it
// shows the one that started last, and when that is over the one before it. It does not show or hide itself: it sends
// "ObjectiveUI" and "GameUI" to the game's state, whose view then asks the two questions below.

#include <map>
#include <string>
#include <utility>

#include "engine/reflect/Members.h"
#include "engine/scene/Component.h"

namespace Orvane {
class Label;
class Picture;
}  // namespace Orvane

namespace Veskar::Framework::Flow {
struct IFlowView;
}

namespace Veskar::Mirel::Game::Components::Objectives {

struct ObjectiveProgressParams {
    float Time = 0;      // seconds that it has run
    float Duration = 0;  // and that it may run
    float Current = 0;   // the bar shows `Total` less this
    float Total = 0;
};

class ObjectiveProgressView final : public Component {
public:
    static constexpr const char* ObjectiveMessage = "ObjectiveUI";
    static constexpr const char* GameMessage = "GameUI";

    /// Without one, no message is sent.
    void SetParentView(Framework::Flow::IFlowView* flowView);

    /// An objective starts. It reports under the number that this gives.
    int Initialise(const std::string& objectiveName);
    /// The first report asks for the panel to be shown.
    void DoUpdate(int objective, const ObjectiveProgressParams& progress);
    /// The objective is over, won or lost.
    void OnCompleted(int objective);

    bool HasPlayedAnyObjective() const { return _lastNumber > 0; }
    /// And none is running.
    bool HasCompletedObjective() const { return HasPlayedAnyObjective() && _running.empty(); }

private:
    void ShowName();
    void Send(const char* message) const;

    Ref<Label> _timerText;
    Ref<Label> _infoText;
    Ref<Label> _nameText;
    Ref<Picture> _progressSliderImage;
    Ref<Picture> _progressTimerImage;  // may be none
    Ref<Framework::Flow::IFlowView> _flowView;
    std::map<int, std::string> _running;  // their names, in the order of their starts
    int _lastNumber = 0;
    bool _hasInitialised = false;
    float _shownSeconds = -1;  // reports come with every step, and the texts seldom change
    std::pair<int, int> _shownCount{-1, -1};

    ORVANE_MEMBERS(ObjectiveProgressView, (), _timerText, _infoText, _nameText, _progressSliderImage,
                   _progressTimerImage)
};

}  // namespace Veskar::Mirel::Game::Components::Objectives

namespace Veskar::Mirel::Game {
using Components::Objectives::ObjectiveProgressView;
}
