#pragma once

#include "game/economy/account/SessionTelemetry.h"
#include "game/economy/events/IGameEvents.h"

namespace Veskar::Mirel::Game {

/// What the rules have reported, in order.
struct KeptEvents final : Veskar::Game::Services::Analytics::IGameEvents {
    void SendEvent(Core::Analytics::EventBase&& event) override {
        Names.emplace_back(event.Name());
        Properties.push_back(std::move(event.EventProperties));
    }
    Veskar::Game::Services::Analytics::SessionTelemetry* GetSessionTelemetry() override { return &Session; }

    std::vector<std::string> Names;
    std::vector<JsonValue> Properties;  // one table for each name
    Veskar::Game::Services::Analytics::SessionTelemetry Session;
};

}  // namespace Veskar::Mirel::Game
