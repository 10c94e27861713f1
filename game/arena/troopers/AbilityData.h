#pragma once

// The four jobs that a trooper may have besides following the hero. Radii are metres around the hero, not the trooper.

#include <string>
#include <vector>

#include "engine/animation/Curve.h"
#include "engine/scene/Layers.h"
#include "game/arena/troopers/IAbilityData.h"

namespace Veskar::Mirel::Game::Drops::Data {
struct CollectData;
}

namespace Veskar::Mirel::Game::Squads {

struct CoverData {
    float SearchRadius = 0;  // within it a place is chosen
    float LeaveRadius = 0;   // from it on the place is given up

    ORVANE_MEMBERS(CoverData, (), SearchRadius, LeaveRadius)
};

/// He fights from a cover slot.
struct CoverAbilityData : IAbilityData {
    enum class CoverSourceType { All, OnlyObjectives };
    ORVANE_NESTED_ENUM(CoverSourceType, All, OnlyObjectives)

    bool IsDefaultSourceType() const { return SourceType == CoverSourceType::All; }
    bool IsObjectiveSourceType() const { return SourceType <= CoverSourceType::OnlyObjectives; }

    CoverSourceType SourceType = CoverSourceType::All;
    CoverData ObjectivesCoverData;  // while an objective is being fought
    CoverData DefaultCoverData;

    ORVANE_MEMBERS(CoverAbilityData, (IAbilityData), SourceType, ObjectivesCoverData, DefaultCoverData)
};

/// He mans the turrets that ask for his kind.
struct TurretAbilityData : IAbilityData {
    CoverData TurretCoverData;

    ORVANE_MEMBERS(TurretAbilityData, (IAbilityData), TurretCoverData)
};

/// He works the quarries or vines that ask for his kind.
struct ActionAbilityData : IAbilityData {
    float SearchRadius = 0;
    std::string TrooperActionStartedTrigger;  // of his animator
    std::string TrooperActionFinishedTrigger;
    float TrooperActionFinishedAnimationDuration = 0;  // seconds from the end of the work until he fights again

    ORVANE_MEMBERS(ActionAbilityData, (IAbilityData), SearchRadius, TrooperActionStartedTrigger,
                   TrooperActionFinishedTrigger, TrooperActionFinishedAnimationDuration)
};

/// He fetches pick-ups for the hero.
struct CollectorAbilityData : IAbilityData {
    std::vector<Game::Drops::Data::CollectData*> Collectables;
    float SearchRadius = 0;
    float LeaveRadius = 0;  // he gives up when he himself is so far from the hero
    float InitialCollectDelaySeconds = 1.5f;

    // How he draws them in, as a `CharacterCollectController` takes it.
    Orvane::LayerMask LayerMask;
    float CollectRadius = 0;  // around himself
    float PickupDistance = 0;
    Curve SpeedCurve;
    float SpeedModifier = 0;

    ORVANE_MEMBERS(CollectorAbilityData, (IAbilityData), Collectables, SearchRadius, LeaveRadius,
                   InitialCollectDelaySeconds, LayerMask, CollectRadius, PickupDistance, SpeedCurve, SpeedModifier)
};

}  // namespace Veskar::Mirel::Game::Squads
