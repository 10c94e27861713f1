/*
 * Gives the pack tests a running world with mounted packs, and helpers that carry an asynchronous
 * load to its end and hand back its answer.
 */
#pragma once

#include "player/audio/Types.h"
#include "tests/support/TestWorld.h"
#include "tests/support/packs/MountedPacks.h"

namespace Veskar::Framework::Content {

// Being a base class listed before MountedPacks, it makes the world exist before the packs and
// outlive them.
struct WorldWithSounds {
    TestWorld World{{.Registrations = {Audio::RegisterTypes}}};
};

struct PackWorld : testing::Test, WorldWithSounds, MountedPacks {
    using enum AssetBundleRetentionMode;
    using enum VirtualResourceType;

    /// Advances it once a frame, to its end.
    void Finish(Routine routine) {
        EXPECT_TRUE(World.RunUntil([&] { return !routine.Advance(); }, 60));
    }

    TextAsset* LoadAsync(const std::string& path) {
        // Empty means that the callback never came, and value() then throws; a null asset is an
        // answer.
        std::optional<TextAsset*> answer;
        Finish(CAS.LoadAssetAsync<TextAsset>(path, [&](TextAsset* asset) { answer = asset; }));
        return answer.value();
    }

    std::optional<std::string> LoadTextAsync(const std::string& path) {
        std::optional<std::string> answer = "no callback";
        Finish(CAS.LoadAllTextAsync(path, [&](std::optional<std::string> text) { answer = std::move(text); }));
        return answer;
    }

    bool IsOpen(std::string_view bundle) const { return Bundles.TryGetLoadedAssetBundle(bundle) != nullptr; }
};

}  // namespace Veskar::Framework::Content
