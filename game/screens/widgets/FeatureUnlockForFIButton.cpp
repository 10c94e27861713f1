#include "game/screens/widgets/FeatureUnlockForFIButton.h"

#include "framework/flow/mono/AppMono.h"
#include "framework/flow/views/FIButton.h"
#include "game/progress/unlocks/UnlockFeatureService.h"

namespace Veskar::Mirel::Game {

void FeatureUnlockForFIButton::OnEnabled() {
    using Framework::Flow::FlowInputState;
    const auto* unlocks = AppService<UnlockFeatureService>();
    auto* button = GetComponent<Framework::Flow::FIButton>();
    if (!unlocks || !button) return;

    const bool isLocked = unlocks->IsFeatureLocked(_featureType);
    button->SetLocalState(isLocked ? FlowInputState::Grey : FlowInputState::Interactive);
    if (!isLocked) button->SetEnabled(false);
}

}  // namespace Veskar::Mirel::Game
