/*
 * Builds trees of scene objects from authored files in two passes. `Build` makes the objects and
 * components, laying each object over the template it names, and queues the members of components
 * unread. `ReadComponents` must follow: it fills the components in the order of the queue, so
 * references find objects that stand further down in a file, and what is laid over later wins.
 * Parameters are kept per object and turn members of the naming object into values for places
 * inside the template. All files of one reader share a budget of parts.
 */
#include "engine/assets/TreeReader.h"

#include <algorithm>

#include "engine/base/Format.h"
#include "engine/base/Global.h"
#include "engine/base/ScopeExit.h"
#include "engine/base/Text.h"
#include "engine/reflect/TypeRegistry.h"
#include "engine/scene/SceneObject.h"

namespace Orvane {
namespace {

// Templates that hold each other many times over would grow without measure.
constexpr int k_deepest = 64;
// Counts objects, entries of components, places of parameters and values given to them, over all
// files that one reader builds.
constexpr int k_mostParts = 50'000;

// A parameter cannot take one of these names, since they always mean the object's own member.
constexpr std::string_view k_members[] = {"Name",     "Layer",      "Active",   "Position", "Rotation",  "Scale",
                                          "Template", "Components", "Children", "Objects",  "Parameters"};

bool IsScene(const JsonReader& reader) {
    return reader.FindMember("Objects").has_value();
}

bool IsObjectMember(std::string_view name) {
    return std::ranges::count(k_members, name) > 0;
}

/// Whether the one looks like a slip of the pen for the other: other capitals, one letter more, less or changed, or
/// two swapped. Names that differ in their numbers alone are a series.
bool IsSlipFor(std::string_view written, std::string_view name) {
    // "Slot1" and "Slot2" both have the stem "Slot", so neither is taken for a slip. Equal names
    // end here too, and names under three letters are too easily one letter apart.
    const auto stem = [](std::string_view text) { return text.substr(0, text.find_last_not_of("0123456789") + 1); };
    if (stem(written) == stem(name) || name.size() < 3) return false;

    // Cuts the common front, turns both round, cuts what was the common end, and so turns them
    // back. "Runer" and "Runner" leave nothing and "n", a letter left out. "Lfet" and "Left" leave
    // "fe" and "ef", two letters swapped. Names that differ in capitals alone leave nothing at
    // all.
    std::string one = ToLower(written), other = ToLower(name);
    const auto dropEqualFronts = [&] {
        const auto [inOne, inOther] = std::ranges::mismatch(one, other);
        one.erase(one.begin(), inOne);
        other.erase(other.begin(), inOther);
        std::ranges::reverse(one);
        std::ranges::reverse(other);
    };
    dropEqualFronts();
    dropEqualFronts();
    return (one.size() <= 1 && other.size() <= 1) || (one.size() == 2 && other == std::string{one[1], one[0]});
}

// A preset goes before a plain member of the same name.
const MemberInfo* FindMemberOrPreset(const TypeInfo& type, std::string_view name) {
    for (const MemberInfo& member : type.Members) {
        if (member.IsPreset && member.Name == name) return &member;
    }
    return type.FindMember(name);
}

std::string SuggestChild(std::string_view wrongPath, const SceneObject& parent) {
    const std::vector<std::string> paths = PathsOfChildren(parent, "");
    return DidYouMean(wrongPath, {paths.begin(), paths.end()});
}

}  // namespace

// Without "Template", "Components" or "Children", an object is a tree only if it has members and
// all of them are known: { "Name": "A" } is one, { "Name": "A", "Speed": 3 } and { } are not.
// Beside "Template" an unknown name may be a parameter, so it does no harm.
bool TreeReader::IsTree(const JsonReader& reader) {
    if (reader.Token() != JsonToken::StartObject) return false;

    bool hasKnown = false, hasUnknown = false;
    JsonReader(reader).ForEachMember(
        [&](std::string_view name) { (IsObjectMember(name) ? hasKnown : hasUnknown) = true; });
    return (hasKnown && !hasUnknown) || reader.FindMember("Template") || reader.FindMember("Components") ||
           reader.FindMember("Children");
}

void TreeReader::Build(AssetLibrary::Document document, SceneObject& root) {
    // Queued readers keep the address of this file until `ReadComponents`, so `_files` must leave
    // its elements where they are as it grows. Every later file takes the first as its outer one
    // and shares its limit on reports.
    AuthoredFile& file = _files.emplace_back(_library, document.File, _files.empty() ? nullptr : &_files.front());
    JsonReader& reader = document.Reader;
    reader.SetAuthoredFile(&file);
    const bool isScene = IsScene(reader), isNamed = reader.FindMember("Name").has_value();

    // Lists the files that are being built inside each other, by which `BuildFromTemplate` notices
    // a circle.
    _openFiles.push_back(document.File);
    reader.Attempt([&] { BuildObject(reader, root); });
    _openFiles.pop_back();

    // A template without a name of its own is called after its file, even if its base gave it
    // another name. The holder of a scene keeps the name it has.
    if (!isScene && !isNamed) root.SetName(std::string(WithoutExtension(LastWordOf(document.File))));
    file.Root = &root;
    // Keeps the name as this file knows it, because an object that uses the template may rename
    // the root afterwards, and "@/Player/View" in the template must still hold.
    file.RootName = isScene ? "" : root.Name();
}

// The order matters: the base first, then the object's own members over it, then the values of
// inherited parameters, and last the parameters it declares itself.
void TreeReader::BuildObject(JsonReader& reader, SceneObject& object) {
    ++_depth;
    const ScopeExit leave([&] { --_depth; });
    if (_depth > k_deepest) reader.Fail("the objects are nested too deeply");
    CountPart(reader);

    // `ForEachMember` moves the reader on, so the later lookups by name start from this copy.
    const JsonReader start = reader;
    auto base = start.FindMember("Template");
    const bool lacksBase = base && !base->Attempt([&] { BuildFromTemplate(*base, object); });
    reader.ForEachMember([&](std::string_view name) {
        // Values for parameters wait until the members are laid over. If the base could not be
        // built its parameters are unknown, so any strange name is passed over instead of being
        // reported as a second fault.
        const bool isValue = !IsObjectMember(name) && (lacksBase || FindParameter(object, name));
        if (!isValue) reader.Attempt([&] { BuildMember(reader, name, object); });
    });

    // Runs over a copy, since giving a value can build objects, which writes to `_parameters`.
    for (const Parameter& parameter : std::vector(_parameters[&object])) {
        auto value = start.FindMember(parameter.Name);
        if (!value) continue;
        for (const Place& place : parameter.Places)
            JsonReader(*value).Attempt([&] { GiveValue(*value, place, object); });
    }
    // Declared last, so that places can lead to children and inherited parameters that exist by
    // now, and so that this object's own members are not taken for values of them.
    if (auto declared = start.FindMember("Parameters"))
        declared->Attempt([&] { DeclareParameters(*declared, object); });
}

// Both "Prefabs/UI/Button" and "@Prefabs/UI/Button" are accepted.
void TreeReader::BuildFromTemplate(const JsonReader& name, SceneObject& object) {
    const std::string path(name.AsText().substr(name.Text().starts_with('@') ? 1 : 0));
    // A failed opening is remembered too, so a missing template is looked for once, however many
    // objects name it.
    if (!_templates.contains(path)) _templates.emplace(path, _library.OpenDocument(path));

    const auto& document = _templates.at(path);
    if (!document) name.Fail(_files.front().WhyNotLoaded("template", path));
    if (!IsTree(document->Reader)) name.Fail(Format("\"{0}\" is no template", path));
    // Only files still open around this one count. The same template twice side by side is fine,
    // as the first has been closed when the second begins.
    if (std::ranges::count(_openFiles, document->File) > 0)
        name.Fail(Format("the template \"{0}\" holds itself", path));
    // Hands over a copy of the document, so the one in `_templates` stays at its first token for
    // the next use.
    Build(*document, object);
}

void TreeReader::BuildMember(JsonReader& reader, std::string_view name, SceneObject& object) {
    Transform& pose = object.GetTransform();
    if (name == "Name") {
        // A child that is overridden may be named by a path, and "A/B" must leave it called "B".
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
        // "Template" and "Parameters" match no branch and pass in silence, because `BuildObject`
        // deals with them itself.
        BuildChildren(reader, object);
    } else if (!IsObjectMember(name)) {
        std::vector<std::string_view> names(std::begin(k_members), std::end(k_members));
        for (const Parameter& parameter : _parameters[&object]) names.push_back(parameter.Name);
        reader.AtName().Fail(Format("unknown member \"{0}\" of an object{1}", name, DidYouMean(name, names)));
    }
}

// An entry changes a component that came with the template, or else adds one. Each of those can be
// claimed once: with one Label in the template, the first "Label" entry changes it and a second
// adds another.
void TreeReader::BuildComponents(JsonReader& reader, SceneObject& object) {
    const TypeRegistry& types = Global<TypeRegistry>();
    std::vector<Component*> fromTemplate = object.GetComponents<Component>();
    const auto build = [&] {
        CountPart(reader);
        // An entry may be the bare name of a class instead of an object with "$type".
        const auto name = reader.Token() == JsonToken::String ? reader : reader.FindMember("$type");
        if (!name) reader.Fail("\"$type\" must say which component this is");
        const RegisteredType* type = types.Find(name->AsText(), typeid(Component));
        if (!type) name->Fail(types.WhyNotFound(name->Text(), typeid(Component)));

        const TypeInfo& info = *type->Info;
        // The exact class goes first, so that a derived component is not claimed while a better
        // match stands beside it.
        auto present = std::ranges::find_if(fromTemplate, [&](Component* it) { return it && typeid(*it) == *info.Id; });
        if (present == fromTemplate.end()) {  // "Label" also reaches a special kind of label
            present = std::ranges::find_if(fromTemplate,
                                           [&](Component* it) { return it && IsOrDerivesFrom(typeid(*it), *info.Id); });
        }
        Component* component =
            present != fromTemplate.end() ? std::exchange(*present, nullptr) : &AddComponent(*type, object, reader);
        // Its members may refer to objects that are not built yet, so only a copy of the reader is
        // kept.
        _unread.push_back({component, &info, reader, &object});
    };
    reader.ForEachElement([&] {
        // Once the budget is spent the rest is skipped, so that the fault is not reported again
        // for each element.
        if (_partCount <= k_mostParts) reader.Attempt(build);
    });
}

void TreeReader::BuildChildren(JsonReader& reader, SceneObject& parent) {
    // Taken before anything is added, to tell the children of the template from those that this
    // list brings.
    const int countFromTemplate = parent.ChildCount();
    const auto build = [&] {
        if (reader.Token() != JsonToken::StartObject) reader.Fail("expected an object");
        SceneObject* child = FindOverridden(reader, parent, countFromTemplate);
        // A new child starts without a name and gets it from its own members or its template.
        BuildObject(reader, child ? *child : parent.AddChild(""));
    };
    reader.ForEachElement([&] {
        if (_partCount <= k_mostParts) reader.Attempt(build);
    });
}

// Null means that a new child is to be added. That is so for one without a name, for one that
// names a template of its own, and where no children were there before.
SceneObject* TreeReader::FindOverridden(const JsonReader& child, SceneObject& parent, int countFromTemplate) const {
    const auto name = child.FindMember("Name");
    if (!name || countFromTemplate == 0 || child.FindMember("Template")) return nullptr;

    const std::string_view path = name->AsText();
    SceneObject* found = parent.FindChild(path);
    const bool isPath = path.find('/') != std::string_view::npos;
    // A child at or behind `countFromTemplate` was added by this same list, so two new children of
    // one name both come to stand. A path may lead to any child.
    if (found) return isPath || found->SiblingIndex() < countFromTemplate ? found : nullptr;
    // A path cannot become a new child here, unlike a plain name, so it fails.
    if (isPath) name->Fail(Format("the template has no child \"{0}\"{1}", path, SuggestChild(path, parent)));

    for (int index = 0; index < countFromTemplate; ++index) {
        const std::string& known = parent.Child(index).Name();
        if (!IsSlipFor(path, known)) continue;
        // This is only a hint: the child is added all the same, as the two names may both be
        // meant.
        child.AuthoredFile()->Report(name->Line(),
                                     Format("\"{0}\" is added as a new child, did you mean \"{1}\"?", path, known));
        break;
    }
    return nullptr;
}

Component& TreeReader::AddComponent(const RegisteredType& type, SceneObject& object, const JsonReader& place) {
    // `Create` gives the address as the class's own type, and `As` turns it into that of its
    // `Component` part, which can lie elsewhere in the object. `Attach` takes ownership.
    auto* component = static_cast<Component*>(AnyObject{type.Info->Create(), type.Info->Id}.As(typeid(Component)));
    // Remembered with its place in the file, so that `DropIncomplete` can check it and say where
    // it was written.
    _built.push_back({component, type.Info, place});
    return object.Attach(std::unique_ptr<Component>(component), type.Traits);
}

void TreeReader::DeclareParameters(JsonReader& reader, SceneObject& object) {
    // One may lead to the inherited one of its own name, so none counts before all are found.
    std::vector<Parameter> declared;
    reader.ForEachMember([&](std::string_view name) {
        reader.Attempt([&] {
            if (IsObjectMember(name)) reader.AtName().Fail(Format("\"{0}\" is a member of every object", name));

            // The parameter is entered before its places are looked up. If one of them is wrong
            // the name is still declared, and a value given to it is not reported as an unknown
            // member.
            std::vector<Place>& places = declared.emplace_back(Parameter{std::string(name)}).Places;
            const auto add = [&] { std::ranges::copy(FindPlaces(reader, object), std::back_inserter(places)); };
            reader.Token() == JsonToken::StartArray ? reader.ForEachElement(add) : add();
        });
    });

    std::vector<Parameter>& parameters = _parameters[&object];
    for (Parameter& parameter : declared) {
        // One declared anew replaces the inherited one and goes to the end, which also decides
        // when its value is laid over.
        std::erase_if(parameters, [&](const Parameter& inherited) { return inherited.Name == parameter.Name; });
        parameters.push_back(std::move(parameter));
    }
}

// "Caption:Label.Text" splits into the child "Caption" and "Label.Text", and "Card/Body:" into a
// child and nothing, which means the child as a whole. Without a colon, `npos + 1` wraps to 0, so
// the whole text says what is meant and the object is the root.
std::vector<TreeReader::Place> TreeReader::FindPlaces(const JsonReader& text, SceneObject& root) {
    CountPart(text);
    const std::size_t colon = text.AsText().find(':');
    const std::string_view path = colon == std::string_view::npos ? "" : text.Text().substr(0, colon);
    const std::string_view what = text.Text().substr(colon + 1);

    SceneObject* object = path.empty() ? &root : root.FindChild(path);
    if (!object) text.Fail(Format("the template has no child \"{0}\"{1}", path, SuggestChild(path, root)));
    if (what.empty() && object == &root) text.Fail("expected a child, a member or a component");
    // A parameter of the child's own template is replaced by the places it leads to, so no chain
    // has to be followed when a value is given. They are counted, since lists that lead to lists
    // can multiply.
    if (const Parameter* handedOn = FindParameter(*object, what)) {
        CountPart(text, static_cast<int>(handedOn->Places.size()));
        return handedOn->Places;
    }
    return {{object, std::string(what)}};
}

// The pointer holds only until the parameters of this object change. An object without any gets an
// empty list.
const TreeReader::Parameter* TreeReader::FindParameter(const SceneObject& object, std::string_view name) {
    const std::vector<Parameter>& parameters = _parameters[&object];
    const auto found = std::ranges::find(parameters, name, &Parameter::Name);
    return found == parameters.end() ? nullptr : &*found;
}

// Objects and their members are built at once, but a value for a component is queued. It comes
// behind the entries already queued for that component and so overrides them.
void TreeReader::GiveValue(JsonReader value, const Place& place, SceneObject& origin) {
    CountPart(value);
    SceneObject& object = *place.Object;
    if (place.What.empty()) return BuildObject(value, object);
    if (IsObjectMember(place.What)) return BuildMember(value, place.What, object);

    // The class is looked for only now: a button is of use also where nothing knows the class of its input.
    const TypeRegistry& types = Global<TypeRegistry>();
    // "Label.Text" gives the class and a member; "Label" leaves the member's name empty, which
    // means the whole component.
    const auto [className, memberName] = SplitOnce(place.What, '.');
    const RegisteredType* type = types.Find(className, typeid(Component));
    if (!type) value.Fail("the parameter leads to an " + types.WhyNotFound(className, typeid(Component)));
    const MemberInfo* member = FindMemberOrPreset(*type->Info, memberName);
    if (!member && !memberName.empty())
        value.Fail(Format("the parameter leads to an unknown member \"{0}\" of {1}", memberName, className));
    // For a whole component, false asks for nothing, so none is added. True goes on and adds one
    // if it is not there.
    if (!member && value.Token() != JsonToken::StartObject && !value.AsBool()) return;

    Component* component = nullptr;
    object.ForEachComponent<Component>([&](Component& present) {
        if (!component && IsOrDerivesFrom(typeid(present), *type->Info->Id)) component = &present;
    });
    // The origin is the object that gives the value, so "@." in it starts there and not at the
    // object that has the component.
    _unread.push_back(
        {component ? component : &AddComponent(*type, object, value), type->Info, value, &origin, member});
}

void TreeReader::CountPart(const JsonReader& reader, int count) {
    // Held at one above the limit, so the sum cannot run away and every later count fails as well.
    _partCount = std::min(_partCount + count, k_mostParts + 1);
    if (_partCount > k_mostParts) reader.Fail("there are too many objects and components");
}

void TreeReader::ReadComponents() {
    // Takes the queue away as it starts, so no entry is read twice.
    for (UnreadComponent& unread : std::exchange(_unread, {})) {
        Component& component = *unread.Thing;
        JsonReader& reader = unread.Reader;
        // One file serves many objects, so the start of relative references is set anew for each
        // entry.
        static_cast<AuthoredFile*>(reader.AuthoredFile())->Current = unread.Origin;
        // The entry may name a base class of the component, so the members are read through the
        // address of that part.
        void* record = AnyObject::Of(&component).As(*unread.Type->Id);
        if (unread.Member) reader.Attempt([&] { reader.ReadMember(*unread.Member, record); });
        // A bare class name or the value true has no members to read.
        if (unread.Member || reader.Token() != JsonToken::StartObject) continue;

        // The flag of the component, unless its class has a member of that name.
        auto enabled = unread.Type->FindMember("Enabled") ? std::nullopt : reader.FindMember("Enabled");
        if (enabled) enabled->Attempt([&] { component.SetEnabled(enabled->AsBool()); });
        reader.Attempt([&] { reader.ReadValue(*unread.Type, record, "Enabled"); });
    }
    DropIncomplete();
}

// Runs when all members have been read, since only then is it known which needs are still unmet.
// It looks at the components this reader has made, reports the first lack of each and takes the
// component off its object.
void TreeReader::DropIncomplete() {
    const TypeRegistry& types = Global<TypeRegistry>();
    const auto drop = [&](const BuiltComponent& built) {
        const std::vector<Lack> lacks = types.FindLacks(*built.Type, AnyObject::Of(built.Thing).Address);
        if (lacks.empty()) return false;

        built.Place.AuthoredFile()->Report(built.Place.Line(),
                                           Format("the {0} of \"{1}\" is not used: it needs \"{2}\"", built.Type->Name,
                                                  built.Thing->Name(), lacks.front().Path));
        built.Thing->RemoveFromObject();
        built.Thing->EndLife();  // at once, so that no reference to it holds
        return true;
    };
    // One that goes may take along another that needs it.
    while (std::erase_if(_built, drop) > 0) {
    }
}

}  // namespace Orvane
