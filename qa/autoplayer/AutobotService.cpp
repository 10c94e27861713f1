/*
 * Plays the hero by writing a direction into the input variable that the joystick would otherwise
 * serve. An update refreshes the cached surroundings and views when due, disables the joystick,
 * answers screens, and only then steers, provided a player has been found. Steering takes a wish
 * from ChooseDirection, which may pass the choice to ChooseBoldly, reduces it to a unit direction
 * and lets Footwork correct it for nearby enemies. Scanning and steering run on separate timers,
 * both shortened as the game is sped up.
 */
#include "qa/autoplayer/AutobotService.h"

#include <numeric>

#include "engine/assets/Require.h"
#include "engine/base/Clock.h"
#include "engine/base/Random.h"
#include "engine/scene/Scenes.h"
#include "framework/flow/views/FIButton.h"
#include "framework/flow/views/FlowViewMono.h"
#include "game/combat/hero/Player.h"
#include "game/combat/hero/VariableDamageReceiver.h"
#include "player/joystick/InputHandler.h"

namespace Veskar::Mirel::Game::Autobot {
namespace {

using Core::Template::Joystick::InputHandler;
using Core::Template::Joystick::InputVariable;
using Framework::Flow::FIButton;
using Framework::Flow::FlowViewMono;
using Locator = Core::Services::ServiceManager;

/// About what the hero walks between two choices: from nearer by he would overshoot a crate, and again on turning back.
constexpr float k_arrivalDistance = 0.5f;

// For a bold player, in metres.
constexpr float k_berthUnhurt = 2.5f;
constexpr float k_berthDying = 6;
constexpr float k_siegeDistance = 4;  // from an objective: near enough to wake it
constexpr float k_lootDetour = 14;

// Keeps an interval the same length in game time: at time scale 2, 0.1 seconds become 0.05. A
// paused game has scale 0, and the value is then returned as it is to avoid dividing by zero.
float GetTimeScaledValue(float seconds) {
    return Clock::TimeScale() == 0 ? seconds : seconds / Clock::TimeScale();
}

/// Those on the first of the views that is shown under that name.
std::vector<FIButton*> ButtonsOn(const std::vector<Ref<FlowViewMono>>& views, std::string_view viewName,
                                 std::string_view buttonName, Include include) {
    for (const Ref<FlowViewMono>& view : views) {
        // The views come from a cache, so one may have gone or been hidden since it was filled.
        if (!view || !view->GetObject().IsActive() || view->Name() != viewName) continue;
        std::vector<FIButton*> buttons = view->GetObject().GetComponentsInChildren<FIButton>(include);
        std::erase_if(buttons, [&](const FIButton* button) { return button->GetObject().Name() != buttonName; });
        // The search ends at the first matching view, even if it has no such button.
        return buttons;
    }
    return {};
}

// Needs at least one place, as it divides by their number. Evading calls it only with more than
// NumEnemiesNearbyToEvade.
Vector3 MiddleOf(std::span<const Vector3> places) {
    return std::accumulate(places.begin(), places.end(), Vector3::Zero()) / static_cast<float>(places.size());
}

Vector2 Approach(Vector2 way) {
    return way.Length() > k_arrivalDistance ? way : Vector2::Zero();
}

/// Straight away from the crowd; but the more the target lies behind it, the more sideways, so as to get round.
Vector2 Evade(Vector2 toCrowd, std::optional<Vector2> toTarget) {
    if (!toTarget) return -toCrowd;
    // With the target right behind the crowd the angle is 0 and he turns 90 degrees, fully
    // sideways. At 30 degrees he turns 60, and from 90 on he runs straight away.
    return Rotated(-toCrowd, std::max(0.f, AutobotService::SimilarAngleCutoff - Angle(toCrowd, *toTarget)));
}

}  // namespace

AutobotService& AutobotService::Launch(bool autoPickRandomSkills) {
    // A service that is already there is reused, and keeps its CallsTroopers and IsBold; only the
    // choice about skills is set anew.
    if (!Locator::Get<AutobotService>()) Locator::Add(std::make_shared<AutobotService>(InputVariablePath));

    AutobotService& autobot = *Locator::Get<AutobotService>();
    autobot.Init(autoPickRandomSkills);
    autobot.Enabled = true;
    return autobot;
}

AutobotService::AutobotService(std::string_view inputVariablePath)
    : _inputVariable(Assets::Require<InputVariable>(inputVariablePath)) {}

void AutobotService::HandleUpdate(float) {
    if (!Enabled) return;

    _timeLeftForValidCache -= Clock::FrameTime();
    // The timer starts at 0, so the first enabled update scans before anything relies on the
    // surroundings.
    const bool isScanDue = _timeLeftForValidCache <= 0;
    if (isScanDue) {
        _timeLeftForValidCache = GetTimeScaledValue(CacheValidityTime);
        _surroundings.Scan();
    }
    // A walk over the scene costs more than a whole frame. A screen that pauses the game is still found at once.
    if (isScanDue || Clock::TimeScale() == 0) {
        const std::vector<FlowViewMono*> views = Scenes::FindComponents<FlowViewMono>();
        _views.assign(views.begin(), views.end());
    }

    // This comes before steering because it may reset the steering timer, and the new direction is
    // then written in the same update. Screens are answered even while there is no player.
    SwitchJoystickOff();
    AnswerScreens();

    if (!_player) {
        // A player found now is steered from the next update on. The same search runs again
        // whenever the reference has become null.
        if (const auto* player = Scenes::FindComponent<Player>()) _player = player->GetTransform();
        return;
    }
    _timeToNextTargetUpdate -= Clock::FrameTime();
    if (_timeToNextTargetUpdate <= 0) UpdateTargetDirection();
}

void AutobotService::SwitchJoystickOff() {
    if (!_inputHandler) _inputHandler = Scenes::FindComponent<InputHandler>(Include::Inactive);
    // Checked on each enabled update, so a handler that something else has enabled again is soon
    // switched off.
    if (!_inputHandler || !_inputHandler->IsEnabled()) return;

    _inputHandler->SetEnabled(false);
    _timeToNextTargetUpdate = 0;  // that has let go of the hero
}

void AutobotService::AnswerScreens() {
    if (_autoPickRandomSkills) {
        const auto cards = ButtonsOn(_views, SkillSelectionPopupName, SkillButtonIdentifier, Include::Active);
        // Chance is drawn only when there are cards to choose from, so updates without them do not
        // shift the random sequence.
        if (!cards.empty()) cards[Random::Index(cards.size())]->ForcePress();
    }
    // Unlike the cards, this button is also looked for on inactive objects, so it can be pressed
    // before it is shown.
    const auto resume = ButtonsOn(_views, SkillLotteryPopupName, SkillLotteryResumeIdentifier, Include::Inactive);
    if (!resume.empty()) resume.front()->ForcePress();
}

void AutobotService::UpdateTargetDirection() {
    const Vector3 hero = _player->Position();
    const std::span<const Vector3> nearEnemies = _surroundings.EnemiesWithin(hero, EvadeDistFromEnemies);
    // Only the direction of the wish counts. The choosers may therefore return whole distances,
    // and a zero vector means standing still.
    const Vector2 wish = ChooseDirection(hero, nearEnemies).Normalised();
    _inputVariable.SetValue(Vector3::FromXY(_footwork.Steer(hero, wish, nearEnemies)));
    _timeToNextTargetUpdate = GetTimeScaledValue(TimeBetweenTargetUpdates);
}

// The order is the priority: a beacon within reach, then the bold style, then fleeing a crowd,
// then the target, and last a far enemy.
Vector2 AutobotService::ChooseDirection(Vector3 hero, std::span<const Vector3> nearEnemies) const {
    const auto wayTo = [&](Vector3 point) { return (point - hero).XZ(); };

    const auto beacon = CallsTroopers ? _surroundings.NearestBeacon(hero) : std::nullopt;
    if (beacon && Distance(*beacon, hero) < EvadeDistFromEnemies) return Approach(wayTo(*beacon));

    if (IsBold) return ChooseBoldly(hero, nearEnemies);

    std::optional<Vector2> toTarget;
    if (const auto target = _surroundings.Target(hero)) toTarget = wayTo(*target);
    // Four enemies within 15 metres are enough to make him run. The target is still passed on, so
    // that he can work his way round to it.
    if (std::ssize(nearEnemies) > NumEnemiesNearbyToEvade) return Evade(wayTo(MiddleOf(nearEnemies)), toTarget);
    if (toTarget) return Approach(*toTarget);

    const auto enemy = _surroundings.NearestEnemy(hero);
    // With no target he closes in only on an enemy beyond the evading distance; when the nearest
    // is within it, he stands still.
    return enemy && Distance(*enemy, hero) > EvadeDistFromEnemies ? wayTo(*enemy) : Vector2::Zero();
}

Vector2 AutobotService::ChooseBoldly(Vector3 hero, std::span<const Vector3> nearEnemies) const {
    Vector2 wish;
    if (const auto objective = _surroundings.NearestObjective(hero)) {
        const Vector2 way = (*objective - hero).XZ();
        // Inside the siege distance he moves at right angles to the objective, which takes him
        // around it instead of into it.
        wish = way.Length() > k_siegeDistance ? way : Rotated(way, 90);
    } else if (const auto drop = _surroundings.BestDrop(hero, k_lootDetour)) {
        wish = Approach((*drop - hero).XZ());
    }

    // An enemy pushes the harder the nearer he is: at half the berth, as hard as the wish pulls.
    const auto& life = _player->GetObject().GetComponent<Player>()->GetDamageReceiver();
    // At full health the berth is 2.5 metres, at half 4.25, and close to death nearly 6.
    const float berth = Lerp(k_berthDying, k_berthUnhurt, life.Health() / life.MaxHealth());
    // Brought to length 1 before the pushes are added; otherwise a distant goal would outweigh
    // every enemy.
    wish = wish.Normalised();
    for (const Vector3 enemy : nearEnemies) {
        const Vector2 away = (hero - enemy).XZ();
        // With a berth of 2.5, an enemy 1.25 metres away pushes with 2 * (1 - 0.5) = 1, as much as
        // the wish. The push nears 2 at close quarters, and the clamp makes it 0 from the berth
        // outwards, where it would otherwise turn into a pull.
        wish += away.Normalised() * 2 * Clamp01(1 - away.Length() / berth);
    }
    return wish;
}

}  // namespace Veskar::Mirel::Game::Autobot
