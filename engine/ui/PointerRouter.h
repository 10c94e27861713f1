#pragma once

#include <vector>

#include "engine/base/Ref.h"
#include "engine/ui/Pointer.h"

namespace Orvane {

class UiSystem;

/// Follows each finger and the mouse from press to release, and tells the listeners.
class PointerRouter {
public:
    explicit PointerRouter(UiSystem& ui) : _ui(ui) {}

    void Update();

private:
    struct Press {
        PointerEvent Event;
        Ref<SceneObject> Hit;
        Ref<SceneObject> Target;  ///< whose listeners were told
        std::vector<Ref<IPointerListener>> Told;
        bool MayBecomeDrag = true;
        Ref<IDragListener> Dragged;
    };

    Press* Find(int pointer);
    void Begin(const PointerEvent& event);
    void Move(int pointer, Vector2 position);
    void End(int pointer, bool isCancelled);
    void OfferDrag(Press& press);
    void Release(Press& press, bool isCancelled);
    void TurnWheel(Vector2 position, Vector2 notches);

    UiSystem& _ui;
    std::vector<Press> _presses;
};

}  // namespace Orvane
