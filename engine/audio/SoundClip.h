#pragma once

#include "engine/assets/Asset.h"
#include "engine/audio/SoundRecipe.h"

namespace Orvane {

/// A sound that sources play. Its samples are made when it is first to be heard, and so never in a headless run.
class SoundClip : public Asset, public SoundRecipe {
public:
    /// Seconds, as the recipe stood when it was loaded.
    float Length() const { return _length; }

    void OnLoaded() override;

private:
    float _length = 0;

    ORVANE_MEMBERS(SoundClip, (Asset, SoundRecipe))
};

}  // namespace Orvane
