#pragma once

// What the game and the cloud save exchange.

#include <functional>
#include <memory>
#include <optional>
#include <string>

#include "engine/base/OrderedMap.h"
#include "engine/json/JsonValue.h"
#include "engine/reflect/TypeOf.h"

namespace Veskar::GameManager::PlayerState {

/// The base of a game's save, which travels as the JSON of its member list.
struct PlayerState {
    OrderedMap<std::string, JsonValue> internalData;  // the part of each provider, under its name
    ORVANE_MEMBERS(PlayerState, (), internalData)
};

/// Owns one named part of the save.
struct IPlayerStateProvider {
    virtual ~IPlayerStateProvider() = default;

    virtual std::string Name() const = 0;
    virtual void Initialise(const JsonValue& settings) = 0;
    virtual JsonValue GetStateData() = 0;
    /// An object, or null where the save holds something else under the name.
    virtual void LoadStateData(const JsonValue& data) = 0;
    virtual void Clear() = 0;
};

/// Which of the two copies is to replace the other. Times are epoch seconds, 0 when unknown.
struct MergeOperation {
    bool localOutdated = false;
    bool remoteOutdated = false;
    bool askPlayer = false;
    std::uint64_t localTime = 0;
    std::uint64_t remoteTime = 0;
    /// Each is null unless it reads as the game's class of save, as `FromJsonValue` does.
    JsonValue local;
    JsonValue remote;
};

using ManualMerge = std::function<void(const MergeOperation&)>;

enum class PutPlayerStateResult { Succuss, Failure, Failure_Etag_Mismatch };
ORVANE_ENUM(PutPlayerStateResult, Succuss, Failure, Failure_Etag_Mismatch)

/// All that the cloud save knows of the game's class of save, so that its code need not be a template.
struct StateType {
    const TypeInfo* Info;
    std::shared_ptr<void> (*Create)();

    template <class T>
    static StateType Of() {
        return {&TypeOf<T>(), []() -> std::shared_ptr<void> { return std::make_shared<T>(); }};
    }

    std::string Write(const void* state) const;
    /// Null for an empty text and the bare null. Throws `JsonError`.
    std::shared_ptr<void> Read(std::string_view json) const;
    /// Why the text is no such save. None if it is one.
    std::optional<std::string> FaultOf(std::string_view json) const;
};

}  // namespace Veskar::GameManager::PlayerState
