/*
 * Asks about a promo code or claims it, and reduces the answer to one `PromoCodeStatus`. The HTTP
 * status is judged first, and a client code counts only once the server has answered about the
 * code itself. For details that client code lies in the body; for a claim it lies in the first
 * error of a 422. Both ways end in the same converter.
 */
#include "gmsdk/endpoints/GmPromoCodeService.h"

#include "gmsdk/transport/Responses.h"
#include "gmsdk/transport/ServiceBase.h"

namespace Veskar::GameManager::PromoCodeService {
namespace {

using enum PromoCodeStatus;

// Shared by both calls: code "ABC" gives "/promo-codes/code-id/ABC", and a claim adds "/claim" to
// that.
constexpr std::string_view k_endPointFormat = "/promo-codes/code-id/{0}";

struct PromoCodeDetailsResponse : BaseResponse<PromoCodeDetailsResponse> {
    static constexpr const char* AcceptHeader = "application/vnd.veskar.promo-codes.promo-code.v1+json";

    struct Claimability {
        int claimableStatus = 0;  // a client code, or 0 for a code that can be claimed
        ORVANE_MEMBERS(Claimability, (), claimableStatus)
    };
    struct Code {
        JsonValue payload;
        DateTime startTime;
        std::optional<DateTime> endTime;
        ORVANE_MEMBERS(Code, (), payload, startTime, endTime)
    };

    // Optional, so that a missing part is not mistaken for `claimableStatus` 0, which would mean
    // that the code can be claimed.
    std::optional<Claimability> claimable;
    std::optional<Code> promoCode;
    ORVANE_MEMBERS(PromoCodeDetailsResponse, (), claimable, promoCode)
};

struct ClaimPromoCodeResponse : BaseResponseWithErrors<ClaimPromoCodeResponse> {
    ORVANE_MEMBERS(ClaimPromoCodeResponse, ())
};

// The status tests come before the body is read. An answer without `claimable` is `Undefined`, and
// 1005 in it gives `UnclaimableExpired`.
PromoCodeStatus GetPromoCodeStatus(const PromoCodeDetailsResponse& response) {
    if (response.StatusCode == 0 || response.StatusCode == 401) return ServerNotReachable;
    if (response.StatusCode == 404) return InvalidPromoCode;
    if (!response.claimable) return Undefined;

    const int clientCode = response.claimable->claimableStatus;
    // 0 has to be caught here, since the converter knows only refusals and would return
    // `Undefined` for it.
    return clientCode == 0 ? Claimable : PromoCodeStatusConverter::FromGmErrorClientCode(clientCode);
}

PromoCodeStatus GetClaimStatus(const ClaimPromoCodeResponse& response) {
    // May be null, which is why the 422 case tests it before reading the client code.
    const auto* error = response.GetFirstError();
    switch (response.StatusCode) {
        case 0:
        case 401: return ServerNotReachable;
        case 204: return Claimed;
        case 404: return InvalidPromoCode;
        case 422: return error ? PromoCodeStatusConverter::FromGmErrorClientCode(error->clientCode) : Undefined;
        default: return Undefined;
    }
}

}  // namespace

// Two client codes share `InvalidPromoCode`, so the number cannot be recovered from the status. A
// code not listed gives `Undefined`.
PromoCodeStatus PromoCodeStatusConverter::FromGmErrorClientCode(int clientCode) {
    switch (clientCode) {
        case 1001: return UnclaimableAlreadyClaimed;
        case 1002:
        case 1004: return InvalidPromoCode;
        case 1003: return UnclaimableNoRemainingUses;
        case 1005: return UnclaimableExpired;
        default: return Undefined;
    }
}

Task<PromoCodeData> GmPromoCodeService::GetDetails(std::string code) {
    const PromoCodeDetailsResponse response = co_await _gmService.PerformManagedRoute<PromoCodeDetailsResponse>(
        _gmService.Route(RouteKeys::GetPromoCodeDetails, MethodType::GET, PathOf(k_endPointFormat, code))
            .AddAcceptHeaders({PromoCodeDetailsResponse::AcceptHeader})
            .AddExpectedErrors({404})
            .Build());

    PromoCodeData data{.Status = GetPromoCodeStatus(response)};
    // Does not depend on the status: a code that cannot be claimed still gets its payload and
    // times if the answer holds them. Otherwise both keep their defaults.
    if (const auto& told = response.promoCode) {
        data.Payload = told->payload;
        // Without an end time, `IsUnending` is true for the caller.
        data.Timing = {told->startTime, told->endTime};
    }
    co_return data;
}

Task<PromoCodeStatus> GmPromoCodeService::Claim(std::string code) {
    // The code travels in the path, so this PUT has no body. It expects 422 as well as 404,
    // because a refused claim comes as an error, whereas `GetDetails` finds the refusal in the
    // body.
    co_return GetClaimStatus(co_await _gmService.PerformManagedRoute<ClaimPromoCodeResponse>(
        _gmService.Route(RouteKeys::PutClaimPromoCode, MethodType::PUT, PathOf(k_endPointFormat, code) + "/claim")
            .AddExpectedErrors({404, 422})
            .Build()));
}

}  // namespace Veskar::GameManager::PromoCodeService
