#pragma once

// Three switches for whoever records or films a fault: marks under the fingers, the colliders, and no user interface.
// All three hold when the page is left.

#include "engine/ui/Canvas.h"
#include "engine/ui/controls/Toggle.h"
#include "qa/debugmenu/DebugMenuPage.h"

namespace Veskar::QATools::Components {

class QAToolsPage final : public DebugMenuFramework::Implementation::DebugMenuPage {
public:
    void OnWake() override;

private:
    void SetInputTracerEnabled(bool isEnabled);
    void OnToggleShowColliders(bool areShown);
    /// Hides the canvases that are there now, except those that lead back to this page.
    void OnToggleUI(bool isHidden);

    Ref<Toggle> _showInputToggle;
    Ref<Toggle> _showCollidersToggle;
    Ref<Toggle> _hideUIToggle;
    SceneObject* _inputTracerUIPrefab = nullptr;

    Ref<SceneObject> _inputTracerUIInstance;
    std::vector<Ref<Canvas>> _hiddenCanvases;

    ORVANE_MEMBERS(QAToolsPage, (DebugMenuFramework::Implementation::DebugMenuPage), _showInputToggle,
                   _showCollidersToggle, _hideUIToggle, _inputTracerUIPrefab)
};

}  // namespace Veskar::QATools::Components
