#pragma once

#include "engine/ui/controls/Control.h"

namespace Orvane {

class Button : public Control {
public:
    Event<>& OnClick() { return _onClick; }
    /// As if it were tapped: nothing happens unless it is responsive.
    void Click();

    ORVANE_MEMBERS(Button, (Control))

protected:
    void OnTapped() override { _onClick.Raise(); }

private:
    Event<> _onClick;
};

}  // namespace Orvane
