#pragma once

// Runs the commands that a harness sends on the remote-testing connection: each at once, on the main thread, and
// without a reply. While it is disabled it drops them. It lives in the static locator.

#include "framework/locator/ServiceManager.h"
#include "gmsdk/transport/Responses.h"
#include "qa/commands/WebsocketCommandHandler.h"
#include "qa/commands/WebsocketCommandListener.h"

namespace Veskar::RemoteCommandService {

struct ICommandService : Core::Services::IService, ICommandRegistry {
    /// From a successful `Init` to a successful `StopListening`, even if the connection breaks meanwhile.
    virtual bool IsInitialised() const = 0;
    /// Connects, unless it listens already. False at once while it is disabled.
    virtual Task<bool> Init() = 0;
    virtual Task<bool> StopListening() = 0;
};

class WebsocketCommandService final : public ICommandService, public Referable {
public:
    /// It connects after each successful connect of the SDK; with `autoConnect`, after the others too.
    WebsocketCommandService(GameManager::GameManagerService& gmService, std::unique_ptr<ICommandHandler> handler,
                            std::unique_ptr<ICommandListener> listener, bool autoConnect);
    /// Over the SDK's own connection, and with "DebugLog".
    WebsocketCommandService(GameManager::GameManagerService& gmService, int maxConnectRetries,
                            int connectRetryTimeInMilliseconds, bool autoConnect);

    void RegisterCommand(const std::string& commandKey, CommandCreator creator) override {
        _handler->RegisterCommand(commandKey, std::move(creator));
    }
    void UnregisterCommand(const std::string& commandKey) override { _handler->UnregisterCommand(commandKey); }
    CommandsByName GetRegisteredCommands() const override { return _handler->GetRegisteredCommands(); }

    bool IsInitialised() const override { return _isInitialised; }
    Task<bool> Init() override;
    Task<bool> StopListening() override;

    bool IsEnabled() const { return _isEnabled; }
    void Enable() { _isEnabled = true; }
    void Disable();

    void HandleUpdate(float) override {}

    /// The command's name, and whether it went well.
    Event<const std::string&, bool> OnCommandExecutedResult;

private:
    void OnGmConnectResult(GameManager::ResponseType response);
    void OnListenerCommandReceived(const CommandConfig& config);

    std::unique_ptr<ICommandHandler> _handler;
    std::unique_ptr<ICommandListener> _listener;
    bool _autoConnect;
    bool _isInitialised = false;
    bool _isEnabled = true;
};

}  // namespace Veskar::RemoteCommandService
