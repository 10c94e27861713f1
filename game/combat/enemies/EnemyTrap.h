#pragma once

#include "engine/scene/Component.h"
#include "game/common/actors/ContainerData.h"

namespace Veskar::Mirel::Game::Enemies {

/// Marks a place that troopers keep away from while it is shown.
class EnemyTrap final : public Component {
public:
    void OnEnabled() override;

    ORVANE_MEMBERS(EnemyTrap, ())
};

}  // namespace Veskar::Mirel::Game::Enemies

namespace Veskar::Mirel::Game {

struct EnemyTrapsContainerData : ContainerData<Enemies::EnemyTrap> {
    static constexpr const char* ResourcePath = "Variables/EnemyTrapsContainer";
    ORVANE_MEMBERS(EnemyTrapsContainerData, (Asset))
};

}  // namespace Veskar::Mirel::Game
