#pragma once

// What is known of a type at run time: one table a type, made on first use by `TypeOf<T>()` and never changed after.
// JSON, authored data, copies and comparison are plain code that walks these tables, so a record costs the compiler
// its table and nothing more. Objects travel as `void*` beside their table.

#include <cstddef>
#include <cstdint>
#include <functional>
#include <optional>
#include <string>
#include <string_view>
#include <typeinfo>
#include <vector>

#include "engine/base/Orvane.h"

namespace Orvane {

class JsonReader;
class JsonWriter;
struct TypeInfo;

/// Tables name each other by function, so that types may hold each other in circles.
using LazyType = const TypeInfo& (*)();

enum class TypeKind : std::uint8_t {
    // Copied byte by byte.
    Bool,
    Integer,
    Enum,
    Float,
    Double,
    Floats,    // vectors, rectangles and boxes: so many floats in a row
    Integers,  // vectors of whole numbers
    Rotation,
    Colour,
    Date,
    Span,
    Version,
    AssetLink,  // a plain pointer

    Text,
    Record,
    Optional,
    Owner,  // unique_ptr, shared_ptr
    Array,  // of fixed length
    List,
    Set,
    Map,
    SceneLink,  // Ref
};

/// How the members of a record are called in JSON. Every rule but the first drops a leading "_" or "m_".
enum class Naming : std::uint8_t {
    AsDeclared,
    Hyphenated,   // playerId and _playerId are "player-id"
    Capitalised,  // they are "PlayerId"
    Bare,         // they are "playerId"
};

/// What becomes of an entry whose class is not known.
enum class UnknownClass : std::uint8_t { FailsTheRead, IsDropped };

/// An object as what it really is.
struct AnyObject {
    void* Address = nullptr;  // of the whole object; null for none
    const std::type_info* Class = nullptr;

    template <class T>
    static AnyObject Of(const T* object) {
        if (!object) return {};
        if constexpr (std::is_polymorphic_v<T>) {
            return {const_cast<void*>(dynamic_cast<const void*>(object)), &typeid(*object)};
        } else {
            return {const_cast<T*>(object), &typeid(T)};
        }
    }

    /// Its address as that class, base or interface; null if it is none such.
    void* As(const std::type_info& base) const;
};

/// Whether the one is the other, or derives from it in public.
bool IsOrDerivesFrom(const std::type_info& derived, const std::type_info& base);

/// Looks at a callable for the length of a call.
template <class Result, class... Arguments>
class Callback {
public:
    template <class Callable>
    Callback(const Callable& callable)
        : _callable(&callable), _call([](const void* called, Arguments... arguments) -> Result {
              return (*static_cast<const Callable*>(called))(arguments...);
          }) {}

    Result operator()(Arguments... arguments) const { return _call(_callable, arguments...); }

private:
    const void* _callable;
    Result (*_call)(const void*, Arguments...);
};

/// Gives a new element, key or value its content; false leaves it out.
using Filler = Callback<bool, void*>;
/// Is given the key, null outside maps, and the value.
using EntryVisitor = Callback<void, const void*, const void*>;

/// A text form of its own. Where one half is missing, the usual form serves.
struct JsonForm {
    std::function<void(JsonReader&, void*)> Read;
    std::function<void(JsonWriter&, const void*)> Write;
};

struct MemberInfo {
    std::string_view Name;  // as declared
    std::ptrdiff_t Offset = 0;
    LazyType Type = nullptr;  // null for a computed one, which has only `Form.Write`, and for a preset

    std::string JsonName;
    bool HasNameRule = false;  // its own class has decided on the name: the settings of a call do not
    bool IsRequired = false;
    bool RefusesNull = false;
    bool OmitsNull = false;
    bool OmitsDefault = false;
    bool IsWritten = true;
    bool IsRead = true;
    bool EnumsAsNames = false;
    bool HasRange = false;
    bool IsPreset = false;  // `Form.Read` gets the whole record, before its other members are read
    double Min = 0, Max = 0;
    JsonForm Form;

