#pragma once

// What interrupts a run: level-ups, chests, the choice of a trooper, and the arena's tutorials. The game's state owns
// it. That calls `Schedule` and `Subscribe` when it first attaches, `Process` in each frame in which it is the top of a
// ready stack, and `Unsubscribe` as soon as the run is over. Each popup pauses the game until it has gone.

#include <functional>
#include <vector>

#include "engine/base/Ref.h"
#include "game/economy/account/UnlockedFeaturesState.h"
#include "game/progress/unlocks/PriorityPopupOrderData.h"
#include "game/screens/sequencing/ScreenSequencer.h"

namespace Veskar::Core::Template::Joystick {
class InputHandler;
}
namespace Veskar::Framework::Flow {
class FSBase;
}
namespace Veskar::Mirel::Game::Drops::Data {
struct SkillLotteryData;
}
namespace Veskar::Mirel::Game::Services {
class TimeScaleService;
}
namespace Veskar::Mirel::Game::Squads {
class SquadService;
struct TrooperData;
}  // namespace Veskar::Mirel::Game::Squads
namespace Veskar::Mirel::Game::Tutorial {
class TutorialService;
}
namespace Veskar::Mirel::Game::Variables {
struct UIntVariable;
}
namespace Veskar::Mirel::Game {
class SkillSystem;
class UnlockFeatureService;
struct ICurrencyRewards;
}  // namespace Veskar::Mirel::Game

namespace Veskar::Mirel::Game::Sequencing {

/// All of it lives for as long as the sequencer is subscribed, and its popups are open.
struct GameSequencerSetting {
    SkillSystem& Skills;
    Squads::SquadService& Squad;
    ICurrencyRewards& Rewards;  // takes the gold of chests
    Services::TimeScaleService& TimeScale;
    Core::Template::Joystick::InputHandler& Input;
    Variables::UIntVariable& PlayerLevel;
    const PriorityPopupOrderData& Order;
    UnlockFeatureService& Unlocks;
    Tutorial::TutorialService& Tutorials;
};

class GameScreenSequencer final : public ScreenSequencer, public Referable {
public:
    explicit GameScreenSequencer(const GameSequencerSetting& setting) : _setting(setting) {}

    void Schedule(Framework::Flow::IFlowStack& stack) override { _stack = &stack; }
    /// After `Schedule`.
    void Subscribe();
    /// The run is decided, and nothing interrupts it any more. A chest that is still picked up pays its gold alone.
    void Unsubscribe();

private:
    void OnPlayerLevelUp();
    void OnFeatureUnlocked(FeatureType feature);
    void TriggerSkillLotteryScreen(const Drops::Data::SkillLotteryData& chest);
    void TriggerSquadSelectionScreen(const std::vector<Squads::TrooperData*>& troopers);
    void PayGold(const Drops::Data::SkillLotteryData& chest);
    void EnqueuePopup(PriorityPopupType type, std::shared_ptr<Framework::Flow::FSBase> popup,
                      std::function<bool()> hasOffer = nullptr);

    GameSequencerSetting _setting;
    Framework::Flow::IFlowStack* _stack = nullptr;
};

}  // namespace Veskar::Mirel::Game::Sequencing

namespace Veskar::Mirel::Game {
using Sequencing::GameScreenSequencer;
}
