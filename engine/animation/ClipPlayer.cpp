/*
 * Runs a player's clips frame by frame. A start goes through CrossFade, which takes the clip's
 * ClipState, binds its tracks if it has none yet, sets its time to the beginning and shows the
 * first pose. Advance then moves the time, writes the pose through ShowPose, sends the events
 * passed and retires a clip at its end. Writing a property or sending an event can call back into
 * the player, so CrossFade and Stop raise _changes, and loops under way give up once it differs.
 */
#include "engine/animation/ClipPlayer.h"

#include <algorithm>

#include "engine/base/Clock.h"
#include "engine/scene/SceneObject.h"

namespace Orvane {

void ClipPlayer::SetDefaultClip(AnimationClip* clip) {
    // The old default can still be found by name, since it moves into _clips. The new one need not
    // be there, as FindClip looks at _defaultClip by itself.
    if (_defaultClip) AddClip(*_defaultClip);
    _defaultClip = clip;
}

void ClipPlayer::AddClip(AnimationClip& clip) {
    if (std::ranges::find(_clips, &clip) == _clips.end()) _clips.push_back(&clip);
}

AnimationClip* ClipPlayer::FindClip(std::string_view name) const {
    const auto isMeant = [&](const AnimationClip* clip) { return clip && clip->Name() == name; };
    if (isMeant(_defaultClip)) return _defaultClip;

    const auto found = std::ranges::find_if(_clips, isMeant);
    return found != _clips.end() ? *found : nullptr;
}

ClipState* ClipPlayer::FindState(std::string_view name) {
    AnimationClip* clip = FindClip(name);
    return clip ? &StateOf(*clip) : nullptr;
}

ClipState& ClipPlayer::StateOf(AnimationClip& clip) {
    for (const auto& state : _states) {
        if (&state->Clip() == &clip) return *state;
    }
    // States are held by pointer so that _current and _ended stay valid when the vector grows.
    return *_states.emplace_back(std::make_unique<ClipState>(clip));
}

bool ClipPlayer::Play() {
    if (!_defaultClip) return false;
    Play(*_defaultClip);
    return true;
}

bool ClipPlayer::Play(std::string_view name) {
    return CrossFade(name, 0);
}

ClipState& ClipPlayer::Play(AnimationClip& clip) {
    return CrossFade(clip, 0);
}

bool ClipPlayer::CrossFade(std::string_view name, float seconds, float weight) {
    AnimationClip* clip = FindClip(name);
    if (clip) CrossFade(*clip, seconds, weight);
    return clip != nullptr;
}

ClipState& ClipPlayer::CrossFade(AnimationClip& clip, float seconds, float weight) {
    ClipState& state = StateOf(clip);
    if (state._tracks.empty()) {
        for (const Track& track : clip.Tracks) state._tracks.push_back({PropertyBinding(GetObject(), track)});
    }
    // Must come before the new pose is written, as ShowPose blends from these values. A start at
    // full weight without a fade does not use them.
    if (seconds > 0 || weight != 1) {
        for (ClipState::BoundTrack& track : state._tracks) track.FadesFrom = track.Property.Read();
    }

    ++_changes;
    _current = &state;
    _beganInFrame = Clock::FrameNumber();
    _fadeSeconds = seconds;
    _faded = 0;
    _weight = weight;
    state.Time = state.Speed < 0 ? clip.Length : 0;
    KeepBusy();
    ShowPose();
    return state;
}

void ClipPlayer::Stop() {
    ++_changes;
    // Clearing _ended too makes IsPlaying false at once, whereas a clip that ran out still counts
    // as playing in that frame.
    _current = _ended = nullptr;
}

bool ClipPlayer::IsPlaying() const {
    return _current || (_ended && _endedInFrame == Clock::FrameNumber());
}

bool ClipPlayer::IsPlaying(std::string_view name) const {
    return IsPlaying() && (_current ? _current : _ended)->Clip().Name() == name;
}

void ClipPlayer::ShowPose() {
    if (!_current) return;

    ClipState& state = *_current;
    const float time = state.Clip().TimeAfter(state.Time);
    // A clip at its end shows the full _weight, even if the fade is longer than the clip. With
    // _weight 1, 0.05 s into a fade of 0.2 s gives 0.25.
    const bool isFading = _faded < _fadeSeconds && !IsAtEnd();
    const float weight = isFading ? _weight * _faded / _fadeSeconds : _weight;
    const unsigned changes = _changes;
    for (size_t index = 0; index < state._tracks.size() && changes == _changes; ++index) {
        ClipState::BoundTrack& track = state._tracks[index];
        const PoseValue value = state.Clip().Tracks[index].ValueAt(time);
        track.Property.Write(weight == 1 ? value : Blend(track.FadesFrom, value, weight));
    }
}

void ClipPlayer::OnEnabled() {
    if (_playOnShow && !_current) Play();
}

void ClipPlayer::OnPlayChanged(bool isInPlay) {
    if (isInPlay && _current) KeepBusy();
    if (!GetObject().IsActive() || IsDestroyed()) Stop();
}

bool ClipPlayer::Advance() {
    if (!_current) return false;

    ClipState& state = *_current;
    const AnimationClip& clip = state.Clip();
    const float elapsed = _beganInFrame == Clock::FrameNumber() ? 0 : Clock::FrameTime();
    const float from = state.Time;
    state.Time += elapsed * state.Speed;
    _faded += elapsed;
    const bool isAtEnd = IsAtEnd();
    if (isAtEnd) state.Time = state.Speed < 0 ? std::min(state.Time, 0.f) : std::max(state.Time, clip.Length);

    const unsigned changes = _changes;
    const float to = state.Time;
    ShowPose();
    // A clip of length 0 can end without its time having moved; its events are sent all the same.
    if (to != from || (isAtEnd && clip.Length == 0)) {
        clip.ForEachEvent(from, to, [&](const ClipEvent& event) {
            if (changes == _changes) event.Send(GetObject());
            return changes == _changes;
        });
    }
    // An event that started or stopped something has already set _current, so the ending must not
    // clear it.
    if (isAtEnd && changes == _changes) {
        _ended = std::exchange(_current, nullptr);
        _endedInFrame = Clock::FrameNumber();
    }
    return _current != nullptr;
}

bool ClipPlayer::IsAtEnd() const {
    const AnimationClip& clip = _current->Clip();
    if (clip.Repeats()) return false;
    // Played backwards, the arguments swap: the end is reached once the time has come down to 0.
    return _current->Speed < 0 ? Clock::HasReached(0, _current->Time) : Clock::HasReached(_current->Time, clip.Length);
}

}  // namespace Orvane
