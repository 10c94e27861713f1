#pragma once

// Plays every sound of the game. A sound belongs to a group ("Music", "SFX", "VO"), and starts unless one of its kind
// has started in this frame or is still in its cooldown. Where the sound's instances or the group are at their limit,
// the oldest makes room. Tracks are used again, so once they exist a play allocates nothing, and one that is refused,
// as most are in a fight, costs a walk over the group's few tracks.

#include <deque>
#include <memory>
#include <vector>

#include "player/audio/AudioModel.h"
#include "player/audio/AudioProvider.h"
#include "player/audio/AudioTrack.h"

namespace Veskar::Framework::Audio {

class AudioService : public IAudioService, public Service::IUpdateSubscriber, public Referable {
public:
    AudioService(std::shared_ptr<IAudioProvider> audioProvider, std::shared_ptr<IAudioModel> audioModel,
                 bool useUnscaledTime = false);

    /// Whether the trigger components log every play.
    static bool DebugLogs();
    static void SetDebugLogs(bool logs);

    AudioSource* Play(IAudioData* data) override;
    AudioSource* Play(std::string_view id) override;
    void Stop(IAudioData* data, float fadeDuration) override;
    void Stop(std::string_view id, float fadeDuration) override;
    void FadeOut(IAudioData* data) override;
    void FadeOut(std::string_view id) override;
    /// Each of its sounds over its own `FadeOutDuration`.
    void FadeOutGroup(std::string_view groupId);

    bool IsGroupMuted(std::string_view groupId) override;
    void SetGroupMuted(std::string_view groupId, bool muted) override;

    void Update() override;
    void Update(float deltaTime) override;

private:
    struct AudioGroup {
        std::string Id;
        IAudioGroupData* Data = nullptr;  // null: there is no such asset, and no limit
        bool Muted = false;
        std::vector<AudioTrack*> PlayingTracks;  // as they were first started
        std::vector<AudioTrack*> FreeTracks;     // the last freed goes out first
    };

    struct Rivals;

    AudioGroup& GetAudioGroup(std::string_view groupId);
    /// A track among the group's playing ones, or null when the play is refused.
    AudioTrack* TryGetAudioTrack(AudioGroup& group, const IAudioData& data);
    AudioTrack* TryStealingTrack(AudioGroup& group, const Rivals& rivals, int limit);
    AudioTrack* GetTrackForGroup(AudioGroup& group);
    static void StartAudioWithTrack(const AudioGroup& group, IAudioData& data, AudioTrack& track);
    static void SetTrackFree(AudioGroup& group, size_t index);

    std::shared_ptr<IAudioProvider> _audioProvider;
    std::shared_ptr<IAudioModel> _audioModel;
    bool _useUnscaledTime;
    std::deque<AudioGroup> _activeGroups;  // so few that comparing names is quicker than hashing one
    std::deque<AudioTrack> _tracks;
};

}  // namespace Veskar::Framework::Audio
