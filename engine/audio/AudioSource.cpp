/*
 * Reckons a source's playing time from the clock: seconds banked in `_playedBefore`, plus those
 * since `_since` multiplied by the pitch. Play enters the source with the AudioSystem and Stop
 * takes it out, while volume, pitch and looping are fetched by the system's next update.
 */
#include "engine/audio/AudioSource.h"

#include <algorithm>
#include <cmath>

#include "engine/audio/AudioSystem.h"
#include "engine/base/Clock.h"
#include "engine/base/Global.h"

namespace Orvane {
namespace {

constexpr float k_lowestPitch = 0.01f;
constexpr float k_highestPitch = 10;

}  // namespace

void AudioSource::SetClip(SoundClip* clip) {
    Stop();
    _clip = clip;
}

void AudioSource::SetVolume(float volume) {
    _volume = volume > 0 ? std::min(volume, 1.f) : 0;
}

void AudioSource::SetPitch(float pitch) {
    Rebase();
    _pitch = pitch > k_lowestPitch ? std::min(pitch, k_highestPitch) : k_lowestPitch;
}

void AudioSource::SetLoops(bool loops) {
    Rebase();
    _loops = loops;
}

void AudioSource::Play() {
    Stop();
    if (!_clip || !IsInPlay()) return;

    _since = Clock::UnscaledTime();
    _playedBefore = 0;
    Global<AudioSystem>().MakeHeard(*this);
}

void AudioSource::Stop() {
    if (!_since) return;

    _since.reset();
    if (auto* system = GlobalIfMade<AudioSystem>()) system->Silence(*this);
}

bool AudioSource::IsPlaying() const {
    return _since && (_loops || !Clock::HasReached(Played(), _clip->Length()));
}

float AudioSource::Time() const {
    return IsPlaying() && _clip->Length() > 0 ? static_cast<float>(std::fmod(Played(), _clip->Length())) : 0;
}

void AudioSource::OnPlayChanged(bool isInPlay) {
    if (!isInPlay) Stop();
}

double AudioSource::Played() const {
    return _playedBefore + (Clock::UnscaledTime() - *_since) * std::max(_pitch, k_lowestPitch);
}

// After 3 s at pitch 1, a bare switch to pitch 2 would make Played() jump to 6; banking the 3
// first lets it go on from there. A sound past its end is stopped, so turning looping on does not
// revive it.
void AudioSource::Rebase() {
    if (!IsPlaying()) return Stop();

    _playedBefore = Time();
    _since = Clock::UnscaledTime();
}

}  // namespace Orvane
