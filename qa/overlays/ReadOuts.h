#pragma once

// The texts that the QA canvas lays over a run. They outlive it, so they look for what they show in every frame, and
// keep their last text while it is missing.

#include <optional>
#include <string>

#include "engine/ui/Label.h"
#include "game/combat/hero/ExperienceFormulaData.h"
#include "game/combat/hero/PlayerData.h"
#include "game/common/actors/Unit.h"
#include "game/progress/telemetry/DamageTrackingController.h"

namespace Veskar::Mirel::Game::QA {

class QAReadOut : public Component {
public:
    void OnFrame() override;

private:
    /// None leaves the text as it is.
    virtual std::optional<std::string> Read() = 0;

    Ref<Label> _textBox;

    ORVANE_MEMBERS(QAReadOut, (), _textBox)
};

class QAXpDisplay final : public QAReadOut {
    static constexpr int FrameBuffer = 3;  // it is written in one frame of so many

    std::optional<std::string> Read() override;

    Variables::FloatVariable* _xPObject = nullptr;
    Variables::UIntVariable* _playerLevelObject = nullptr;
    ExperienceFormulaData* _formulaData = nullptr;

    ORVANE_MEMBERS(QAXpDisplay, (QAReadOut), _xPObject, _playerLevelObject, _formulaData)
};

class QAPlayerHpDisplay final : public QAReadOut {
    std::optional<std::string> Read() override;

    Variables::FloatVariable* _playerHealth = nullptr;
    PlayerData* _playerData = nullptr;

    ORVANE_MEMBERS(QAPlayerHpDisplay, (QAReadOut), _playerHealth, _playerData)
};

class QAEnemiesHpDisplay final : public QAReadOut {
    std::optional<std::string> Read() override;

    UnitsContainerData* _unitsContainerData = nullptr;

    ORVANE_MEMBERS(QAEnemiesHpDisplay, (QAReadOut), _unitsContainerData)
};

/// Counts enemies and the experience that lies about, and names the wave.
class QAExtraInfoTracker final : public QAReadOut {
    std::optional<std::string> Read() override;

    ORVANE_MEMBERS(QAExtraInfoTracker, (QAReadOut))
};

/// The damage of one hit of the hero's weapons, over the length of the wave.
class QAPlayerDPSDisplay final : public QAReadOut {
    std::optional<std::string> Read() override;

    ORVANE_MEMBERS(QAPlayerDPSDisplay, (QAReadOut))
};

/// A read-out of the books that the hero keeps of his weapons.
class QaDamageTracker : public QAReadOut {
protected:
    using DamageTrackingController = Veskar::Game::Services::Analytics::DamageTrackingController;

private:
    std::optional<std::string> Read() final;
    virtual std::string ReadDamage(DamageTrackingController& books) = 0;

    ORVANE_MEMBERS(QaDamageTracker, (QAReadOut))
};

class QACumultativeDamageByPlayerDisplay final : public QaDamageTracker {
    std::string ReadDamage(DamageTrackingController& books) override;

    ORVANE_MEMBERS(QACumultativeDamageByPlayerDisplay, (QaDamageTracker))
};

class QAWeaponInfoTracker final : public QaDamageTracker {
    std::string ReadDamage(DamageTrackingController& books) override;

    ORVANE_MEMBERS(QAWeaponInfoTracker, (QaDamageTracker))
};

/// Counts from the frame in which it first sees the wave.
class QAWaveDamageByPlayerDisplay final : public QaDamageTracker {
    std::string ReadDamage(DamageTrackingController& books) override;

    Ref<DamageTrackingController> _books;  // each run has its own
    int _currentWaveIndex = -1;
    float _damageBeforeWave = 0;

    ORVANE_MEMBERS(QAWaveDamageByPlayerDisplay, (QaDamageTracker))
};

}  // namespace Veskar::Mirel::Game::QA
