/*
 * The contract between the game and the giveaway's server: a status type for each call, the two
 * bodies that are sent, and an interface with its HTTP implementation. `None` is the first value
 * of each status type and means an outcome that the service does not map, not success.
 */
#pragma once

// The prize draw of a live event: players register and earn tickets. Each `url` is the "giveaway" link of the event's
// player data. Every outcome is a status, being offline too.

#include <string>

#include "engine/base/Task.h"
#include "engine/reflect/Members.h"

namespace Veskar::GameManager {
class ServiceBase;
}

namespace Veskar::GameManager::GiveawayService {

// The values other than `None`, `Success` and `ServerNotReachable` come from the client code of a
// 422 answer.
enum class GiveawayStatus {
    None,
    Success,
    AlreadyRegistered,
    InvalidEmail,
    ServerNotReachable,
    EmailAlreadyRegistered
};
// Repeats the enumerators by name, so a new one has to be added in both places.
ORVANE_ENUM(GiveawayStatus, None, Success, AlreadyRegistered, InvalidEmail, ServerNotReachable, EmailAlreadyRegistered)

enum class GiveawayRegisteredStatus { None, NotRegistered, Registered, ServerNotReachable };
ORVANE_ENUM(GiveawayRegisteredStatus, None, NotRegistered, Registered, ServerNotReachable)

enum class GiveawaySetTicketsStatus { None, NotRegistered, Success, ServerNotReachable };
ORVANE_ENUM(GiveawaySetTicketsStatus, None, NotRegistered, Success, ServerNotReachable)

struct RegisterGiveawayRequest {
    // These fields become the JSON body of the registration.
    std::string name;
    std::string email;
    bool marketingUsageConsent = false;

    bool operator==(const RegisterGiveawayRequest&) const = default;
    ORVANE_MEMBERS(RegisterGiveawayRequest, (), name, email, marketingUsageConsent)
};

struct SetGiveawayTicketsRequest {
    int tickets = 0;  // the new count

    bool operator==(const SetGiveawayTicketsRequest&) const = default;
    ORVANE_MEMBERS(SetGiveawayTicketsRequest, (), tickets)
};

struct GiveawayState {
    // Read this before `Tickets`: a count of 0 comes with `NotRegistered` and `ServerNotReachable`
    // too, and does not show that the player is registered.
    GiveawayRegisteredStatus Status = GiveawayRegisteredStatus::None;
    int Tickets = 0;
};

struct IGiveawayAdapter {
    virtual ~IGiveawayAdapter() = default;

    // Arguments are taken by value, here and below, so that a coroutine owns them while it waits
    // and the caller may let go of its own.
    virtual Task<GiveawayStatus> Register(RegisterGiveawayRequest request, std::string url) = 0;
    virtual Task<GiveawayState> GetRegistrationState(std::string url) = 0;
    virtual Task<GiveawaySetTicketsStatus> SetTickets(SetGiveawayTicketsRequest request, std::string url) = 0;
};

class GmGiveawayService final : public IGiveawayAdapter {
public:
    // Keeps a reference, so the service base must outlive this object and its unfinished tasks.
    explicit GmGiveawayService(ServiceBase& serviceBase) : _serviceBase(serviceBase) {}

    Task<GiveawayStatus> Register(RegisterGiveawayRequest request, std::string url) override;
    Task<GiveawayState> GetRegistrationState(std::string url) override;
    Task<GiveawaySetTicketsStatus> SetTickets(SetGiveawayTicketsRequest request, std::string url) override;

private:
    ServiceBase& _serviceBase;
};

}  // namespace Veskar::GameManager::GiveawayService
