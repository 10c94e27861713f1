#include "engine/base/OrderedMap.h"
#include "game/economy/account/StoredJson.h"
#include "tests/support/AccountWorld.h"

namespace Veskar::Mirel::Game {
namespace {

struct Shell {
    std::string Kind;
    int Size = 0;
    ORVANE_MEMBERS(Shell, (), Kind, Size)
};

struct Collection {
    std::vector<Shell> Shells;
    OrderedMap<std::string, int> Counts;
    std::set<std::string> Seen;
    ORVANE_MEMBERS(Collection, (), Shells, Counts, Seen)
};

TEST(StoredJson, WhatThisBuildCannotReadTakesNoPartAndStaysAsItStands) {
    struct Case {
        const char* Name;
        const char* Stored;
        const char* AfterAChange;
    };
    const Case cases[] = {
        {"nothing is stored", "", R"({"Shells":[{"Kind":"new","Size":1}],"Counts":{"a":1},"Seen":["new"]})"},
        {"all of it fits", R"({"Shells":[{"Size":2}],"Counts":{"a":1,"b":1},"Seen":["old"]})",
         R"({"Shells":[{"Kind":"","Size":2},{"Kind":"new","Size":1}],"Counts":{"a":2,"b":1},"Seen":["new","old"]})"},
        {"entries of other forms",
         R"({"Shells":[{"Size":2},{"Size":"XL","Glow":[7]},5],"Counts":{"b":null,"a":1,"c":3000000000},"Seen":[{}]})",
         R"({"Shells":[{"Size":"XL","Glow":[7]},5,{"Kind":"","Size":2},{"Kind":"new","Size":1}],)"
         R"("Counts":{"a":2,"b":null,"c":3000000000},"Seen":[{},"new"]})"},
        {"a count that the game has begun anew", R"({"Counts":{"a":"many"}})",
         R"({"Shells":[{"Kind":"new","Size":1}],"Counts":{"a":1},"Seen":["new"]})"},
        {"a member that is not known, and one of another shape", R"({"Pearls":[1],"Counts":[2],"Seen":["old"]})",
         R"({"Shells":[{"Kind":"new","Size":1}],"Counts":{"a":1},"Seen":["new","old"],"Pearls":[1]})"},
    };
    AccountWorld world;
    world.ExpectWarning("The stored \"shells\" cannot be read in full");
    for (const auto& [name, stored, afterAChange] : cases) {
        world.Account().Strings().Set("shells", stored);
        for (int restart = 0; restart < 2; ++restart) {
            auto collection = ReadStoredJson<Collection>(world.Account(), "shells");
            if (restart == 0) {
                collection.Shells.push_back({"new", 1});
                ++collection.Counts["a"];
                collection.Seen.insert("new");
            }
            WriteStoredJson(world.Account(), "shells", collection);
            EXPECT_EQ(world.Account().Strings().GetValueOrDefault("shells"), afterAChange) << name;
        }
    }
}

}  // namespace
}  // namespace Veskar::Mirel::Game
