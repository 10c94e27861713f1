#include <gtest/gtest.h>

#include "engine/json/Json.h"
#include "game/economy/saving/PlayedOn.h"

namespace Veskar::Mirel::Game {
namespace {

TEST(PlayedOn, IsNeitherTimeNorALook) {
    const struct {
        const char *Section, *Key;
        JsonValue Before, After;
        bool IsPlay;
    } rows[] = {
        {"Ints", "Inv_Gem", 1, 2, true},
        {"Ints", "Inv_Energy", 1, 2, false},
        {"Ints", "Arena_MaxUnlocked", 1, 2, true},
        {"Ints", "Features_ShopUnlock", 1, 2, false},
        {"Ints", "energy_ad_watches_today", 1, 2, true},
        {"Ints", "energy_ad_watches_today", 2, 0, false},
        {"Dates", "energy_ad_watches_cooldown", "2030-01-01T00:00:00Z", "0001-01-01T00:00:00Z", false},
        {"Dates", "energy_ad_watches_cooldown", "2030-01-01T00:00:00Z", "2030-01-02T00:00:00Z", true},
        {"Durations", "TOTAL_PLAY_TIME", "00:01:00", "00:02:00", false},
        {"Bools", "Gear_TutorialSeen", false, true, false},
        {"Bools", "WhatNobodyHasThoughtOf", false, true, true},
        {"Strings", "telemetry_SessionCounter", "1", "2", false},
        {"Strings", "pack_offer", "{}", R"({"a":true})", false},
        {"Strings", "shop_purchases", R"({"Counts":{"a":1},"Ends":[1]})", R"({"Counts":{},"Ends":[]})", false},
        {"Strings", "shop_purchases", R"({"Counts":{"a":1},"Ends":[1]})", R"({"Counts":{"a":2},"Ends":[1]})", true},
        {"Strings", "shop_purchases", R"({"Counts":{},"Ends":[1]})", R"({"Counts":{},"Ends":[2]})", true},
        {"Strings", "gear_inventory", R"([{"displayed":false}])", R"([{"displayed":true}])", false},
        {"Strings", "gear_inventory", R"([{"id":"a"}])", R"([{"id":"a"},{"id":"b"}])", true},
    };
    for (const auto& row : rows) {
        const auto saveWith = [&](const JsonValue& value) {
            const JsonValue section = JsonValue::Object({{"m_data", JsonValue::Object({{row.Key, value}})}});
            return JsonValue::Object({{"AccountData", JsonValue::Object({{row.Section, section}})}});
        };
        EXPECT_EQ(HasPlayedOn(saveWith(row.Before), saveWith(row.After)), row.IsPlay)
            << row.Key << ": " << row.Before.ToJson() << " to " << row.After.ToJson();
    }
}

}  // namespace
}  // namespace Veskar::Mirel::Game
