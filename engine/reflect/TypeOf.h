#pragma once

// Turns a type into its table. Include this in .cpp files, mostly by way of "TypeRegistry.h" or "json/Json.h".

#include <array>
#include <memory>
#include <type_traits>

#include "engine/base/Bounds.h"
#include "engine/base/Colour.h"
#include "engine/base/DateTime.h"
#include "engine/base/Quaternion.h"
#include "engine/base/Ref.h"
#include "engine/base/Version.h"
#include "engine/reflect/Members.h"
#include "engine/reflect/TypeRules.h"

namespace Orvane {

// clang-format off
#define ORVANE_BUILT_IN_TYPES(X)                                                                                      \
    X(bool, Bool) X(char, Integer) X(signed char, Integer) X(unsigned char, Integer) X(short, Integer)                \
    X(unsigned short, Integer) X(int, Integer) X(unsigned, Integer) X(long, Integer) X(unsigned long, Integer)        \
    X(long long, Integer) X(unsigned long long, Integer) X(float, Float) X(double, Double) X(std::string, Text)       \
    X(Vector2, Floats) X(Vector3, Floats) X(Vector4, Floats) X(Rect, Floats) X(Bounds, Floats)                        \
    X(Vector2Int, Integers) X(Vector3Int, Integers) X(Quaternion, Rotation) X(Colour, Colour) X(DateTime, Date)       \
    X(TimeSpan, Span) X(Version, Version)
// clang-format on

#define ORVANE_DECLARE_TYPE(Type, Kind) \
    template <>                         \
    const TypeInfo& TypeOf<Type>();
ORVANE_BUILT_IN_TYPES(ORVANE_DECLARE_TYPE)
#undef ORVANE_DECLARE_TYPE

/// Is chosen for the classes that neither have a member list nor inherit one.
void* OrvaneLineage(...);

template <class T>
using LineageOf = decltype(OrvaneLineage(static_cast<const T*>(nullptr)));

template <class T>
concept HasMemberList = !std::is_same_v<LineageOf<T>, void*>;

/// The makers of tables; every class with a member list is its friend.
struct Reflection {
    struct Row {
        const char* Name;
        std::ptrdiff_t Offset;
        LazyType Type;
    };

    /// Has a table filled in the order in which its parts depend on each other, and keeps it for good.
    static const TypeInfo& Build(const std::type_info& id, std::size_t size, void (*fill)(TypeInfo&));
    static void AddMembers(TypeInfo& type, const Row* rows, std::size_t count);
    static void Inherit(TypeInfo& type, const TypeInfo& base, void* (*toBase)(void*));
    static void AddEnumMembers(TypeInfo& type, const char* names, const void* values, std::size_t count);

    template <class T>
    static void Fill(TypeInfo& type) {
        if constexpr (requires {
                          new T();
                          delete static_cast<T*>(nullptr);
                      }) {
            if constexpr (!std::is_array_v<T>) {
                type.Create = []() -> void* { return new T(); };
                type.Destroy = &Delete<T>;
            }
        }

        if constexpr (std::is_enum_v<T>) {
            FillEnum<T>(type);
            ApplyRules<T>(type);
        } else if constexpr (std::is_pointer_v<T>) {
            FillAssetLink<std::remove_pointer_t<T>>(type);
        } else if constexpr (std::is_array_v<T>) {
            FillArray<std::remove_extent_t<T>, std::extent_v<T>>(type);
        } else if constexpr (HasMemberList<T>) {
            FillRecord<T>(type, LineageOf<T>{});
        } else {
            type.IsUnlistedAndVirtual = std::is_polymorphic_v<T>;
            FillHolder(type, static_cast<T*>(nullptr));
        }
    }

    template <class T>
    static constexpr bool HasOwnRules = requires(RulesOf<T>& rules) { T::Describe(rules); };
    template <class T>
    static constexpr bool HasRulesBeside = requires(RulesOf<T>& rules) { Describe(rules); };

private:
    template <class T>
    static void Delete(void* object) {
#pragma clang diagnostic push
#pragma clang diagnostic ignored "-Wdelete-non-abstract-non-virtual-dtor"  // it was made as exactly this class
        delete static_cast<T*>(object);
#pragma clang diagnostic pop
    }

    template <class T>
    static void ApplyRules(TypeInfo& type) {
        if constexpr (HasOwnRules<T>) {
            RulesOf<T> rules(type);
            T::Describe(rules);
        } else if constexpr (HasRulesBeside<T>) {
            RulesOf<T> rules(type);
            Describe(rules);
        }
    }

