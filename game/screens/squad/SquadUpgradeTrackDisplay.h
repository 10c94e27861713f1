#pragma once

// All levels of a member, as a list that is lit up to and including the next one to buy. The first condition that lies
// ahead stands before its level, met or not.

#include <vector>

#include "engine/reflect/Members.h"
#include "engine/scene/SceneObject.h"

namespace Orvane {
class Label;
class Picture;
class ScrollView;
}  // namespace Orvane

namespace Veskar::Mirel::Game::Squads {

struct ISquadUpgradeCondition;
struct SquadUpgradeLevel;
namespace Upgrades {
class SquadUpgradeService;
}

class SquadUpgradeLevelDisplay final : public Component {
public:
    void Initialise(const SquadUpgradeLevel& level, bool isActive);

private:
    Ref<Picture> _levelImage;
    Ref<Label> _levelText;
    Ref<SceneObject> _activeTrack;
    Ref<SceneObject> _inactiveTrack;

    ORVANE_MEMBERS(SquadUpgradeLevelDisplay, (), _levelImage, _levelText, _activeTrack, _inactiveTrack)
};

class SquadUpgradeConditionDisplay final : public Component {
public:
    void Initialise(const ISquadUpgradeCondition& condition, bool isMet);

private:
    Ref<Label> _lockedConditionText;
    Ref<SceneObject> _lock;
    Ref<SceneObject> _tick;

    ORVANE_MEMBERS(SquadUpgradeConditionDisplay, (), _lockedConditionText, _lock, _tick)
};

class SquadUpgradeTrackDisplay final : public Component {
public:
    /// `level` counts the levels bought. The list begins at its top.
    void Initialise(const std::vector<SquadUpgradeLevel>& levels, int level,
                    const Upgrades::SquadUpgradeService& service);

private:
    void ShowFirstCondition(const std::vector<SquadUpgradeLevel>& levels, int from,
                            const Upgrades::SquadUpgradeService& service);

    Ref<SquadUpgradeLevelDisplay> _levelTemplate;  // hidden, and the first child of `_levelsParent`
    Ref<SquadUpgradeConditionDisplay> _conditionDisplay;
    Ref<ScrollView> _scrollView;
    Ref<SceneObject> _levelsParent;

    std::vector<Ref<SquadUpgradeLevelDisplay>> _levelDisplays;

    ORVANE_MEMBERS(SquadUpgradeTrackDisplay, (), _levelTemplate, _conditionDisplay, _scrollView, _levelsParent)
};

}  // namespace Veskar::Mirel::Game::Squads
