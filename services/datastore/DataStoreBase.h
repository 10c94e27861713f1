#pragma once

// A datastore is a small record that a service keeps between runs. Its member list is what is stored, and its full
// name is the name of its file. It needs no line in a `Types.cpp`.
//
//     class LanguageDataStore : public DataStoreBase {
//     public:
//         const std::string& Language() const { return _language; }
//         void SetLanguage(std::string language) { SetField(_language, std::move(language), "Language"); }
//         static void Describe(RulesOf<LanguageDataStore>& rules) { rules.Names(Naming::Capitalised); }
//
//     private:
//         std::string _language;
//         ORVANE_MEMBERS(LanguageDataStore, (), _language)
//     };
//
// Plain public members serve as well for Cache and Device records; a Player record is written only after a change that
// went through `SetField`.

#include <concepts>
#include <utility>

#include "engine/base/Event.h"
#include "engine/json/JsonValue.h"
#include "engine/reflect/TypeOf.h"

namespace Veskar::Core::DataStore::Definition {

/// Cache and Device records are written whole. Player records also keep a list of their changes.
enum class DatastoreType { Cache, Device, Player };
ORVANE_ENUM(DatastoreType, Cache, Device, Player)

/// A second base for the records that are stored in the clear.
struct UnencryptedDataStoreAttribute {};

/// A second base for the Device records that nobody can give back. They outlive the loss of any one file.
struct KeptTwiceAttribute {};

/// Looks at a value of any type, for the length of an event.
struct PropertyValue {
    const TypeInfo& Type;
    const void* Address;

    JsonValue ToJsonValue() const;
};

struct DataStorePropertyChangedEventArgs {
    std::string_view PropertyName;  // as in the record's JSON
    PropertyValue OldValue;
    PropertyValue NewValue;
};

class DataStoreBase {
public:
    virtual ~DataStoreBase() = default;

    Event<const DataStoreBase&, const DataStorePropertyChangedEventArgs&> PropertyChanged;

protected:
    virtual void OnPropertyChanged(const DataStorePropertyChangedEventArgs& args) {
        PropertyChanged.Raise(*this, args);
    }

    /// Does nothing for an equal value. A list or map always counts as another one.
    template <class T>
    void SetField(T& field, std::type_identity_t<T> value, std::string_view propertyName) {
        constexpr bool isCollection = requires { field.begin(); } && !std::same_as<T, std::string>;
        if constexpr (!isCollection && std::equality_comparable<T>) {
            if (field == value) return;
        }
        const T old = std::exchange(field, std::move(value));
        OnPropertyChanged({propertyName, {TypeOf<T>(), &old}, {TypeOf<T>(), &field}});
    }
};

/// All that the storing code knows of a record's class.
struct RecordType {
    const TypeInfo& Info;
    bool IsEncrypted;
    bool IsKeptTwice;
    std::shared_ptr<DataStoreBase> (*Create)();

    template <std::derived_from<DataStoreBase> T>
    static RecordType Of() {
        return {TypeOf<T>(), !std::derived_from<T, UnencryptedDataStoreAttribute>,
                std::derived_from<T, KeptTwiceAttribute>,
                []() -> std::shared_ptr<DataStoreBase> { return std::make_shared<T>(); }};
    }
};

}  // namespace Veskar::Core::DataStore::Definition
