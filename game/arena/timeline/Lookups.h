#pragma once

#include <optional>
#include <string>

#include "engine/base/Vector.h"
#include "engine/reflect/TypeInfo.h"

namespace Veskar::Mirel::Game::GameplaySequencing {

/// Of the first `TransformSlot` in the scene whose object has that name. It searches all of the scene.
std::optional<Vector3> FindSlotPosition(std::string_view name);

/// For messages about a record that may be of several classes.
template <class Record>
std::string ClassNameOf(const Record* record) {
    return record ? ShortName(typeid(*record)) : "null";
}

}  // namespace Veskar::Mirel::Game::GameplaySequencing
