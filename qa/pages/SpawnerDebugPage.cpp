/*
 * Fills the page with two sliders and a button for each enemy asset when it first opens, and
 * spawns the button's enemy when it is pressed. A press reads both sliders at that moment, so Load
 * must have run first. Without a sequencer from RunningArena a press does nothing, and the menu
 * stays open.
 */
#include "qa/pages/SpawnerDebugPage.h"

#include "engine/assets/Assets.h"
#include "game/combat/enemies/EnemySpawner.h"
#include "qa/debugmenu/DebugMenuService.h"
#include "qa/overlays/RunningArena.h"

namespace Veskar::Game::Debug {

void SpawnerDebugPage::OnPageOpened() {
    if (!_enemiesToSpawn) Load();
    DebugMenuPage::OnPageOpened();
}

void SpawnerDebugPage::Load() {
    _enemiesToSpawn = Instantiate(*_sliderPrefab, _contentRoot.Get());
    _enemiesToSpawn->Init("Num to Spawn", 1, 50, true);
    _distanceFromPlayerToSpawn = Instantiate(*_sliderPrefab, _contentRoot.Get());
    _distanceFromPlayerToSpawn->Init("Dist From Player", 10, 50, false);

    for (auto* enemy : Assets::LoadAll<Mirel::Game::EnemyData>(EnemyDataPathInResources)) {
        // Several kinds may share one look.
        std::string label = enemy->ArtPath.substr(enemy->ArtPath.rfind('/') + 1);
        // An art path "Enemies/Bat" of an enemy named "FastBat" gives "Bat (FastBat)". A path
        // without a slash is kept whole, since npos + 1 wraps to 0.
        if (label != enemy->Name()) label += " (" + enemy->Name() + ")";
        Instantiate(*_buttonWithCallbackPrefab, _contentRoot.Get()).Init([this, enemy] { Spawn(*enemy); }, label);
    }
}

void SpawnerDebugPage::Spawn(Mirel::Game::EnemyData& enemy) {
    auto* sequencer = Mirel::Game::QA::RunningArena::Sequencer();
    if (!sequencer) return;
    for (int left = ToInt(_enemiesToSpawn->GetValue()); left > 0; --left)
        sequencer->SpawnEnemy(enemy, _distanceFromPlayerToSpawn->GetValue());

    auto* menu = DebugMenuFramework::Service::DebugMenuService::Find();
    if (menu && _closeMenuAfterSpawn->IsOn()) menu->CloseDebugMenu();
}

}  // namespace Veskar::Game::Debug
