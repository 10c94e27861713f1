#include "player/audio/AudioData.h"

#include "engine/base/Clock.h"
#include "engine/base/Format.h"
#include "engine/base/Global.h"
#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "framework/flow/mono/AppMono.h"
#include "player/audio/AudioService.h"

namespace Veskar::Framework::Audio {
namespace {

AudioService* SharedService() {
    Ref<AudioService>& service = Global<Ref<AudioService>>();
    if (service) return service.Get();

    if (auto* app = Flow::Mono::AppMono::Instance())
        service = app->ServiceManager().GetServiceImplementing<AudioService>();
    return service.Get();
}

}  // namespace

void AudioData::PlaySfx() {
    if (AudioService* service = SharedService()) service->Play(this);
}

void AudioData::StopSfx() {
    if (AudioService* service = SharedService()) service->Stop(this, 0);
}

void AudioData::FadeOutSfx() {
    if (AudioService* service = SharedService()) service->FadeOut(this);
}

SoundClip* AudioData::Clip() {
    if (_playbackMode == PlaybackMode::Single || _clips.empty()) return _clip;

    _clip = _playbackMode == PlaybackMode::Sequential ? NextInSequence() : _clips[Random::Index(_clips.size())];
    return _clip;
}

std::string_view AudioData::GroupId() const {
    return _audioGroup ? std::string_view(_audioGroup->Asset::Name()) : std::string_view();
}

void AudioData::OnLoaded() {
    _id = static_cast<int>(StableHash(Name()));

    const bool hasClip = _playbackMode == PlaybackMode::Single ? _clip != nullptr : !_clips.empty();
    if (!hasClip) Log::Warning(Format("{0}: the sound has no clip", Path()));
    if (!_audioGroup) Log::Warning(Format("{0}: the sound has no group", Path()));
}

SoundClip* AudioData::NextInSequence() {
    const double silence = Clock::UnscaledTime() - std::exchange(_lastInSequenceAt, Clock::UnscaledTime());
    if (_sequenceRestartsAfter > 0 && silence > _sequenceRestartsAfter) _sequentialClipIndex = 0;

    const size_t index = static_cast<size_t>(_sequentialClipIndex) % _clips.size();
    _sequentialClipIndex = static_cast<int>((index + 1) % _clips.size());
    _onSequentialClipIndexChanged.Raise(_sequentialClipIndex);
    return _clips[index];
}

}  // namespace Veskar::Framework::Audio
