#pragma once

// A graph for each tracker of the memory graphing service. Graphs and bars are made when first needed, and kept.

#include "analytics/diagnostics/MemoryGraphingService.h"
#include "engine/ui/Picture.h"
#include "engine/ui/controls/ScrollBar.h"
#include "engine/ui/controls/Toggle.h"
#include "qa/debugmenu/DebugMenuPage.h"

namespace Veskar::MemoryGraphing {

class GraphBar : public Component {
public:
    /// Both corners are shares of the graph, from its bottom left.
    void Show(Vector2 min, Vector2 max, Colour colour, std::string_view text);

private:
    Ref<Picture> _image;
    Ref<Label> _label;

    ORVANE_MEMBERS(GraphBar, (), _image, _label)
};

/// While it is open, one page of a tracker's samples, scaled from the lowest of them all to the highest.
class GraphUI : public Component {
public:
    /// "1h02m05s", without leading zeros: empty under a second.
    static std::string FormatOffsetAsHumanReadableString(float seconds);

    void Init(const MemoryGraphingService& service, const Tracker& tracker);
    void EmailTrackerLogs() const;

    void OnWake() override;
    void OnFrame() override;

private:
    void PopulateGraph();
    void SetAxisLabels();

    Ref<Label> _description;
    GraphBar* _graphBarPrefab = nullptr;
    Ref<SceneObject> _graphContentRoot;
    std::vector<Ref<Label>> _yLabels;  // at even steps, from the bottom up
    Ref<ScrollBar> _scrollbar;
    int _valuesPerPage = 8;
    Colour _evenColumnColour = Colour::White();
    Colour _oddColumnColour = Colour::Grey();
    Ref<SceneObject> _inactiveState;  // in place of a graph of fewer than two samples
    Ref<SceneObject> _activeState;
    Ref<Toggle> _openToggle;
    Ref<Button> _emailButton;
    std::vector<Ref<GraphBar>> _graphBars;
    Ref<const MemoryGraphingService> _service;
    const Tracker* _tracker = nullptr;  // the service's

    ORVANE_MEMBERS(GraphUI, (), _description, _graphBarPrefab, _graphContentRoot, _yLabels, _scrollbar, _valuesPerPage,
                   _evenColumnColour, _oddColumnColour, _inactiveState, _activeState, _openToggle, _emailButton)
};

class MemoryGrapherDebugPage : public DebugMenuFramework::Implementation::DebugMenuPage {
public:
    static void CaptureTestEvent();
    static void SendFullMemoryReport();

    void OnWake() override;
    void OnPageOpened() override;

private:
    Ref<SceneObject> _activeState;
    Ref<SceneObject> _inactiveState;  // shown when there is no service
    GraphUI* _graphUIPrefab = nullptr;
    Ref<SceneObject> _itemTrackerRoot;
    Ref<Button> _testEventButton;
    Ref<Button> _reportButton;
    std::vector<Ref<GraphUI>> _itemUIs;

    ORVANE_MEMBERS(MemoryGrapherDebugPage, (DebugMenuFramework::Implementation::DebugMenuPage), _activeState,
                   _inactiveState, _graphUIPrefab, _itemTrackerRoot, _testEventButton, _reportButton)
};

}  // namespace Veskar::MemoryGraphing
