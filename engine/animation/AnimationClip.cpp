#include "engine/animation/AnimationClip.h"

#include <algorithm>
#include <cmath>

#include "engine/animation/PropertyBinding.h"
#include "engine/base/Format.h"
#include "engine/base/Log.h"
#include "engine/base/Maths.h"
#include "engine/reflect/TypeOf.h"
#include "engine/scene/SceneObject.h"

namespace Orvane {
namespace {

constexpr float k_mostRoundsTold = 4;  // however long a frame was

}  // namespace

SceneObject* ClipEvent::FindReceiver(SceneObject& animated) const {
    SceneObject* receiver = Path.empty() ? &animated : animated.FindChild(Path);
    if (!receiver && RequiresReceiver) {
        Log::Error(Format("\"{0}\" has no child \"{1}\" to call \"{2}\" on", animated.Path(), Path, Operation),
                   &animated);
    }
    return receiver;
}

void ClipEvent::Send(SceneObject& animated) const {
    if (SceneObject* receiver = FindReceiver(animated)) SendOperation(*receiver, *this);
}

void Motion::Describe(RulesOf<Motion>& rules) {
    rules.AfterRead(&Motion::Settle);
}

void Motion::Settle() {
    std::erase_if(Tracks, [](const Track& track) { return track.Keys.empty(); });
    std::ranges::stable_sort(Events, {}, &ClipEvent::Time);

    float end = Events.empty() ? 0 : Events.back().Time;
    for (Track& track : Tracks) {
        std::ranges::stable_sort(track.Keys, {}, &TrackKey::Time);
        end = std::max(end, track.Keys.back().Time);
    }
    if (!(Length > 0)) Length = std::max(0.f, end);
}

void Motion::ForEachEvent(float from, float to, Callback<bool, const ClipEvent&> visit) const {
    if (Events.empty()) return;

    const auto [earlier, later] = std::minmax(from, to);
    const bool hasRounds = Repeats() && Length > 0 && std::isfinite(later - earlier);
    const float lastRound = hasRounds ? std::floor(later / Length) : 0;
    const float firstRound = hasRounds ? std::max(std::floor(earlier / Length), lastRound - k_mostRoundsTold) : 0;
    for (int step = 0; step <= ToInt(lastRound - firstRound); ++step) {
        const float round = firstRound + static_cast<float>(step);
        const bool runsBack = Wrap == WrapMode::PingPong && std::fmod(round, 2.f) != 0;
        for (const ClipEvent& event : Events) {
            // An event at a turning point belongs to the run forwards.
            if (runsBack && (event.Time <= 0 || event.Time >= Length)) continue;

            const float time = round * Length + (runsBack ? Length - event.Time : event.Time);
            const bool isPassed = time >= earlier && time <= later && (time != from || from == 0);
            if (isPassed && !visit(event)) return;
        }
    }
}

void Motion::ShowPose(SceneObject& object, float time) const {
    for (const Track& track : Tracks) PropertyBinding(object, track).Write(track.ValueAt(time));
}

}  // namespace Orvane
