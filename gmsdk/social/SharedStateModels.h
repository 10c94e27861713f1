#pragma once

// A shared state as it travels. `T` is the game's own record; `RecordText` gives any of these as a line for a log.

#include <algorithm>

#include "engine/base/DateTime.h"
#include "engine/base/OrderedMap.h"
#include "gmsdk/transport/Responses.h"
#include "gmsdk/transport/WireRecord.h"

namespace Veskar::GameManager::ResponseTypes {

struct SharedStateResponsePlayerLinkMetaData {
    std::string playerId;
    std::string playerExternalID;
    DateTime createdAt;
    DateTime updatedAt;

    bool operator==(const SharedStateResponsePlayerLinkMetaData&) const = default;
    ORVANE_MEMBERS(SharedStateResponsePlayerLinkMetaData, (), playerId, playerExternalID, createdAt, updatedAt)
};

struct SharedStateResponsePlayerLinkData {
    std::string type;
    std::string id;
    std::optional<SharedStateResponsePlayerLinkMetaData> meta;

    bool operator==(const SharedStateResponsePlayerLinkData&) const = default;
    ORVANE_MEMBERS(SharedStateResponsePlayerLinkData, (), type, id, meta)
};

struct SharedStateResponsePlayerLink {
    std::optional<SharedStateResponsePlayerLinkData> data;

    bool operator==(const SharedStateResponsePlayerLink&) const = default;
    ORVANE_MEMBERS(SharedStateResponsePlayerLink, (), data)
};

struct SharedStateResponseRelationships : PlainRecord {
    std::vector<SharedStateResponsePlayerLink> playerLinks;

    /// Links that name no player are passed over.
    std::vector<std::string> GetPlayerIds() const;
    bool operator==(const SharedStateResponseRelationships&) const = default;
    ORVANE_MEMBERS(SharedStateResponseRelationships, (), playerLinks)
};

struct SharedStateResponseMetaData {
    DateTime createdAt;
    DateTime updatedAt;

    bool operator==(const SharedStateResponseMetaData&) const = default;
    ORVANE_MEMBERS(SharedStateResponseMetaData, (), createdAt, updatedAt)
};

template <class T>
struct SharedStateResponseAttributes {
    std::optional<std::string> externalId;
    T sharedStateData = T();

    bool operator==(const SharedStateResponseAttributes&) const = default;
    ORVANE_MEMBERS(SharedStateResponseAttributes, (), externalId, sharedStateData)
};

template <class T>
struct SharedStateResponseData {
    std::optional<SharedStateResponseAttributes<T>> attributes;
    std::optional<std::string> id;
    std::optional<SharedStateResponseMetaData> meta;
    std::optional<SharedStateResponseRelationships> relationships;

    bool operator==(const SharedStateResponseData&) const = default;
    ORVANE_MEMBERS(SharedStateResponseData, (), attributes, id, meta, relationships)
};

template <class T>
struct SharedStateResponse : BaseResponse<SharedStateResponse<T>> {
    static constexpr const char* AcceptHeader = "application/vnd.veskar.player-shared-states.state.v1+json";

    std::optional<SharedStateResponseData<T>> data;

    bool operator==(const SharedStateResponse&) const = default;
    ORVANE_MEMBERS(SharedStateResponse, (), data)
};

struct SharedStateListResponseMetadata {
    int totalItems = 0;

    bool operator==(const SharedStateListResponseMetadata&) const = default;
    ORVANE_MEMBERS(SharedStateListResponseMetadata, (), totalItems)
};

template <class T>
struct SharedStateListResponse : BaseResponse<SharedStateListResponse<T>>, PlainRecord {
    static constexpr const char* AcceptHeader = "application/vnd.veskar.player-shared-states.state-list.v1+json";

    std::vector<SharedStateResponseData<T>> data;
    std::string type;
    OrderedMap<std::string, std::string> links;
    std::optional<SharedStateListResponseMetadata> meta;

    /// The order of the links does not count.
    bool operator==(const SharedStateListResponse& other) const {
        return data == other.data && type == other.type && meta == other.meta &&
               std::is_permutation(links.begin(), links.end(), other.links.begin(), other.links.end());
    }
    ORVANE_MEMBERS(SharedStateListResponse, (), data, type, links, meta)
};

}  // namespace Veskar::GameManager::ResponseTypes
