#pragma once

// One kind of enemy, authored under "Data/Enemy". It has a mover and a way to hurt, or a sequence of states, beside
// which a mover lets a phase's enemy walk. The class of each choice, its "$type", selects the code that carries it out.

#include <memory>
#include <string>
#include <vector>

#include "game/combat/damage/DamageResolvers.h"
#include "game/combat/enemies/data/DamageData.h"
#include "game/combat/enemies/data/ModifierData.h"
#include "game/combat/enemies/data/MoverData.h"
#include "game/combat/enemies/data/StateData.h"
#include "game/common/actors/Target.h"
#include "game/common/effects/Vfx.h"
#include "game/common/pooling/PoolItem.h"

namespace Veskar::Framework::Audio {
class AudioData;
}

namespace Veskar::Mirel::Game::Enemies {

/// An enemy keeps its height whatever is set here.
struct RigidbodyData : Weapons::Data::RigidbodyData {
    bool FreezePosition = false;

    ORVANE_MEMBERS(RigidbodyData, (Weapons::Data::RigidbodyData), FreezePosition)
};

struct EnemyData : Asset, IPoolData {
    EnemyData() { Modifiers.push_back(std::make_unique<NoModifierData>()); }

    Stat Health;          // read at every spawn
    std::string ArtPath;  // of a template with an `EnemyView` on its root
    RigidbodyData Rigidbody;

    bool HasStateSequence = false;
    std::vector<std::unique_ptr<FSM::Data::IEnemyStateData>> States;  // it begins in the first
    std::unique_ptr<IMoverData> MoverData;
    std::unique_ptr<Data::Damage::IDamageData> DamageData;
    std::vector<std::unique_ptr<IModifierData>> Modifiers;

    Framework::Audio::AudioData* HitSfx = nullptr;
    Framework::Audio::AudioData* DeathSfx = nullptr;
    bool HasDeathVoiceLineSfx = false;
    Framework::Audio::AudioData* DeathVoiceLineSfx = nullptr;
    VfxData* HitVfxData = nullptr;
    VfxData* DeathVfxData = nullptr;

    int Layer = 0;  // for whoever spawns it to pass on
    TargetTag Tag = TargetTag::Undefined;
    VulnerabilityDictionary Vulnerability;

    static void Describe(RulesOf<EnemyData>& rules);

    ORVANE_MEMBERS(EnemyData, (Asset), Health, ArtPath, Rigidbody, HasStateSequence, States, MoverData, DamageData,
                   Modifiers, HitSfx, DeathSfx, HasDeathVoiceLineSfx, DeathVoiceLineSfx, HitVfxData, DeathVfxData,
                   Layer, Tag, Vulnerability)
};

}  // namespace Veskar::Mirel::Game::Enemies

namespace Veskar::Mirel::Game {
using Enemies::EnemyData;
}
