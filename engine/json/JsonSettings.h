#pragma once

#include "engine/reflect/TypeRules.h"

namespace Orvane {

/// Another form for every value of exactly one type.
struct JsonConverter {
    const std::type_info* Type = nullptr;
    JsonForm Form;

    /// See `RulesOf::Form`.
    template <class T>
    static JsonConverter For(void (*read)(JsonReader&, T&), void (*write)(JsonWriter&, const T&) = nullptr) {
        return {&typeid(T), MakeJsonForm(read, write)};
    }
};

/// What differs for one call. What always holds for a type belongs into its `Describe`.
struct JsonSettings {
    bool Indented = false;              // by two spaces
    Naming Names = Naming::AsDeclared;  // for the classes that have no rule of their own
    bool EnumsAsNames = false;
    bool OmitNulls = false;
    bool OmitDefaults = false;  // members that are 0, false, null or empty
    bool RefuseUnknownMembers = false;
    bool ReportUnknownMembers = false;  // by a warning each; they are passed over all the same
    bool TypeNames = false;             // owned objects of a derived class, which must be registered, bear a "$type"
    std::vector<JsonConverter> Converters;

    /// The converter's form, or else the type's own.
    const JsonForm& FormOf(const TypeInfo& type) const;
};

}  // namespace Orvane
