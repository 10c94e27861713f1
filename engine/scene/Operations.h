#pragma once

// Calls by name, for clip events, timeline signals and authored events. A component offers an operation where its
// type is registered: `types.Add<Door>().Operation("Open", &Door::Open)`.
//
// Of several operations of one name the first that fits is called, in this order: the one that takes nothing, the
// event's object by its class, the text, the whole number, the float, the event itself. Disabled components and hidden
// objects are called too. An exception that leaves an operation is logged and ends that one call.

#include <string>

#include "engine/base/Ref.h"
#include "engine/reflect/IAsset.h"
#include "engine/reflect/Members.h"

namespace Orvane {

class Component;
class SceneObject;

struct OperationEvent {
    std::string Operation;
    IAsset* Object = nullptr;
    std::string Text;
    int Integer = 0;
    float Float = 0;
    bool RequiresReceiver = true;  // then it is an error in the log if no component of the object has the operation
    ORVANE_MEMBERS(OperationEvent, (), Operation, Object, Text, Integer, Float, RequiresReceiver)
};

/// False if the component has no such operation. Logs nothing about that.
bool CallOperation(Component& receiver, const OperationEvent& event);
/// Goes to the first component that has the operation.
bool CallOperation(SceneObject& receiver, const OperationEvent& event);
/// Goes as a message to all that have it.
bool SendOperation(SceneObject& receiver, const OperationEvent& event);

/// One reaction of an authored event: `{"Target": "@/Gate", "Operation": "Open", "Float": 0.5}`.
struct OperationCall : OperationEvent {
    Ref<SceneObject> Target;
    ORVANE_MEMBERS(OperationCall, (OperationEvent), Target)

    /// Does nothing when the target is gone.
    bool Invoke() const;
};

}  // namespace Orvane
