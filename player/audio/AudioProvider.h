#pragma once

#include "player/audio/IAudioService.h"

namespace Orvane {
class Asset;
class SceneObject;
}  // namespace Orvane

namespace Veskar::Framework::Content {
class ContentAbstractionSystem;
}

namespace Veskar::Framework::Audio {

struct IAudioProvider {
    virtual ~IAudioProvider() = default;

    /// Null once the game has quit.
    virtual AudioSource* CreateAudioSource() = 0;
    /// Each logs an error and gives null when there is no such thing.
    virtual IAudioData* TryLoadAudioData(std::string_view id) = 0;
    virtual IAudioGroupData* TryLoadAudioGroup(std::string_view groupId) = 0;
};

/// Loads "Audio/" + id and "Audio/Groups/" + id from wherever its heir looks. The sources stand on one object, which
/// outlives every scene.
class AudioProviderBase : public IAudioProvider {
public:
    AudioProviderBase();

    AudioSource* CreateAudioSource() override;
    IAudioData* TryLoadAudioData(std::string_view id) override;
    IAudioGroupData* TryLoadAudioGroup(std::string_view groupId) override;

protected:
    virtual Asset* Load(const std::string& path) = 0;

private:
    Ref<SceneObject> _sourceHolder;
};

/// The sounds that ship with the game.
class ResourcesAudioProvider : public AudioProviderBase {
    Asset* Load(const std::string& path) override;
};

/// Sounds out of the content system, where their names end in ".asset".
class CasAudioProvider : public AudioProviderBase {
public:
    explicit CasAudioProvider(Content::ContentAbstractionSystem& content) : _content(content) {}

private:
    Asset* Load(const std::string& path) override;

    Content::ContentAbstractionSystem& _content;
};

}  // namespace Veskar::Framework::Audio
