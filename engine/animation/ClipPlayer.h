#pragma once

// Plays one clip at a time on its object, in scaled time.
//
//     { "$type": "ClipPlayer", "DefaultClip": "@Clips/Bob", "PlayOnShow": true }
//
// A clip shows its first pose inside the call that starts it, and moves on from the next frame. One that is at its end
// stops, whoever moved its time and also at time scale 0, but `IsPlaying` says so only from the next frame on: so in
// that frame every frame callback sees the end before any routine can start something else.
//
// An unknown name starts nothing and logs nothing. Hiding the object stops the clip; disabling the player holds it.

#include <memory>
#include <string_view>
#include <vector>

#include "engine/animation/AnimationClip.h"
#include "engine/animation/AnimationSystem.h"
#include "engine/animation/PropertyBinding.h"

namespace Orvane {

/// How far one player is with one of its clips. It lives as long as the player.
class ClipState : public Referable {
public:
    explicit ClipState(AnimationClip& clip) : _clip(clip) {}

    AnimationClip& Clip() const { return _clip; }

    float Time = 0;   ///< Seconds; goes on growing while a clip repeats.
    float Speed = 1;  ///< Stays from one playing to the next. Below 0 the clip ends at its start.

    /// 0 at the start, 1 at the end.
    float NormalisedTime() const { return _clip.Length > 0 ? Time / _clip.Length : 1; }
    void SetNormalisedTime(float share) { Time = share * _clip.Length; }

private:
    friend class ClipPlayer;

    struct BoundTrack {
        PropertyBinding Property;
        PoseValue FadesFrom;
    };

    AnimationClip& _clip;
    std::vector<BoundTrack> _tracks;  // bound when it is first played
};

class ClipPlayer : public Animated {
public:
    AnimationClip* DefaultClip() const { return _defaultClip; }
    /// It joins the player's clips.
    void SetDefaultClip(AnimationClip* clip);
    void AddClip(AnimationClip& clip);
    /// By the name of the asset; the default clip comes first. Null if there is none.
    AnimationClip* FindClip(std::string_view name) const;

    ClipState* FindState(std::string_view name);
    ClipState& StateOf(AnimationClip& clip);
    /// Of the clip that is playing, or null.
    ClipState* CurrentState() const { return _current; }

    /// Each starts a clip from its beginning, in place of what is playing. False if there is no such clip.
    bool Play();
    bool Play(std::string_view name);
    ClipState& Play(AnimationClip& clip);
    /// Eases from the present pose into the clip, whose part in the pose grows to `weight`.
    bool CrossFade(std::string_view name, float seconds, float weight = 1);
    ClipState& CrossFade(AnimationClip& clip, float seconds, float weight = 1);

    /// Leaves the pose as it is.
    void Stop();

    bool IsPlaying() const;
    bool IsPlaying(std::string_view name) const;

    /// Shows at once the pose at the time of the clip that is playing.
    void ShowPose();

    void OnEnabled() override;

private:
    void OnPlayChanged(bool isInPlay) override;
    bool Advance() override;

    bool IsAtEnd() const;

    AnimationClip* _defaultClip = nullptr;
    std::vector<AnimationClip*> _clips;
    bool _playOnShow = false;  // starts the default clip whenever the object is shown

    std::vector<std::unique_ptr<ClipState>> _states;
    ClipState* _current = nullptr;
    ClipState* _ended = nullptr;
    std::int64_t _beganInFrame = -1;
    std::int64_t _endedInFrame = -1;
    unsigned _changes = 0;  // tells when an event or a woken child has started or stopped something
    float _fadeSeconds = 0;
    float _faded = 0;
    float _weight = 1;

    ORVANE_MEMBERS(ClipPlayer, (Component), _defaultClip, _clips, _playOnShow)
};

}  // namespace Orvane
