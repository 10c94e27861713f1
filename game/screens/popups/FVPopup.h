#pragma once

#include "player/ui/FMBaseUI.h"

namespace Veskar::Mirel {

/// The view of a popup whose state fills the widgets itself: `ViewAs<FVToast>()->Popup->Set(text)`.
template <class Mono>
class FVPopup final : public Framework::Flow::FVBaseUI {
public:
    explicit FVPopup(Mono& popup) : FVBaseUI(popup), Popup(&popup) {}

    const Ref<Mono> Popup;
};

}  // namespace Veskar::Mirel
