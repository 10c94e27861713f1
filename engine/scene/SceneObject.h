#pragma once

// A named place in a scene that owns components and children. Hold one by `Ref`; a plain pointer is good until the
// end of the frame.
//
// From `Destroy` on, an object and all below it are out of play: not called, touched, drawn, found, or counted among
// their siblings. Its own components can still be read, and its Refs hold, until the end of the frame.
//
// A tree may also stand off stage, as templates do. Nothing in it is active or wakes, yet it answers every question.

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/scene/Component.h"
#include "engine/scene/ComponentClass.h"
#include "engine/scene/Layers.h"

namespace Orvane {

/// Which objects a search looks at.
enum class Include { Active, Inactive };

/// What stays as it is when an object gets a new parent.
enum class Keep { WorldPose, LocalPose };

class SceneObject final : public Referable, public FromBlockPool {
public:
    /// An active object in the scene: a root, or the last child of `parent`.
    static SceneObject& Create(std::string name, SceneObject* parent = nullptr);
    /// The root of a tree that is built without waking anything.
    static std::unique_ptr<SceneObject> CreateOffStage(std::string name);
    /// Puts such a tree into the scene, or below `parent`, with its local pose. It wakes inside the call.
    static SceneObject& Place(std::unique_ptr<SceneObject> tree, SceneObject* parent = nullptr);

    SceneObject(const SceneObject&) = delete;
    SceneObject& operator=(const SceneObject&) = delete;
    ~SceneObject();

    const std::string& Name() const { return _name; }
    void SetName(std::string name) { _name = std::move(name); }
    /// The names from its root down to itself: "Player/View/Lantern".
    std::string Path() const;

    /// Its children have layers of their own. Colliders look at it again when the transform's stamp has changed.
    int Layer() const { return _layer; }
    void SetLayer(int layer);

    Transform& GetTransform() { return _transform; }
    const Transform& GetTransform() const { return _transform; }

    /// Active with all its parents, on stage, and not destroyed.
    bool IsActive() const { return _isActive; }
    /// Its own flag.
    bool IsActiveSelf() const { return _isActiveSelf; }
    /// Callbacks are made inside the call. Allocates nothing.
    void SetActive(bool isActive);
    /// A handle that reads as none once the object has been hidden, even if it is shown again a moment later; none
    /// while it is hidden. For all that hangs on a thing which comes and goes.
    Ref<Transform> UntilHidden() { return {&_transform, _isActive ? _showing.GetIdentity() : Identity{}}; }

    /// Twice is harmless.
    void Destroy();
    void DestroyAfter(float scaledSeconds);
    void DestroyChildren();
    bool IsDestroyed() const { return _isDestroyed; }

    /// Keeps a root object when another scene is loaded. For any other object it logs an error.
    void SurviveSceneLoads();

    SceneObject* Parent() const { return _transform.Parent() ? &_transform.Parent()->GetObject() : nullptr; }
    SceneObject& Root();
    /// Makes it the last child of `parent`, or a root of the scene. What is destroyed stays where it is.
    void SetParent(SceneObject* parent, Keep keep = Keep::WorldPose);
    /// Also true for the object itself.
    bool IsWithin(const SceneObject& ancestor) const;

    SceneObject& AddChild(std::string name) { return Create(std::move(name), this); }
    int ChildCount() const { return static_cast<int>(_children.size()); }
    SceneObject& Child(int index) const { return *_children.at(index); }
    /// As they are now: a list of its own, so that a loop may move or destroy them.
    std::vector<SceneObject*> Children() const;
    /// By name or by "A/B", inactive ones too.
    SceneObject* FindChild(std::string_view path) const;
    int SiblingIndex() const;
    /// An index beyond the ends means first or last.
    void SetSiblingIndex(int index);
    /// Grows whenever a child comes, goes, changes its place or its own active flag.
    std::uint32_t ChildrenStamp() const { return _childrenStamp; }

    /// On an active object the component wakes inside the call, after `setUp` has given it what waking needs.
    template <std::derived_from<Component> T, class SetUp = void (*)(T&)>
    T& AddComponent(SetUp setUp = [](T&) {}) {
        T& component = static_cast<T&>(Hold(std::make_unique<T>(), Component::TraitsOf<T>()));
        setUp(component);
        Release(component);
        return component;
    }
    template <std::derived_from<Component> T>
    T& GetOrAddComponent() {
        T* component = GetComponent<T>();
        return component ? *component : AddComponent<T>();
    }
    /// For a class known only at run time; `traits` are its `Component::TraitsOf`.
    Component& Attach(std::unique_ptr<Component> component, std::uint32_t traits);

