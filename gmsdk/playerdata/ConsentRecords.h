#pragma once

// A player's consents as the device keeps them, and the decision between them and the server's list.

#include <array>
#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "engine/base/OrderedMap.h"
#include "gmsdk/transport/DataStore.h"

namespace Veskar::GameManager::PlayerConsent {

namespace ConsentCategory {
inline constexpr const char* TARGETED_SALES = "targeted-sales";
inline constexpr const char* TERMS_OF_SERVICE = "terms-of-service";
inline constexpr const char* TARGETED_ADS = "targeted-ads";
inline constexpr const char* PUSH_NOTIFICATIONS = "push-notifications";
inline constexpr const char* PELMOR_TERMS_OF_SERVICE = "pelmor-terms-of-service";
inline constexpr const char* PELMOR_PRIVACY_POLICY = "pelmor-privacy-policy";
inline constexpr std::array ALL{TARGETED_SALES,     TERMS_OF_SERVICE,        TARGETED_ADS,
                                PUSH_NOTIFICATIONS, PELMOR_TERMS_OF_SERVICE, PELMOR_PRIVACY_POLICY};
}  // namespace ConsentCategory

enum class ConsentType { Unset, Given, Denied, Expired };
ORVANE_ENUM(ConsentType, Unset, Given, Denied, Expired)

struct ConsentTypeData {
    static constexpr const char* NoVersion = "unset";

    std::uint64_t ConsentTimestamp = 0;  // epoch seconds
    PlayerConsent::ConsentType ConsentType = PlayerConsent::ConsentType::Unset;
    std::optional<std::string> ConsentVersion = NoVersion;  // of the text that the answer refers to
    bool SavedOffline = false;                              // the server has not confirmed it
    ORVANE_MEMBERS(ConsentTypeData, (), ConsentTimestamp, ConsentType, ConsentVersion, SavedOffline)

    /// A yes or no that has yet to reach the server.
    bool IsUnsent() const;
    bool operator==(const ConsentTypeData&) const = default;
};

/// By category.
using ConsentMap = OrderedMap<std::string, ConsentTypeData>;
using ConsentItems = std::vector<ConsentsListModel::ConsentListItem>;

struct ConsentTypeDataStoreResponse {
    PlayerConsent::ConsentType ConsentType = PlayerConsent::ConsentType::Unset;
    std::optional<std::string> ConsentVersion;
    bool Error = false;  // the record or the category is missing

    bool operator==(const ConsentTypeDataStoreResponse&) const = default;
};

enum class MergeType { None, LocalOutdated, LocalAndRemoteOutdated, RemoteOutdated };
ORVANE_ENUM(MergeType, None, LocalOutdated, LocalAndRemoteOutdated, RemoteOutdated)

struct MergeOperation {
    struct ConsentValue {
        MergeType Type = MergeType::None;
        ConsentTypeData Data;  // as the merge would have it; nothing of it is stored yet
        bool AskPlayer = false;
    };

    /// Every category is in step.
    explicit MergeOperation(const ConsentMap& record);
    /// Compares the record with the server's list.
    MergeOperation(const ConsentMap& record, ConsentItems items);

    MergeType GetFinalMergeType() const;
    bool GetFinalAskPlayer() const;
    std::uint64_t GetLargestLocalTimestamp() const;
    std::uint64_t GetLargestRemoteTimestamp() const;
    ConsentMap GetData(bool isOffline) const;

    OrderedMap<std::string, ConsentValue> consents;
    ConsentMap local;  // as it is stored; empty unless there was a list
    ConsentItems remote;
    OrderedMap<std::string, std::uint64_t> localTime;
    OrderedMap<std::string, std::uint64_t> remoteTime;
};

/// Of the list that the cache holds. Empty without one.
const ConsentItems& ItemsOf(const DataStore& cache);
/// The first for that category, or null.
const ConsentsListModel::ConsentListItem* FindItem(const ConsentItems& items, std::string_view category);
/// 0 where it has none.
std::uint64_t TimestampOf(const ConsentsListModel::ConsentListItem& item);
/// `Given` or `Denied`; none where the player has not answered.
std::optional<ConsentType> AnswerOf(const ConsentsListModel::ConsentListItem& item);

}  // namespace Veskar::GameManager::PlayerConsent
