/*
 * Connects three toggles to their handlers and keeps what is needed to undo each. The input tracer
 * and the collider service are made when first switched on, and afterwards only enabled or
 * disabled. The hidden canvases are remembered in a list that is gathered afresh at each hiding.
 */
#include "qa/pages/QAToolsPage.h"

#include "engine/scene/Scenes.h"
#include "qa/debugmenu/DebugMenu.h"
#include "qa/overlays/ColliderOverlay.h"

namespace Veskar::QATools::Components {

using Services::RuntimeColliderRendererService;

void QAToolsPage::OnWake() {
    const auto* colliders = Core::Services::ServiceManager::Get<RuntimeColliderRendererService>();
    // Set silently and before the subscriptions, so that showing the present state does not run
    // the handler.
    _showCollidersToggle->SetOnSilently(colliders && colliders->Enabled());

    _showInputToggle->OnValueChanged().Subscribe(this, &QAToolsPage::SetInputTracerEnabled);
    _showCollidersToggle->OnValueChanged().Subscribe(this, &QAToolsPage::OnToggleShowColliders);
    _hideUIToggle->OnValueChanged().Subscribe(this, &QAToolsPage::OnToggleUI);
}

void QAToolsPage::SetInputTracerEnabled(bool isEnabled) {
    if (isEnabled && !_inputTracerUIInstance) {
        _inputTracerUIInstance = Instantiate(*_inputTracerUIPrefab);
        _inputTracerUIInstance->SurviveSceneLoads();
    }
    if (_inputTracerUIInstance) _inputTracerUIInstance->SetActive(isEnabled);
}

void QAToolsPage::OnToggleShowColliders(bool areShown) {
    using Locator = Core::Services::ServiceManager;
    if (areShown && !Locator::Get<RuntimeColliderRendererService>())
        Locator::Add(std::make_shared<RuntimeColliderRendererService>());
    // Looked up again, so that one path serves a service just added and one already there.
    // Switching off without a service does nothing.
    if (auto* colliders = Locator::Get<RuntimeColliderRendererService>()) colliders->SetEnabled(areShown);
}

void QAToolsPage::OnToggleUI(bool isHidden) {
    // By this list, not by a new search: a screen or a pooled bar may have been put away in the meantime.
    for (const Ref<Canvas>& canvas : std::exchange(_hiddenCanvases, {}))
        if (canvas) canvas->SetEnabled(true);
    // The canvases hidden before are restored for either value, so hiding twice in a row gathers
    // them again instead of losing them.
    if (!isHidden) return;

    for (Canvas* canvas : Scenes::FindComponents<Canvas>()) {
        const SceneObject& object = canvas->GetObject();
        // A canvas that is already disabled stays out of the list, or the later restore would
        // switch on something that had been off.
        if (!canvas->IsEnabled() || object.GetComponentInChildren<DebugMenuPage>() ||
            object.GetComponentInChildren<DebugMenuFramework::UI::DebugMenuAccessButton>())
            continue;
        canvas->SetEnabled(false);
        _hiddenCanvases.emplace_back(canvas);
    }
}

}  // namespace Veskar::QATools::Components
