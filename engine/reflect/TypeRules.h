#pragma once

// What differs, for one type, from the plain reading of its member list. A class says so in a static function; for an
// enum, or a class that cannot be changed, a free function of the same name stands beside the type.
//
//     void Item::Describe(RulesOf<Item>& rules) {
//         rules.Names(Naming::Hyphenated).OmitNulls();
//         rules.Member(&Item::itemId).Required();
//         rules.Member(&Item::_cache).NotInJson();
//     }
//
// Rules hold for the class's own members; inherited members keep those of their own class. The file that
// defines a `Describe` includes "TypeOf.h", or "json/Json.h" if it reads or writes.

#include <bit>
#include <type_traits>

#include "engine/reflect/Members.h"
#include "engine/reflect/TypeInfo.h"

namespace Orvane {

template <class T>
const TypeInfo& TypeOf();

template <class Class, class Value>
std::ptrdiff_t OffsetOf(Value Class::*member) {
    return std::bit_cast<std::ptrdiff_t>(member);
}

template <class T>
JsonForm MakeJsonForm(void (*read)(JsonReader&, T&), void (*write)(JsonWriter&, const T&)) {
    JsonForm form;
    if (read) form.Read = [read](JsonReader& reader, void* value) { read(reader, *static_cast<T*>(value)); };
    if (write) {
        form.Write = [write](JsonWriter& writer, const void* value) { write(writer, *static_cast<const T*>(value)); };
    }
    return form;
}

template <class Value>
class MemberRules {
public:
    explicit MemberRules(MemberInfo& member) : _member(member) {}

    /// Its name in JSON, whatever the naming rule.
    MemberRules& Named(std::string_view name) {
        _member.JsonName = name;
        return Set(_member.HasNameRule);
    }
    /// Must be there, and not null.
    MemberRules& Required() { return RequiredOrNull().Set(_member.RefusesNull); }
    MemberRules& RequiredOrNull() { return Set(_member.IsRequired); }
    /// Not written while it is zero, false, empty or nothing.
    MemberRules& OmitDefault() { return Set(_member.OmitsDefault); }
    MemberRules& WrittenOnly() { return Set(_member.IsRead, false); }
    MemberRules& NeverWritten() { return Set(_member.IsWritten, false); }
    /// Authored, copied and compared, but neither in saves nor in messages.
    MemberRules& NotInJson() { return WrittenOnly().NeverWritten(); }
    /// Its enums are written as names.
    MemberRules& AsName() { return Set(_member.EnumsAsNames); }
    /// A number outside, ends included, is an impossible value.
    MemberRules& Range(double min, double max) {
        _member.Min = min;
        _member.Max = max;
        return Set(_member.HasRange);
    }
    /// See `RulesOf::Form`.
    MemberRules& Form(void (*read)(JsonReader&, Value&), void (*write)(JsonWriter&, const Value&) = nullptr) {
        _member.Form = MakeJsonForm(read, write);
        return *this;
    }

private:
    MemberRules& Set(bool& flag, bool value = true) {
        flag = value;
        return *this;
    }

    MemberInfo& _member;
};

class ClassCases {
public:
    explicit ClassCases(ClassChoice& choice) : _choice(choice) {}

    template <class Class>
    ClassCases& Case(std::string_view name) {
        _choice.Cases.push_back({std::string(name), std::nullopt, &TypeOf<Class>});
        return *this;
    }

    /// By the name or the number of an enum's member.
    template <class Class, class Enum>
        requires std::is_enum_v<Enum>
    ClassCases& Case(Enum value) {
        const auto number = static_cast<std::int64_t>(value);
        _choice.Cases.push_back({TypeOf<Enum>().EnumText(number), number, &TypeOf<Class>});
        return *this;
    }

private:
    ClassChoice& _choice;
};

/// The part of `RulesOf` that is the same for all types.
class TypeRules {
public:
    explicit TypeRules(TypeInfo& type) : _type(type) {}

    TypeRules& Names(Naming naming);
    /// Members that hold nothing are not written.
    TypeRules& OmitNulls();
    TypeRules& RefuseUnknownMembers();
    /// For an enum: it is written by name wherever it stands.
    TypeRules& AsName();
    /// Where the C++ name does not give it, as for a stored nested class: "Veskar.Outer+Inner".
    TypeRules& FullName(std::string_view name);
    /// For a base or interface: which class an owner of it gets hangs on this member of the entry, matched exactly.
    ClassCases ClassBy(std::string_view member, UnknownClass unknown = UnknownClass::FailsTheRead);

protected:
    MemberInfo& MemberAt(std::ptrdiff_t offset);
    void AddComputed(std::string_view name, std::function<void(JsonWriter&, const void*)> write);
    void AddPreset(std::string_view name, JsonForm form);

    TypeInfo& _type;
};

template <class T>
class RulesOf : public TypeRules {
public:
    using TypeRules::TypeRules;

    /// One of those that the class's own list names.
    template <class Value, class Class>
    MemberRules<Value> Member(Value Class::*member) {
        return MemberRules<Value>(MemberAt(OffsetOf<T, Value>(member)));
    }

    /// Writes what a function of the record gives, after the listed members; it is never read. Needs "json/Json.h".
    template <class Getter>
    RulesOf& Computed(std::string_view name, Getter getter) {
        AddComputed(name, [getter](auto& writer, const void* record) {
            writer.Write(std::invoke(getter, *static_cast<const T*>(record)));
        });
        return *this;
    }

    /// A member of authored data alone that gives several others their values, as a text's "Style" does. It is read
    /// first wherever it stands, so that those named beside it hold. `name` is a literal.
    RulesOf& Preset(std::string_view name, void (*read)(JsonReader&, T&)) {
        AddPreset(name, MakeJsonForm<T>(read, nullptr));
        return *this;
    }

    /// Runs when the record has been read, from JSON or authored data. What it throws fails the read.
    template <class Check>
    RulesOf& AfterRead(Check check) {
        _type.AfterRead.push_back([check](void* record) { std::invoke(check, *static_cast<T*>(record)); });
        return *this;
    }

    /// Anything but an object is read into this member: `"FireRate": 2`.
    template <class Value, class Class>
    RulesOf& ShortForm(Value Class::*member) {
        _type.ShortForm = {{}, OffsetOf<T, Value>(member), &TypeOf<Value>};
        return *this;
    }

    /// Anything but an object is read by this function.
    RulesOf& ShortForm(void (*read)(JsonReader&, T&)) {
        _type.ShortForm = {MakeJsonForm<T>(read, nullptr).Read};
        return *this;
    }

    /// A text form of its own, for which a type needs no member list. `read` finds the reader on the first token of
    /// the value, and tells what is wrong with `reader.Fail`.
    RulesOf& Form(void (*read)(JsonReader&, T&), void (*write)(JsonWriter&, const T&) = nullptr) {
        _type.Form = MakeJsonForm(read, write);
        return *this;
    }
};

}  // namespace Orvane
