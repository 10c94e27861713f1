#include "game/screens/widgets/FeatureUnlockForFIButton.h"

#include "framework/flow/mono/AppMono.h"
#include "framework/flow/views/FIButton.h"
#include "game/progress/unlocks/UnlockFeatureService.h"
#include "game/screens/widgets/InteractiveOrGrey.h"

namespace Veskar::Mirel::Game {

void FeatureUnlockForFIButton::OnEnabled() {
    const auto* unlocks = AppService<UnlockFeatureService>();
    auto* button = GetComponent<Framework::Flow::FIButton>();
    if (unlocks && button) button->SetLocalState(InteractiveOrGrey(!unlocks->IsFeatureLocked(_featureType)));
}

}  // namespace Veskar::Mirel::Game
