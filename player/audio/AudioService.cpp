#include "player/audio/AudioService.h"

#include <algorithm>

#include "engine/base/Clock.h"
#include "engine/base/Global.h"

namespace Veskar::Framework::Audio {
namespace {

struct DebugSwitch {
    bool IsOn = false;
};

}  // namespace

/// The tracks that stand in a new sound's way. Of two equally old ones, the one added first counts as older.
struct AudioService::Rivals {
    int Count = 0;
    AudioTrack* Oldest = nullptr;
    AudioTrack* SecondOldest = nullptr;

    void Add(AudioTrack* track) {
        ++Count;
        if (!Oldest || track->PlayTime() > Oldest->PlayTime()) {
            SecondOldest = std::exchange(Oldest, track);
        } else if (!SecondOldest || track->PlayTime() > SecondOldest->PlayTime()) {
            SecondOldest = track;
        }
    }
};

AudioService::AudioService(std::shared_ptr<IAudioProvider> audioProvider, std::shared_ptr<IAudioModel> audioModel,
                           bool useUnscaledTime)
    : _audioProvider(std::move(audioProvider)), _audioModel(std::move(audioModel)), _useUnscaledTime(useUnscaledTime) {}

bool AudioService::DebugLogs() {
    return Global<DebugSwitch>().IsOn;
}

void AudioService::SetDebugLogs(bool logs) {
    Global<DebugSwitch>().IsOn = logs;
}

AudioSource* AudioService::Play(IAudioData* data) {
    if (!data) return nullptr;

    AudioGroup& group = GetAudioGroup(data->GroupId());
    AudioTrack* track = TryGetAudioTrack(group, *data);
    if (!track) return nullptr;

    StartAudioWithTrack(group, *data, *track);
    return track->Source();
}

AudioSource* AudioService::Play(std::string_view id) {
    return Play(_audioProvider->TryLoadAudioData(id));
}

void AudioService::Stop(IAudioData* data, float fadeDuration) {
    if (!data) return;

    AudioGroup& group = GetAudioGroup(data->GroupId());
    for (size_t index = group.PlayingTracks.size(); index-- > 0;) {
        AudioTrack& track = *group.PlayingTracks[index];
        if (track.AudioId() != data->Id()) continue;

        if (fadeDuration > 0) {
            track.FadeTo(0, fadeDuration);
        } else {
            SetTrackFree(group, index);
        }
    }
}

void AudioService::Stop(std::string_view id, float fadeDuration) {
    Stop(_audioProvider->TryLoadAudioData(id), fadeDuration);
}

void AudioService::FadeOut(IAudioData* data) {
    if (!data) return;

    for (AudioTrack* track : GetAudioGroup(data->GroupId()).PlayingTracks) {
        if (track->AudioId() == data->Id()) track->FadeTo(0, data->FadeOutDuration());
    }
}

void AudioService::FadeOut(std::string_view id) {
    FadeOut(_audioProvider->TryLoadAudioData(id));
}

void AudioService::FadeOutGroup(std::string_view groupId) {
    if (!_audioProvider->TryLoadAudioGroup(groupId)) return;

    for (AudioTrack* track : GetAudioGroup(groupId).PlayingTracks) track->FadeOut();
}

bool AudioService::IsGroupMuted(std::string_view groupId) {
    return GetAudioGroup(groupId).Muted;
}

void AudioService::SetGroupMuted(std::string_view groupId, bool muted) {
    _audioModel->SetMuted(groupId, muted);

    AudioGroup& group = GetAudioGroup(groupId);
    group.Muted = muted;
    for (AudioTrack* track : group.PlayingTracks) track->SetSourceVolume(muted ? 0 : track->Volume());
}

void AudioService::Update() {
    Update(_useUnscaledTime ? Clock::UnscaledFrameTime() : Clock::FrameTime());
}

void AudioService::Update(float deltaTime) {
    for (AudioGroup& group : _activeGroups) {
        for (size_t index = group.PlayingTracks.size(); index-- > 0;) {
            AudioTrack& track = *group.PlayingTracks[index];
            track.Update(deltaTime);
            if (track.IsCompleted()) {
                SetTrackFree(group, index);
            } else if (group.Muted) {
                track.SetSourceVolume(0);  // whatever a fade has made of it
            }
        }
    }
}

AudioService::AudioGroup& AudioService::GetAudioGroup(std::string_view groupId) {
    for (AudioGroup& group : _activeGroups) {
        if (group.Id == groupId) return group;
    }
    IAudioGroupData* data = _audioProvider->TryLoadAudioGroup(groupId);
    return _activeGroups.emplace_back(AudioGroup{std::string(groupId), data, _audioModel->IsMuted(groupId)});
}

AudioTrack* AudioService::TryGetAudioTrack(AudioGroup& group, const IAudioData& data) {
    const int id = data.Id();
    const float cooldown = data.Cooldown();
    Rivals sameSound;
    for (AudioTrack* track : group.PlayingTracks) {
        if (track->AudioId() != id) continue;
        if (track->PlayTime() == 0 || track->PlayTime() < cooldown) return nullptr;
        sameSound.Add(track);
    }

    if (const int limit = data.MaxInstances(); limit >= 1 && sameSound.Count >= limit) {
        if (data.GetLimitReachedRule() == LimitReachedRule::Ignore) return nullptr;
        if (data.GetLimitReachedRule() == LimitReachedRule::Steal) return TryStealingTrack(group, sameSound, limit);
    }

    if (!group.Data) return GetTrackForGroup(group);
    const int capacity = std::max(1, group.Data->MaxCapacity());
    if (std::ssize(group.PlayingTracks) < capacity) return GetTrackForGroup(group);

    Rivals wholeGroup;
    for (AudioTrack* track : group.PlayingTracks) wholeGroup.Add(track);
    return TryStealingTrack(group, wholeGroup, capacity);
}

AudioTrack* AudioService::TryStealingTrack(AudioGroup& group, const Rivals& rivals, int limit) {
    // One track beyond the limit is allowed, for the sound that is fading out.
    if (rivals.Count == limit) {
        rivals.Oldest->FadeOut();
        return GetTrackForGroup(group);
    }

    rivals.SecondOldest->FadeOut();
    rivals.Oldest->Stop();
    return rivals.Oldest;
}

AudioTrack* AudioService::GetTrackForGroup(AudioGroup& group) {
    if (group.FreeTracks.empty()) {
        AudioSource* source = _audioProvider->CreateAudioSource();
        if (!source) return nullptr;

        group.PlayingTracks.push_back(&_tracks.emplace_back(*source));
        group.FreeTracks.reserve(group.PlayingTracks.capacity());
    } else {
        group.PlayingTracks.push_back(group.FreeTracks.back());
        group.FreeTracks.pop_back();
    }
    return group.PlayingTracks.back();
}

void AudioService::StartAudioWithTrack(const AudioGroup& group, IAudioData& data, AudioTrack& track) {
    track.SetData(data, group.Data);
    // Drawn in a muted group too: the switches of the settings must not change the dice of a run.
    const float volume = data.Volume();
    track.SetSourceVolume(group.Muted ? 0 : volume);
    if (data.FadeInDuration() > 0) {
        track.SetSourceVolume(0);
        track.FadeTo(data.Volume(), data.FadeInDuration());
    }
    track.Play();
}

void AudioService::SetTrackFree(AudioGroup& group, size_t index) {
    AudioTrack* track = group.PlayingTracks[index];
    group.PlayingTracks.erase(group.PlayingTracks.begin() + static_cast<std::ptrdiff_t>(index));
    group.FreeTracks.push_back(track);
    track->Stop();
    track->Release();
}

}  // namespace Veskar::Framework::Audio
