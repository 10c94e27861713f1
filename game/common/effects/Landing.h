#pragma once

#include <string>

#include "engine/reflect/Members.h"
#include "engine/scene/Component.h"

namespace Veskar::Mirel::Game {

/// Leaves an effect where its object comes down, at an event of that object's clip.
class Landing final : public Component {
public:
    std::string particleEffectPath;

    void TriggerLandingVfx();

    ORVANE_MEMBERS(Landing, (Component), particleEffectPath)
};

}  // namespace Veskar::Mirel::Game
