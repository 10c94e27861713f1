#pragma once

#include "engine/reflect/Members.h"
#include "engine/scene/Component.h"

namespace Orvane {
class Label;
}

namespace Veskar::Mirel::Game {

struct EnemiesContainerData;

/// Shows how many enemies have been killed since it started.
class KillCounterDisplay final : public Component {
public:
    void OnStart() override;

private:
    void CountKill();
    void Show();

    EnemiesContainerData* _enemiesContainerData = nullptr;
    Ref<Label> _counterText;
    int _totalKills = 0;

    ORVANE_MEMBERS(KillCounterDisplay, (), _enemiesContainerData, _counterText)
};

}  // namespace Veskar::Mirel::Game