    template <class T>
    static void FillEnum(TypeInfo& type) {
        type.Kind = TypeKind::Enum;
        type.IsSigned = std::is_signed_v<std::underlying_type_t<T>>;
        static_assert(
            requires(T* none) { OrvaneEnumList(none); }, "Name the enum's members with ORVANE_ENUM");
        const EnumList<T> list = OrvaneEnumList(static_cast<T*>(nullptr));
        AddEnumMembers(type, list.Names, list.Values, list.Count);
    }

    template <class T, class Listed, class... Bases>
    static void FillRecord(TypeInfo& type, Lineage<Listed, Bases...>*) {
        if constexpr (std::is_same_v<T, Listed>) {
            AddList<T>(type, decltype(boost_public_member_descriptor_fn(static_cast<T**>(nullptr))){});
            ApplyRules<T>(type);
            (InheritFrom<T, Bases>(type), ...);
        } else {
            ApplyRules<T>(type);
            InheritFrom<T, Listed>(type);
        }
    }

    template <class T, class... Descriptors>
    static void AddList(TypeInfo& type, boost::describe::detail::list<Descriptors...>) {
        const Row rows[] = {{Descriptors::name, OffsetOf(static_cast<ValueOf<Descriptors> T::*>(Descriptors::pointer)),
                             &TypeOf<std::remove_cv_t<ValueOf<Descriptors>>>}...,
                            {}};
        AddMembers(type, rows, sizeof...(Descriptors));
    }

    template <class Class, class Value>
    static std::type_identity<Value> ValueBehind(Value Class::*);
    template <class Descriptor>
    using ValueOf = typename decltype(ValueBehind(Descriptor::pointer))::type;

    template <class T, class Base>
    static void InheritFrom(TypeInfo& type) {
        static_assert(std::is_base_of_v<Base, T>, "ORVANE_MEMBERS names a base that is none");
        if constexpr (HasMemberList<Base>) {
            static_assert(
                requires(Base* base) { static_cast<T*>(base); }, "A base with members cannot be virtual");
            Inherit(type, TypeOf<Base>(),
                    [](void* object) -> void* { return static_cast<Base*>(static_cast<T*>(object)); });
        }
    }

    template <class Target>
    static void FillAssetLink(TypeInfo& type) {
        type.Kind = TypeKind::AssetLink;
        type.Target = &typeid(Target);  // an error here asks for the header of the asset's class
        type.Get = [](const void* link) { return AnyObject::Of(*static_cast<Target* const*>(link)); };
        type.Set = [](void* link, void* target) { *static_cast<Target**>(link) = static_cast<Target*>(target); };
    }

    template <class Target>
    static void FillHolder(TypeInfo& type, Ref<Target>*) {
        type.Kind = TypeKind::SceneLink;
        type.Target = &typeid(Target);  // an error here asks for the header of the class that the Ref refers to
        type.Get = [](const void* link) { return AnyObject::Of(static_cast<const Ref<Target>*>(link)->Get()); };
        type.Set = [](void* link, void* target) {
            if constexpr (std::is_base_of_v<Referable, Target>) {
                *static_cast<Ref<Target>*>(link) = static_cast<Target*>(target);
            } else {
                *static_cast<Ref<Target>*>(link) = RefToInterface(static_cast<Target*>(target));
            }
        };
    }

    template <class Value>
    static void FillHolder(TypeInfo& type, std::optional<Value>*) {
        using Holder = std::optional<Value>;
        type.Kind = TypeKind::Optional;
        type.Element = &TypeOf<Value>;
        type.Clear = [](void* holder) { static_cast<Holder*>(holder)->reset(); };
        type.Set = [](void* holder, void*) { static_cast<Holder*>(holder)->emplace(Value()); };
        type.Get = [](const void* holder) {
            const Holder& value = *static_cast<const Holder*>(holder);
            return AnyObject::Of(value ? &*value : nullptr);
        };
    }

    template <class Target>
    static void FillHolder(TypeInfo& type, std::unique_ptr<Target>*) {
        FillOwner<std::unique_ptr<Target>, std::remove_cv_t<Target>>(type);
    }

    template <class Target>
    static void FillHolder(TypeInfo& type, std::shared_ptr<Target>*) {
        FillOwner<std::shared_ptr<Target>, std::remove_cv_t<Target>>(type);
    }

