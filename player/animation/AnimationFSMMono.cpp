/*
 * Maps state names to clips and plays them on a `ClipPlayer`, remembering the name of the current
 * state. Playing, skipping and stopping all look up the clip and the player anew, and do without
 * either if it is missing. The name is set when a clip starts and cleared by `Stop`.
 */
#include "player/animation/AnimationFSMMono.h"

#include "engine/scene/SceneObject.h"

namespace Veskar::Framework::Animation {

void AnimationFSMMono::GoToState(std::string_view stateName) {
    TryGoToState(stateName);
}

ClipState* AnimationFSMMono::TryGoToState(std::string_view stateName, float speedOverride, float normalisedStartTime) {
    AnimationClip* clip = TryGetClipForState(stateName);
    ClipPlayer* player = Player();
    // Checked before anything is changed, so a failed call leaves the current state and its clip
    // running.
    if (!clip || !player) return nullptr;

    _currentState = stateName;
    // Code that works on the default clip, such as `UnscaledTimeAnimation`, follows the state
    // through this.
    player->SetDefaultClip(clip);
    ClipState& state = player->StateOf(*clip);
    state.Speed = speedOverride;
    player->Play(*clip);
    state.SetNormalisedTime(normalisedStartTime);
    return &state;
}

void AnimationFSMMono::SkipCurrentState() {
    // A copy, because `Stop` clears the name. It is put back only once the last pose is shown;
    // without a clip or a player it stays empty.
    const std::string skipped = _currentState;
    Stop();

    const AnimationClip* clip = TryGetClipForState(skipped);
    const ClipPlayer* player = Player();
    if (!clip || !player) return;

    clip->ShowPose(player->GetObject(), clip->Length);
    _currentState = skipped;
}

void AnimationFSMMono::SkipToStateEnd(std::string_view stateName) {
    GoToState(stateName);
    SkipCurrentState();
}

void AnimationFSMMono::Stop() {
    if (ClipPlayer* player = Player()) player->Stop();
    _currentState.clear();
}

AnimationClip* AnimationFSMMono::TryGetClipForState(std::string_view stateName) const {
    if (stateName.empty()) return nullptr;

    for (const auto& [name, clip] : _states) {
        if (name == stateName) return clip;
    }
    return nullptr;
}

std::optional<float> AnimationFSMMono::TryGetDurationOfState(std::string_view stateName) const {
    const AnimationClip* clip = TryGetClipForState(stateName);
    return clip ? std::optional(clip->Length) : std::nullopt;
}

bool AnimationFSMMono::IsPlaying() const {
    const ClipPlayer* player = Player();
    return player && player->IsPlaying();
}

ClipPlayer* AnimationFSMMono::Player() const {
    // An authored player wins. Otherwise the object is searched at each call and nothing is
    // cached, so a player added later is found too.
    return _animator || !HasObject() ? _animator.Get() : GetComponent<ClipPlayer>();
}

}  // namespace Veskar::Framework::Animation
