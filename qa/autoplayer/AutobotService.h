#pragma once

// The automatic player. It switches the joystick off and steers the hero itself: away from crowds, else towards
// objectives and loot, else towards far enemies. It also answers the screens that would halt a run. It draws chance
// only to pick a skill, so the same seed gives the same run.

#include <string_view>

#include "framework/locator/ServiceManager.h"
#include "qa/autoplayer/Footwork.h"
#include "qa/autoplayer/Surroundings.h"

namespace Veskar::Core::Template::Joystick {
class InputHandler;
class InputVariable;
}  // namespace Veskar::Core::Template::Joystick

namespace Veskar::Framework::Flow {
class FlowViewMono;
}

namespace Veskar::Mirel::Game::Autobot {

class AutobotService final : public Core::Services::IService {
public:
    static constexpr const char* InputVariablePath = "Variables/InputVariable";

    static constexpr float TimeBetweenTargetUpdates = 0.1f;
    static constexpr float CacheValidityTime = 0.5f;
    static constexpr float EvadeDistFromEnemies = 15;
    static constexpr int NumEnemiesNearbyToEvade = 3;  // it takes more than these
    static constexpr float SimilarAngleCutoff = 90;    // degrees

    static constexpr std::string_view SkillButtonIdentifier = "SkillCard_Button";
    static constexpr std::string_view SkillLotteryResumeIdentifier = "ButtonResume";
    static constexpr std::string_view SkillSelectionPopupName = "SkillUpgradesScreen";
    static constexpr std::string_view SkillLotteryPopupName = "SkillLotteryPopup";

    /// Switches on that of the locator, which is made if there is none.
    static AutobotService& Launch(bool autoPickRandomSkills);

    explicit AutobotService(std::string_view inputVariablePath);
    void Init(bool autoPickRandomSkills) { _autoPickRandomSkills = autoPickRandomSkills; }

    void HandleUpdate(float deltaTime) override;

    /// Switched off, it leaves the joystick disabled and its last direction standing.
    bool Enabled = false;
    /// A beacon that is as near as the enemies he runs from then comes before all else. Otherwise he never stands in
    /// one for long enough.
    bool CallsTroopers = false;
    /// He then fights for objectives and loot as a person would, and gives enemies a berth that widens as he is hurt.
    /// Otherwise a full arena keeps him on the run from its first second to its last.
    bool IsBold = false;

private:
    void SwitchJoystickOff();
    void AnswerScreens();
    void UpdateTargetDirection();
    Vector2 ChooseDirection(Vector3 hero, std::span<const Vector3> nearEnemies) const;
    Vector2 ChooseBoldly(Vector3 hero, std::span<const Vector3> nearEnemies) const;

    Core::Template::Joystick::InputVariable& _inputVariable;
    Ref<Core::Template::Joystick::InputHandler> _inputHandler;
    Ref<Transform> _player;
    std::vector<Ref<Framework::Flow::FlowViewMono>> _views;
    Surroundings _surroundings;
    Footwork _footwork;
    float _timeToNextTargetUpdate = 0;
    float _timeLeftForValidCache = 0;
    bool _autoPickRandomSkills = false;
};

}  // namespace Veskar::Mirel::Game::Autobot
