/*
 * Plays a timeline's tracks and sends its events as time passes. Play shows the pose at the
 * starting time, Advance moves on from the next frame, and its result says whether the timeline is
 * still playing. ShowNow binds missing properties in track order, so that _properties and Tracks
 * share their indices.
 */
#include "engine/animation/Timeline.h"

#include "engine/base/Clock.h"
#include "engine/scene/SceneObject.h"

namespace Orvane {

void Timeline::Play() {
    if (_isPlaying) return;
    if (_time >= Length) _time = 0;

    _isPlaying = true;
    _beganInFrame = Clock::FrameNumber();
    KeepBusy();
    ShowNow();
}

void Timeline::Stop() {
    _isPlaying = false;
    _time = 0;
}

void Timeline::ShowNow() {
    while (_properties.size() < Tracks.size()) _properties.emplace_back(GetObject(), Tracks[_properties.size()]);

    const float time = TimeAfter(_time);
    for (size_t index = 0; index < Tracks.size(); ++index) _properties[index].Write(Tracks[index].ValueAt(time));
}

void Timeline::OnPlayChanged(bool isInPlay) {
    if (isInPlay && _isPlaying) KeepBusy();
    if (!GetObject().IsActive()) Stop();
}

bool Timeline::Advance() {
    if (!_isPlaying || _beganInFrame == Clock::FrameNumber()) return _isPlaying;

    const float from = _time;
    _time += _usesUnscaledTime ? Clock::UnscaledFrameTime() : Clock::FrameTime();
    const bool isAtEnd = !Repeats() && Clock::HasReached(_time, Length);
    if (isAtEnd) _time = Length;
    if (_time == from && !isAtEnd) return true;

    const float to = _time;
    ShowNow();
    ForEachEvent(from, to, [&](const ClipEvent& signal) {
        if (_isPlaying) signal.Send(GetObject());
        return _isPlaying;
    });
    // A signal that has moved the time, say from 2.5 back to 1, keeps the timeline playing from
    // there.
    if (isAtEnd && _time == to) _isPlaying = false;
    return _isPlaying;
}

}  // namespace Orvane
