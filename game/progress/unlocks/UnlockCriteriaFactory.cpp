/*
 * Pairs each feature with a prerequisite and an action on the service, and hands both out as a
 * criterion. The time limits come from the criteria asset. Joystick alone has a second way to
 * finish, which marks it seen without unlocking it. What is built refers to the services and
 * assets but not to the factory, which may go once the criteria are made.
 */
#include "game/progress/unlocks/UnlockCriteriaFactory.h"

#include "engine/assets/Require.h"
#include "game/economy/gear/GearService.h"
#include "game/progress/unlocks/UnlockFeatureService.h"
#include "game/progress/unlocks/UnlockPrerequisites.h"
#include "game/progress/unlocks/UnlocksCriteriaData.h"
#include "player/joystick/InputVariable.h"

namespace Veskar::Mirel::Game::Unlocks {
namespace {

using Core::Template::Joystick::InputVariable;
using UI::Data::UnlocksCriteriaData;

constexpr const char* k_inputVariablePath = "Variables/InputVariable";

std::shared_ptr<IPrerequisite> Survives(const UI::Data::MinDurationForArenaData& duration) {
    return std::make_shared<MinDurationArenaSurvivedPrerequisite>(duration.MinDurationSeconds,
                                                                  duration.ArenaForMinSurvival);
}

/// A feature that has come further by another way stays as it is.
std::shared_ptr<ICriteria> Unlocking(UnlockFeatureService& unlocks, FeatureType feature,
                                     std::shared_ptr<IPrerequisite> prerequisite, CheckOnUpdate checkOnUpdate,
                                     ShouldSave shouldSave) {
    const auto unlock = [&unlocks, feature, shouldSave] {
        // The status is asked when the criterion passes, not when it is built, since it may have
        // changed in between. Without the test a seen feature would go back to unlocked.
        if (unlocks.IsFeatureLocked(feature)) unlocks.UnlockFeature(feature, shouldSave);
    };
    return std::make_shared<Criteria>(unlock, checkOnUpdate, Criteria::Prerequisites{std::move(prerequisite)});
}

}  // namespace

UnlockCriteriaFactory::UnlockCriteriaFactory(UnlockFeatureService& unlockFeatureService, GearService& gearService)
    : _unlockFeatureService(unlockFeatureService),
      _gearService(gearService),
      _criteriaData(Assets::Require<UnlocksCriteriaData>()),
      _inputVariable(Assets::Require<InputVariable>(k_inputVariablePath)) {}

std::shared_ptr<ICriteria> UnlockCriteriaFactory::Build(FeatureType featureType) const {
    // Binds the first two parameters of `Unlocking` and leaves prerequisite, check and save to
    // each case. Without `std::ref` the service would have to be copied, which it forbids.
    const auto when = std::bind_front(Unlocking, std::ref(_unlockFeatureService), featureType);
    switch (featureType) {
        case FeatureType::Gear:
            return when(std::make_shared<HasGearItemPrerequisite>(_gearService), CheckOnUpdate::No, ShouldSave::Yes);
        case FeatureType::Merge:
            return when(std::make_shared<HasMergeableItemsPrerequisite>(_gearService.GetGearMergeProvider()),
                        CheckOnUpdate::No, ShouldSave::Yes);
        // Looked at only by `CheckAll`, yet it needs the sequencer of a run: the call has to come
        // before that scene is gone, or the time does not count.
        case FeatureType::Shop:
            return when(Survives(_criteriaData.ShopMinDuration), CheckOnUpdate::No, ShouldSave::Yes);
        // With limits of, say, 5 and 8 seconds, steering at 3 marks the feature seen and ends the
        // criterion; a player who first steers at 6 is too late, and the feature is unlocked at 8.
        // Steering is asked first, so if both hold in one check, the unlock finds the feature no
        // longer locked.
        case FeatureType::Joystick:
            return std::make_shared<CriteriaOrComposite>(CriteriaOrComposite::Children{
                BuildJoystickSeen(),
                when(Survives(_criteriaData.JoystickMinDuration), CheckOnUpdate::Yes, ShouldSave::No)});
        // If the game ends before the account's next save, the feature is still locked at the next
        // start, and its criterion is built anew.
        case FeatureType::Xp: return when(Survives(_criteriaData.XpMinDuration), CheckOnUpdate::Yes, ShouldSave::No);
        case FeatureType::SquadMeta:
            return when(Survives(_criteriaData.SquadMetaArenaDuration), CheckOnUpdate::Yes, ShouldSave::Yes);
        default: throw ArgumentOutOfRangeError("featureType", "Only a run can make it.");
    }
}

// A player who steers by himself in the first seconds is spared the lesson.
std::shared_ptr<ICriteria> UnlockCriteriaFactory::BuildJoystickSeen() const {
    // The factory is a local of the service's constructor, so a captured `this` would dangle by
    // the time a check runs.
    const auto setSeen = [&unlocks = _unlockFeatureService] {
        unlocks.SetFeatureSeen(FeatureType::Joystick, ShouldSave::No);
    };
    const auto hasMoved = std::make_shared<HasMovedPrerequisite>(_inputVariable);
    const auto isEarly = std::make_shared<MaxDurationArenaSurvivedPrerequisite>(
        _criteriaData.MaxDurationForJoystickInputToMarkAsSeen, _criteriaData.JoystickMinDuration.ArenaForMinSurvival);
    // Both must hold in the same check: he steers now, and the limit has not been reached yet.
    return std::make_shared<Criteria>(setSeen, CheckOnUpdate::Yes, Criteria::Prerequisites{hasMoved, isEarly});
}

}  // namespace Veskar::Mirel::Game::Unlocks
