#pragma once

// Reads the objects of a template or scene, in the form that "Template.h" tells. It takes two rounds: all objects and
// components are there before the first member is read, so a reference may lead anywhere.

#include <deque>

#include "engine/assets/AssetLibrary.h"
#include "engine/assets/AuthoredFile.h"

namespace Orvane {

class Component;
struct RegisteredType;

class TreeReader {
public:
    explicit TreeReader(AssetLibrary& library) : _library(library) {}

    /// Whether the object under the reader looks like a template or a scene.
    static bool IsTree(const JsonReader& reader);

    /// `root` stands off stage.
    void Build(AssetLibrary::Document document, SceneObject& root);
    /// Those that then lack a member which they need are reported, and destroyed.
    void ReadComponents();

private:
    struct UnreadComponent {
        Component* Thing;
        const TypeInfo* Type;
        JsonReader Reader;
        SceneObject* Origin;                 // where "@." begins
        const MemberInfo* Member = nullptr;  // null: the reader stands on an object of members
    };

    struct BuiltComponent {
        Component* Thing;
        const TypeInfo* Type;
        JsonReader Place;  // where it was first named
    };

    /// Where the value of a parameter goes.
    struct Place {
        SceneObject* Object;
        std::string What;  // what stands after the colon
    };

    struct Parameter {
        std::string Name;
        std::vector<Place> Places;
    };

    void BuildObject(JsonReader& reader, SceneObject& object);
    void BuildFromTemplate(const JsonReader& name, SceneObject& object);
    void BuildMember(JsonReader& reader, std::string_view name, SceneObject& object);
    void BuildComponents(JsonReader& reader, SceneObject& object);
    void BuildChildren(JsonReader& reader, SceneObject& parent);
    SceneObject* FindOverridden(const JsonReader& child, SceneObject& parent, int countFromTemplate) const;
    Component& AddComponent(const RegisteredType& type, SceneObject& object, const JsonReader& place);
    void DropIncomplete();
    void CountPart(const JsonReader& reader, int count = 1);

    void DeclareParameters(JsonReader& reader, SceneObject& object);
    std::vector<Place> FindPlaces(const JsonReader& text, SceneObject& root);
    const Parameter* FindParameter(const SceneObject& object, std::string_view name);
    void GiveValue(JsonReader value, const Place& place, SceneObject& origin);

    AssetLibrary& _library;
    std::deque<AuthoredFile> _files;
    std::vector<std::string> _openFiles;
    std::map<std::string, std::optional<AssetLibrary::Document>> _templates;
    std::vector<UnreadComponent> _unread;
    std::vector<BuiltComponent> _built;
    std::map<const SceneObject*, std::vector<Parameter>> _parameters;
    int _depth = 0;
    int _partCount = 0;
};

}  // namespace Orvane
