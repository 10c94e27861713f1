#include "qa/overlays/QASpeedButtons.h"

#include "engine/base/Clock.h"
#include "engine/base/Format.h"
#include "engine/base/Log.h"
#include "engine/base/Random.h"
#include "engine/scene/Scenes.h"
#include "framework/flow/mono/AppMono.h"
#include "framework/flow/mono/SceneMono.h"
#include "game/combat/damage/DamageReceiver.h"
#include "game/combat/drops/DropSpawner.h"
#include "game/combat/enemies/Enemy.h"
#include "game/combat/hero/VariableDamageReceiver.h"
#include "game/common/indicators/IndicatorService.h"
#include "game/common/timescale/TimeScaleService.h"
#include "qa/overlays/RunningArena.h"

namespace Veskar::Mirel::Game::QA {
namespace {

constexpr float k_innerRingRadius = 15;
constexpr float k_outerRingRadius = 20;

}  // namespace

void QASpeedButtons::OnStart() {
    std::erase(_contentPagesList, nullptr);
    ShowPage(_contentListIndex);
    ShowSpeed(_sliderObject->Value());
}

void QASpeedButtons::ShowPage(int index) {
    const int count = static_cast<int>(_contentPagesList.size());
    if (count == 0) return;
    _contentListIndex = (index % count + count) % count;
    for (int page = 0; page < count; ++page) _contentPagesList[page]->SetActive(page == _contentListIndex);
}

void QASpeedButtons::ToggleHideContent() {
    if (_contentPagesList.empty()) return;
    SceneObject& page = *_contentPagesList.at(_contentListIndex);
    page.SetActive(!page.IsActiveSelf());
}

void QASpeedButtons::UpdateTimeScaleDefault(float percent) {
    UpdateCurrentTimeScale(percent);
    if (auto* time = AppService<Services::TimeScaleService>()) time->GameSpeed = percent / 100;
    ShowSpeed(percent);
}

void QASpeedButtons::UpdateCurrentTimeScale(float percent) {
    Clock::SetTimeScale(percent / 100);
}

void QASpeedButtons::ShowSpeed(float percent) {
    _sliderText->SetText(Format("{0}%", percent));
}

void QASpeedButtons::SpawnSkillLottery(int size) {
    SpawnDrop(size == 3 ? _lotteryLarge : size == 2 ? _lotteryMedium : _lotterySmall);
}

void QASpeedButtons::SpawnXPRing() {
    if (_dropList.empty()) return;
    for (int spawned = 0; spawned < _amountOfXpToSpawn; ++spawned) {
        DropData* drop = _dropList[Random::Index(_dropList.size())];
        const float radius = Random::Range(k_innerRingRadius, k_outerRingRadius);
        SpawnDrop(drop, Vector3::FromXZ(Random::OnUnitCircle()) * radius);
    }
}

void QASpeedButtons::SpawnDrop(DropData* drop, Vector3 fromHero) {
    const Player* hero = RunningArena::Hero();
    if (!hero || !_servicesData->PoolingService) return;
    DropSpawner(*_servicesData->PoolingService, SceneService<Indicator::IndicatorService>())
        .Spawn(drop, hero->GetTransform().Position() + fromHero);
}

void QASpeedButtons::LevelUp() {
    if (RunningArena::Hero()) _playerLevel->Add(1);
}

void QASpeedButtons::SpawnRandomTrooper() {
    if (SquadService* squad = RunningArena::Squad()) squad->SpawnRandomTrooper();
}

void QASpeedButtons::KillTroopers() {
    if (SquadService* squad = RunningArena::Squad())
        for (DamageReceiver* receiver : squad->ReceiversOfLiveTroopers()) receiver->Destroy();
}

void QASpeedButtons::WinArena() {
    if (GameplaySequencer* sequencer = RunningArena::Sequencer()) sequencer->DebugWinViaTimer();
}

void QASpeedButtons::LoseArena() {
    const Player* hero = RunningArena::Hero();
    if (!hero) return;
    VariableDamageReceiver& receiver = hero->GetDamageReceiver();
    if (receiver.IsAlive()) receiver.Receive(receiver.Health(), nullptr, Vector3::Zero());
}

void QASpeedButtons::ResetEnemyPos() {
    Enemy* enemy = Scenes::FindComponent<Enemy>();
    if (!enemy) return;
    enemy->Translate(Vector3::Zero());
    Log::Info(enemy->GetObject().Name());
}

}  // namespace Veskar::Mirel::Game::QA
