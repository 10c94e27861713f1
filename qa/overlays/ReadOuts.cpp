#include "qa/overlays/ReadOuts.h"

#include "engine/base/Clock.h"
#include "engine/base/Format.h"
#include "engine/scene/Scenes.h"
#include "game/arena/timeline/data/ArenaData.h"
#include "game/combat/damage/DamageReceiver.h"
#include "game/combat/drops/CollectableController.h"
#include "game/combat/enemies/Enemy.h"
#include "game/combat/weapons/ActorWeaponsController.h"
#include "qa/overlays/RunningArena.h"

namespace Veskar::Mirel::Game::QA {
namespace {

std::optional<float> DamageOf(const WeaponController* weapon) {
    return weapon && weapon->Data()->Damage ? weapon->Data()->Damage->DamageValue() : std::nullopt;
}

}  // namespace

void QAReadOut::OnFrame() {
    if (const std::optional<std::string> text = Read()) _textBox->SetText(*text);
}

std::optional<std::string> QAXpDisplay::Read() {
    if (Clock::FrameNumber() % FrameBuffer != 0) return std::nullopt;

    const float reached = _formulaData->GetRequiredExperience(_playerLevelObject->Value);
    const float next = _formulaData->GetRequiredExperience(_playerLevelObject->Value + 1);
    return Format("XP Ratio:{0}/{1}\nXP Total: {2}", _xPObject->Value - reached, next - reached, _xPObject->Value);
}

std::optional<std::string> QAPlayerHpDisplay::Read() {
    return Format("Player HP:\n{0}/{1}\nPlayer Regen:\n{2}/{3}seconds", _playerHealth->Value,
                  _playerData->MaxHealth.GetValue(), _playerData->HealthRegen.GetValue(),
                  _playerData->HealthRegenTickSeconds.GetValue());
}

std::optional<std::string> QAEnemiesHpDisplay::Read() {
    float health = 0, maxHealth = 0;
    for (const Ref<Unit>& unit : _unitsContainerData->Find()) {
        if (const auto* receiver = unit->GetComponent<DamageReceiver>()) {
            health += receiver->Health();
            maxHealth += receiver->MaxHealth();
        }
    }
    return Format("Total Enemies HP:\n{0}/{1}", health, maxHealth);
}

std::optional<std::string> QAExtraInfoTracker::Read() {
    std::string text = Format("Enemies:{0}<br>", Scenes::FindComponents<Enemy>().size());
    if (const auto* sequencer = RunningArena::Sequencer())
        text += Format("Wave: {0}\n", sequencer->CurrentSequenceIndex());

    const std::vector<Experience*> drops = Scenes::FindComponents<Experience>();
    float points = 0;
    for (const Experience* drop : drops) points += drop->Points;
    return text + Format("XP: {0}\nXP Value: {1}", drops.size(), points);
}

std::optional<std::string> QAPlayerDPSDisplay::Read() {
    const Player* hero = RunningArena::Hero();
    const auto* wave = hero ? RunningArena::Sequencer()->CurrentSequenceItem() : nullptr;
    if (!wave || wave->Duration <= 0) return std::nullopt;  // the last wave has no length

    const ActorWeaponsController& weapons = hero->GetActorWeaponsController();
    const std::optional<float> primary = DamageOf(weapons.GetPrimary());
    float secondary = 0;
    for (const WeaponController* weapon : weapons.GetSecondary()) secondary += DamageOf(weapon).value_or(0);

    const auto perSecond = [&](float damage) { return Format("{0}", damage / wave->Duration); };
    return Format("DPS:\nPrimary: {0}\nSecondary: {1}\nTotal: {2}", primary ? perSecond(*primary) : "",
                  perSecond(secondary), primary ? perSecond(*primary + secondary) : "");
}

std::optional<std::string> QaDamageTracker::Read() {
    const Player* hero = RunningArena::Hero();
    auto* books = hero ? hero->GetComponent<DamageTrackingController>() : nullptr;
    return books ? std::optional(ReadDamage(*books)) : std::nullopt;
}

std::string QACumultativeDamageByPlayerDisplay::ReadDamage(DamageTrackingController& books) {
    return Format("Total Damage: \n{0}", books.TotalDamage());
}

std::string QAWeaponInfoTracker::ReadDamage(DamageTrackingController& books) {
    return books.GetWeaponsDamageTelemetryAsText();
}

std::string QAWaveDamageByPlayerDisplay::ReadDamage(DamageTrackingController& books) {
    const int wave = RunningArena::Sequencer()->CurrentSequenceIndex();
    if (wave != _currentWaveIndex || _books.Get() != &books) {
        _books = books;
        _currentWaveIndex = wave;
        _damageBeforeWave = books.TotalDamage();
    }
    return Format("Dmg Wave {0}: \n{1}", wave, books.TotalDamage() - _damageBeforeWave);
}

}  // namespace Veskar::Mirel::Game::QA
