#pragma once

#include "player/audio/IAudioService.h"

namespace Veskar::Framework::Audio {

/// One source that is used again and again, and the sound that it is lent to.
class AudioTrack {
public:
    explicit AudioTrack(AudioSource& source);

    /// Null once the game has quit.
    AudioSource* Source() const { return _source.Get(); }
    /// Null after `Release`.
    IAudioData* Data() const { return _audioData; }
    int AudioId() const { return _audioId; }
    std::string_view GroupId() const { return _audioData ? _audioData->GroupId() : ""; }
    /// What the source goes back to when its group is heard again.
    float Volume() const { return _volume; }

    /// Seconds since it started; the clip's length once it is over.
    float PlayTime() const { return _playTime; }
    void SetPlayTime(float seconds) { _playTime = seconds; }
    /// Never for a sound that loops.
    bool IsCompleted() const { return !_loops && _playTime >= _clipLength; }

    void SetData(IAudioData& data, const IAudioGroupData* group);
    void SetSourceVolume(float volume);
    void Play();
    /// The fade is over by the end of the clip at the latest. Fading to 0 stops the track; no duration is no fade.
    void FadeTo(float target, float duration);
    /// Over its sound's own time for that.
    void FadeOut() { FadeTo(0, _audioData->FadeOutDuration()); }
    void Update(float deltaTime);
    void Stop();
    void Release();

private:
    Ref<AudioSource> _source;
    IAudioData* _audioData = nullptr;
    int _audioId = 0;
    bool _loops = false;
    float _clipLength = 0;
    float _playTime = 0;
    float _volume = 0;
    float _fadeTime = 0;
    float _fadeStart = 0;
    float _fadeTarget = 0;
    float _fadeDuration = 0;  // above 0 during a fade
};

}  // namespace Veskar::Framework::Audio
