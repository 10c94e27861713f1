// The half of `JsonReader` that follows the tables of types.

#include <algorithm>

#include "engine/base/Format.h"
#include "engine/base/Global.h"
#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "engine/json/Json.h"
#include "engine/json/PlainValues.h"
#include "engine/reflect/Objects.h"
#include "engine/reflect/TypeRegistry.h"

namespace Orvane {
namespace {

// Must stay the same as the name that `WriteOwned` writes.
constexpr std::string_view k_typeMember = "$type";

/// False for an entry that is to be dropped. `callersMember` is not unknown, though the record may lack it.
bool ReadAny(JsonReader& reader, const TypeInfo& type, void* value, std::string_view callersMember = "");

bool TryRead(JsonReader& reader, const TypeInfo& type, void* value) {
    // Starts as false, so a read that breaks off counts as not kept wherever `Attempt` lets the
    // work go on.
    bool isKept = false;
    reader.Attempt([&] { isKept = ReadAny(reader, type, value); });
    return isKept;
}

const MemberInfo* MatchMember(const JsonReader& reader, const TypeInfo& type, std::string_view name) {
    if (reader.AuthoredFile()) {
        // Authored files may use the name as `FindMember` knows it, whatever naming the settings
        // ask for.
        if (const MemberInfo* member = type.FindMember(name)) return member;
    }

    const Naming naming = reader.Settings().Names;
    const MemberInfo* closeMatch = nullptr;
    std::string renamed;
    for (const MemberInfo& member : type.Members) {
        const bool keepsName = member.HasNameRule || naming == Naming::AsDeclared;
        // `renamed` lives outside the loop because `candidate` refers to it; this also spares a
        // copy of names that stay as they are.
        const std::string& candidate = keepsName ? member.JsonName : (renamed = ApplyNaming(naming, member.Name));
        if (candidate == name) return &member;
        // A match that differs in case is only remembered, since a later member may fit exactly.
        // With members id and ID, the name ID finds the second. Preset members must match exactly.
        if (!closeMatch && !member.IsPreset && EqualsIgnoringCase(candidate, name)) closeMatch = &member;
    }
    return closeMatch;
}

void MeetUnknownMember(const JsonReader& reader, const TypeInfo& type, std::string_view name) {
    // An authored file always fails on an unknown name. Other texts fail, are logged or pass in
    // silence, as the type and the settings say.
    if (!reader.AuthoredFile()) {
        if (type.RefusesUnknownMembers || reader.Settings().RefuseUnknownMembers)
            reader.Fail(type.Name + " has no such member");
        if (!reader.Settings().ReportUnknownMembers) return;
    }

    std::vector<std::string_view> names;
    for (const MemberInfo& member : type.Members) names.push_back(BareName(member.Name));
    const std::string report = Format("unknown member \"{0}\" of {1}{2}", name, type.Name, DidYouMean(name, names));
    // `AtName` puts the error at the name and not at its value.
    if (reader.AuthoredFile()) reader.AtName().Fail(report);
    Log::Warning(Format("Nobody reads this: {0} (path '{1}')", report, reader.Path()));
}

void CheckRange(const JsonReader& reader, const MemberInfo& member) {
    const JsonToken token = reader.Token();
    // Texts are checked too, as a number may stand in quotes. Other tokens are left for the read
    // itself to judge.
    if (token != JsonToken::Integer && token != JsonToken::Float && token != JsonToken::String) return;

    // A float's limit is a float too: 0.1f must let 0.1 pass.
    const double number = reader.AsDouble();
    const bool isFloat = member.Type().Kind == TypeKind::Float;
    // As a double, 0.1f is about 0.1000000015, so 0.1 would fall below it. Rounding both sides to
    // float makes them equal.
    const auto rounded = [&](double value) { return isFloat ? static_cast<float>(value) : value; };
    if (rounded(number) >= rounded(member.Min) && rounded(number) <= rounded(member.Max)) return;
    reader.Fail(Format("expected a number from {0} to {1}", member.Min, member.Max));
}

void ReadObject(JsonReader& reader, const TypeInfo& type, void* record, std::string_view callersMember) {
    std::vector<const MemberInfo*> missing;
    for (const MemberInfo& member : type.Members) {
        if (member.IsRequired) missing.push_back(&member);
        // Preset members are read ahead of all others, wherever they stand in the object, so that
        // the rest are read into a record that has them already.
        if (auto preset = member.IsPreset ? reader.FindMember(member.Name) : std::nullopt)
            preset->Attempt([&] { preset->ReadMember(member, record); });
    }

    // A copy of the reader stays at the start of the object, so that a missing member is reported
    // there and not where the loop ended.
    const JsonReader start = reader;
    reader.ForEachMember([&](std::string_view name) {
        reader.Attempt([&] {
            if (const MemberInfo* member = MatchMember(reader, type, name)) {
                // Struck off before it is read, so that a member which is present but wrong is not
                // reported as missing too.
                std::erase(missing, member);
                // A preset member was read in the first pass; here it is only recognised, or it
                // would pass for unknown.
                if (!member->IsPreset) reader.ReadMember(*member, record);
            } else if (name != k_typeMember && (callersMember.empty() || name != callersMember)) {
                MeetUnknownMember(reader, type, name);
            }
        });
    });

    for (const MemberInfo* member : missing) {
        // Authored data may be laid over what a template has given already.
        if (reader.AuthoredFile() && !IsDefaultValue(member->Type(), member->In(record))) continue;
        reader.Attempt([&] { start.Fail("the required member \"" + member->JsonName + "\" is missing"); });
    }
}

void ReadRecord(JsonReader& reader, const TypeInfo& type, void* record, std::string_view callersMember) {
    // A null leaves the record as it was, with whatever its members hold.
    if (reader.Token() == JsonToken::Null) return;

    const ShortFormInfo& shortForm = type.ShortForm;
    void* part = static_cast<char*>(record) + shortForm.Offset;
    // Anything but an object may be the short form of a record: the value then belongs to the one
    // part at `Offset`, read by the form's own function or by the type of that member.
    if (reader.Token() == JsonToken::StartObject || !shortForm) {
        ReadObject(reader, type, record, callersMember);
    } else if (shortForm.Read) {
        shortForm.Read(reader, part);
    } else {
        ReadAny(reader, shortForm.Member(), part);
    }
}

/// An interface without functions could be made, as could a base that no code carries out, but neither is ever meant.
bool StandsForItself(const TypeInfo& base) {
    const RegisteredType* type = Global<TypeRegistry>().Find(*base.Id);
    // A base that is a virtual record and is not listed counts only if it has its own way to be
    // read.
    return base.Create && (base.Kind != TypeKind::Record || !base.IsUnlistedAndVirtual || base.Form.Read) &&
           !(type && type->DoesNothing);
}

const TypeInfo& ClassByName(const JsonReader& name, const TypeInfo& base) {
    // The base is matched by its own name first, so it need not be in the registry.
    if (name.AsText() == base.Name && StandsForItself(base)) return base;

    const TypeRegistry& registry = Global<TypeRegistry>();
    if (const RegisteredType* type = registry.Find(name.Text(), *base.Id)) {
        // Only authored files are refused a class that does nothing; other texts still get it.
        if (type->DoesNothing && name.AuthoredFile()) name.Fail(Format("a {0} does nothing", type->Info->Name));
        return *type->Info;
    }
    name.Fail(name.AuthoredFile() ? registry.WhyNotFound(name.Text(), *base.Id) : "expected a kind of " + base.Name);
}

/// Null for an entry that is dropped.
const TypeInfo* ClassByChoice(const JsonReader& reader, const TypeInfo& base) {
    if (const auto chosen = reader.FindMember(base.Choice.Member)) {
        const auto number = ParseLong(chosen->Text());
        for (const ClassChoice::Case& known : base.Choice.Cases) {
            // A case fits by its name or by its number. The number counts only if the text parsed
            // as one.
            if (known.Name == chosen->Text() || (number && known.Number == number)) return &known.Type();
        }
    }

    // Reached both when the member is missing and when no case fits. In an authored file this is
    // always an error; elsewhere the type may choose to lose the entry and go on, which null tells
    // the caller.
    const std::string reason = Format("\"{0}\" names no kind of {1}", base.Choice.Member, base.Name);
    if (base.Choice.Unknown == UnknownClass::FailsTheRead || reader.AuthoredFile()) reader.Fail(reason);
    Log::Warning(Format("An entry is dropped: {0} (path '{1}', line {2})", reason, reader.Path(), reader.Line()));
    return nullptr;
}

const TypeInfo* ClassOfOwned(const JsonReader& reader, const TypeInfo& base, AnyObject present) {
    // Other texts may name a class only if the settings allow it. Otherwise `$type` is passed
    // over, and the class comes from the steps below.
    if (reader.AuthoredFile() || reader.Settings().TypeNames) {
        if (const auto name = reader.FindMember(k_typeMember)) return &ClassByName(*name, base);
    }
    // An object that is already there keeps its class if the text does not name the choice, so a
    // partial text can be laid over it.
    const bool keepsClass = present.Address && !reader.FindMember(base.Choice.Member);
    if (!base.Choice.Member.empty() && !keepsClass) return ClassByChoice(reader, base);
    if (present.Address) return &RealTypeOf(present, base);
    if (StandsForItself(base)) return &base;
    reader.Fail(Format("\"{0}\" must say which kind of {1} this is", k_typeMember, base.Name));
}

bool ReadOwner(JsonReader& reader, const TypeInfo& type, void* owner) {
    const TypeInfo& base = type.Element();
    // If the base can stand for itself, a text is left to the normal way, where it may be the
    // short form of that base.
    if (reader.AuthoredFile() && reader.Token() == JsonToken::String && !StandsForItself(base)) {
        // The name of a class alone is that class with its defaults.
        const TypeInfo& named = ClassByName(reader, base);
        type.Set(owner, AnyObject{named.Create(), named.Id}.As(*type.Target));
        return true;
    }

    const AnyObject present = type.Get(owner);
    const TypeInfo* chosen = ClassOfOwned(reader, base, present);
    if (!chosen) return false;
    // With the same class the present object is read into, so members that the text leaves out
    // keep their values. Another class needs a new object, which starts from its defaults.
    if (present.Address && *present.Class == *chosen->Id)
        return ReadAny(reader, *chosen, present.Address, base.Choice.Member);

    // The new object is held with its own `Destroy` until it is read. If that throws, it is freed
    // and the owner still has its old object. `release` must come only with the handover, or it
    // would be freed twice.
    std::unique_ptr<void, void (*)(void*)> made(chosen->Create(), chosen->Destroy);
    ReadAny(reader, *chosen, made.get(), base.Choice.Member);
    type.Set(owner, AnyObject{made.release(), chosen->Id}.As(*type.Target));
    return true;
}

bool ReadOptional(JsonReader& reader, const TypeInfo& type, void* holder) {
    const bool wasEmpty = !type.Get(holder).Address;
    // Gives the empty holder an element, so that there is an address to read into.
    if (wasEmpty) type.Set(holder, nullptr);
    const bool isKept = TryRead(reader, type.Element(), type.Get(holder).Address);
    // Only an element made here is taken away again; one that was there before stays.
    if (!isKept && wasEmpty) type.Clear(holder);
    return isKept;
}

void ReadArray(JsonReader& reader, const TypeInfo& type, void* array) {
    const TypeInfo& element = type.Element();
    std::size_t offset = 0;
    reader.ForEachElement([&] {
        // Offsets are in bytes. With three floats the size is 12, so a fourth element at offset 12
        // would end at 16 and is refused.
        if (offset + element.Size > type.Size)
            reader.Fail(Format("expected {0} elements at most", type.Size / element.Size));
        TryRead(reader, element, static_cast<char*>(array) + offset);
        // Moves on even if the element was not kept, so that later ones still land in their own
        // places. A shorter list leaves the remaining elements alone.
        offset += element.Size;
    });
}

void ReadList(JsonReader& reader, const TypeInfo& type, void* list) {
    // A list replaces what was there. Any other token does not empty it before `ForEachElement`
    // has dealt with that token.
    if (reader.Token() == JsonToken::StartArray) type.Clear(list);
    reader.ForEachElement(
        [&] { type.Append(list, [&](void* element) { return TryRead(reader, type.Element(), element); }); });
}

void ReadMap(JsonReader& reader, const TypeInfo& type, void* map) {
    reader.ForEachMember([&](std::string_view) {
        // The name is read as a value of the key's type by a second reader, so keys may be enums
        // or numbers. This is the way back from `KeyText`. The map is not cleared first, unlike a
        // list.
        JsonReader name = reader.AtName();
        type.Put(
            map, [&](void* key) { return TryRead(name, type.Key(), key); },
            [&](void* value) { return TryRead(reader, type.Element(), value); });
    });
}

bool ReadLink(JsonReader& reader, const TypeInfo& type, void* link) {
    IAuthoredFile* file = reader.AuthoredFile();
    // Only an authored file can resolve a link. Without one the link is left as it is, and false
    // drops it from a list that holds it.
    if (file) type.Set(link, reader.Token() == JsonToken::Null ? nullptr : file->Resolve(reader, type));
    return file != nullptr;
}

bool ReadByKind(JsonReader& reader, const TypeInfo& type, void* value, std::string_view callersMember) {
    // Null is settled here for all types that can be cleared. For the others the kind decides: a
    // record stays as it is, a text becomes empty.
    if (reader.Token() == JsonToken::Null && type.Clear) {
        type.Clear(value);
        return true;
    }

    switch (type.Kind) {
        case TypeKind::Owner: return ReadOwner(reader, type, value);
        case TypeKind::Optional: return ReadOptional(reader, type, value);
        case TypeKind::AssetLink:
        case TypeKind::SceneLink: return ReadLink(reader, type, value);
        case TypeKind::Record: ReadRecord(reader, type, value, callersMember); break;
        case TypeKind::Array: ReadArray(reader, type, value); break;
        case TypeKind::List:
        case TypeKind::Set: ReadList(reader, type, value); break;
        case TypeKind::Map: ReadMap(reader, type, value); break;
        default: ReadPlainValue(reader, type, value);
    }
    return true;
}

bool ReadAny(JsonReader& reader, const TypeInfo& type, void* value, std::string_view callersMember) {
    // Noted before the read, which may move the reader on to another token.
    const bool isNull = reader.Token() == JsonToken::Null;
    bool isKept = true;
    if (const JsonForm& form = reader.Settings().FormOf(type); form.Read) {
        form.Read(reader, value);
    } else {
        isKept = ReadByKind(reader, type, value, callersMember);
    }

    if (isNull) return isKept;
    // The checks also follow a read by a form, but not a null. Each has its own `Attempt`, so that
    // its failure is handled apart from the others.
    for (const auto& check : type.AfterRead) reader.Attempt([&] { check(value); });
    return isKept;
}

}  // namespace

void JsonReader::ReadValue(const TypeInfo& type, void* value, std::string_view callersMember) {
    // Position 0 is the `None` in front of the document, so a fresh reader first steps to a real
    // token.
    if (_at == 0 || Token() == JsonToken::Comment) Next();

    JsonReader end = *this;
    // The end of the value is found in advance by a copy, and the reader is put there whatever the
    // read consumed, even if a form stopped halfway. A name is a value of one token, as for the
    // key of a map, so there is nothing to skip.
    if (Token() != JsonToken::PropertyName) end.Skip();
    ReadAny(*this, type, value, callersMember);
    _at = end._at;
}

void JsonReader::ReadMembers(const TypeInfo& type, void* record) {
    // Goes straight to the members, past the form of the type, its short form and its checks after
    // reading.
    ReadObject(*this, type, record, "");
}

void JsonReader::ReadMember(const MemberInfo& member, void* record) {
    // Authored files may also set members that are closed to other texts. A member without a type
    // passes only if it is preset.
    if ((!member.Type && !member.IsPreset) || (!member.IsRead && !_authoredFile)) return;
    if (member.RefusesNull && Token() == JsonToken::Null) Fail("null is not allowed here");
    if (member.HasRange) CheckRange(*this, member);

    // The member's own form wins over that of its type, which `ReadAny` would look up.
    if (member.Form.Read) return member.Form.Read(*this, member.In(record));
    ReadAny(*this, member.Type(), member.In(record));
}

const JsonForm& JsonSettings::FormOf(const TypeInfo& type) const {
    for (const JsonConverter& converter : Converters) {
        // The first converter for exactly this type wins, and its form replaces the type's own as
        // a whole: if it can only write, reading falls back to the kind of the type.
        if (*converter.Type == *type.Id) return converter.Form;
    }
    return type.Form;
}

bool PopulateFromJson(std::string_view json, const TypeInfo& type, void* target, const JsonSettings& settings) {
    JsonReader reader(json, settings);
    // An empty document and a null at the top both leave the target untouched, so this null does
    // not clear it as one further inside could.
    if (!reader.Next() || reader.Token() == JsonToken::Null) return false;

    reader.ReadValue(type, target);
    return true;
}

}  // namespace Orvane
