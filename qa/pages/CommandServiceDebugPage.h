#pragma once

// Lists the remote commands, and connects or disconnects their service. A command's row runs it with its defaults,
// past the service: also while that is disabled.

#include <memory>
#include <string>

#include "engine/base/Task.h"
#include "qa/debugmenu/DebugMenuPage.h"

namespace Veskar::RemoteCommandService {

struct IWebsocketCommand;

class RegisteredCommandItem final : public Component {
public:
    void Setup(const std::string& key, std::shared_ptr<IWebsocketCommand> command);
    void ExecuteCommand();

private:
    Ref<Label> _commandKey;
    Ref<Label> _commandName;
    Ref<Button> _button;
    std::shared_ptr<IWebsocketCommand> _command;

    ORVANE_MEMBERS(RegisteredCommandItem, (Component), _commandKey, _commandName, _button)
};

/// A class of command that has no name to be asked for by.
class UnregisteredCommandItem final : public Component {
public:
    void Setup(const std::string& className) { _commandName->SetText(className); }

private:
    Ref<Label> _commandName;

    ORVANE_MEMBERS(UnregisteredCommandItem, (Component), _commandName)
};

class CommandServiceDebugPage final : public DebugMenuFramework::Implementation::DebugMenuPage {
public:
    void OnWake() override;
    void OnPageOpened() override;

    void Init();
    void StopListening();

private:
    Task<> ShowOutcome(Task<bool> action, Ref<Button> button);
    void ShowStatus();

    RegisteredCommandItem* _registeredCommandPrefab = nullptr;
    UnregisteredCommandItem* _unregisteredCommandPrefab = nullptr;
    Ref<SceneObject> _registeredCommandListView;
    Ref<SceneObject> _unregisteredCommandListView;
    Ref<Button> _initButton;  // each has a picture, which shows how its last press went
    Ref<Button> _stopListeningButton;
    Ref<Label> _connectedStatusText;

    ORVANE_MEMBERS(CommandServiceDebugPage, (DebugMenuFramework::Implementation::DebugMenuPage),
                   _registeredCommandPrefab, _unregisteredCommandPrefab, _registeredCommandListView,
                   _unregisteredCommandListView, _initButton, _stopListeningButton, _connectedStatusText)
};

}  // namespace Veskar::RemoteCommandService
