#include "game/economy/account/StoredJson.h"

#include <algorithm>

#include "engine/base/Format.h"
#include "framework/logging/LogUtils.h"

namespace Veskar::Mirel::Game {
namespace {

using Framework::Account::IBufferedDataProvider;

bool Fits(Callback<void> read) {
    try {
        read();
        return true;
    } catch (const JsonMismatchError&) {
        return false;
    }
}

auto FillFrom(const JsonReader& at, const TypeInfo& type) {
    return [at, &type](void* value) {
        JsonReader(at).ReadValue(type, value);
        return true;
    };
}

/// An entry fits as a whole or not at all: half a piece of gear would be another piece.
JsonValue ReadPart(JsonReader reader, const TypeInfo& type, void* target) {
    const bool isObject = reader.Token() == JsonToken::StartObject;
    const bool isList = type.Kind == TypeKind::List || type.Kind == TypeKind::Set;
    JsonValue rest;
    if (isObject && type.Kind == TypeKind::Record) {
        reader.ForEachMember([&](std::string_view name) {
            const auto member = std::ranges::find(type.Members, name, &MemberInfo::JsonName);
            JsonValue unread = member == type.Members.end() ? reader.ReadAs<JsonValue>()
                                                            : ReadPart(reader, member->Type(), member->In(target));
            if (!unread.IsNull()) rest.Set(name, std::move(unread));
        });
    } else if (isObject && type.Kind == TypeKind::Map) {
        reader.ForEachMember([&](std::string_view name) {
            const auto key = FillFrom(reader.AtName(), type.Key());
            const auto value = FillFrom(reader, type.Element());
            if (!Fits([&] { type.Put(target, key, value); })) rest.Set(name, reader.ReadAs<JsonValue>());
        });
    } else if (reader.Token() == JsonToken::StartArray && isList) {
        reader.ForEachElement([&] {
            const auto element = FillFrom(reader, type.Element());
            if (!Fits([&] { type.Append(target, element); })) rest.Add(reader.ReadAs<JsonValue>());
        });
    } else if (!Fits([&] { FillFrom(reader, type)(target); })) {
        rest = reader.ReadAs<JsonValue>();
    }
    return rest;
}

/// What the game has written since, under the same name, holds. The entries of a list come first, as they are older.
void PutBack(const JsonValue& rest, JsonValue& json) {
    if (rest.IsArray() && json.IsArray()) {
        JsonValue whole = rest;
        for (const JsonValue& entry : json.Elements()) whole.Add(entry);
        json = std::move(whole);
    } else if (rest.IsObject() && json.IsObject()) {
        for (const auto& [name, value] : rest.Members()) {
            if (JsonValue* written = json.Find(name))
                PutBack(value, *written);
            else
                json.Set(name, value);
        }
    }
}

}  // namespace

JsonValue ReadWhatFits(IBufferedDataProvider& account, const std::string& key, const TypeInfo& type, void* record) {
    JsonValue rest;
    std::string reason = "parts of it do not fit";
    try {
        JsonReader reader(account.Strings().GetValueOrDefault(key));
        if (reader.Next()) rest = ReadPart(reader, type, record);
        if (rest.IsNull()) return rest;
    } catch (const JsonSyntaxError& error) {
        reason = error.what();
    }
    Framework::Logging::LogUtils::WarningLog(Format("The stored \"{0}\" cannot be read in full: {1}", key, reason));
    return rest;
}

void WriteWithRest(IBufferedDataProvider& account, const std::string& key, std::string record, const JsonValue& rest) {
    if (!rest.IsNull()) {
        JsonValue whole = JsonValue::Parse(record);
        PutBack(rest, whole);
        record = whole.ToJson();
    }
    account.Strings().Set(key, std::move(record));
}

}  // namespace Veskar::Mirel::Game
