#pragma once

#include "engine/ui/controls/Toggle.h"
#include "qa/debugmenu/DebugMenuPage.h"

namespace Veskar::Core::RateUs {

/// Asks the store for its review prompt, or for the game's page.
class RateUsDebugPage : public DebugMenuFramework::Implementation::DebugMenuPage {
public:
    void OnReviewRequested();
    static void OnOpenStorePage();

    void OnWake() override;

private:
    Ref<Toggle> _forceIarToggle;
    Ref<Button> _reviewButton;
    Ref<Button> _storeButton;

    ORVANE_MEMBERS(RateUsDebugPage, (DebugMenuFramework::Implementation::DebugMenuPage), _forceIarToggle, _reviewButton,
                   _storeButton)
};

}  // namespace Veskar::Core::RateUs
