#pragma once

#include <string>
#include <string_view>

#include "engine/base/Event.h"
#include "engine/reflect/Members.h"
#include "framework/service/IService.h"

namespace Orvane {
class AudioSource;
class SoundClip;
struct MixerGroup;
}  // namespace Orvane

namespace Veskar::Framework::Audio {

/// What a play does when the sound already has as many instances as it may.
enum class LimitReachedRule { Ignore, Steal };
ORVANE_ENUM(LimitReachedRule, Ignore, Steal)

/// A sound, and the rules by which it starts. `Clip`, `Volume` and `Pitch` draw anew at every call.
struct IAudioData {
    virtual ~IAudioData() = default;

    /// Equal for sounds of equal name.
    virtual int Id() const = 0;
    virtual const std::string& Name() const = 0;
    virtual SoundClip* Clip() = 0;
    virtual std::string_view GroupId() const = 0;
    virtual float FadeInDuration() const = 0;
    virtual float Volume() const = 0;
    virtual float Pitch() const = 0;
    virtual bool Looping() const = 0;
    /// Seconds that every instance must have played before another starts.
    virtual float Cooldown() const = 0;
    /// 0 or less: no limit.
    virtual int MaxInstances() const = 0;
    virtual LimitReachedRule GetLimitReachedRule() const = 0;
    virtual float FadeOutDuration() const = 0;
    virtual int SequentialClipIndex() const = 0;
    virtual void SetSequentialClipIndex(int index) = 0;
    virtual Event<int>& OnSequentialClipIndexChangedEvent() = 0;
};

struct IAudioGroupData {
    virtual ~IAudioGroupData() = default;

    virtual const std::string& Name() const = 0;
    virtual const MixerGroup* Group() const = 0;
    virtual int MaxCapacity() const = 0;
};

/// A null sound, and an id that does not load, play and stop nothing.
struct IAudioService : virtual Service::IService {
    /// Null when the play is refused. The source is the sound's only for as long as that plays.
    virtual AudioSource* Play(IAudioData* data) = 0;
    virtual AudioSource* Play(std::string_view id) = 0;

    /// All instances of the sound; at once when `fadeDuration` is 0.
    virtual void Stop(IAudioData* data, float fadeDuration) = 0;
    virtual void Stop(std::string_view id, float fadeDuration) = 0;

    /// Over the sound's own `FadeOutDuration`.
    virtual void FadeOut(IAudioData* data) = 0;
    virtual void FadeOut(std::string_view id) = 0;

    virtual bool IsGroupMuted(std::string_view groupId) = 0;
    /// Kept from run to run. The sounds of a muted group still play, unheard.
    virtual void SetGroupMuted(std::string_view groupId, bool muted) = 0;

    virtual void Update(float deltaTime) = 0;
};

}  // namespace Veskar::Framework::Audio
