#pragma once

// What the tutorials are made of. Each is a list of steps, and a step either points at a button that the player has to
// press, or lays an explanation over the screen. All times are game seconds: they stand still in a pause.

#include <memory>
#include <string>
#include <vector>

#include "engine/assets/Asset.h"
#include "engine/base/Vector.h"
#include "game/economy/account/UnlockedFeaturesState.h"

namespace Veskar::Mirel::Game::Tutorial {

enum class ScreenType { MainScreen, GameScreen, GearScreen, GearItemScreen, MergeScreen, RewardScreen, SquadsScreen };
ORVANE_ENUM(ScreenType, MainScreen, GameScreen, GearScreen, GearItemScreen, MergeScreen, RewardScreen, SquadsScreen)

struct TutorialStepData {
    virtual ~TutorialStepData() = default;

    ScreenType Screen = ScreenType::MainScreen;  // it waits for this one
    float ActivationDelay = 0;
    bool MarksTutorialAsCompleted = false;  // who has come this far is not shown the tutorial again

    bool ShouldFlashScreenElements = false;
    std::vector<std::string> ElementsToFlash;  // names of objects with a picture
    float FlashDuration = 0;
    float FlashSpeed = 0;  // at which that duration is used up

    ORVANE_MEMBERS(TutorialStepData, (), Screen, ActivationDelay, MarksTutorialAsCompleted, ShouldFlashScreenElements,
                   ElementsToFlash, FlashDuration, FlashSpeed)
};

struct PointerTutorialStepData final : TutorialStepData {
    float MinDurationBeforeInteractableInSeconds = 0;
    std::string FiButtonName;           // the button's input name
    Vector3 LocalPosition;              // from the button, in its units
    Vector3 LocalRotation;              // degrees
    std::string DisableScrollRectName;  // the object of a scroll view that stands still meanwhile

    ORVANE_MEMBERS(PointerTutorialStepData, (TutorialStepData), MinDurationBeforeInteractableInSeconds, FiButtonName,
                   LocalPosition, LocalRotation, DisableScrollRectName)
};

struct PrefabTutorialStepData final : TutorialStepData {
    static void Describe(RulesOf<PrefabTutorialStepData>& rules);

    bool IsManuallyClosed = true;     // by any touch, a steering thumb too
    bool IsRaycastConsumable = true;  // never in the arena: it would lock a paused game
    float DurationToManualCloseInSeconds = 0;
    bool IsAutomaticallyClosed = false;
    float DurationToAutoCloseInSeconds = 0;
    std::string PrefabPath;

    ORVANE_MEMBERS(PrefabTutorialStepData, (TutorialStepData), IsManuallyClosed, IsRaycastConsumable,
                   DurationToManualCloseInSeconds, IsAutomaticallyClosed, DurationToAutoCloseInSeconds, PrefabPath)
};

struct TutorialFeatureData {
    static void Describe(RulesOf<TutorialFeatureData>& rules);

    Game::FeatureType FeatureType = Game::FeatureType::Gear;
    std::vector<std::unique_ptr<TutorialStepData>> Steps;
    bool RequestSaveOnUnlock = true;  // on the device, once it counts as seen

    ORVANE_MEMBERS(TutorialFeatureData, (), FeatureType, Steps, RequestSaveOnUnlock)
};

struct TutorialData : Asset {
    static constexpr const char* ResourcePath = "Data/Tutorial/TutorialData";

    static void Describe(RulesOf<TutorialData>& rules);

    std::string TutorialCanvasPrefabPath;
    std::string TutorialPointerPath;
    std::vector<TutorialFeatureData> TutorialDictionary;  // at most one for a feature
    std::vector<FeatureType> GameSceneIgnoredFeatures;    // those without a tutorial, or with one in the menus

    ORVANE_MEMBERS(TutorialData, (Asset), TutorialCanvasPrefabPath, TutorialPointerPath, TutorialDictionary,
                   GameSceneIgnoredFeatures)
};

}  // namespace Veskar::Mirel::Game::Tutorial
