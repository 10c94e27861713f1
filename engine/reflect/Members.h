#pragma once

// Members are listed once. The list gives JSON, authored data, deep copies, comparison and setting by name.
//
//     struct HordeData : WaveData {
//         EnemyData* Unit = nullptr;
//         float SpawnRadius = 12.f;
//         ORVANE_MEMBERS(HordeData, (WaveData), Unit, SpawnRadius)
//
//         static void Describe(RulesOf<HordeData>& rules);  // only where something differs: see TypeRules.h
//     };
//
// A member may be a flag, number, text, enum, vector, rotation, colour, date or span, another record, an `optional`,
// a list, array, set or map, a `unique_ptr` or `shared_ptr` (an owned object of any class that fits), a plain pointer
// (an asset) or a `Ref` (something of the same scene). A class without a list of its own has that of its base.
//
// This is the only header of `reflect` that the header of a record needs.

#include <cstddef>

#include <boost/describe/class.hpp>

#include "engine/base/Orvane.h"

namespace Orvane {

template <class T>
class RulesOf;

struct Reflection;

template <class Class, class... Bases>
struct Lineage;

template <class Enum>
struct EnumList {
    const char* Names;  // as they were listed, with their commas
    const Enum* Values;
    std::size_t Count;
};

}  // namespace Orvane

/// Stands in the class, after the members it names; they may be private, and are 52 at most. `Bases` is in brackets:
/// `()` for none. Interfaces need not be named.
/// The list is a function template, so that only the files that use it pay for it.
#define ORVANE_MEMBERS(Class, Bases, ...)                                                             \
    friend struct ::Orvane::Reflection;                                                               \
    [[maybe_unused]] friend ::Orvane::Lineage<Class ORVANE_MORE Bases>* OrvaneLineage(const Class*) { \
        return nullptr;                                                                               \
    }                                                                                                 \
    template <class = void>                                                                           \
    friend BOOST_DESCRIBE_PUBLIC_MEMBERS_(Class __VA_OPT__(, ) __VA_ARGS__)

/// Stands after an enum and names its members.
#define ORVANE_ENUM(Enum, ...) [[maybe_unused]] inline ORVANE_ENUM_LIST(Enum, __VA_ARGS__)

/// The same for an enum inside a class.
#define ORVANE_NESTED_ENUM(Enum, ...) [[maybe_unused]] friend ORVANE_ENUM_LIST(Enum, __VA_ARGS__)

#define ORVANE_ENUM_LIST(Enum, ...)                                    \
    ::Orvane::EnumList<Enum> OrvaneEnumList(Enum*) {                   \
        using ListedEnum = Enum;                                       \
        using enum Enum;                                               \
        static constexpr ListedEnum listed[] = {__VA_ARGS__};          \
        return {#__VA_ARGS__, listed, sizeof listed / sizeof *listed}; \
    }

#define ORVANE_MORE(...) __VA_OPT__(, ) __VA_ARGS__
