#include <gtest/gtest.h>

#include "services/secrets/Secrets.h"

namespace Veskar::Core::Secrets {
namespace {

TEST(Secrets, AValueIsMaskedByItsName) {
    for (const char* name : {"Authorization", "X-Session-TOKEN", "clientSecret", "token", "password", "email", "Cookie",
                             "Set-Cookie", "X-Api-Key", "apiKey", "auth_code"}) {
        EXPECT_EQ(ValueForLog(name, "abc"), "***") << name;
    }
    EXPECT_EQ(ValueForLog("TokenCount", "abc"), "abc");
    EXPECT_EQ(ValueForLog("Location", "https://example.com/a?key=abc"), "https://example.com/a");
}

TEST(Secrets, ATextKeepsAllButItsSecrets) {
    const std::pair<const char*, const char*> cases[] = {
        {"Bad gateway", "Bad gateway"},
        {R"({"kind": "token", "n": 1})", R"({"kind": "token", "n": 1})"},
        {R"([{"a": {"Token" : "x\"y", "b": 1}}])", R"([{"a": {"Token" : "***", "b": 1}}])"},
        {R"({"secret":{"k":["}",2]},"token":12,"b":1})", R"({"secret":"***","token":"***","b":1})"},
        {R"({"t\u006fken":"abc"})", R"({"t\u006fken":"***"})"},
        {R"({"data":"{\"token\":\"abc\"}"})", R"({"data":"{\"token\":\"***\"}"})"},
        {R"({"link":"wss:\/\/me:abc@example.com\/a?abc"})", R"({"link":"wss://example.com/a"})"},
    };
    for (const auto& [text, shown] : cases) EXPECT_EQ(TextForLog(text), shown);
}

TEST(Secrets, OfABodyThatIsNoJsonOnlyTheLengthShows) {
    EXPECT_EQ(BodyForLog(R"({"token": "abc", "n": 1})"), R"({"token": "***", "n": 1})");
    for (const char* body : {"access_token=abc", R"({"note":"abc")", "\"abcdefghijklmn\""})
        EXPECT_EQ(BodyForLog(body), "(" + std::to_string(std::string_view(body).size()) + " bytes)");
}

TEST(Secrets, NoSecretShowsWhereverABodyIsCut) {
    const std::string body =
        R"({"a":[{"token":"@@"}],"in":"{\"secret\":\"@@\"}","at":"https://h/p?@@","xToken":["@@"]})";
    for (std::size_t length = 0; length <= body.size(); ++length) {
        const std::string shown = TextForLog(body.substr(0, length));
        EXPECT_EQ(shown.find('@'), shown.npos) << shown;
    }
}

}  // namespace
}  // namespace Veskar::Core::Secrets
