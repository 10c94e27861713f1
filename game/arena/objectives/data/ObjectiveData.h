#pragma once

// An objective is a goal that the arena's timeline puts somewhere: the player may walk there, and then has a limited
// time to meet it for a reward. Each asset has its own pool of built objectives.

#include "engine/assets/Asset.h"
#include "game/arena/objectives/data/ObjectiveTypeData.h"
#include "game/arena/objectives/data/SequenceItem.h"
#include "game/combat/drops/StaticDrop.h"
#include "game/common/pooling/PoolItem.h"
#include "game/common/toasts/ToastData.h"

namespace Veskar::Mirel::Game::Objectives {

/// Tells the player what to do, when he has arrived.
struct ObjectiveMessageData {
    std::string Text;
    float Duration = 0;
    std::string ToastPath;  // of the template that shows it
    Sprite* AdvantageBannerImage = nullptr;
    Sprite* AdvantageTrooperImage = nullptr;

    static void Describe(RulesOf<ObjectiveMessageData>& rules);

    ORVANE_MEMBERS(ObjectiveMessageData, (), Text, Duration, ToastPath, AdvantageBannerImage, AdvantageTrooperImage)
};

struct ObjectiveData : Asset, IPoolData {
    using UnitsByGuid = OrderedMap<std::string, Configuration::IUnitData*>;

    /// Every unit record of the tree, parents before their children. Throws if two have the same `Guid`.
    UnitsByGuid EntitiesData() const;

    std::string PrefabPath;
    std::shared_ptr<Veskar::Game::Scene::Main::Objectives::IObjectiveData> Objective;
    float ActivationDistance = 0;  // metres from the player, at or within which it starts
    float FailureDistance = 0;     // at or beyond which it is lost
    float Duration = 0;            // seconds to meet it, from its start
    float ReachDuration = 0;       // seconds to get there
    std::vector<GameplaySequencing::PositionDrop> Drops;
    bool ShowUI = false;        // not read
    std::string ObjectiveName;  // empty: the name of the asset is shown
    ObjectiveToastData* SpawnToastData = nullptr;
    SequenceToastData* SuccessToastData = nullptr;
    SequenceToastData* FailToastData = nullptr;
    ObjectiveMessageData ActivationObjectiveMessageData;
    Sprite* ActivatedIndicatorIcon = nullptr;
    Sprite* BaseIndicatorIcon = nullptr;
    bool IsDestroyedAfterCompletion = false;  // not read
    std::string AreaIndicatorPath;
    std::vector<GameplaySequencing::ObjectiveSequenceItem> Sequence;

    static void Describe(RulesOf<ObjectiveData>& rules);

private:
    std::vector<std::shared_ptr<Configuration::IUnitData>> _entitiesData;  // the top of the tree

    ORVANE_MEMBERS(ObjectiveData, (Asset), PrefabPath, Objective, _entitiesData, ActivationDistance, FailureDistance,
                   Duration, ReachDuration, Drops, ShowUI, ObjectiveName, SpawnToastData, SuccessToastData,
                   FailToastData, ActivationObjectiveMessageData, ActivatedIndicatorIcon, BaseIndicatorIcon,
                   IsDestroyedAfterCompletion, AreaIndicatorPath, Sequence)
};

}  // namespace Veskar::Mirel::Game::Objectives

namespace Veskar::Mirel::Game {
using Objectives::ObjectiveData;
using Objectives::ObjectiveMessageData;
}  // namespace Veskar::Mirel::Game
