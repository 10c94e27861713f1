#include "engine/assets/TreeReader.h"

#include <algorithm>

#include "engine/base/Format.h"
#include "engine/base/Global.h"
#include "engine/base/ScopeExit.h"
#include "engine/reflect/TypeRegistry.h"
#include "engine/scene/SceneObject.h"

namespace Orvane {
namespace {

// Templates that hold each other many times over would grow without measure.
constexpr int k_deepest = 64;
constexpr int k_mostParts = 50'000;

constexpr std::string_view k_members[] = {"Name",  "Layer",    "Active",     "Position", "Rotation",
                                          "Scale", "Template", "Components", "Children", "Objects"};

bool IsScene(const JsonReader& reader) {
    return reader.FindMember("Objects").has_value();
}

}  // namespace

bool TreeReader::IsTree(const JsonReader& reader) {
    if (reader.Token() != JsonToken::StartObject) return false;

    bool hasKnown = false, hasUnknown = false;
    JsonReader(reader).ForEachMember(
        [&](std::string_view name) { (std::ranges::count(k_members, name) > 0 ? hasKnown : hasUnknown) = true; });
    return (hasKnown && !hasUnknown) || reader.FindMember("Components") || reader.FindMember("Children");
}

void TreeReader::Build(AssetLibrary::Document document, SceneObject& root) {
    AuthoredFile& file = _files.emplace_back(_library, document.File, _files.empty() ? nullptr : &_files.front());
    JsonReader& reader = document.Reader;
    reader.SetAuthoredFile(&file);
    const bool isScene = IsScene(reader), isNamed = reader.FindMember("Name").has_value();

    _openFiles.push_back(document.File);
    reader.Attempt([&] { BuildObject(reader, root); });
    _openFiles.pop_back();

    if (!isScene && !isNamed) root.SetName(std::string(WithoutExtension(LastWordOf(document.File))));
    file.Root = &root;
    file.RootName = isScene ? "" : root.Name();
}

void TreeReader::BuildObject(JsonReader& reader, SceneObject& object) {
    ++_depth;
    const ScopeExit leave([&] { --_depth; });
    if (_depth > k_deepest) reader.Fail("the objects are nested too deeply");
    CountPart(reader);

    if (auto name = reader.FindMember("Template")) name->Attempt([&] { BuildFromTemplate(*name, object); });
    reader.ForEachMember([&](std::string_view name) { reader.Attempt([&] { BuildMember(reader, name, object); }); });
}

void TreeReader::BuildFromTemplate(const JsonReader& name, SceneObject& object) {
    const std::string path(name.AsText().substr(name.Text().starts_with('@') ? 1 : 0));
    if (!_templates.contains(path)) _templates.emplace(path, _library.OpenDocument(path));

    const auto& document = _templates.at(path);
    if (!document) name.Fail(Format("unknown template \"{0}\"{1}", path, _files.front().SuggestAsset(path)));
    if (!IsTree(document->Reader)) name.Fail(Format("\"{0}\" is no template", path));
    if (std::ranges::count(_openFiles, document->File) > 0)
        name.Fail(Format("the template \"{0}\" holds itself", path));
    Build(*document, object);
}

void TreeReader::BuildMember(JsonReader& reader, std::string_view name, SceneObject& object) {
    Transform& pose = object.GetTransform();
    if (name == "Name") {
        object.SetName(std::string(LastWordOf(reader.AsText())));
    } else if (name == "Layer") {
        int layer = 0;
        Layers::Read(reader, layer);
        object.SetLayer(layer);
    } else if (name == "Active") {
        object.SetActive(reader.AsBool());
    } else if (name == "Position") {
        pose.SetLocalPose(reader.ReadAs<Vector3>(), pose.LocalRotation(), pose.LocalScale());
    } else if (name == "Rotation") {
        pose.SetLocalPose(pose.LocalPosition(), reader.ReadAs<Quaternion>(), pose.LocalScale());
    } else if (name == "Scale") {
        Vector3 scale = pose.LocalScale();
        reader.ReadInto(scale);
        pose.SetLocalPose(pose.LocalPosition(), pose.LocalRotation(), scale);
    } else if (name == "Components") {
        BuildComponents(reader, object);
    } else if (name == "Children" || name == "Objects") {
        BuildChildren(reader, object);
    } else if (name != "Template") {
        reader.AtName().Fail(Format("unknown member \"{0}\" of an object{1}", name,
                                    DidYouMean(name, {std::begin(k_members), std::end(k_members)})));
    }
}

void TreeReader::BuildComponents(JsonReader& reader, SceneObject& object) {
    const TypeRegistry& types = Global<TypeRegistry>();
    std::vector<Component*> fromTemplate = object.GetComponents<Component>();
    const auto build = [&] {
        CountPart(reader);
        const auto name = reader.Token() == JsonToken::String ? reader : reader.FindMember("$type");
        if (!name) reader.Fail("\"$type\" must say which component this is");
        const RegisteredType* type = types.Find(name->AsText(), typeid(Component));
        if (!type) name->Fail(types.WhyNotFound(name->Text(), typeid(Component)));

        const TypeInfo& info = *type->Info;
        const auto present =
            std::ranges::find_if(fromTemplate, [&](Component* it) { return it && typeid(*it) == *info.Id; });
        Component* component = present != fromTemplate.end() ? std::exchange(*present, nullptr) : nullptr;
        if (!component) {
            component = static_cast<Component*>(AnyObject{info.Create(), info.Id}.As(typeid(Component)));
            object.Attach(std::unique_ptr<Component>(component), type->Traits);
        }
        if (reader.Token() == JsonToken::StartObject) _unread.push_back({component, &info, reader});
    };
    reader.ForEachElement([&] {
        if (_partCount <= k_mostParts) reader.Attempt(build);
    });
}

void TreeReader::BuildChildren(JsonReader& reader, SceneObject& parent) {
    const int countFromTemplate = parent.ChildCount();
    const auto findFromTemplate = [&]() -> SceneObject* {
        const auto name = reader.FindMember("Name");
        if (!name || countFromTemplate == 0 || reader.FindMember("Template")) return nullptr;

        SceneObject* found = parent.FindChild(name->AsText());
        const bool isPath = name->Text().find('/') != std::string_view::npos;
        if (isPath && !found) name->Fail(Format("the template has no child \"{0}\"", name->Text()));
        return found && (isPath || found->SiblingIndex() < countFromTemplate) ? found : nullptr;
    };
    const auto build = [&] {
        if (reader.Token() != JsonToken::StartObject) reader.Fail("expected an object");
        SceneObject* child = findFromTemplate();
        BuildObject(reader, child ? *child : parent.AddChild(""));
    };
    reader.ForEachElement([&] {
        if (_partCount <= k_mostParts) reader.Attempt(build);
    });
}

void TreeReader::CountPart(const JsonReader& reader) {
    if (++_partCount > k_mostParts) reader.Fail("there are too many objects and components");
}

void TreeReader::ReadComponents() {
    for (UnreadComponent& unread : std::exchange(_unread, {})) {
        Component& component = *unread.Thing;
        JsonReader& reader = unread.Reader;
        static_cast<AuthoredFile*>(reader.AuthoredFile())->Current = &component.GetObject();

        // The flag of the component, unless its class has a member of that name.
        auto enabled = unread.Type->FindMember("Enabled") ? std::nullopt : reader.FindMember("Enabled");
        if (enabled) enabled->Attempt([&] { component.SetEnabled(enabled->AsBool()); });
        reader.Attempt([&] { reader.ReadValue(*unread.Type, AnyObject::Of(&component).Address, "Enabled"); });
    }
}

}  // namespace Orvane
