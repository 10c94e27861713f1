#include "player/audio/AudioTrigger.h"

#include "engine/base/Format.h"
#include "engine/base/Log.h"
#include "player/audio/AudioData.h"
#include "player/audio/AudioService.h"

namespace Veskar::Framework::Audio {
namespace {

bool IsProvided(const AudioData* data, std::string_view operation, const Component& caller) {
    if (data) return true;

    Log::Error(Format("{0} was called but no AudioData was provided on object `{1}`", operation, caller.Name()),
               &caller);
    return false;
}

void PlayAndTell(AudioData* data, std::string_view operation, const Component& caller) {
    if (!IsProvided(data, operation, caller)) return;

    if (AudioService::DebugLogs()) {
        Log::Info(Format("{0} - Name: `{1}`, GroupId: `{2}`", operation, data->Name(), data->GroupId()), &caller);
    }
    data->PlaySfx();
}

}  // namespace

void AudioTrigger::PlaySfx() {
    if (IsProvided(_audioData, "PlaySfx", *this)) _audioData->PlaySfx();
}

void AudioTrigger::StopSfx() {
    if (IsProvided(_audioData, "StopSfx", *this)) _audioData->StopSfx();
}

void AudioTrigger::PlaySfxWithData(AudioData* data) {
    PlayAndTell(data, "PlaySfxWithData", *this);
}

void AudioTrigger::StopSfxWithData(AudioData* data) {
    if (IsProvided(data, "StopSfxWithData", *this)) data->StopSfx();
}

void AudioTrigger::FadeOutSfxWithData(AudioData* data) {
    if (IsProvided(data, "FadeOutSfxWithData", *this)) data->FadeOutSfx();
}

void AudioTrigger::OnEnabled() {
    if (_playOnEnable) PlaySfx();
}

void ToastAudioPlayer::PlayWithData(AudioData* data) {
    PlayAndTell(data, "PlayWithData", *this);
}

}  // namespace Veskar::Framework::Audio
