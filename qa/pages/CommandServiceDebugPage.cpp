/*
 * Shows the remote commands in two lists, those registered under a key and the classes that are
 * not, and starts or stops the service behind them. Opening the page rebuilds both lists and the
 * status. The two buttons await the service's answer, colour the pressed button by it and read the
 * status again. The service is looked up for each use and may be absent: the page then shows
 * disconnected and the two buttons do nothing.
 */
#include "qa/pages/CommandServiceDebugPage.h"

#include "engine/reflect/TypeInfo.h"
#include "engine/ui/Picture.h"
#include "qa/commands/GameCommands.h"
#include "qa/commands/WebsocketCommandService.h"

namespace Veskar::RemoteCommandService {
namespace {

WebsocketCommandService* CommandService() {
    return Core::Services::ServiceManager::Get<WebsocketCommandService>();
}

Colour GreenIf(bool isGood) {
    return Colour::FromRgb(isGood ? 0x00FF00 : 0xFF0000);
}

// For a reference to a polymorphic object, typeid gives the class of the object itself rather than
// the interface.
const std::type_info& ClassOf(const IWebsocketCommand& command) {
    return typeid(command);
}

}  // namespace

void RegisteredCommandItem::Setup(const std::string& key, std::shared_ptr<IWebsocketCommand> command) {
    _command = std::move(command);
    _commandKey->SetText(key);
    _commandName->SetText(ShortName(ClassOf(*_command)));
    _button->OnClick().Subscribe(this, &RegisteredCommandItem::ExecuteCommand);
}

void RegisteredCommandItem::ExecuteCommand() {
    if (_command) _command->Execute();
}

void CommandServiceDebugPage::OnWake() {
    _initButton->OnClick().Subscribe(this, &CommandServiceDebugPage::Init);
    _stopListeningButton->OnClick().Subscribe(this, &CommandServiceDebugPage::StopListening);
}

void CommandServiceDebugPage::OnPageOpened() {
    _registeredCommandListView->DestroyChildren();
    _unregisteredCommandListView->DestroyChildren();

    std::vector<const std::type_info*> unregistered = CommandUtils::GetAllTypesOfCommands();
    // Without a service this runs over an empty map, so all classes end up in the second list.
    for (const auto& entry : CommandService() ? CommandService()->GetRegisteredCommands() : CommandsByName()) {
        Instantiate(*_registeredCommandPrefab, _registeredCommandListView.Get()).Setup(entry.first, entry.second);
        // Compares the type_info objects by value, as one type may have more than one such object.
        std::erase_if(unregistered, [&](const std::type_info* type) { return *type == ClassOf(*entry.second); });
    }
    for (const std::type_info* type : unregistered)
        Instantiate(*_unregisteredCommandPrefab, _unregisteredCommandListView.Get()).Setup(ShortName(*type));

    ShowStatus();
    DebugMenuPage::OnPageOpened();
}

void CommandServiceDebugPage::Init() {
    if (auto* service = CommandService()) ShowOutcome(service->Init(), _initButton);
}

void CommandServiceDebugPage::StopListening() {
    if (auto* service = CommandService()) ShowOutcome(service->StopListening(), _stopListeningButton);
}

Task<> CommandServiceDebugPage::ShowOutcome(Task<bool> action, Ref<Button> button) {
    // The coroutine can outlive the click, so it holds the button by value and checks through self
    // whether the page still exists before it touches a member.
    const Ref self(this);
    const bool hasSucceeded = co_await action;
    if (!self) co_return;

    if (auto* picture = button->GetObject().GetComponentInChildren<Picture>(Include::Inactive))
        picture->SetColour(GreenIf(hasSucceeded));
    ShowStatus();
}

void CommandServiceDebugPage::ShowStatus() {
    const bool isConnected = CommandService() && CommandService()->IsInitialised();
    _connectedStatusText->SetText(isConnected ? "Connected" : "Disconnected");
    _connectedStatusText->SetColour(GreenIf(isConnected));
}

}  // namespace Veskar::RemoteCommandService
