#pragma once

// An authored tree of scene objects, from which copies are made. It stands off stage and never wakes, yet it answers
// questions: name, children, components and their authored members.
//
//     { "Name": "Player", "Layer": "Player", "Active": true,
//       "Position": [0, 0, 0], "Rotation": [0, 90, 0], "Scale": 1,
//       "Components": [ { "$type": "Mover", "Enabled": false, "View": "@/Player/View" } ],
//       "Children": [ { "Template": "Prefabs/UI/HPBar", "Position": [0, 2, 0] } ] }
//
// An object that names a "Template" begins as that one, and the rest of it is laid over: a component of a class that
// is there already changes the members it names, a child of a name that is there ("A/B" too) changes that child, and
// all others are added. A scene is a file `Scenes/NAME.json` of the form { "Objects": [ ... ] }.
//
// A template may offer "Parameters", which whoever names it writes as members of the object:
//
//     "Parameters": { "Text": "Caption:Label.Text", "Input": "FIButton.InputName", "Content": "Card/Body:" }
//     { "Template": "Prefabs/UI/Button", "Text": "GO ON", "Input": "Resume" }
//
// Each says where its value goes, or lists several such places: the path of a child up to a colon, none for the root,
// and then one of these. A component that is not there is added, and only when the parameter is given.
//
//     Label.Text    a member of a component
//     Label         a component: the value is an object of members, or true for none
//     Active        a member of the object, such as "Children" too, or a parameter of that object's own template
//                   nothing: the value is laid over that child as a whole
//
// A template has the parameters of the one it begins as, too. Values are laid over last, in the order of declaration.
//
// A `Ref` is written "@/Player/View" from the root of its file, or "@.", "@./Child", "@../Sibling" from its own
// object; it means that object, its transform or its first component that fits.

#include "engine/assets/Asset.h"
#include "engine/scene/Copy.h"

namespace Orvane {

class Template final : public Asset {
public:
    /// For one that is made in code; `root` comes from `SceneObject::CreateOffStage`.
    explicit Template(std::unique_ptr<SceneObject> root);

    SceneObject& Root() const { return *_root; }

    /// Null if its root has none.
    template <class T>
    T* GetComponent() const {
        return _root->GetComponent<T>();
    }

    SceneObject& Instantiate(SceneObject* parent = nullptr) const { return Orvane::Instantiate(*_root, parent); }
    SceneObject& Instantiate(const Placement& placement) const { return Orvane::Instantiate(*_root, placement); }

    /// Besides itself: its root, that one's transform, or a component there.
    void* Offer(const std::type_info& wanted) override;

private:
    std::unique_ptr<SceneObject> _root;
};

/// The object itself, its transform or its first component that is a `wanted`; null if none is.
void* PartOf(SceneObject& object, const std::type_info& wanted);

}  // namespace Orvane
