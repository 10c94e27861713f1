/*
 * Holds text helpers of the game manager to fixed results: percent and hex encoding, query
 * strings, AES-256 encryption, equality of containers and the choice of store vendor. Encoders are
 * checked both against a fixed text and by a round trip, because a round trip alone would miss a
 * change made to both directions. The store test is the one that builds a world, since it sets the
 * build data that GMConfig reads.
 */
#include "engine/base/OrderedMap.h"
#include "gmsdk/transport/Encryption.h"
#include "gmsdk/transport/EqualityUtils.h"
#include "gmsdk/transport/GMConfig.h"
#include "gmsdk/transport/UrlEncoder.h"
#include "services/buildmanager/BuildData.h"
#include "services/buildmanager/Types.h"
#include "tests/support/TestWorld.h"

namespace Veskar::GameManager::Utils {

TEST(UrlEncoder, WritesUtf8AndReadsItBack) {
    const std::string text = "a b&c=é€😀";
    EXPECT_EQ(UrlEncoder::UrlEncode(text), "a%20b%26c%3D%C3%A9%E2%82%AC%F0%9F%98%80");
    EXPECT_EQ(UrlEncoder::UrlDecode(UrlEncoder::UrlEncode(text)), text);
    // An escape with wrong digits stays as text and decoding goes on behind it, so %41 still
    // becomes A. One cut short by the end of the text is dropped.
    for (const auto& [encoded, decoded] : {std::pair{"%zz%41", "%zzA"}, {"abc%4", "abc"}, {"%", ""}, {"", ""}})
        EXPECT_EQ(UrlEncoder::UrlDecode(encoded), decoded);
    // Characters are written as UTF-16 units, low byte first: A is 0041 and gives 4100, € is 20AC
    // and gives AC20.
    EXPECT_EQ(UrlEncoder::ToHexString("A€"), "4100AC20");
    EXPECT_EQ(UrlEncoder::FromHexString(UrlEncoder::ToHexString("A€😀")), "A€😀");

    HttpQueryStringCollection query;
    EXPECT_EQ(query.ToString(), "");
    query.Add("size", "25");
    query.Add("name", "x y");
    // A repeated name joins its value to the earlier one with a comma and keeps the earlier place.
    query.Add("size", "50");
    EXPECT_EQ(query.ToString(), "size=25%2C50&name=x%20y");
    EXPECT_EQ(query.Get("size"), "25,50");
    EXPECT_EQ(query.Get("name"), "x y");
    EXPECT_EQ(query.Get("clan"), std::nullopt);
}

TEST(Aes256Encryptor, SpeaksTheStandardCipher) {
    // From `openssl enc -aes-256-cbc -a`, with "key" and "iv" filled up with zeros.
    EXPECT_EQ(Aes256Encryptor::Encrypt("héllo", "key", "iv"), "T4pnw2Flqn0W4QFFWH2mcg==");
    EXPECT_EQ(Aes256Encryptor::Decrypt("T4pnw2Flqn0W4QFFWH2mcg==", "key", "iv"), "héllo");

    const std::string key(32, 'k');
    // Bytes past the 32nd drop out of the key, so what is written under these 40 reads back under
    // the first 32.
    const std::string pairs = Aes256DictionaryEncryptor::Encrypt({{"a", "1"}, {"b", "2"}}, key + "too long");
    EXPECT_EQ(Aes256Encryptor::Decrypt(pairs, key, ""), "{\"a\":\"1\",\"b\":\"2\"}\n");
    EXPECT_THROW(Aes256Encryptor::Decrypt(pairs, "another", ""), Error);
    EXPECT_THROW(Aes256Encryptor::Decrypt("not base 64!", key, ""), Error);
}

TEST(EqualityUtils, OrderCountsInListsOnlyAndNoneIsNotEmpty) {
    using EqualityUtils::AreEqual;
    using Map = OrderedMap<std::string, std::string>;
    EXPECT_FALSE(AreEqual(std::vector{1, 2}, std::vector{2, 1}));
    EXPECT_TRUE(AreEqual(Map{{"a", "1"}, {"b", "2"}}, Map{{"b", "2"}, {"a", "1"}}));
    EXPECT_FALSE(AreEqual(Map{{"a", "1"}}, Map{{"a", "1"}, {"b", "2"}}));
    EXPECT_FALSE(AreEqual(std::optional<Map>(), std::optional(Map())));
    // The two pointers differ, so this holds only because the values behind them are compared.
    EXPECT_TRUE(EqualityUtils::IsEqual(std::make_shared<int>(1), std::make_shared<int>(1)));
}

TEST(GMConfig, AnUnknownStoreCountsAsAmazon) {
    TestWorld world({.Registrations = {BuildManager::RegisterTypes}});
    BuildManager::Build::Data().StoreVendor = BuildManager::StoreVendor::GooglePlay;
    EXPECT_EQ(GMConfig().Vendor(), VendorType::Android);
    BuildManager::Build::Data().StoreVendor = BuildManager::StoreVendor::Undefined;
    EXPECT_EQ(GMConfig().Vendor(), VendorType::Amazon);
}

}  // namespace Veskar::GameManager::Utils
