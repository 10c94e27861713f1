/*
 * Stands in for the audio service by answering each request to play with null, while the names of
 * assets asked for by data gather in `Heard` for a test to compare.
 */
#pragma once

#include <string>
#include <vector>

#include "engine/assets/Asset.h"
#include "engine/base/Casts.h"
#include "player/audio/IAudioService.h"

namespace Veskar::Mirel::Game {

/// Notes the sounds it is asked for, and plays none.
struct SilentAudio : Framework::Audio::IAudioService {
    AudioSource* Play(Framework::Audio::IAudioData* data) override {
        // Data that is not an asset still leaves an empty entry, so `Heard` keeps one entry for
        // each such call.
        const auto* asset = As<Asset>(data);
        Heard.push_back(asset ? asset->Name() : "");
        return nullptr;
    }
    AudioSource* Play(std::string_view) override { return nullptr; }
    void Stop(Framework::Audio::IAudioData*, float) override {}
    void Stop(std::string_view, float) override {}
    void FadeOut(Framework::Audio::IAudioData*) override {}
    void FadeOut(std::string_view) override {}
    bool IsGroupMuted(std::string_view) override { return false; }
    void SetGroupMuted(std::string_view, bool) override {}
    void Update(float) override {}

    std::vector<std::string> Heard;  // by the names of their assets
};

}  // namespace Veskar::Mirel::Game