    void* In(void* record) const { return static_cast<char*>(record) + Offset; }
    const void* In(const void* record) const { return static_cast<const char*>(record) + Offset; }
};

/// How a record reads what is no object: by a function, or as one of its members.
struct ShortFormInfo {
    std::function<void(JsonReader&, void*)> Read;
    std::ptrdiff_t Offset = 0;  // of what is read, within the record
    LazyType Member = nullptr;

    explicit operator bool() const { return Read || Member; }
};

struct EnumMember {
    std::string_view Name;
    std::int64_t Value = 0;
};

/// The member on which the class of an entry hangs.
struct ClassChoice {
    struct Case {
        std::string Name;
        std::optional<std::int64_t> Number;
        LazyType Type = nullptr;
    };

    std::string Member;  // empty where there is no choice
    UnknownClass Unknown = UnknownClass::FailsTheRead;
    std::vector<Case> Cases;
};

struct TypeInfo {
    TypeKind Kind = TypeKind::Record;
    const std::type_info* Id = nullptr;
    std::size_t Size = 0;
    bool IsSigned = false;
    std::string Name;      // "HordeData"
    std::string FullName;  // "Veskar.Game.HordeData"

    void* (*Create)() = nullptr;  // null for abstract classes and those that need arguments
    void (*Destroy)(void*) = nullptr;
    JsonForm Form;

    // Records.
    std::vector<MemberInfo> Members;  // its own first, then the inherited ones
    ShortFormInfo ShortForm;
    std::vector<std::function<void(void*)>> AfterRead;  // those of the bases first
    bool RefusesUnknownMembers = false;
    bool IsUnlistedAndVirtual = false;  // as interfaces are
    ClassChoice Choice;

    // Records without a list are copied and compared as they do it themselves.
    void (*Assign)(void* to, const void* from) = nullptr;
    bool (*Equal)(const void*, const void*) = nullptr;

    // Enums.
    std::vector<EnumMember> EnumMembers;  // in the order of their values
    bool EnumsAsNames = false;

    // Everything that holds something.
    LazyType Element = nullptr;
    LazyType Key = nullptr;
    void (*Clear)(void*) = nullptr;

    // Arrays, lists, sets and maps.
    void (*ForEach)(const void*, EntryVisitor) = nullptr;
    void (*Append)(void*, Filler element) = nullptr;
    void (*Put)(void*, Filler key, Filler value) = nullptr;

    // Optionals, owners and links.
    const std::type_info* Target = nullptr;
    AnyObject (*Get)(const void*) = nullptr;
    /// Takes the address of a `Target`, which an owner owns from then on. An optional ignores it and makes a value.
    void (*Set)(void*, void* target) = nullptr;

    bool IsPlain() const { return Kind <= TypeKind::AssetLink; }

    /// By its name with or without the leading "_" or "m_": exactly, then ignoring case.
    const MemberInfo* FindMember(std::string_view name) const;
    /// Exactly, then ignoring case.
    const EnumMember* FindEnumMember(std::string_view name) const;
    /// The name of an enum's value, or its number where it has none.
    std::string EnumText(std::int64_t value) const;

    /// The value of a whole number or enum. The largest unsigned ones read as negative.
    std::int64_t IntegerAt(const void* value) const;
    void SetIntegerAt(void* value, std::int64_t number) const;
};

/// "Veskar.Game.HordeData"
std::string DottedName(const std::type_info& type);
/// "HordeData"
std::string ShortName(const std::type_info& type);
/// "Pool<Shot>" for "Veskar.Pool<Veskar.Game.Shot>".
std::string WithoutScopes(std::string_view dottedName);

/// A member's name without the leading "_" or "m_".
std::string_view BareName(std::string_view declared);
std::string ApplyNaming(Naming naming, std::string_view declared);

/// `, did you mean "Slam"?` for the closest of the names; empty if none is close.
std::string DidYouMean(std::string_view wrong, const std::vector<std::string_view>& names);

}  // namespace Orvane
