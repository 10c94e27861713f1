#pragma once

// A list in which any number of entries can be ticked.

#include <algorithm>
#include <string>
#include <vector>

#include "engine/scene/Copy.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "engine/ui/controls/Button.h"

namespace Veskar::Mirel::Utils {

class MultiSelectEntry final : public Component {
public:
    void Initialise(std::string_view text) {
        _text->SetText(text);
        SetSelected(false);
    }

    bool IsSelected() const { return _isSelected; }
    void SetSelected(bool isSelected) {
        _isSelected = isSelected;
        _image->SetEnabled(isSelected);
    }
    Button& GetButton() const { return *_button.Get(); }

private:
    Ref<Label> _text;
    Ref<Picture> _image;  // the tick
    Ref<Button> _button;
    bool _isSelected = false;

    ORVANE_MEMBERS(MultiSelectEntry, (), _text, _image, _button)
};

template <class T>
struct DropdownData {
    std::string Name;
    T Data;
};

template <class T>
class MultiSelectDropdown : public Component {
public:
    /// Adds an entry for each.
    void Initialise(const std::vector<DropdownData<T>>& elements) {
        for (const DropdownData<T>& element : elements) {
            MultiSelectEntry& entry = Instantiate(*_entryTemplate, _scrollContent.Get());
            entry.Initialise(element.Name);
            entry.GetButton().OnClick().Subscribe(this, [this, &entry, data = element.Data] { Toggle(entry, data); });
        }
    }

    /// In the order in which they were ticked.
    const std::vector<T>& SelectedValues() const { return _selectedValues; }

    Event<const std::vector<T>&> OnValueChanged;

protected:
    /// After each change, before others hear of it.
    virtual void Refresh() = 0;

    Ref<SceneObject> _scrollParent;  // what a kind of list shows and hides to open and close

private:
    void Toggle(MultiSelectEntry& entry, const T& data) {
        entry.SetSelected(!entry.IsSelected());
        if (entry.IsSelected())
            _selectedValues.push_back(data);
        else
            _selectedValues.erase(std::ranges::find(_selectedValues, data));
        Refresh();
        OnValueChanged.Raise(_selectedValues);
    }

    MultiSelectEntry* _entryTemplate = nullptr;
    Ref<SceneObject> _scrollContent;
    std::vector<T> _selectedValues;

    ORVANE_MEMBERS(MultiSelectDropdown, (), _entryTemplate, _scrollContent, _scrollParent)
};

}  // namespace Veskar::Mirel::Utils
