#include "engine/json/JsonReader.h"

#include <cmath>
#include <limits>

#include "engine/base/Text.h"
#include "engine/json/JsonTokens.h"

namespace Orvane {
namespace {

bool CanBeNumber(JsonToken token) {
    return token == JsonToken::Integer || token == JsonToken::Float || token == JsonToken::String ||
           token == JsonToken::PropertyName;
}

}  // namespace

JsonReader::JsonReader(std::string_view text, JsonSettings settings)
    : _tokens(std::make_shared<JsonTokens>(text, std::move(settings))) {}

bool JsonReader::Read() {
    if (_at + 1 < _tokens->List.size()) ++_at;
    return Token() != JsonToken::None;
}

bool JsonReader::Next() {
    while (Read()) {
        if (Token() != JsonToken::Comment) return true;
    }
    return false;
}

void JsonReader::Skip() {
    if (Token() == JsonToken::PropertyName) Next();
    _at = _tokens->List[_at].Last;
}

JsonToken JsonReader::Token() const {
    return _tokens->List[_at].Kind;
}

std::string_view JsonReader::Text() const {
    const JsonTokens::Token& token = _tokens->List[_at];
    if (token.Kind == JsonToken::String || token.Kind == JsonToken::PropertyName) {
        return std::string_view(_tokens->Texts).substr(token.TextBegin, token.TextEnd - token.TextBegin);
    }
    return std::string_view(_tokens->Source).substr(token.Begin, token.End - token.Begin);
}

std::string_view JsonReader::RawValue() const {
    const JsonTokens::Token& first = _tokens->List[_at];
    return std::string_view(_tokens->Source).substr(first.Begin, _tokens->List[first.Last].End - first.Begin);
}

int JsonReader::Line() const {
    return static_cast<int>(_tokens->List[_at].Line);
}

std::string JsonReader::Path() const {
    constexpr std::size_t k_longestStep = 80;
    std::string path;
    for (JsonReader step = *this; _tokens->List[step._at].Parent != 0; step._at = _tokens->List[step._at].Parent) {
        const JsonTokens::Token& token = _tokens->List[step._at];
        const bool isInArray = _tokens->List[token.Parent].Kind == JsonToken::StartArray;
        path.insert(0, isInArray ? '[' + std::to_string(token.Slot) + ']'
                                 : '.' + std::string(step.AtName().Text().substr(0, k_longestStep)));
    }
    return path.starts_with('.') ? path.substr(1) : path;
}

std::int64_t JsonReader::AsInteger() const {
    if (!CanBeNumber(Token())) Fail("expected a whole number");
    if (const auto number = ParseLong(Text())) return *number;

    // "5.0" and "1E+3" are whole too, as far as a double holds every whole number.
    const auto number = ParseDouble(Text());
    if (!number || *number != std::trunc(*number)) Fail("expected a whole number");
    if (std::abs(*number) > 0x1p53) Fail("the number is out of range");
    return static_cast<std::int64_t>(*number);
}

double JsonReader::AsDouble() const {
    if (!CanBeNumber(Token())) Fail("expected a number");
    if (Text() == "NaN") return std::numeric_limits<double>::quiet_NaN();
    if (Text() == "Infinity") return std::numeric_limits<double>::infinity();
    if (Text() == "-Infinity") return -std::numeric_limits<double>::infinity();

    const auto number = ParseDouble(Text());
    if (!number) Fail(Token() == JsonToken::String ? "expected a number" : "the number is out of range");
    return *number;
}

float JsonReader::AsFloat() const {
    // By way of a double it would be rounded twice.
    if (const auto number = CanBeNumber(Token()) ? ParseFloat(Text()) : std::nullopt) return *number;

    const double number = AsDouble();
    if (std::isfinite(number) && std::abs(number) > std::numeric_limits<float>::max())
        Fail("the number is out of range");
    return static_cast<float>(number);
}

bool JsonReader::AsBool() const {
    const bool canBeFlag = Token() == JsonToken::Boolean || Token() == JsonToken::PropertyName;
    const auto flag = canBeFlag ? ParseBool(Text()) : std::nullopt;
    if (!flag) Fail("expected true or false");
    return *flag;
}

std::string_view JsonReader::AsText() const {
    if (Token() != JsonToken::String && Token() != JsonToken::PropertyName) Fail("expected a text");
    return Text();
}

void JsonReader::Fail(const std::string& reason) const {
    throw JsonMismatchError(reason, Path(), Line());
}

void JsonReader::ForEachMember(Callback<void, std::string_view> read) {
    if (Token() != JsonToken::StartObject) Fail("expected an object");
    while (Next() && Token() != JsonToken::EndObject) {
        const std::string_view name = Text();
        Next();
        const std::uint32_t last = _tokens->List[_at].Last;
        read(name);
        _at = last;
    }
}

void JsonReader::ForEachElement(Callback<void> read) {
    if (Token() != JsonToken::StartArray) Fail("expected a list");
    while (Next() && Token() != JsonToken::EndArray) {
        const std::uint32_t last = _tokens->List[_at].Last;
        read();
        _at = last;
    }
}

std::optional<JsonReader> JsonReader::FindMember(std::string_view name) const {
    if (Token() != JsonToken::StartObject) return std::nullopt;

    std::optional<JsonReader> found;
    JsonReader ahead = *this;
    ahead.ForEachMember([&](std::string_view candidate) {
        if (candidate == name) found = ahead;
    });
    return found;
}

JsonReader JsonReader::AtName() const {
    const JsonTokens::Token& token = _tokens->List[_at];
    ORVANE_ASSERT(_tokens->List[token.Parent].Kind == JsonToken::StartObject, "Only members have names.");
    JsonReader name = *this;
    name._at = token.Slot;
    return name;
}

const JsonSettings& JsonReader::Settings() const {
    return _tokens->Settings;
}

bool JsonReader::Attempt(Callback<void> read) {
    if (!_authoredFile) {
        read();
        return true;
    }

    const std::uint32_t first = _at;
    try {
        read();
        return true;
    } catch (const JsonMismatchError& mismatch) {
        _authoredFile->Report(
            mismatch.Line, mismatch.Path.empty() ? mismatch.Reason : mismatch.Reason + " (at " + mismatch.Path + ')');
    } catch (const std::exception& failure) {
        _authoredFile->Report(static_cast<int>(_tokens->List[first].Line), failure.what());
    }
    _at = _tokens->List[first].Last;
    return false;
}

}  // namespace Orvane
