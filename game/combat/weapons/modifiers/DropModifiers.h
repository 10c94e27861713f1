#pragma once

// Shots that make drops, and shots that do away with them.

#include "game/combat/drops/CollectableStayDamageDealer.h"
#include "game/combat/drops/DropPicker.h"
#include "game/combat/weapons/data/BonusDropData.h"
#include "game/combat/weapons/data/ModifierData.h"
#include "game/combat/weapons/modifiers/ModifierFactory.h"
#include "game/common/variables/Variables.h"

namespace Veskar::Mirel::Game::Weapons::Modifiers {

/// Scatters further drops round the listed kinds of enemies that the shot kills.
class BonusDropModifierMode final : public IModifierProvider, public Referable {
public:
    BonusDropModifierMode(const Data::BonusDropModifierData& data, const ModifierHost& host);

private:
    void OnKill(const DestroyParams& kill);
    void Scatter(const StaticDrop& drop, Vector3 centre);

    const Data::BonusDropModifierData& _modifierData;
    IDropSpawner* _dropSpawner;
    const ISkillsProvider* _skillsProvider;
    const Variables::UIntVariable* _playerLevel;
    DropPicker _dropPicker;
};

/// Destroys, by chance, the pick-ups that the shot crosses.
class CollectablesStayDestroyModifierMode final : public IModifierProvider {
public:
    CollectablesStayDestroyModifierMode(const Data::CollectablesStayDestroyModifierData& data,
                                        const ModifierHost& host);

    void Reset() override { _dealer->Reset(); }
    void OnFixedUpdate(float deltaTime) override { _dealer->OnFixedUpdate(deltaTime); }

private:
    std::shared_ptr<CollectableStayDamageDealer> _dealer;
};

}  // namespace Veskar::Mirel::Game::Weapons::Modifiers
