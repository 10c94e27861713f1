#pragma once

namespace Veskar::GameManager {

/// The outcome of fetching something that the server keeps for a player, and may not have.
struct IRemoteState {
    virtual ~IRemoteState() = default;

    virtual bool WasNon404Error() const = 0;
    virtual bool IsNullData() const = 0;

    bool operator==(const IRemoteState&) const = default;
};

}  // namespace Veskar::GameManager
