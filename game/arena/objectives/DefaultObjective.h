#pragma once

// What all kinds of objective share: the course from one named state of the template's `ObjectiveAnimationSequence` to
// the next, the scenery that follows it, and the reports to the HUD's panel. Each change of course stops what is left
// of the one before. A kind adds its fight.

#include "game/arena/objectives/Objective.h"
#include "game/arena/objectives/ObjectiveProgressView.h"
#include "game/arena/objectives/units/ObjectiveUnits.h"

namespace Veskar::Mirel::Game::Objectives {
struct ObjectiveData;
}

namespace Veskar::Mirel::Game::Components::Objectives {

class DefaultObjective : public Objective {
public:
    static constexpr const char* SpawnState = "Spawn";
    static constexpr const char* ActivationState = "Activation";
    static constexpr const char* IdleState = "Idling";
    static constexpr const char* WinState = "Win";
    static constexpr const char* FailureState = "Failure";
    static constexpr const char* RemovalState = "Removal";

    /// By the builder, when the units are made.
    virtual void Configure(const Game::Objectives::ObjectiveData& data);

    void Initialise(ObjectiveProgressView* view, Vector3 position, IPoolingService& poolingService) override;
    void DoStart() override { Begin(ActivationRoutine(false)); }
    void DoComplete() override;
    void DoFail() override;
    void DoRemove() override;
    void OnUpdate(float timer) override;

protected:
    /// What the panel shows: `Shown` out of `Total`.
    struct Tally {
        float Shown = 0;
        float Total = 0;
    };

    virtual Tally GetTally() const = 0;
    /// From 0 to 1, for the scenery.
    virtual float Progress() const { return 0; }
    /// The activation has played.
    virtual void BeginFight() = 0;
    /// Before the animation of a failure.
    virtual void AbandonFight() = 0;
    /// After the animation of a win or a failure.
    virtual void OnFinalising() {}

    void Begin(Routine course);
    Routine ActivationRoutine(bool waitForCompletion);

    /// On its object and below it.
    template <class T>
    std::vector<Ref<T>> Collect() const {
        const std::vector<T*> found = GetObject().GetComponentsInChildren<T>();
        return {found.begin(), found.end()};
    }

private:
    Routine EndRoutine(const char* state, void (ObjectiveUnitWithAnimator::*tell)() const);
    Routine RemovalRoutine();
    /// Ends at once where there is none.
    Routine PlayCutscene() const;
    Routine Play(const char* state, bool waitForCompletion) const;

    std::string _objectiveName;
    float _objectiveTotalDuration = 0;
    float _timer = 0;
    std::vector<Ref<ObjectiveUnitWithAnimator>> _objectiveUnitsWithAnimator;  // those that follow the progress too
    std::vector<Ref<ObjectiveUnitWithAnimatorWithUpdate>> _objectiveUnitsWithAnimatorWithUpdate;
    Ref<ObjectiveProgressView> _objectiveProgressView;
    bool _isPlaced = false;
    std::optional<int> _panelNumber;  // none before the start
};

}  // namespace Veskar::Mirel::Game::Components::Objectives