    /// Searches go by class or interface, in component order, and a class finds what derives from it. They compare no
    /// texts, and only those that return a list allocate.
    template <class T>
    T* GetComponent() const {
        for (const Part& part : _parts)
            if (T* found = part.As<T>()) return found;
        return nullptr;
    }

    /// Over the components that are there when the call begins.
    template <class T, class Visit>
    void ForEachComponent(Visit&& visit) const {
        for (std::size_t index = 0, count = _parts.size(); index < count; ++index)
            if (T* found = _parts[index].As<T>()) visit(*found);
    }

    template <class T>
    std::vector<T*> GetComponents() const {
        std::vector<T*> found;
        ForEachComponent<T>([&](T& component) { found.push_back(&component); });
        return found;
    }

    /// On this object, or else on its nearest ancestor that has one.
    template <class T>
    T* GetComponentInParents() const {
        for (const SceneObject* object = this; object; object = object->Parent())
            if (T* found = object->GetComponent<T>()) return found;
        return nullptr;
    }

    /// On this object, active or not, and all below it, parents first. `Include::Active` leaves out the branches whose
    /// own flag is off, so a hidden screen or a template answers as it would when shown.
    template <class T>
    T* GetComponentInChildren(Include include = Include::Active) const {
        if (T* found = GetComponent<T>()) return found;
        for (const auto& child : _children)
            if (T* found = child->IsIncluded(include) ? child->GetComponentInChildren<T>(include) : nullptr)
                return found;
        return nullptr;
    }

    /// `visit` must leave the hierarchy as it is.
    template <class T, class Visit>
    void ForEachComponentInChildren(Include include, Visit&& visit) const {
        ForEachComponent<T>(visit);
        for (const auto& child : _children)
            if (child->IsIncluded(include)) child->ForEachComponentInChildren<T>(include, visit);
    }

    template <class T>
    std::vector<T*> GetComponentsInChildren(Include include = Include::Active) const {
        std::vector<T*> found;
        ForEachComponentInChildren<T>(include, [&](T& component) { found.push_back(&component); });
        return found;
    }

    /// For a system that is about to search many objects: starts fetching what such a search reads.
    void PrefetchComponentList() const {
        Prefetch(_parts.data());
        Prefetch(_parts.data() + _parts.size());
    }

    /// The traits that a component was attached with, for making another like it.
    static std::uint32_t TraitsOf(const Component& component) { return component._traits; }

private:
    friend class Component;
    friend class Stage;
    using Siblings = std::vector<std::unique_ptr<SceneObject>>;

    struct Part {
        std::unique_ptr<Component> Thing;
        Detail::ComponentClass* Class;  // null once the component alone is destroyed

        template <class T>
        T* As() const {
            return Class ? Class->Cast<T>(*Thing) : nullptr;
        }
    };

    explicit SceneObject(std::string name) : _name(std::move(name)) {}

    bool IsIncluded(Include include) const { return _isActiveSelf || include == Include::Inactive; }

    /// Between these two a new component has its object, but does not wake whatever is done to it.
    Component& Hold(std::unique_ptr<Component> component, std::uint32_t traits);
    void Release(Component& component);
    void HideFromSearches(const Component& component);

    static SceneObject& Join(std::unique_ptr<SceneObject> object, SceneObject* parent, Siblings& siblings);
    std::unique_ptr<SceneObject> LeaveSiblings();
    /// After it has joined a parent or the scene: shares their fate, be that the stage or destruction.
    void EnterStage();
    void Doom();

    void Refresh();
    void SpreadActivity(std::vector<Component*>& concerned);

    template <class Visit>
    void ForEachInTree(const Visit& visit) {
        visit(*this);
        for (std::size_t index = 0; index < _children.size(); ++index) _children[index]->ForEachInTree(visit);
    }

    Transform _transform{*this};
    std::vector<Part> _parts;
    std::uint8_t _layer = 0;
    bool _isActiveSelf = true;
    bool _isActive = false;
    bool _isOnStage = false;
    bool _isDestroyed = false;
    Referable _showing;
    std::uint32_t _childrenStamp = 0;
    Siblings _children;
    Siblings* _siblings = nullptr;  // the list that owns it; null for the root of a tree off stage
    std::string _name;
};

}  // namespace Orvane
