#include "qa/overlays/DebugObjects.h"

#include "engine/base/Global.h"

namespace Veskar::Game {

DebugMenuButtonCanvas* DebugMenuButtonCanvas::Instance() {
    return Global<Ref<DebugMenuButtonCanvas>>().Get();
}

void DebugMenuButtonCanvas::OnWake() {
    if (Instance()) return GetObject().Destroy();
    Global<Ref<DebugMenuButtonCanvas>>() = this;
}

}  // namespace Veskar::Game

namespace Veskar::Game::Debug {
namespace {

struct DebugObjects {
    bool AreShowing = false;
};

}  // namespace

bool DebugObject::Showing() {
    return Global<DebugObjects>().AreShowing;
}

void DebugObject::SetShowing(bool showing) {
    Global<DebugObjects>().AreShowing = showing;
}

void DebugFPSObject::OnWake() {
    GetObject().SetActive(false);
    GetObject().Destroy();
}

}  // namespace Veskar::Game::Debug
