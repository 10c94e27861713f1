/*
 * Holds the model methods whose bodies need more than the header offers: a time conversion, two
 * one-line texts and the copy of a clan into the model that is posted.
 */
#include "gmsdk/social/ClanModels.h"

#include "engine/base/Format.h"
#include "services/timeservice/TimeService.h"

namespace Veskar::GameManager::DataModel::Clans {

std::optional<DateTime> ClanDataModel::PlayerBanEndTime() const {
    // playerBanned is not consulted: an end time is converted whenever one is present.
    if (!playerBanEndTime) return std::nullopt;
    return Core::TimeService::TimeService::EpochSecondsToDateTime(*playerBanEndTime);
}

std::string RequesterProfileDataModel::ToString() const {
    return Format("data:{0}; flagged:{1}", data.IsNull() ? "" : data.ToJson(), flagged);
}

std::string PlayerRequestDataModel::ToString() const {
    // Without a profile the parentheses stay empty, as in clan:c1; id:r1; requester:p1;
    // requesterProfile:(); type:t.
    return Format("clan:{0}; id:{1}; requester:{2}; requesterProfile:({3}); type:{4}", clan, id, requester,
                  requesterProfile ? requesterProfile->ToString() : "", type);
}

// requireApproval is set here even when false, while absent texts stay absent.
ClanPostModel::ClanPostModel(const ClanDataModel& clan)
    : name(clan.name),
      description(clan.description),
      language(clan.language),
      locale(clan.locale),
      image(clan.image),
      requireApproval(clan.requireApproval),
      minimumLevel(clan.minimumLevel) {}

}  // namespace Veskar::GameManager::DataModel::Clans
