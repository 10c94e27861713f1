#include "player/audio/AudioTrack.h"

#include <algorithm>

#include "engine/audio/AudioSource.h"

namespace Veskar::Framework::Audio {

AudioTrack::AudioTrack(AudioSource& source) : _source(source) {}

void AudioTrack::SetData(IAudioData& data, const IAudioGroupData* group) {
    _audioData = &data;
    _audioId = data.Id();
    _volume = data.Volume();
    _playTime = 0;  // a fade-in is measured against this sound, not against the last

    SoundClip* clip = data.Clip();
    _clipLength = clip ? clip->Length() : 0;
    _loops = clip && data.Looping();  // without a clip it is over at once
    if (!_source) return;

    _source->SetClip(clip);
    _source->SetPitch(data.Pitch());
    _source->SetLoops(_loops);
    _source->SetGroup(group ? group->Group() : nullptr);
}

void AudioTrack::SetSourceVolume(float volume) {
    if (_source) _source->SetVolume(volume);
}

void AudioTrack::Play() {
    _playTime = 0;
    if (!_source) return;

    _source->SetEnabled(true);
    _source->Play();
}

void AudioTrack::FadeTo(float target, float duration) {
    _fadeTime = 0;
    _fadeStart = _source ? _source->Volume() : 0;
    _fadeTarget = target;
    _fadeDuration = _loops ? duration : std::min(duration, _clipLength - _playTime);
}

void AudioTrack::Update(float deltaTime) {
    // Also a sound that was over before its first update: left at a time of 0, it would block its kind for good.
    if (!_source || !_source->IsPlaying()) {
        _playTime = std::max(_playTime, _clipLength);
        return;
    }

    // A click that began in this frame has yet to reach the speaker, however long the frame before it was.
    const bool hasJustBegun = _playTime == 0 && _source->Time() == 0;
    _playTime += hasJustBegun ? std::min(deltaTime, _clipLength / 2) : deltaTime;
    if (_fadeDuration <= 0) return;

    _fadeTime += deltaTime;
    const float share = std::clamp(_fadeTime / _fadeDuration, 0.f, 1.f);
    _source->SetVolume(_fadeStart + share * (_fadeTarget - _fadeStart));
    if (share < 1) return;

    _fadeDuration = 0;
    if (_fadeTarget == 0) Stop();
}

void AudioTrack::Stop() {
    _playTime = _clipLength;
    _fadeDuration = 0;
    if (!_source) return;

    _source->SetVolume(0);
    _source->Stop();
    _source->SetEnabled(false);
}

void AudioTrack::Release() {
    if (_source) _source->SetClip(nullptr);
    _audioData = nullptr;
}

}  // namespace Veskar::Framework::Audio
