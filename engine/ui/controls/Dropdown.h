#pragma once

#include <string>
#include <vector>

#include "engine/ui/controls/Control.h"

namespace Orvane {

class Label;

/// One of several texts. A tap opens their list, which it builds itself, above everything else.
class Dropdown : public Control {
public:
    const std::vector<std::string>& Options() const { return _options; }
    void SetOptions(std::vector<std::string> options);
    void AddOption(std::string option);
    void ClearOptions() { SetOptions({}); }

    /// The index of the chosen option; 0 while there are none.
    int Value() const;
    /// Kept within the options. Raises `OnValueChanged` when it is a change.
    void SetValue(int index);
    void SetValueSilently(int index);
    Event<int>& OnValueChanged() { return _onValueChanged; }
    /// Empty while there are no options.
    std::string SelectedText() const;

    /// The label that shows the choice; may be null.
    Label* Caption() const;
    void RefreshCaption();

    bool IsOpen() const { return static_cast<bool>(_list); }
    void Open();
    void Close();

    void OnWake() override;
    void OnDisabled() override;

protected:
    void OnTapped() override { Open(); }

private:
    Rect ListArea(Rectangle& canvas);
    void AddEntry(SceneObject& column, int index);

    std::vector<std::string> _options;
    int _value = 0;
    Ref<Label> _caption;
    Ref<SceneObject> _list;
    Event<int> _onValueChanged;

    ORVANE_MEMBERS(Dropdown, (Control), _options, _value, _caption)
};

}  // namespace Orvane
