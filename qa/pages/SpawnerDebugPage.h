#pragma once

// A button for each kind of enemy, which puts so many of them around the hero. A kind that the arena does not list gets
// its pool on the spot, of which the pools warn.

#include "engine/ui/controls/Toggle.h"
#include "game/combat/enemies/data/EnemyData.h"
#include "qa/debugmenu/DebugMenuPage.h"
#include "qa/overlays/DebugWidgets.h"

namespace Veskar::Game::Debug {

class SpawnerDebugPage final : public DebugMenuFramework::Implementation::DebugMenuPage {
public:
    static constexpr const char* EnemyDataPathInResources = "Data/Enemy";

    void OnPageOpened() override;

private:
    void Load();
    void Spawn(Mirel::Game::EnemyData& enemy);

    Ref<Toggle> _closeMenuAfterSpawn;
    SliderWithLabel* _sliderPrefab = nullptr;
    DebugButtonWithCallback* _buttonWithCallbackPrefab = nullptr;
    Ref<SceneObject> _contentRoot;

    // Both are made at the first opening.
    Ref<SliderWithLabel> _enemiesToSpawn;
    Ref<SliderWithLabel> _distanceFromPlayerToSpawn;

    ORVANE_MEMBERS(SpawnerDebugPage, (DebugMenuFramework::Implementation::DebugMenuPage), _closeMenuAfterSpawn,
                   _sliderPrefab, _buttonWithCallbackPrefab, _contentRoot)
};

}  // namespace Veskar::Game::Debug
