#pragma once

#include <memory>

#include "engine/scene/Component.h"
#include "game/common/variables/Variables.h"

namespace Veskar::Mirel::Game {

/// The level-up skills of a run. The hero only carries them, for the screens to find.
struct ISkillSystem {
    virtual ~ISkillSystem() = default;
};

class CharacterSkillsController final : public Component {
public:
    void Initialise(std::shared_ptr<ISkillSystem> skillSystem) { _skillSystem = std::move(skillSystem); }
    /// Null in a scene without skills.
    const std::shared_ptr<ISkillSystem>& SkillSystem() const { return _skillSystem; }

    /// While `DebugKeys` are on, the key S is worth a level.
    void OnFrame() override;

private:
    std::shared_ptr<ISkillSystem> _skillSystem;
    Variables::UIntVariable* _playerLevel = nullptr;

    ORVANE_MEMBERS(CharacterSkillsController, (), _playerLevel)
};

}  // namespace Veskar::Mirel::Game
