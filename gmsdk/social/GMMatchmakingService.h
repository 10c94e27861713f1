/*
 * Defines the records of matchmaking and the service that exchanges them. Register publishes an
 * entry made of a group and four parameters, Update changes one field of an entry by its id, and
 * GetOpponents returns the results for a group, narrowed by optional filters. An opponent may come
 * with a profile, whose JSON the caller turns into a type of its own with ToObject. The records
 * can be compared and printed, and callers can work through the IGMMatchmakingService interface.
 */
#pragma once

// The player publishes an entry with parameters that the game defines, and asks for the opponents of a group. Offline,
// a call gives none.

#include "engine/json/Json.h"
#include "gmsdk/social/SocialContext.h"
#include "gmsdk/transport/Responses.h"
#include "gmsdk/transport/WireRecord.h"

namespace Veskar::GameManager::Matchmaking {

struct MatchmakingOpponentData {
    // Register leaves both ids unset and fills in just the group and the parameters.
    std::optional<std::string> id;
    std::optional<std::string> playerId;
    std::string group;
    int intParam01 = 0;
    int intParam02 = 0;
    std::string strParam01;
    bool boolParam01 = false;

    std::string ToString() const;
    bool operator==(const MatchmakingOpponentData&) const = default;
    ORVANE_MEMBERS(MatchmakingOpponentData, (), id, playerId, group, intParam01, intParam02, strParam01, boolParam01)
};

struct MatchmakingOpponentResponse : BaseResponse<MatchmakingOpponentResponse> {
    static constexpr const char* AcceptHeader = "application/vnd.veskar.matchmaking.opponent.v1+json";

    // A second level of absence: the call gives none when offline, while an answer that did come
    // may still have no data. Test both before reading an entry.
    std::optional<MatchmakingOpponentData> data;

    std::string ToString() const;
    // A defaulted comparison takes in the base class too, so equal data alone does not make two
    // answers equal.
    bool operator==(const MatchmakingOpponentResponse&) const = default;
    ORVANE_MEMBERS(MatchmakingOpponentResponse, (), data)
};

struct MatchmakingOpponentResult {
    struct PlayerProfile {
        JsonValue data;  // an object, or null

        /// Throws `JsonMismatchError` when the data does not fit.
        template <class T>
        T ToObject() const {
            // T must be default constructible, because T() is built on each call, even when it is
            // not needed. It is what the caller gets when the conversion gives no value, so a
            // default result can mean that there was no data.
            return FromJsonValue<T>(data).value_or(T());
        }
        /// The order of the members does not count.
        bool operator==(const PlayerProfile& other) const;

        static void Describe(RulesOf<PlayerProfile>& rules);
        ORVANE_MEMBERS(PlayerProfile, (), data)
    };

    std::string id;
    std::string playerId;
    // An unset profile is not equal to one that is there but holds null.
    std::optional<PlayerProfile> playerProfile;

    std::string ToString() const;
    // Profiles are compared by their own operator, so the order of the members in their data does
    // not matter here either.
    bool operator==(const MatchmakingOpponentResult&) const = default;
    ORVANE_MEMBERS(MatchmakingOpponentResult, (), id, playerId, playerProfile)
};

struct MatchmakingOpponentResultsData : PlainRecord {
    std::vector<MatchmakingOpponentResult> opponents;

    std::string ToString() const;
    // The order of the opponents counts, unlike that of the members inside a profile: the same two
    // opponents in reverse order are not equal.
    bool operator==(const MatchmakingOpponentResultsData&) const = default;
    ORVANE_MEMBERS(MatchmakingOpponentResultsData, (), opponents)
};

struct MatchmakingOpponentResultsResponse : BaseResponse<MatchmakingOpponentResultsResponse> {
    static constexpr const char* AcceptHeader = "application/vnd.veskar.matchmaking.opponent-results.v1+json";

    std::optional<MatchmakingOpponentResultsData> data;

    std::string ToString() const;
    bool operator==(const MatchmakingOpponentResultsResponse&) const = default;
    ORVANE_MEMBERS(MatchmakingOpponentResultsResponse, (), data)
};

struct IGMMatchmakingService {
    // Lets an implementation be deleted through a pointer to the interface.
    virtual ~IGMMatchmakingService() = default;

    virtual Task<std::optional<MatchmakingOpponentResponse>> Register(const std::string& group, int intParam01,
                                                                      int intParam02, const std::string& strParam01,
                                                                      bool boolParam01) = 0;
    // The entry is chosen by id, whereas Register goes to a fixed path for the player's own entry.
    virtual Task<std::optional<MatchmakingOpponentResponse>> Update(const std::string& id, const std::string& operation,
                                                                    const std::string& field, int value) = 0;
    /// Group and filters go into the query as they are: the caller encodes them. An empty filter is none.
    virtual Task<std::optional<MatchmakingOpponentResultsResponse>> GetOpponents(
        const std::string& group, int size, const std::string& intParam01Filter, const std::string& intParam02Filter,
        const std::string& strParam01Filter, const std::string& boolParam01Filter) = 0;
};

class GMMatchmakingService final : public IGMMatchmakingService {
public:
    explicit GMMatchmakingService(SocialContext context) : _context(context) {}

    Task<std::optional<MatchmakingOpponentResponse>> Register(const std::string& group, int intParam01, int intParam02,
                                                              const std::string& strParam01, bool boolParam01) override;
    Task<std::optional<MatchmakingOpponentResponse>> Update(const std::string& id, const std::string& operation,
                                                            const std::string& field, int value) override;
    Task<std::optional<MatchmakingOpponentResultsResponse>> GetOpponents(const std::string& group, int size,
                                                                         const std::string& intParam01Filter,
                                                                         const std::string& intParam02Filter,
                                                                         const std::string& strParam01Filter,
                                                                         const std::string& boolParam01Filter) override;

private:
    // The service keeps no record of what was published, so the caller has to hold on to the id
    // that Update needs.
    SocialContext _context;
};

}  // namespace Veskar::GameManager::Matchmaking
