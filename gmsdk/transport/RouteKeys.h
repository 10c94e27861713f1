#pragma once

#include "engine/reflect/Members.h"

namespace Veskar::GameManager {

// clang-format off
/// A registered route is found by its key. For one that is built for a single call it is only the name in the log.
enum class RouteKeys {
    Login, PutNewSession, GetPlayer, GetInventory, GetInventoryVersion, PatchInventory, GetInventoryDefinitions,
    GetConsent, GetConsentList, GetPlayerSecret, GetSocialLinks, PutTargetedSalesConsent, PutTermsOfServiceConsent,
    PutTargetedAdsConsent, PutPushNotificationsConsent, PostLoginAsSocialPlayer = 18, DeleteUnlinkSocial,
    PutLinkOrUpdateSocialNetwork, GetPlayerState, PutPlayerState, GetPlayerProfile, PutPlayerProfile,
    DeletePlayerProfile, GetPlayerScores, PutPlayerScores, GetLeaderboards, GetLeaderboardMetadata,
    PostPlayerToLeaderboard, GetLeaderboardRanks, GetLeaderboardRanksAroundMe, GetFlushingLeaderboard,
    GetClientSettings, PostCreateClan, GetClan, PatchClan, GetClans, GetRecommendedClans, PostJoinClan,
    PostRequestJoinClan, GetClanAssignment, GetClanAssignmentByPlayer, GetClanAssignmentsByClan,
    PatchPromoteClanPlayer, DeletePlayerFromClan, DeleteLeaveClan, GetClanRequest, GetClanRequestsByPlayer,
    GetRequestsByClan, PostAcceptClanRequest, PostDeclineClanRequest, GetClanLeaderboards,
    PostClansFlushingLeaderboard, GetClanRanks, GetClanRanksAroundMe, GetAllContent, GetEventContent,
    GetEventRewards, GetEventReward, GetEventGoals, GetEventGoal, GetEventTiers, GetEventTier, GetEventPlayerData,
    PutEventTerminated, GetOTAContent, GetLeague, GetLeagueMyTeam, PutLeagueRegistration, GetDLCManifestList,
    GetDLCManifest, GetGiftAssignments, PostCreateGiftAssignments, DeleteGiftAssignment, PutDevices, GetBannedWords,
    PostReportResource, PostGiftRequest, GetListOfGiftRequests, PutFulfilGiftRequest, PostRegisterClanToLeaderboard,
    GetClansLeaderboardRanks, GetPromoCodeDetails, PutClaimPromoCode, Unused
};
ORVANE_ENUM(RouteKeys,
    Login, PutNewSession, GetPlayer, GetInventory, GetInventoryVersion, PatchInventory, GetInventoryDefinitions,
    GetConsent, GetConsentList, GetPlayerSecret, GetSocialLinks, PutTargetedSalesConsent, PutTermsOfServiceConsent,
    PutTargetedAdsConsent, PutPushNotificationsConsent, PostLoginAsSocialPlayer, DeleteUnlinkSocial,
    PutLinkOrUpdateSocialNetwork, GetPlayerState, PutPlayerState, GetPlayerProfile, PutPlayerProfile,
    DeletePlayerProfile, GetPlayerScores, PutPlayerScores, GetLeaderboards, GetLeaderboardMetadata,
    PostPlayerToLeaderboard, GetLeaderboardRanks, GetLeaderboardRanksAroundMe, GetFlushingLeaderboard,
    GetClientSettings, PostCreateClan, GetClan, PatchClan, GetClans, GetRecommendedClans, PostJoinClan,
    PostRequestJoinClan, GetClanAssignment, GetClanAssignmentByPlayer, GetClanAssignmentsByClan,
    PatchPromoteClanPlayer, DeletePlayerFromClan, DeleteLeaveClan, GetClanRequest, GetClanRequestsByPlayer,
    GetRequestsByClan, PostAcceptClanRequest, PostDeclineClanRequest, GetClanLeaderboards,
    PostClansFlushingLeaderboard, GetClanRanks, GetClanRanksAroundMe, GetAllContent, GetEventContent,
    GetEventRewards, GetEventReward, GetEventGoals, GetEventGoal, GetEventTiers, GetEventTier, GetEventPlayerData,
    PutEventTerminated, GetOTAContent, GetLeague, GetLeagueMyTeam, PutLeagueRegistration, GetDLCManifestList,
    GetDLCManifest, GetGiftAssignments, PostCreateGiftAssignments, DeleteGiftAssignment, PutDevices, GetBannedWords,
    PostReportResource, PostGiftRequest, GetListOfGiftRequests, PutFulfilGiftRequest, PostRegisterClanToLeaderboard,
    GetClansLeaderboardRanks, GetPromoCodeDetails, PutClaimPromoCode, Unused)
// clang-format on

}  // namespace Veskar::GameManager
