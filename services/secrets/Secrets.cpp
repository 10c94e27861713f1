#include "services/secrets/Secrets.h"

#include <algorithm>

#include "engine/base/Format.h"
#include "engine/base/Text.h"
#include "engine/json/JsonErrors.h"
#include "engine/json/JsonValue.h"
#include "engine/net/Address.h"

namespace Veskar::Core::Secrets {
namespace {

/// Texts within texts within texts: below this depth nothing is shown.
constexpr int k_deepestText = 4;

constexpr std::string_view k_secretEndings[] = {"authorization", "authcode", "secret", "token",
                                                "password",      "email",    "cookie", "apikey"};

std::string Masked(std::string_view text, int depth);

std::string_view Take(std::string_view& text, std::size_t length) {
    const std::string_view taken = text.substr(0, length);
    text.remove_prefix(taken.size());
    return taken;
}

/// From the opening quote to the closing one, or to the end.
std::string_view TakeQuoted(std::string_view& text) {
    std::size_t at = 1;
    while (at < text.size() && text[at] != '"') at += text[at] == '\\' ? 2 : 1;
    return Take(text, at + 1);
}

void SkipValue(std::string_view& text) {
    int open = 0;
    while (!text.empty()) {
        const char sign = text.front();
        const bool closes = sign == '}' || sign == ']';
        if (open == 0 && (closes || sign == ',')) return;

        open += (sign == '{' || sign == '[') - closes;
        sign == '"' ? TakeQuoted(text) : Take(text, 1);
        if (open == 0 && (closes || sign == '"')) return;
    }
}

std::string Unquoted(std::string_view quoted) {
    try {
        return JsonValue::Parse(quoted).Text();
    } catch (const JsonError&) {
        return Replace(Replace(quoted.substr(1), "\\\"", "\""), "\\/", "/");
    }
}

bool IsAddressWithSecrets(std::string_view text) {
    const std::string scheme = ToLower(text.substr(0, std::min<std::size_t>(text.find("://"), 6)));
    const bool isAddress = scheme == "http" || scheme == "https" || scheme == "ws" || scheme == "wss";
    return isAddress && text.find_first_of("?@#") != text.npos;
}

std::string Masked(std::string_view text, int depth) {
    if (depth > k_deepestText) return std::string(Mask);
    if (IsAddressWithSecrets(text)) return AddressForLog(text);

    std::string shown;
    while (true) {
        shown += Take(text, text.find('"'));
        if (text.empty()) return shown;

        const std::string_view quoted = TakeQuoted(text);
        const std::string content = Unquoted(quoted);
        const std::string masked = Masked(content, depth + 1);
        shown += masked == content ? std::string(quoted) : JsonValue(masked).ToJson();
        if (!IsSecretName(content) || !TrimStart(text).starts_with(':')) continue;

        shown += Take(text, text.find(':') + 1);
        shown += Take(text, text.size() - TrimStart(text).size());
        shown += JsonValue(Mask).ToJson();
        SkipValue(text);
    }
}

bool IsJsonDocument(std::string_view text) {
    try {
        const JsonValue json = JsonValue::Parse(text);
        return json.IsObject() || json.IsArray();
    } catch (const JsonError&) {
        return false;
    }
}

}  // namespace

bool IsSecretName(std::string_view name) {
    const std::string plain = Replace(Replace(ToLower(name), "-", ""), "_", "");
    return std::ranges::any_of(k_secretEndings, [&](std::string_view ending) { return plain.ends_with(ending); });
}

std::string ValueForLog(std::string_view name, std::string_view value) {
    return IsSecretName(name) ? std::string(Mask) : TextForLog(value);
}

std::string TextForLog(std::string_view text) {
    return Masked(text, 0);
}

std::string BodyForLog(std::string_view body) {
    return IsJsonDocument(body) ? TextForLog(body) : Format("({0} bytes)", body.size());
}

}  // namespace Veskar::Core::Secrets
