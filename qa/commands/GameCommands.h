#pragma once

// The commands with which a harness steers the game. `DeferredCommandService` gives them their names.

#include <optional>
#include <typeinfo>
#include <vector>

#include "qa/commands/CommandConfig.h"

namespace Veskar::RemoteCommandService {

struct BenchmarkCommandConfig {
    int Arena = 1;  // counted from 1
    int Health = 999'999;

    ORVANE_MEMBERS(BenchmarkCommandConfig, (), Arena, Health)
};

/// "Benchmark" unlocks an arena, and sets the hero's maximum health until the program ends. It asks for no save.
class BenchmarkCommand final : public IWebsocketCommand {
public:
    explicit BenchmarkCommand(const JsonValue& config);
    void Execute() override;

private:
    BenchmarkCommandConfig _config;
};

struct ButtonTapperCommandConfig {
    std::string ButtonName;

    ORVANE_MEMBERS(ButtonTapperCommandConfig, (), ButtonName)
};

/// "Tap" presses the last `FIButton` of that name on an active object, if there is one and it is interactive.
class ButtonTapperCommand final : public IWebsocketCommand {
public:
    explicit ButtonTapperCommand(const JsonValue& config);
    void Execute() override;

private:
    ButtonTapperCommandConfig _config;
};

/// "GetSettings" logs the player's switches.
class SettingsCheckCommand final : public IWebsocketCommand {
public:
    void Execute() override;
};

struct ArenaInputCommandConfig {
    std::optional<std::string> Direction = "n";  // of the compass, "ne" and the like; any other text is north

    ORVANE_MEMBERS(ArenaInputCommandConfig, (), Direction)
};

/// "ArenaMove" steers the hero, until the joystick next writes where it points.
class ArenaInputCommand final : public IWebsocketCommand {
public:
    explicit ArenaInputCommand(const JsonValue& config);
    void Execute() override;

private:
    ArenaInputCommandConfig _config;
};

namespace CommandUtils {

/// Registered or not.
std::vector<const std::type_info*> GetAllTypesOfCommands();

}  // namespace CommandUtils

}  // namespace Veskar::RemoteCommandService
