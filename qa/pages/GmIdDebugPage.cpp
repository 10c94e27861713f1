/*
 * Shows the signed-in player's id and copies it to the clipboard on request. Both look it up anew;
 * without the service or an id, the label is blank and the clipboard keeps what it had.
 */
#include "qa/pages/GmIdDebugPage.h"

#include "engine/device/Device.h"
#include "framework/locator/ServiceManager.h"
#include "gmsdk/container/GameManagerService.h"

namespace Veskar::Mirel::Game::QA {
namespace {

std::optional<std::string> SignedInPlayerId() {
    const auto* sdk = Core::Services::ServiceManager::Get<GameManager::GameManagerService>();
    return sdk ? sdk->Id() : std::nullopt;
}

}  // namespace

void GmIdDebugPage::OnPageOpened() {
    DebugMenuPage::OnPageOpened();
    _idLabel->SetText(SignedInPlayerId().value_or(""));
}

void GmIdDebugPage::CopyIdToClipboard() {
    if (const std::optional<std::string> id = SignedInPlayerId()) Device::SetClipboardText(*id);
}

}  // namespace Veskar::Mirel::Game::QA
