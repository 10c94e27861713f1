/*
 * Keeps trees of objects in order: who owns them, whether they are on stage, destroyed or active,
 * and which components they hold. A move takes an object out of its owning list with LeaveSiblings
 * and into another with Join. EnterStage then gives it the state of its new surroundings, and
 * Refresh comes last, because it derives activity from the flags set before. It spreads activity
 * down the tree first and only then lets the components concerned catch up.
 */
#include "engine/scene/SceneObject.h"

#include <algorithm>

#include "engine/base/Errors.h"
#include "engine/base/Log.h"
#include "engine/scene/Stage.h"

namespace Orvane {
namespace {

// From the back, where pooled objects and new children are.
auto PlaceOf(const SceneObject& object, std::vector<std::unique_ptr<SceneObject>>& siblings) {
    const auto isIt = [&](const auto& sibling) { return sibling.get() == &object; };
    // base() points one past the element found, hence the step back: for index 1 of three it gives
    // 2, and prev gives 1. The object must be in the list.
    return std::prev(std::find_if(siblings.rbegin(), siblings.rend(), isIt).base());
}

}  // namespace

SceneObject& SceneObject::Create(std::string name, SceneObject* parent) {
    return Place(CreateOffStage(std::move(name)), parent);
}

std::unique_ptr<SceneObject> SceneObject::CreateOffStage(std::string name) {
    return std::unique_ptr<SceneObject>(new SceneObject(std::move(name)));
}

SceneObject& SceneObject::Place(std::unique_ptr<SceneObject> tree, SceneObject* parent) {
    SceneObject& object = Join(std::move(tree), parent, parent ? parent->_children : TheStage()._roots);
    // After Join, since this looks at the parent, and before Refresh, which reads the stage flag
    // set here. Below a parent off stage the tree stays off stage too.
    object.EnterStage();
    object.Refresh();
    return object;
}

SceneObject::~SceneObject() {
    // Refs are lost before any member of any component goes.
    EndLife();
    _transform.EndLife();
    for (const Part& part : _parts) part.Thing->EndLife();
}

std::string SceneObject::Path() const {
    return Parent() ? Parent()->Path() + "/" + _name : _name;
}

void SceneObject::SetLayer(int layer) {
    if (layer < 0 || layer >= Layers::Count) throw ArgumentOutOfRangeError("layer");
    _layer = static_cast<std::uint8_t>(layer);
    _transform.SetParent(_transform.Parent());  // for a new stamp
}

void SceneObject::SetActive(bool isActive) {
    if (_isActiveSelf == isActive) return;
    _isActiveSelf = isActive;
    if (SceneObject* parent = Parent()) ++parent->_childrenStamp;
    Refresh();
}

void SceneObject::Destroy() {
    if (_isDestroyed) return;
    // No list means the root of a tree off stage, which its holder owns. The root of a destroyed
    // tree has none either, so the check above must come first.
    if (!_siblings) return Log::Error("The template '" + _name + "' cannot be destroyed.");

    // It keeps its parent for the sake of its pose; the parent cannot go before it.
    TheStage().RemoveLater(LeaveSiblings());
    // The parent is still set and may be active, so only the destroyed flag makes SpreadActivity
    // switch this tree off.
    Doom();
    Refresh();
}

void SceneObject::DestroyAfter(float scaledSeconds) {
    if (scaledSeconds <= 0) return Destroy();
    TheStage().DestroyAfter(*this, scaledSeconds);
}

void SceneObject::DestroyChildren() {
    for (SceneObject* child : Children()) child->Destroy();
}

void SceneObject::SurviveSceneLoads() {
    if (Parent() || !_isOnStage)
        return Log::Error("Only root objects can survive a scene load, not '" + Path() + "'.", this);
    // Only the owning list changes. A root's activity hangs on its stage flag, not on its list, so
    // neither EnterStage nor Refresh is needed.
    if (!_isDestroyed && _siblings != &TheStage()._survivors) Join(LeaveSiblings(), nullptr, TheStage()._survivors);
}

SceneObject& SceneObject::Root() {
    return Parent() ? Parent()->Root() : *this;
}

void SceneObject::SetParent(SceneObject* parent, Keep keep) {
    if (_isDestroyed || parent == Parent()) return;
    if (parent && parent->IsWithin(*this)) throw ArgumentError("parent", "An object cannot be put below itself.");
    if (!_siblings || (_isOnStage && parent && !parent->_isOnStage))
        throw InvalidOperationError("Templates and scenes cannot trade objects: '" + Path() + "'.");

    // Read before Join, since a kept local pose means another place in the world below a new
    // parent.
    const Vector3 position = _transform.Position(), scale = _transform.Scale();
    const Quaternion rotation = _transform.Rotation();
    Join(LeaveSiblings(), parent, parent ? parent->_children : TheStage()._roots);
    if (keep == Keep::WorldPose) {
        _transform.SetPosition(position);
        _transform.SetRotation(rotation);
        _transform.SetScale(scale);
    }
    EnterStage();
    Refresh();
}

bool SceneObject::IsWithin(const SceneObject& ancestor) const {
    return this == &ancestor || (Parent() && Parent()->IsWithin(ancestor));
}

std::vector<SceneObject*> SceneObject::Children() const {
    std::vector<SceneObject*> children;
    children.reserve(_children.size());
    for (const auto& child : _children) children.push_back(child.get());
    return children;
}

SceneObject* SceneObject::FindChild(std::string_view path) const {
    const std::size_t slash = path.find('/');
    for (const auto& child : _children) {
        if (child->_name != path.substr(0, slash)) continue;
        SceneObject* found = slash == path.npos ? child.get() : child->FindChild(path.substr(slash + 1));
        // Siblings may share a name: for "A/B", an A without a B does not end the search.
        if (found) return found;
    }
    return nullptr;
}

int SceneObject::SiblingIndex() const {
    return _siblings ? static_cast<int>(PlaceOf(*this, *_siblings) - _siblings->begin()) : 0;
}

void SceneObject::SetSiblingIndex(int index) {
    if (!_siblings) return;
    Siblings& siblings = *_siblings;
    std::unique_ptr<SceneObject> self = LeaveSiblings();
    // The index counts the list without the object itself: moving A in A, B, C to 1 inserts it
    // into B, C and gives B, A, C.
    siblings.insert(siblings.begin() + std::clamp(index, 0, static_cast<int>(siblings.size())), std::move(self));
    _siblings = &siblings;
}

Component& SceneObject::Attach(std::unique_ptr<Component> component, std::uint32_t traits) {
    Component& attached = Hold(std::move(component), traits);
    Release(attached);
    return attached;
}

Component& SceneObject::Hold(std::unique_ptr<Component> component, std::uint32_t traits) {
    Component& held = *component;
    _parts.push_back({std::move(component), &Detail::ComponentClass::Of(held)});
    held._object = this;
    held._transform = &_transform;
    held._traits = static_cast<std::uint8_t>(traits);
    held._isDestroyed = _isDestroyed;
    return held;
}

void SceneObject::Release(Component& component) {
    if (!_isOnStage || component._isDestroyed) return;
    TheStage().Enlist(component);
    component.UpdatePlay();
    component.CatchUp();
}

// Only the class pointer goes, which makes As return null. The part keeps its place until
// RemoveDestroyed, so loops by index over _parts stay right.
void SceneObject::HideFromSearches(const Component& component) {
    for (Part& part : _parts)
        if (part.Thing.get() == &component) part.Class = nullptr;
}

SceneObject& SceneObject::Join(std::unique_ptr<SceneObject> object, SceneObject* parent, Siblings& siblings) {
    object->_siblings = &siblings;
    object->_transform.SetParent(parent ? &parent->_transform : nullptr);
    if (parent) ++parent->_childrenStamp;
    return *siblings.emplace_back(std::move(object));
}

std::unique_ptr<SceneObject> SceneObject::LeaveSiblings() {
    const auto place = PlaceOf(*this, *_siblings);
    // Moved out before the erase, which would otherwise delete the object. The transform keeps its
    // parent, so Parent() below still names the one that lost a child.
    std::unique_ptr<SceneObject> self = std::move(*place);
    std::exchange(_siblings, nullptr)->erase(place);
    if (SceneObject* parent = Parent()) ++parent->_childrenStamp;
    return self;
}

void SceneObject::EnterStage() {
    const SceneObject* parent = Parent();
    // A newcomer below a destroyed parent gets a removal entry of its own, because RemoveDestroyed
    // may already have walked the parent's tree.
    if (parent && parent->_isDestroyed) {
        TheStage().RemoveLater(LeaveSiblings());
        return Doom();
    }
    if (_isOnStage || (parent && !parent->_isOnStage)) return;

    ForEachInTree([&stage = TheStage()](SceneObject& object) {
        object._isOnStage = true;
        ++stage._objectCount;
        for (const Part& part : object._parts)
            if (part.Class) stage.Enlist(*part.Thing);
    });
}

void SceneObject::Doom() {
    ForEachInTree([](SceneObject& object) {
        object._isDestroyed = true;
        for (const Part& part : object._parts) part.Thing->_isDestroyed = true;
    });
}

void SceneObject::Refresh() {
    Stage& stage = TheStage();
    // The list works as a stack, since a callback may get here again: with 5 entries waiting, an
    // inner call for 2 components uses places 5 and 6, then cuts the list back to 5.
    const std::size_t first = stage._concerned.size();
    SpreadActivity(stage._concerned);
    stage.TellConcerned(first);
}

void SceneObject::SpreadActivity(std::vector<Component*>& concerned) {
    const SceneObject* parent = Parent();
    const bool isActive = _isActiveSelf && !_isDestroyed && (parent ? parent->_isActive : _isOnStage);
    // The branch can stop here, as the children derive their activity from this one.
    if (_isActive == isActive) return;

    _isActive = isActive;
    _showing.EndLife();
    Prefetch(_children.data());
    for (const Part& part : _parts) Prefetch<3>(part.Thing.get());  // pooled things have gone cold
    for (const auto& child : _children) Prefetch<3>(child.get());
    for (const Part& part : _parts) {
        part.Thing->UpdatePlay();
        // Parents come before children, and nobody catches up until TellConcerned, when the whole
        // tree has its new flags.
        concerned.push_back(part.Thing.get());
    }
    for (const auto& child : _children) child->SpreadActivity(concerned);
}

}  // namespace Orvane
