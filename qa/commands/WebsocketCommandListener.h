#pragma once

// Reads each text of the connection as a command's message. What is none is logged and dropped.

#include "qa/commands/CommandConfig.h"
#include "qa/commands/GmWebsocketProvider.h"

namespace Veskar::RemoteCommandService {

struct ICommandListener {
    virtual ~ICommandListener() = default;

    /// From a successful `Init` until the connection ends. Messages are passed on whatever it says.
    virtual bool IsListening() const = 0;
    virtual Task<bool> Init() = 0;
    /// False when it was not listening.
    virtual Task<bool> StopListening() = 0;

    Event<const CommandConfig&> OnCommandReceived;
};

class WebsocketCommandListener final : public ICommandListener, public Referable {
public:
    explicit WebsocketCommandListener(std::unique_ptr<IWebsocketProvider> webSocketProvider);

    bool IsListening() const override { return _isListening; }
    Task<bool> Init() override;
    Task<bool> StopListening() override;

private:
    void ReceiveMessage(const std::string& json);
    void HandleDisconnect(CloseStatusCode reason);

    std::unique_ptr<IWebsocketProvider> _webSocketProvider;
    bool _isListening = false;
};

}  // namespace Veskar::RemoteCommandService
