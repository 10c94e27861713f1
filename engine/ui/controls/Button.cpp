#include "engine/ui/controls/Button.h"

namespace Orvane {

void Button::Click() {
    if (IsResponsive()) OnTapped();
}

}  // namespace Orvane
