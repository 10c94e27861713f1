/*
 * Copies a tree of scene objects in two passes. The first builds objects, transforms and
 * components off stage and records each original beside its copy in one list; the second copies
 * the component members and redirects their references through that list. Only afterwards are the
 * requested pose and activity applied and the tree placed, so code that wakes finds its members
 * filled in. InstantiateWith uses the same list to find the copy of the component it was given.
 */
#include "engine/scene/Copy.h"

#include <algorithm>

#include "engine/base/Errors.h"
#include "engine/base/Global.h"
#include "engine/base/Log.h"
#include "engine/reflect/Objects.h"
#include "engine/reflect/TypeRegistry.h"

namespace Orvane {
namespace {

/// Builds the whole tree first, so that a reference finds its counterpart wherever that stands.
class TreeCopy {
public:
    explicit TreeCopy(const SceneObject& original) : _root(SceneObject::CreateOffStage(original.Name())) {
        _pairs.reserve(k_usualSize);
        CopyObject(original, *_root);
        CopyMembers();
    }

    // An address without a pair lies outside the copied tree and comes back unchanged, which is
    // how outside references stay shared. The search is linear and runs anew for each lookup, so
    // its cost grows with the size of the tree.
    AnyObject CounterpartOf(AnyObject original) const {
        const auto pair = std::ranges::find(_pairs, original.Address, &Pair::Original);
        return pair == _pairs.end() ? original : pair->Copy;
    }

    std::unique_ptr<SceneObject> Take() { return std::move(_root); }

private:
    static constexpr std::size_t k_usualSize = 32;

    struct Pair {
        const void* Original;
        AnyObject Copy;
        const TypeInfo* ComponentType = nullptr;
    };

    void CopyObject(const SceneObject& original, SceneObject& copy) {
        const Transform& pose = original.GetTransform();
        copy.GetTransform().SetLocalPose(pose.LocalPosition(), pose.LocalRotation(), pose.LocalScale());
        copy.SetLayer(original.Layer());
        copy.SetActive(original.IsActiveSelf());
        _pairs.push_back({&original, AnyObject::Of(&copy)});
        _pairs.push_back({&pose, AnyObject::Of(&copy.GetTransform())});

        original.ForEachComponent<Component>([&](const Component& component) { AddCounterpart(component, copy); });
        for (int index = 0; index < original.ChildCount(); ++index) {
            CopyObject(original.Child(index), copy.AddChild(original.Child(index).Name()));
        }
    }

    void AddCounterpart(const Component& component, SceneObject& owner) {
        const AnyObject original = AnyObject::Of(&component);
        const RegisteredType* type = Global<TypeRegistry>().Find(*original.Class);
        if (!type || !type->Info->Create) {
            // The empty counterpart is needed: without this pair, CounterpartOf would return the
            // original, and the copy would refer to a component of the tree it was copied from.
            _pairs.push_back({original.Address, {}});
            return Log::Error("The copy of '" + component.GetObject().Path() + "' lacks its " +
                                  ShortName(*original.Class) + ": the type is not registered.",
                              &component);
        }

        // The same class, so the same distance from the whole to its base.
        const auto distance = reinterpret_cast<const char*>(&component) - static_cast<const char*>(original.Address);
        // Create gives the address of the whole object, while Attach takes its Component part. If
        // that part starts 16 bytes into the original, it starts 16 bytes into the copy as well.
        void* whole = type->Info->Create();
        std::unique_ptr<Component> copy(reinterpret_cast<Component*>(static_cast<char*>(whole) + distance));
        owner.Attach(std::move(copy), type->Traits).SetEnabled(component.IsEnabled());
        _pairs.push_back({original.Address, {whole, original.Class}, type->Info});
    }

    void CopyMembers() {
        const auto counterpart = [this](AnyObject original) { return CounterpartOf(original); };
        const Redirection redirect = counterpart;
        for (const Pair& pair : _pairs) {
            // Objects and transforms have no ComponentType and are skipped, as CopyObject has
            // already set their values. Failed components are skipped too.
            if (pair.ComponentType) CopyValue(*pair.ComponentType, pair.Copy.Address, pair.Original, &redirect);
        }
    }

    std::unique_ptr<SceneObject> _root;
    std::vector<Pair> _pairs;
};

// The wanted position and rotation are in the world, but the copy has no parent yet, so both are
// first converted into the parent's space. With a parent turned by 90 degrees and a wanted 120
// about the same axis, the local rotation becomes 30. Without a parent, local and world are the
// same.
SceneObject& Place(std::unique_ptr<SceneObject> copy, const Placement& placement) {
    const Transform* space = placement.Parent ? &placement.Parent->GetTransform() : nullptr;
    if (const auto& position = placement.Position) {
        copy->GetTransform().SetLocalPosition(space ? space->PointToLocal(*position) : *position);
    }
    if (const auto& rotation = placement.Rotation) {
        copy->GetTransform().SetLocalRotation(space ? space->Rotation().Inverse() * *rotation : *rotation);
    }
    // Has to come before placing, because a copy that is placed while active wakes there.
    if (placement.Active) copy->SetActive(*placement.Active);
    return SceneObject::Place(std::move(copy), placement.Parent);
}

}  // namespace

std::unique_ptr<SceneObject> CopyOffStage(const SceneObject& original) {
    return TreeCopy(original).Take();
}

SceneObject& Instantiate(const SceneObject& original, const Placement& placement) {
    return Place(CopyOffStage(original), placement);
}

Component& InstantiateWith(const Component& original, const Placement& placement) {
    if (!original.HasObject()) throw ArgumentError("original", "A component without an object cannot be copied.");

    TreeCopy copy(original.GetObject());
    auto* counterpart = static_cast<Component*>(copy.CounterpartOf(AnyObject::Of(&original)).As(typeid(Component)));
    // CounterpartOf hands back the original itself when it has no pair, and that must not pass for
    // a copy. Throwing before Place means that nothing has reached the stage yet.
    if (!counterpart || counterpart == &original) {
        throw InvalidOperationError("The " + ShortName(typeid(original)) + " of '" + original.Name() +
                                    "' cannot be copied.");
    }
    Place(copy.Take(), placement);
    return *counterpart;
}

}  // namespace Orvane
