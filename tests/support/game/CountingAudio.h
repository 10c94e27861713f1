/*
 * An audio service for tests that makes no sound and only counts requests to play audio data.
 */
#pragma once

#include "player/audio/IAudioService.h"

namespace Veskar::Mirel::Game {

/// Counts the sounds it is asked for, and plays none.
struct CountingAudio : Framework::Audio::IAudioService {
    // Callers get null instead of a source. Only this overload counts; playing by name leaves
    // `Plays` as it is.
    AudioSource* Play(Framework::Audio::IAudioData*) override { return ++Plays, nullptr; }
    AudioSource* Play(std::string_view) override { return nullptr; }
    void Stop(Framework::Audio::IAudioData*, float) override {}
    void Stop(std::string_view, float) override {}
    void FadeOut(Framework::Audio::IAudioData*) override {}
    void FadeOut(std::string_view) override {}
    bool IsGroupMuted(std::string_view) override { return false; }
    void SetGroupMuted(std::string_view, bool) override {}
    void Update(float) override {}

    int Plays = 0;
};

}  // namespace Veskar::Mirel::Game
