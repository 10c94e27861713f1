#include "engine/base/Casts.h"
#include "engine/base/Global.h"
#include "engine/json/Json.h"
#include "engine/reflect/TypeRegistry.h"
#include "tests/support/TestWorld.h"

namespace Veskar {
namespace {

enum class Pay { Gems, Advert };
ORVANE_ENUM(Pay, Gems, Advert)

struct Linked {
    std::string SelfLink = "here";
    ORVANE_MEMBERS(Linked, (), SelfLink)
};

struct Order : Linked {
    std::string itemId;
    std::optional<int> count;
    std::vector<Pay> _payWith{Pay::Advert};
    int tries = 0;
    float share = 0;
    std::string secret = "s";
    int serial = 3;
    ORVANE_MEMBERS(Order, (Linked), itemId, count, _payWith, tries, share, secret, serial)

    static void Describe(RulesOf<Order>& rules) {
        rules.Member(&Order::itemId).Required();
        rules.Member(&Order::_payWith).AsName();
        rules.Member(&Order::tries).OmitDefault();
        rules.Member(&Order::share).Range(0, 0.1f).Named("Share");
        rules.Member(&Order::secret).NeverWritten();
        rules.Member(&Order::serial).WrittenOnly();
        rules.Names(Naming::Hyphenated).OmitNulls();
        rules.AfterRead([](Order& order) { order.tries += 10; });
    }
};

TEST(JsonRules, ShapeWhatIsWritten) {
    EXPECT_EQ(ToJson(Order()), R"({"item-id":"","pay-with":["Advert"],"Share":0.0,"serial":3,"SelfLink":"here"})");
    EXPECT_THAT(ToJson(Order(), {.Names = Naming::Hyphenated}),
                testing::HasSubstr(R"("Share":0.0,"serial":3,"-self-link")"));
}

TEST(JsonRules, ShapeWhatIsRead) {
    const Order order =
        FromJson<Order>(R"({"item-id": "a", "secret": "t", "serial": 9, "tries": 1, "Share": 0.1})").value();
    EXPECT_EQ(order.secret, "t");
    EXPECT_EQ(order.serial, 3);
    EXPECT_EQ(order.tries, 11);

    for (const char* json : {"{}", R"({"itemId": "a"})", R"({"item-id": null})", R"({"item-id": "a", "Share": 0.2})"}) {
        EXPECT_THROW(static_cast<void>(FromJson<Order>(json)), JsonMismatchError) << json;
    }
    EXPECT_THROW(static_cast<void>(FromJson<Linked>(R"({"x": 1})", {.RefuseUnknownMembers = true})), JsonMismatchError);
}

struct Stat {
    float Base = 0, Growth = 1;
    ORVANE_MEMBERS(Stat, (), Base, Growth)
    static void Describe(RulesOf<Stat>& rules) { rules.ShortForm(&Stat::Base); }
};

struct LinkedStat : Linked, Stat {
    ORVANE_MEMBERS(LinkedStat, (Linked, Stat))
};

TEST(JsonRules, AShortFormIsInherited) {
    EXPECT_EQ(ToJson(FromJson<std::vector<LinkedStat>>(R"([2, {"Growth": 3}])")),
              R"([{"SelfLink":"here","Base":2.0,"Growth":1.0},{"SelfLink":"here","Base":0.0,"Growth":3.0}])");
}

TEST(JsonRules, AConverterServesOneCallAndNeedNotReadToTheEnd) {
    const JsonSettings settings{
        .Converters = {JsonConverter::For<Vector2>(
            [](JsonReader& reader, Vector2& point) { reader.FindMember("across")->ReadInto(point.x); },
            [](JsonWriter& writer, const Vector2& point) { writer.Write(point.x); })}};

    const auto points = FromJson<std::vector<Vector2>>(R"([{"across": 1, "up": [2]}, {"across": 3}])", settings);
    EXPECT_EQ(ToJson(points, settings), "[1.0,3.0]");
}

struct IPayment {
    virtual ~IPayment() = default;
    virtual Pay Type() const = 0;
    static void Describe(RulesOf<IPayment>& rules);
};

struct GemPayment : IPayment {
    int Price = 0;
    ORVANE_MEMBERS(GemPayment, (IPayment), Price)

    Pay Type() const override { return Pay::Gems; }
    static void Describe(RulesOf<GemPayment>& rules) { rules.Computed("Type", &GemPayment::Type); }
};

void IPayment::Describe(RulesOf<IPayment>& rules) {
    rules.ClassBy("Type", UnknownClass::IsDropped).Case<GemPayment>(Pay::Gems);
}

TEST(JsonRules, TheClassOfAnEntryHangsOnAMember) {
    TestWorld world;
    const auto payments = FromJson<std::vector<std::shared_ptr<IPayment>>>(
        R"([{"Price": 5, "Type": "Gems"}, {"Type": "gems"}, {}, 7, {"Type": 0}])");

    EXPECT_EQ(ToJson(payments, {.EnumsAsNames = true}), R"([{"Price":5,"Type":"Gems"},{"Price":0,"Type":"Gems"}])");
    EXPECT_EQ(ToJson(*payments->front()), R"({"Price":5,"Type":0})");
    world.ExpectWarning("An entry is dropped");
    EXPECT_EQ(world.CountLogged("An entry is dropped"), 3);
}

struct IReward {
    virtual ~IReward() = default;
};

struct Chest : IReward {
    std::shared_ptr<IReward> Content;
    ORVANE_MEMBERS(Chest, (), Content)
};

TEST(JsonRules, TypeNamesCountOnRequestAndForRegisteredClassesOnly) {
    TestWorld world;
    const std::string json = R"({"Content":{"$type":"Veskar.Chest","Content":null}})";
    const JsonSettings withNames{.TypeNames = true};
    EXPECT_THROW(static_cast<void>(FromJson<Chest>(json, withNames)), JsonMismatchError);

    Global<TypeRegistry>().Add<Chest>();
    EXPECT_THROW(static_cast<void>(FromJson<Chest>(json)), JsonMismatchError);
    EXPECT_EQ(ToJson(FromJson<Chest>(json, withNames), withNames), json);
}

TEST(JsonRules, OwnersInACircleFailTheWrite) {
    TestWorld world;
    Global<TypeRegistry>().Add<Chest>();
    const auto chest = std::make_shared<Chest>();
    chest->Content = chest;
    EXPECT_THROW(ToJson(*chest), JsonError);
    chest->Content = nullptr;
}

}  // namespace
}  // namespace Veskar
