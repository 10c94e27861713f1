#pragma once

// The assets below "Audio/": which clip a sound plays, how loud, and how often it may start.

#include <vector>

#include "engine/audio/AudioSource.h"
#include "framework/utils/RandomizableFloat.h"
#include "player/audio/IAudioService.h"

namespace Veskar::Framework::Audio {

enum class PlaybackMode { Single, Sequential, Random };
ORVANE_ENUM(PlaybackMode, Single, Sequential, Random)

/// It bears the name of its mixer group.
class AudioGroupData : public Asset, public IAudioGroupData {
public:
    const std::string& Name() const override { return _audioMixerGroup.Name; }
    const MixerGroup* Group() const override { return &_audioMixerGroup; }
    int MaxCapacity() const override { return _maxCapacity; }

private:
    MixerGroup _audioMixerGroup;
    int _maxCapacity = 1;

    ORVANE_MEMBERS(AudioGroupData, (Asset), _audioMixerGroup, _maxCapacity)
};

class AudioData : public Asset, public IAudioData {
public:
    /// Each goes through the application's audio service, and does nothing while there is none.
    void PlaySfx();
    void StopSfx();
    void FadeOutSfx();

    int Id() const override { return _id; }
    const std::string& Name() const override { return Asset::Name(); }
    SoundClip* Clip() override;
    std::string_view GroupId() const override;
    float FadeInDuration() const override { return _fadeInDuration; }
    float Volume() const override { return _volume.Value(); }
    float Pitch() const override { return _pitch.Value(); }
    bool Looping() const override { return _looping; }
    float Cooldown() const override { return _cooldown; }
    int MaxInstances() const override { return _maxInstances; }
    LimitReachedRule GetLimitReachedRule() const override { return _limitReachedRule; }
    float FadeOutDuration() const override { return _fadeOutDuration; }
    int SequentialClipIndex() const override { return _sequentialClipIndex; }
    void SetSequentialClipIndex(int index) override { _sequentialClipIndex = index; }
    Event<int>& OnSequentialClipIndexChangedEvent() override { return _onSequentialClipIndexChanged; }

    void OnLoaded() override;

private:
    SoundClip* NextInSequence();

    AudioGroupData* _audioGroup = nullptr;
    PlaybackMode _playbackMode = PlaybackMode::Single;
    SoundClip* _clip = nullptr;  // in the other modes, the last one chosen
    std::vector<SoundClip*> _clips;
    Utils::RandomizableFloat _volume;
    Utils::RandomizableFloat _pitch;
    bool _looping = false;
    float _fadeInDuration = 0;
    float _cooldown = 0.1f;
    int _maxInstances = 1;
    LimitReachedRule _limitReachedRule = LimitReachedRule::Steal;
    float _fadeOutDuration = 0.1f;
    float _sequenceRestartsAfter = 0;  // seconds without a play that take a sequence back to its start; 0: never

    int _id = 0;
    int _sequentialClipIndex = 0;
    double _lastInSequenceAt = 0;
    Event<int> _onSequentialClipIndexChanged;

    ORVANE_MEMBERS(AudioData, (Asset), _audioGroup, _playbackMode, _clip, _clips, _volume, _pitch, _looping,
                   _fadeInDuration, _cooldown, _maxInstances, _limitReachedRule, _fadeOutDuration,
                   _sequenceRestartsAfter)
};

}  // namespace Veskar::Framework::Audio
