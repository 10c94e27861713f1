/*
 * Lets a remote harness change and inspect the running game through small command objects. A
 * command with settings reads them in its constructor; Execute then acts on shared state such as
 * the active account, a loaded asset or a button in the scene. Findings go to the log, and a
 * failure leaves Execute as an exception, which the command handler logs.
 */
#include "qa/commands/GameCommands.h"

#include "engine/assets/Require.h"
#include "engine/base/Format.h"
#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "engine/reflect/TypeOf.h"
#include "engine/scene/Scenes.h"
#include "framework/flow/mono/AppMono.h"
#include "framework/flow/views/FIButton.h"
#include "game/arena/sceneservices/SettingsService.h"
#include "game/combat/hero/PlayerData.h"
#include "game/economy/account/ArenaAccountProgression.h"
#include "game/economy/saving/GameAccountService.h"
#include "player/joystick/InputVariable.h"
#include "qa/commands/TestDebugCommand.h"

namespace Veskar::RemoteCommandService {
namespace {

// Differs from each vector of k_compass, so the two writes in ArenaInputCommand::Execute never
// carry the same value, even when one direction is sent twice.
constexpr Vector3 k_beforeEachMove{100, 0, 0};
constexpr std::pair<std::string_view, Vector3> k_compass[] = {
    {"n", {0, 10, 0}},  {"ne", {10, 10, 0}},   {"e", {10, 0, 0}},  {"se", {10, -10, 0}},
    {"s", {0, -10, 0}}, {"sw", {-10, -10, 0}}, {"w", {-10, 0, 0}}, {"nw", {-10, 10, 0}},
};

// Case is ignored, so "NE" gives (10, 10, 0). Unknown text falls back to the first entry, so north
// must stay first in k_compass.
Vector3 Towards(std::string_view direction) {
    for (const auto& [name, vector] : k_compass) {
        if (EqualsIgnoringCase(name, direction)) return vector;
    }
    return k_compass[0].second;
}

void SkipArenaProgression(int arenaNumber) {
    if (arenaNumber <= 1) return;

    auto* accounts = AppService<Mirel::Game::GameAccountService>();
    if (!accounts || !accounts->IsReady()) throw InvalidOperationError("There is no account yet.");
    // Arena 3 passes 1 and arena 2 passes 0, the lowest value that gets here, because 1 and below
    // return before an account is needed.
    accounts->ActiveAccount()->ArenaAccountProgression.CompleteArena(arenaNumber - 2);
}

void SetPlayerMaxHealth(int health) {
    using Mirel::Game::PlayerData;
    // A float holds whole numbers exactly up to 16,777,216, which covers the default of 999,999.
    Assets::Require<PlayerData>(PlayerData::DefaultPath).MaxHealth = Mirel::Game::Stat(static_cast<float>(health));
}

}  // namespace

BenchmarkCommand::BenchmarkCommand(const JsonValue& config) {
    ReadConfig(config, TypeOf<BenchmarkCommandConfig>(), &_config);
}

void BenchmarkCommand::Execute() {
    Log::Info("Benchmark command received");
    // Goes first: if there is no account this throws, and the health stays as it was.
    SkipArenaProgression(_config.Arena);
    SetPlayerMaxHealth(_config.Health);
}

ButtonTapperCommand::ButtonTapperCommand(const JsonValue& config) {
    ReadConfig(config, TypeOf<ButtonTapperCommandConfig>(), &_config);
    Log::Info("Button tapper command active");
}

void ButtonTapperCommand::Execute() {
    Log::Info("Trying to tap " + _config.ButtonName);
    Framework::Flow::FIButton* last = nullptr;
    for (auto* button : Scenes::FindComponents<Framework::Flow::FIButton>()) {
        // No break, so a later button of the same name replaces an earlier one.
        if (button->Name() == _config.ButtonName) last = button;
    }
    // No match is not an error: the command ends quietly and counts as carried out.
    if (!last) return;

    Log::Info(Format("Is button active and enabled: {0}", last->IsInPlay()));
    last->ForcePress();
}

void SettingsCheckCommand::Execute() {
    const auto* settings = AppService<Mirel::Game::SettingsService>();
    if (!settings) throw InvalidOperationError("There is no settings service.");
    Log::Info(Format("Vibration enabled: {0}\nVibration supported on device: {1}\nMusic enabled: {2}\nSFX enabled: {3}",
                     settings->IsVibrationEnabled(), settings->IsVibrationSupported(), settings->IsMusicEnabled(),
                     settings->IsSFXEnabled()));
}

ArenaInputCommand::ArenaInputCommand(const JsonValue& config) {
    ReadConfig(config, TypeOf<ArenaInputCommandConfig>(), &_config);
}

void ArenaInputCommand::Execute() {
    if (!_config.Direction) throw ArgumentError("Direction", "Null is no direction.");

    auto& input = Assets::Require<Core::Template::Joystick::InputVariable>("Variables/InputVariable");
    input.SetValue(k_beforeEachMove);
    input.SetValue(Towards(*_config.Direction));
}

std::vector<const std::type_info*> CommandUtils::GetAllTypesOfCommands() {
    // Kept by hand: a new command type has to be added here. The type_info objects live until the
    // program ends, so the pointers stay valid.
    return {&typeid(TestDebugCommand), &typeid(ArenaInputCommand), &typeid(BenchmarkCommand),
            &typeid(ButtonTapperCommand), &typeid(SettingsCheckCommand)};
}

}  // namespace Veskar::RemoteCommandService