    template <class Holder, class Target>
    static void FillOwner(TypeInfo& type) {
        type.Kind = TypeKind::Owner;
        type.Element = &TypeOf<Target>;
        type.Target = &typeid(Target);
        type.Clear = [](void* holder) { static_cast<Holder*>(holder)->reset(); };
        type.Get = [](const void* holder) { return AnyObject::Of(static_cast<const Holder*>(holder)->get()); };
        type.Set = [](void* holder, void* target) {
            static_cast<Holder*>(holder)->reset(static_cast<Target*>(target));
        };
    }

    template <class Element, std::size_t Count>
    static void FillHolder(TypeInfo& type, std::array<Element, Count>*) {
        FillArray<Element, Count>(type);
    }

    template <class Element, std::size_t Count>
    static void FillArray(TypeInfo& type) {
        type.Kind = TypeKind::Array;
        type.Element = &TypeOf<Element>;
        type.ForEach = [](const void* array, EntryVisitor visit) {
            for (std::size_t index = 0; index != Count; ++index)
                visit(nullptr, static_cast<const Element*>(array) + index);
        };
    }

    template <class T>
    static void FillHolder(TypeInfo& type, T*) {
        if constexpr (
            requires(T& map) {
                map[map.begin()->first] = std::move(map.begin()->second);
                map.clear();
            } && !requires(T& list) { list.push_back(std::move(*list.begin())); }) {
            FillMap<T>(type);
        } else if constexpr (requires(T& list) { list.insert(list.end(), std::declval<typename T::value_type>()); }) {
            FillList<T>(type);
        } else if constexpr (HasOwnRules<T> || HasRulesBeside<T>) {
            if constexpr (std::is_copy_assignable_v<T> && !std::is_abstract_v<T>) {
                type.Assign = [](void* to, const void* from) { *static_cast<T*>(to) = *static_cast<const T*>(from); };
            }
            if constexpr (requires(const T& value) { value == value; }) {
                type.Equal = [](const void* one, const void* other) -> bool {
                    return *static_cast<const T*>(one) == *static_cast<const T*>(other);
                };
            }
        } else {
            static_assert(std::is_polymorphic_v<T> || std::is_empty_v<T>, "List the members with ORVANE_MEMBERS");
        }
        ApplyRules<T>(type);
    }

    template <class List>
    static void FillList(TypeInfo& type) {
        using Element = typename List::value_type;
        type.Kind = requires { typename List::key_type; } ? TypeKind::Set : TypeKind::List;
        type.Element = &TypeOf<Element>;
        type.Clear = [](void* list) { static_cast<List*>(list)->clear(); };
        type.ForEach = [](const void* list, EntryVisitor visit) {
            for (const Element& element : *static_cast<const List*>(list)) visit(nullptr, Lasting(element));
        };
        type.Append = [](void* address, Filler fill) {
            List& list = *static_cast<List*>(address);
            Element element = Element();
            if (!fill(&element)) return;
            if constexpr (requires { list.push_back(std::move(element)); }) {
                list.push_back(std::move(element));
            } else {
                list.insert(list.end(), std::move(element));
            }
        };
    }

    /// A list of flags has no addresses of its own to give.
    template <class Element>
    static const void* Lasting(const Element& element) {
        if constexpr (std::is_same_v<Element, bool>) return element ? &std::true_type::value : &std::false_type::value;
        return std::addressof(element);
    }

    template <class Map>
    static void FillMap(TypeInfo& type) {
        using Key = std::remove_cvref_t<decltype(std::declval<Map&>().begin()->first)>;
        using Value = std::remove_cvref_t<decltype(std::declval<Map&>().begin()->second)>;
        type.Kind = TypeKind::Map;
        type.Key = &TypeOf<Key>;
        type.Element = &TypeOf<Value>;
        type.Clear = [](void* map) { static_cast<Map*>(map)->clear(); };
        type.ForEach = [](const void* map, EntryVisitor visit) {
            for (const auto& entry : *static_cast<const Map*>(map)) visit(&entry.first, &entry.second);
        };
        type.Put = [](void* address, Filler fillKey, Filler fillValue) {
            Map& map = *static_cast<Map*>(address);
            Key key = Key();
            if (!fillKey(&key)) return;
            if (map.contains(key)) {
                fillValue(&map[key]);
                return;
            }
            Value value = Value();
            if (fillValue(&value)) map[key] = std::move(value);
        };
    }
};

template <class T>
const TypeInfo& TypeOf() {
    static const TypeInfo& type = Reflection::Build(typeid(T), sizeof(T), &Reflection::Fill<T>);
    return type;
}

}  // namespace Orvane
