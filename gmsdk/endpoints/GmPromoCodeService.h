#pragma once

// Looks up and claims the codes that players type in. Every outcome is a status, being offline too.

#include "engine/base/DateTime.h"
#include "engine/base/Task.h"
#include "engine/json/JsonValue.h"

namespace Veskar::GameManager {
class ServiceBase;
}

namespace Veskar::GameManager::PromoCodeService {

enum class PromoCodeStatus {
    Undefined,
    Claimed,
    UnclaimableAlreadyClaimed,
    ServerNotReachable,
    InvalidPromoCode,
    UnclaimableNoRemainingUses,
    UnclaimableExpired,
    Claimable
};
ORVANE_ENUM(PromoCodeStatus, Undefined, Claimed, UnclaimableAlreadyClaimed, ServerNotReachable, InvalidPromoCode,
            UnclaimableNoRemainingUses, UnclaimableExpired, Claimable)

struct PromoCodeStatusConverter {
    static PromoCodeStatus FromGmErrorClientCode(int clientCode);
};

struct Timing {
    DateTime Start;
    std::optional<DateTime> End;

    bool IsUnending() const { return !End; }
};

struct PromoCodeData {
    PromoCodeStatus Status = PromoCodeStatus::Undefined;
    JsonValue Payload;                               // what the code grants, for the caller to read
    std::optional<PromoCodeService::Timing> Timing;  // none when the server told nothing of the code
};

struct IPromoCodeCommunicationAdaptor {
    virtual ~IPromoCodeCommunicationAdaptor() = default;

    virtual Task<PromoCodeData> GetDetails(std::string code) = 0;
    /// `ServerNotReachable` leaves open whether it was claimed: if so, the next try is `UnclaimableAlreadyClaimed`.
    virtual Task<PromoCodeStatus> Claim(std::string code) = 0;
};

class GmPromoCodeService final : public IPromoCodeCommunicationAdaptor {
public:
    explicit GmPromoCodeService(ServiceBase& gmService) : _gmService(gmService) {}

    Task<PromoCodeData> GetDetails(std::string code) override;
    Task<PromoCodeStatus> Claim(std::string code) override;

private:
    ServiceBase& _gmService;
};

}  // namespace Veskar::GameManager::PromoCodeService
