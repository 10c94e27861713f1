#include "gmsdk/playerdata/PlayerState.h"

#include "engine/json/Json.h"

namespace Veskar::GameManager::PlayerState {

std::string StateType::Write(const void* state) const {
    return ToJson(*Info, state);
}

std::shared_ptr<void> StateType::Read(std::string_view json) const {
    std::shared_ptr<void> state = Create();
    return PopulateFromJson(json, *Info, state.get()) ? state : nullptr;
}

std::optional<std::string> StateType::FaultOf(std::string_view json) const {
    try {
        if (!Read(json)) return "There is no save.";
        return std::nullopt;
    } catch (const std::exception& failure) {
        return failure.what();
    }
}

}  // namespace Veskar::GameManager::PlayerState
