#pragma once

// A row for each currency of the active account, as it stood when the page was opened. Nothing changes before a row's
// "Set", and that does not save.

#include <functional>

#include "qa/debugmenu/DebugMenuPage.h"

namespace Veskar::Mirel::Game::QA {

/// Edits one whole number.
class IntegerDebugHelper final : public Component {
public:
    using DelegateFunction = std::function<void(const std::string& id, int value)>;

    /// The title is the object's name too, and the id that the delegate gets.
    void Initialise(const std::string& title, int min, int max, int current, DelegateFunction setDelegate);

    void OnMinPressed() { ShowValue(_minValue); }
    void OnMaxPressed() { ShowValue(_maxValue); }
    void OnAdjustPressed(int delta);
    void OnSetPressed();

private:
    void ShowValue(int value);

    Ref<Label> _titleText;
    Ref<Label> _valueText;
    int _minValue = 0;
    int _maxValue = 0;
    int _value = 0;
    DelegateFunction _setDelegate;

    ORVANE_MEMBERS(IntegerDebugHelper, (), _titleText, _valueText)
};

class InventoryDebugPage final : public DebugMenuFramework::Implementation::DebugMenuPage {
public:
    void OnPageOpened() override;
    void OnPageClosed() override;

private:
    Ref<SceneObject> _currencyParent;  // holds the rows and nothing else
    IntegerDebugHelper* _integerDebugHelper = nullptr;

    ORVANE_MEMBERS(InventoryDebugPage, (DebugMenuFramework::Implementation::DebugMenuPage), _currencyParent,
                   _integerDebugHelper)
};

}  // namespace Veskar::Mirel::Game::QA
