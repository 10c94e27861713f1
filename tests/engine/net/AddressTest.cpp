#include "engine/device/Device.h"
#include "engine/net/Address.h"
#include "engine/net/Network.h"
#include "tests/support/TestWorld.h"

namespace Orvane {
namespace {

TEST(WebAddress, IsTidiedOrRefused) {
    const std::pair<const char*, const char*> cases[] = {
        {"HTTPS://Api.Example.com:443", "https://api.example.com/"},
        {"http://me:secret@host:81/a b?f[x]=é#part", "http://host:81/a%20b?f[x]=%C3%A9"},
        {"https://host/{a}?b=\"c\"|d%7C", "https://host/%7Ba%7D?b=%22c%22%7Cd%7C"},
        {"wss://[::1]:9000?to=a/b@c", "wss://[::1]:9000/?to=a/b@c"},
        {"ws://[::1]/", "ws://[::1]/"},
        {"file:///etc/passwd", ""},
        {"https://", ""},
        {"https://host:0/", ""},
        {"https://host:99999999999/", ""},
        {"https://ho st/", ""},
        {"https://host/a\r\nX: y", ""},
        {"a#b://", ""},
    };
    for (const auto& [text, tidy] : cases) {
        const std::optional<WebAddress> address = WebAddress::Parse(text);
        EXPECT_EQ(address ? address->ToString() : "", tidy) << text;
    }
    EXPECT_EQ(AddressForLog("wss://me:secret@host/chat?token=secret"), "wss://host/chat");
}

TEST(WebAddress, AnEncodedPartCannotChangeTheAddress) {
    EXPECT_EQ(EncodeAddressPart("a-1.b/../?x=é #%"), "a-1.b%2F..%2F%3Fx%3D%C3%A9%20%23%25");
    EXPECT_EQ(EncodeAddressPart(".."), "%2E%2E");
    EXPECT_EQ(DecodeAddressPart("%C3%a9%2F%zz%2"), "é/%zz%2");
}

TEST(Network, DropsTlsOnlyOnTheWayToThisMachine) {
    if (!IsDevelopmentBuild) GTEST_SKIP() << "Builds for players have no table of hosts.";
    TestWorld world;
    const WebAddress address = *WebAddress::Parse("https://api.example.com/");
    for (const auto& [route, usesTls] :
         {std::pair{"127.0.0.1", false}, {"::1", false}, {"10.0.0.2", true}, {"127.example.org", true}}) {
        Network::Settings().Hosts["api.example.com"] = {route, 8080};
        EXPECT_EQ(Network::PlanConnection(address).value().UsesTls, usesTls) << route;
    }
}

TEST(Network, OnlyAWindowWithANetworkReachesHostsOutsideTheTable) {
    TestWorld world;
    const WebAddress address = *WebAddress::Parse("https://example.com/");
    EXPECT_FALSE(Network::PlanConnection(address));
    Device::Settings().IsHeadless = false;
    EXPECT_EQ(Network::PlanConnection(address).value().Port, 443);
    Network::Settings().ForcedReachability = Reachability::None;
    EXPECT_FALSE(Network::PlanConnection(address));
}

}  // namespace
}  // namespace Orvane
