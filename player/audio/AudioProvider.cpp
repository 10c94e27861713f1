#include "player/audio/AudioProvider.h"

#include "content/packs/ContentAbstractionSystem.h"
#include "engine/assets/Assets.h"
#include "engine/audio/AudioSource.h"
#include "engine/base/Casts.h"
#include "engine/base/Format.h"
#include "engine/base/Log.h"
#include "engine/scene/SceneObject.h"

namespace Veskar::Framework::Audio {

AudioProviderBase::AudioProviderBase() : _sourceHolder(SceneObject::Create("AudioProvider")) {
    _sourceHolder->SurviveSceneLoads();
}

AudioSource* AudioProviderBase::CreateAudioSource() {
    return _sourceHolder ? &_sourceHolder->AddComponent<AudioSource>() : nullptr;
}

IAudioData* AudioProviderBase::TryLoadAudioData(std::string_view id) {
    auto* data = As<IAudioData>(Load(Format("Audio/{0}", id)));
    if (!data) Log::Error(Format("The audio data {0} could not be loaded.", id));
    return data;
}

IAudioGroupData* AudioProviderBase::TryLoadAudioGroup(std::string_view groupId) {
    auto* group = As<IAudioGroupData>(Load(Format("Audio/Groups/{0}", groupId)));
    if (!group) Log::Error(Format("The audio group {0} could not be loaded.", groupId));
    return group;
}

Asset* ResourcesAudioProvider::Load(const std::string& path) {
    return Assets::LoadAny(path);
}

Asset* CasAudioProvider::Load(const std::string& path) {
    return _content.LoadAsset<Asset>(path + ".asset");
}

}  // namespace Veskar::Framework::Audio
