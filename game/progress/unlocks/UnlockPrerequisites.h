#pragma once

// What the player must have or do for a feature. None of them reads parameters, and all may outlive scenes.

#include <string>

#include "engine/base/Ref.h"
#include "framework/prerequisites/IPrerequisite.h"

namespace Veskar::Core::Template::Joystick {
class InputVariable;
}
namespace Veskar::Mirel::Game {
class GearService;
struct GameTransitionData;
struct IGearMergeProvider;
}  // namespace Veskar::Mirel::Game
namespace Veskar::Mirel::Game::GameplaySequencing {
struct ArenaData;
class GameplaySequencer;
}  // namespace Veskar::Mirel::Game::GameplaySequencing
namespace Veskar::Mirel::Game::Squads {
class SquadService;
}

namespace Veskar::Mirel::Game::Unlocks {

using Framework::Prerequisites::IPrerequisite;
using Framework::Prerequisites::PrerequisitePackage;

/// He owns a kind of gear that a new account does not have.
class HasGearItemPrerequisite final : public IPrerequisite {
public:
    explicit HasGearItemPrerequisite(const GearService& gearService) : _gearService(gearService) {}
    bool IsMet(const PrerequisitePackage*) override;

private:
    const GearService& _gearService;
};

class HasMergeableItemsPrerequisite final : public IPrerequisite {
public:
    explicit HasMergeableItemsPrerequisite(const IGearMergeProvider& mergeProvider) : _mergeProvider(mergeProvider) {}
    bool IsMet(const PrerequisitePackage*) override;

private:
    const IGearMergeProvider& _mergeProvider;
};

/// He is steering at this moment.
class HasMovedPrerequisite final : public IPrerequisite {
public:
    using InputVariable = Core::Template::Joystick::InputVariable;

    explicit HasMovedPrerequisite(const InputVariable& input) : _input(input) {}
    bool IsMet(const PrerequisitePackage*) override;

private:
    const InputVariable& _input;
};

/// He has stood in a beacon until it answered. Not met once that run's squad has gone.
class UsedSquadBeaconPrerequisite final : public IPrerequisite {
public:
    explicit UsedSquadBeaconPrerequisite(Squads::SquadService& squadService);
    bool IsMet(const PrerequisitePackage*) override;

private:
    Ref<Squads::SquadService> _squadService;
};

/// He is in any scene but this one.
class SwitchScenePrerequisite final : public IPrerequisite {
public:
    explicit SwitchScenePrerequisite(std::string sceneName) : _sceneName(std::move(sceneName)) {}
    bool IsMet(const PrerequisitePackage*) override;

private:
    std::string _sceneName;
};

/// Judges how long the present run has lasted. It is not met between runs, nor in another arena than its own.
class ArenaDurationPrerequisite : public IPrerequisite {
public:
    ArenaDurationPrerequisite(float limitSeconds, const GameplaySequencing::ArenaData* arena);
    bool IsMet(const PrerequisitePackage*) final;

private:
    virtual bool Accepts(float seconds, float limit) const = 0;

    float _limitSeconds;
    const GameplaySequencing::ArenaData* _arena;
    const GameTransitionData& _gameTransitionData;
    Ref<GameplaySequencing::GameplaySequencer> _gameplaySequencer;  // looked for again when its scene has gone
};

class MinDurationArenaSurvivedPrerequisite final : public ArenaDurationPrerequisite {
public:
    using ArenaDurationPrerequisite::ArenaDurationPrerequisite;

private:
    bool Accepts(float seconds, float limit) const override { return seconds >= limit; }
};

class MaxDurationArenaSurvivedPrerequisite final : public ArenaDurationPrerequisite {
public:
    using ArenaDurationPrerequisite::ArenaDurationPrerequisite;

private:
    bool Accepts(float seconds, float limit) const override { return seconds < limit; }
};

}  // namespace Veskar::Mirel::Game::Unlocks
