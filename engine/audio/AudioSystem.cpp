/*
 * Keeps a list of the sources that were started and matches speaker channels to it. Play only adds
 * an entry; the next Update starts it, later ones pass on its volume, pitch and looping, and the
 * entry goes when the source ends, stops or is destroyed.
 */
#include "engine/audio/AudioSystem.h"

#include <algorithm>

#include "engine/audio/AudioSource.h"
#include "engine/base/Log.h"
#include "engine/device/Device.h"

namespace Orvane {

void AudioSystem::SetVolume(float volume) {
    _volume = volume > 0 ? std::min(volume, 1.f) : 0;
    if (_speaker) _speaker->SetVolume(_volume);
}

void AudioSystem::SetPaused(bool paused) {
    if (_speaker) _speaker->SetPaused(paused);
}

void AudioSystem::Update() {
    std::erase_if(_heard, [&](Heard& heard) { return !Follow(heard); });
}

void AudioSystem::MakeHeard(AudioSource& source) {
    if (!_hasLookedForDevice && !Device::IsHeadless()) {
        _hasLookedForDevice = true;
        _speaker = Speaker::Open();
        if (!_speaker) Log::Info("There is no sound device: sounds play silently.");
        // Hands over a volume that was set before there was a speaker.
        SetVolume(_volume);
    }
    if (_speaker) _heard.push_back({&source});
}

void AudioSystem::Silence(AudioSource& source) {
    const auto heard = std::ranges::find(_heard, Ref(source), &Heard::Source);
    if (heard == _heard.end()) return;

    if (heard->Channel) _speaker->Release(*heard->Channel);
    _heard.erase(heard);
}

bool AudioSystem::Follow(Heard& heard) {
    const AudioSource* source = heard.Source.Get();
    if (!source || !source->IsPlaying()) {
        if (heard.Channel) _speaker->Release(*heard.Channel);
        return false;
    }

    const Speaker::Playback playback{source->Volume(), source->Pitch(), source->Loops()};
    if (heard.Channel) {
        _speaker->Adjust(*heard.Channel, playback);
    } else {
        // Starting at the source's present time keeps a sound in step with the clock when it had
        // to wait for a channel or its samples: after 0.4 s at pitch 1 it begins 0.4 s in.
        heard.Channel = _speaker->Start(*source->Clip(), source->Time(), playback);
    }
    return true;
}

}  // namespace Orvane
