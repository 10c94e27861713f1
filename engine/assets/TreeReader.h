#pragma once

// Reads the objects of a template or scene, in the form that "Template.h" tells. It takes two rounds: all objects and
// components are there before the first member is read, so a reference may lead anywhere.

#include <deque>

#include "engine/assets/AssetLibrary.h"
#include "engine/assets/AuthoredFile.h"

namespace Orvane {

class Component;

class TreeReader {
public:
    explicit TreeReader(AssetLibrary& library) : _library(library) {}

    /// Whether the object under the reader looks like a template or a scene.
    static bool IsTree(const JsonReader& reader);

    /// `root` stands off stage.
    void Build(AssetLibrary::Document document, SceneObject& root);
    void ReadComponents();

private:
    struct UnreadComponent {
        Component* Thing;
        const TypeInfo* Type;
        JsonReader Reader;
    };

    void BuildObject(JsonReader& reader, SceneObject& object);
    void BuildFromTemplate(const JsonReader& name, SceneObject& object);
    void BuildMember(JsonReader& reader, std::string_view name, SceneObject& object);
    void BuildComponents(JsonReader& reader, SceneObject& object);
    void BuildChildren(JsonReader& reader, SceneObject& parent);
    void CountPart(const JsonReader& reader);

    AssetLibrary& _library;
    std::deque<AuthoredFile> _files;
    std::vector<std::string> _openFiles;
    std::map<std::string, std::optional<AssetLibrary::Document>> _templates;
    std::vector<UnreadComponent> _unread;
    int _depth = 0;
    int _partCount = 0;
};

}  // namespace Orvane
