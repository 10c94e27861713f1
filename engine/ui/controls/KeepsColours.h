#pragma once

#include "engine/ui/Widget.h"
#include "engine/ui/WidgetBrush.h"

namespace Orvane {

/// Spares its object's later components, and all below it, from turning grey with the control that carries them: a cost
/// in red tells why its button is grey.
class KeepsColours final : public Widget {
public:
    void Draw(WidgetBrush& brush, const Rect&) override { brush.Style.Grey.reset(); }

    ORVANE_MEMBERS(KeepsColours, (Widget))
};

}  // namespace Orvane
