#pragma once

#include "qa/debugmenu/DebugMenuPage.h"

namespace Veskar::Mirel::Game::QA {

/// The id by which the server knows this player. It is empty before the first login.
class GmIdDebugPage final : public DebugMenuFramework::Implementation::DebugMenuPage {
public:
    void OnPageOpened() override;
    void CopyIdToClipboard();

private:
    Ref<Label> _idLabel;

    ORVANE_MEMBERS(GmIdDebugPage, (DebugMenuFramework::Implementation::DebugMenuPage), _idLabel)
};

}  // namespace Veskar::Mirel::Game::QA
