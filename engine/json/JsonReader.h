#pragma once

// Reads JSON token by token, for the few forms that are written by hand. The whole text is checked when the reader
// is made, so whoever has a reader has well-formed JSON. Comments and trailing commas are allowed.
//
//     void ReadCell(JsonReader& reader, Cell& cell) {
//         reader.ForEachMember([&](std::string_view name) {
//             if (name == "At") reader.ReadInto(cell.Place);
//         });
//     }

#include <memory>

#include "engine/json/JsonErrors.h"
#include "engine/json/JsonSettings.h"
#include "engine/reflect/TypeOf.h"

namespace Orvane {

enum class JsonToken : std::uint8_t {
    None,
    StartObject,
    StartArray,
    PropertyName,
    Comment,
    Integer,
    Float,
    String,
    Boolean,
    Null,
    EndObject,
    EndArray,
};
ORVANE_ENUM(JsonToken, None, StartObject, StartArray, PropertyName, Comment, Integer, Float, String, Boolean, Null,
            EndObject, EndArray)

/// Makes a reader one of authored data: it then knows references and "$type", takes members by their bare names, and
/// where something does not fit it reports that and goes on with the default.
struct IAuthoredFile {
    virtual ~IAuthoredFile() = default;
    virtual void Report(int line, const std::string& message) = 0;
    /// What the reference under the reader means, as the address of a `link.Target`. Fails where it is broken.
    virtual void* Resolve(JsonReader& reader, const TypeInfo& link) = 0;
};

struct JsonTokens;

/// A copy shares the tokens and has a place of its own: the way to look ahead.
class JsonReader {
public:
    static constexpr int MaxDepth = 64;
    static constexpr std::size_t MaxBytes = 64 << 20;

    /// Stands before the first token. Throws `JsonSyntaxError`.
    explicit JsonReader(std::string_view text, JsonSettings settings = {});

    /// Moves to the next token; false at the end.
    bool Read();
    /// The same, passing over comments.
    bool Next();
    /// Moves to the last token of the value on whose first it stands.
    void Skip();

    JsonToken Token() const;
    /// A text or name without its escapes; anything else as it was written. Good as long as the reader or a copy is.
    std::string_view Text() const;
    /// All of the value that begins here, as it was written.
    std::string_view RawValue() const;
    int Line() const;
    /// "Sections[2].Offers"
    std::string Path() const;

    /// Each fails unless the token is of its kind and fits. A text that is wholly a number passes as one.
    std::int64_t AsInteger() const;
    double AsDouble() const;
    float AsFloat() const;
    bool AsBool() const;
    std::string_view AsText() const;

    /// Throws `JsonMismatchError` with the place of the present token.
    [[noreturn]] void Fail(const std::string& reason) const;

    /// Reads the value that begins here through its table, and ends on its last token.
    template <class T>
    void ReadInto(T& value) {
        ReadValue(TypeOf<T>(), std::addressof(value));
    }
    template <class T>
    T ReadAs() {
        T value = T();
        ReadInto(value);
        return value;
    }
    /// For a record's own form: reads an object in the usual way.
    template <class T>
    void ReadMembersInto(T& record) {
        ReadMembers(TypeOf<T>(), &record);
    }
    /// `callersMember` names a member of the object that the caller sees to itself.
    void ReadValue(const TypeInfo& type, void* value, std::string_view callersMember = "");
    void ReadMembers(const TypeInfo& type, void* record);
    /// Reads the value that begins here as one member of a record, by that member's rules.
    void ReadMember(const MemberInfo& member, void* record);

    /// Each calls with the reader on the first token of a value, and passes over what the call leaves unread.
    void ForEachMember(Callback<void, std::string_view> read);
    void ForEachElement(Callback<void> read);
    /// A reader on the value of a member of the object that begins here; on the last, if there are several.
    std::optional<JsonReader> FindMember(std::string_view name) const;
    /// A reader on the name of the member on whose value this one stands.
    JsonReader AtName() const;

    const JsonSettings& Settings() const;
    /// Null unless authored data is being read.
    IAuthoredFile* AuthoredFile() const { return _authoredFile; }
    void SetAuthoredFile(IAuthoredFile* file) { _authoredFile = file; }

    /// Reads something that may not fit. In authored data a failure is reported, and the answer is false.
    bool Attempt(Callback<void> read);

private:
    std::shared_ptr<const JsonTokens> _tokens;
    std::uint32_t _at = 0;
    IAuthoredFile* _authoredFile = nullptr;
};

}  // namespace Orvane
