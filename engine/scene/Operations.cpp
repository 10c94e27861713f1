/*
 * Calls operations on components by name. For one component, CallOperation gathers the registered
 * operations of that name whose class and argument fit, picks the best by ComesBefore and runs it
 * guarded. Deliver does this across the components of an object, for the first taker or for all,
 * and reports when nobody took the event.
 */
#include "engine/scene/Operations.h"

#include "engine/base/Global.h"
#include "engine/base/Log.h"
#include "engine/reflect/TypeRegistry.h"
#include "engine/scene/SceneObject.h"

namespace Orvane {
namespace {

enum class Reach { First, All };

bool TakesEvent(const NamedOperation& operation) {
    return operation.ObjectClass && *operation.ObjectClass == typeid(OperationEvent);
}

/// Null where the event has nothing that fits.
const void* ArgumentFor(const NamedOperation& operation, const OperationEvent& event) {
    // Only an object argument can fail to fit. Text and numbers always yield an address inside the
    // event, so an operation that takes text is chosen even when the event's text is empty.
    if (TakesEvent(operation)) return &event;
    switch (operation.Argument) {
        case OperationArgument::Object: return AnyObject::Of(event.Object).As(*operation.ObjectClass);
        case OperationArgument::Text: return &event.Text;
        case OperationArgument::Integer: return &event.Integer;
        case OperationArgument::Float: return &event.Float;
        default: return &event;
    }
}

/// Among equals, that of the derived class wins.
bool ComesBefore(const NamedOperation& one, const NamedOperation& other) {
    if (TakesEvent(one) != TakesEvent(other)) return TakesEvent(other);
    // The order in which OperationArgument declares its values is the order of preference, so
    // reordering them changes which overload is called.
    if (one.Argument != other.Argument) return one.Argument < other.Argument;
    // For the same or unrelated classes this is false both ways, and the candidate found first
    // stays chosen.
    return *one.Class != *other.Class && IsOrDerivesFrom(*one.Class, *other.Class);
}

bool Deliver(SceneObject& receiver, const OperationEvent& event, Reach reach) {
    bool wasReceived = false;
    receiver.ForEachComponent<Component>([&](Component& component) {
        // With Reach::First the walk still visits the remaining components but calls none of them.
        // With Reach::All each one is called, even after another has answered.
        if (reach == Reach::All || !wasReceived) wasReceived |= CallOperation(component, event);
    });
    if (!wasReceived && event.RequiresReceiver && !receiver.IsDestroyed()) {
        Log::Error("'" + receiver.Path() + "' has no receiver for the operation \"" + event.Operation + "\".",
                   &receiver);
    }
    return wasReceived;
}

}  // namespace

bool CallOperation(Component& receiver, const OperationEvent& event) {
    if (receiver.IsDestroyed()) return false;

    const AnyObject whole = AnyObject::Of(&receiver);
    const NamedOperation* chosen = nullptr;
    for (const NamedOperation& operation : Global<TypeRegistry>().OperationsNamed(event.Operation)) {
        if (!whole.As(*operation.Class) || !ArgumentFor(operation, event)) continue;
        if (!chosen || ComesBefore(operation, *chosen)) chosen = &operation;
    }
    if (!chosen) return false;

    Guarded([&] { chosen->Call(whole.As(*chosen->Class), const_cast<void*>(ArgumentFor(*chosen, event))); });
    // True means that an operation was found and called, even if it threw; with Reach::First no
    // other component is tried after such a failure.
    return true;
}

bool CallOperation(SceneObject& receiver, const OperationEvent& event) {
    return Deliver(receiver, event, Reach::First);
}

bool SendOperation(SceneObject& receiver, const OperationEvent& event) {
    return Deliver(receiver, event, Reach::All);
}

bool OperationCall::Invoke() const {
    return Target && CallOperation(*Target, *this);
}

}  // namespace Orvane
