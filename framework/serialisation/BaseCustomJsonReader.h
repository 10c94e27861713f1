#pragma once

// The base of readers that fill the records of one kind of document by hand, a callback for each member.
//
// The walk does not count depth. A callback must take its member's value: the members of an object that it leaves
// unread come to it as if they were the record's own, and that object's end, like an unread null, ends the record.

#include <vector>

#include "engine/json/JsonReader.h"

namespace Veskar::Framework::Serialisation::CustomReader {

/// `B` is the record at the root of the document.
template <class B>
class BaseCustomJsonReader {
public:
    /// Finds the reader on the member's name.
    template <class T>
    using MyReadProperty = Callback<void, JsonReader&, std::string_view, T&>;
    template <class T>
    using MyCreateDelegate = Callback<T>;

    virtual ~BaseCustomJsonReader() = default;

    /// Throws `JsonSyntaxError`, also for a document that is cut short, and whatever the callback throws.
    template <class T>
    static T Read(std::string_view json, MyReadProperty<T> readProperty) {
        T record = T();
        JsonReader reader(json);
        Read<T>(reader, record, readProperty);
        return record;
    }

protected:
    virtual void ReadProperty(JsonReader& reader, std::string_view name, B& root) = 0;

    /// The reader stands before the object or on its start. Null leaves the record as it is.
    template <class T>
    static void Read(JsonReader& reader, T& record, MyReadProperty<T> readProperty) {
        while (reader.Read() && reader.Token() != JsonToken::Null && reader.Token() != JsonToken::EndObject) {
            if (reader.Token() == JsonToken::PropertyName) readProperty(reader, reader.Text(), record);
        }
    }

    /// Appends one element for each object of the array before which, or on whose start, the reader stands. A value
    /// that is no array is passed over and adds nothing.
    template <class U>
    static void ReadCollection(JsonReader& reader, std::vector<U>& list, MyCreateDelegate<U> create,
                               MyReadProperty<U> readProperty) {
        if (reader.Token() != JsonToken::StartArray) reader.Next();
        if (reader.Token() != JsonToken::StartArray) return reader.Skip();

        while (reader.Read() && reader.Token() != JsonToken::EndArray) {
            if (reader.Token() != JsonToken::StartObject) continue;
            U element = create();
            Read<U>(reader, element, readProperty);
            list.push_back(std::move(element));
        }
    }
};

}  // namespace Veskar::Framework::Serialisation::CustomReader
