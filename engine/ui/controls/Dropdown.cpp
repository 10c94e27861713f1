#include "engine/ui/controls/Dropdown.h"

#include "engine/ui/Canvas.h"
#include "engine/ui/Label.h"
#include "engine/ui/Layouts.h"
#include "engine/ui/Picture.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/controls/ScrollView.h"

namespace Orvane {
namespace {

constexpr int k_listSortOrder = 30'000;
constexpr float k_entryHeight = 72;
constexpr float k_padding = 8;
constexpr float k_gap = 12;
constexpr float k_mostEntriesInView = 6.5f;  // the half shows that there are more
constexpr float k_smallestEntryScale = 0.65f;
constexpr ControlPlate k_listPlate;

/// Long options often differ only in their ends.
void ShrinkToFit(Label& label, float width) {
    const float needed = label.WidthOf(label.Text()) + 1;
    if (needed > width) label.SetFontSize(label.FontSize() * std::max(width / needed, k_smallestEntryScale));
}

}  // namespace

void Dropdown::SetOptions(std::vector<std::string> options) {
    Close();
    _options = std::move(options);
    SetValueSilently(_value);
}

void Dropdown::AddOption(std::string option) {
    Close();
    _options.push_back(std::move(option));
    RefreshCaption();
}

int Dropdown::Value() const {
    return std::max(std::min(_value, static_cast<int>(_options.size()) - 1), 0);
}

void Dropdown::SetValue(int index) {
    const int before = Value();
    SetValueSilently(index);
    if (_value != before) _onValueChanged.Raise(_value);
}

void Dropdown::SetValueSilently(int index) {
    _value = index;
    _value = Value();
    RefreshCaption();
}

std::string Dropdown::SelectedText() const {
    return _options.empty() ? "" : _options[Value()];
}

Label* Dropdown::Caption() const {
    return _caption.Get();
}

void Dropdown::RefreshCaption() {
    if (_caption) _caption->SetText(SelectedText());
}

void Dropdown::Open() {
    Canvas* canvas = GetRectangle().GetCanvas();
    if (IsOpen() || !canvas || !IsInPlay() || _options.empty()) return;
    const Rect area = ListArea(canvas->GetRectangle());

    // It covers the whole canvas, so that a press beside the list closes it.
    SceneObject& cover = canvas->GetObject().AddChild("Dropdown list");
    _list = cover;
    Rectangle::Of(cover).SetIgnoresLayout(true);
    cover.AddComponent<Canvas>([](Canvas& it) { it.SortOrder = k_listSortOrder; });
    cover.AddChild("Outside").AddComponent<Button>().OnClick().Subscribe(this, &Dropdown::Close);

    SceneObject& window = cover.AddChild("Window");
    Rectangle::Of(window).SetSize(area.Size());
    Rectangle::Of(window).SetOffset(area.Centre() - canvas->GetRectangle().PlacedArea().Centre());
    const ControlPlate& plate = Look() ? *Look() : k_listPlate;
    Picture& ground = window.AddComponent<Picture>();
    ground.SetColour(plate.Edge);
    ground.SetShape(plate.Corner, plate.Rim);

    SceneObject& column = window.AddChild("Entries");
    column.AddComponent<ColumnLayout>().SetPadding(Edges::All(k_padding));
    for (int i = 0; i < static_cast<int>(_options.size()); ++i) AddEntry(column, i);
    for (Label* label : column.GetComponentsInChildren<Label>()) ShrinkToFit(*label, area.width - 6 * k_padding);
    window.AddComponent<ScrollView>().ScrollTo(Rectangle::Of(column.Child(Value())));
}

void Dropdown::Close() {
    if (SceneObject* list = std::exchange(_list, nullptr).Get()) list->Destroy();
}

void Dropdown::OnWake() {
    if (!_options.empty()) RefreshCaption();
}

void Dropdown::OnDisabled() {
    Close();
}

/// Below the dropdown, or above it where there is more room and it is needed.
Rect Dropdown::ListArea(Rectangle& canvas) {
    const Rect onScreen = GetRectangle().ScreenArea();
    const Rect own = Rect::FromCorners(canvas.FromScreen(onScreen.Min()).value_or(Vector2{}),
                                       canvas.FromScreen(onScreen.Max()).value_or(Vector2{}));
    const Rect room = Canvas::SafeMargins().Inside(canvas.PlacedArea());
    const float below = own.y - k_gap - room.y, above = room.Max().y - own.Max().y - k_gap;
    const float wanted = std::min<float>(_options.size(), k_mostEntriesInView) * k_entryHeight + 2 * k_padding;

    const bool opensUpwards = wanted > below && above > below;
    const float height = std::max(std::min(wanted, opensUpwards ? above : below), k_entryHeight);
    return {own.x, opensUpwards ? own.Max().y + k_gap : own.y - k_gap - height, own.width, height};
}

void Dropdown::AddEntry(SceneObject& column, int index) {
    SceneObject& entry = column.AddChild(_options[index]);
    Rectangle::Of(entry).SetHeight(k_entryHeight);
    entry.AddComponent<Button>().OnClick().Subscribe(this, [this, index] {
        Close();
        SetValue(index);
    });
    if (index == Value()) {
        const ControlPlate& plate = Look() ? *Look() : k_listPlate;
        Picture& mark = entry.AddComponent<Picture>();
        mark.SetColour(plate.Face);
        mark.SetShape(plate.Corner - k_padding);
    }

    Label& label = entry.AddChild("Text").AddComponent<Label>();
    label.GetRectangle().SetMargins({.Left = 2 * k_padding, .Right = 2 * k_padding});
    label.SetText(_options[index]);
    label.SetAlignment(Anchor::Left);
    label.SetWraps(false);
    if (!_caption) return;
    label.SetFont(_caption->GetFont());
    label.SetFontSize(_caption->FontSize());
    label.SetColour(_caption->GetColour());
}

}  // namespace Orvane
