/*
 * Keeps the running objectives by number and draws the newest of them on the HUD panel. Initialise
 * hands out a number, DoUpdate reports under it, and OnCompleted drops it and falls back to the
 * next newest name. The first report that is drawn asks for the panel, and the end of the last
 * running objective sends the opposite message.
 */
#include "game/arena/objectives/ObjectiveProgressView.h"

#include <algorithm>
#include <cmath>

#include "engine/base/Format.h"
#include "engine/base/Maths.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "framework/flow/FlowMessages.h"
#include "framework/flow/IFlowView.h"
#include "game/common/utils/TextFormats.h"
#include "player/localisation/Translate.h"

namespace Veskar::Mirel::Game::Components::Objectives {
namespace {

// A whole of 0 gives 0, so no division by zero reaches a fill.
float Share(float part, float whole) {
    return whole > 0 ? part / whole : 0;
}

}  // namespace

void ObjectiveProgressView::SetParentView(Framework::Flow::IFlowView* flowView) {
    _flowView = flowView;
}

int ObjectiveProgressView::Initialise(const std::string& objectiveName) {
    // Numbers only grow, so the last key of the map is the newest objective, and DoUpdate ignores
    // reports from older ones.
    _running.emplace(++_lastNumber, objectiveName);
    ShowName();
    return _lastNumber;
}

void ObjectiveProgressView::ShowName() {
    _nameText->SetText(Translate(_running.rbegin()->second));
}

void ObjectiveProgressView::DoUpdate(int objective, const ObjectiveProgressParams& progress) {
    if (_running.empty() || objective != _running.rbegin()->first) return;

    const float secondsLeft = std::max(progress.Duration - progress.Time, 0.f);
    // Whole seconds down to 1, fractions below it: 12.7 becomes 12, while 0.4 stays 0.4.
    const float seconds = secondsLeft >= 1 ? std::floor(secondsLeft) : secondsLeft;
    if (std::exchange(_shownSeconds, seconds) != seconds)
        _timerText->SetText(Mirel::Utils::TimeExtensions::ToShortTimeString(seconds));
    if (_progressTimerImage) _progressTimerImage->SetFill(Share(secondsLeft, progress.Duration));

    const float amount = std::max(progress.Total - progress.Current, 0.f);
    _progressSliderImage->SetFill(Share(amount, progress.Total));
    const double hair = 1e-6 * progress.Total;  // by which a strengthened king's health may miss a whole number
    // With a total of 300 the hair is 0.0003, so 120.0001 left still reads 120 and not 121.
    const std::pair count{CeilToInt(amount - hair), CeilToInt(progress.Total - hair)};
    if (std::exchange(_shownCount, count) != count) _infoText->SetText(Format("{0}/{1}", count.first, count.second));

    if (!std::exchange(_hasInitialised, true)) Send(ObjectiveMessage);
}

void ObjectiveProgressView::OnCompleted(int objective) {
    _running.erase(objective);
    // The panel stays up for the older objective, so _hasInitialised is kept and no message goes
    // out.
    if (!_running.empty()) return ShowName();
    _hasInitialised = false;
    Send(GameMessage);
}

void ObjectiveProgressView::Send(const char* message) const {
    if (!_flowView) return;
    _flowView->SendMessageToParentFlowState(std::make_shared<Framework::Flow::StringFlowMessage>(message));
}

}  // namespace Veskar::Mirel::Game::Components::Objectives
