#include "framework/flow/views/LoadFromCASViewProvider.h"

#include "engine/assets/Template.h"
#include "engine/base/Casts.h"
#include "engine/render/Camera.h"
#include "engine/ui/Canvas.h"
#include "framework/flow/views/FlowViewMono.h"

namespace Veskar::Framework::Flow {

LoadFromCASViewProvider::LoadFromCASViewProvider(ITemplateSource& cas, std::string path, Camera* camera)
    : _cas(cas), _path(std::move(path)), _camera(camera) {}

void LoadFromCASViewProvider::StartRequest() {
    std::unique_ptr<ITemplateCache> cache = _cas.MakeCache();
    Template* screenTemplate = cache->LoadTemplate(_path);
    if (!screenTemplate) {
        cache->ReleaseAssets();
        return _status->SetNotFoundError("Could not load " + _path + " from CAS");
    }

    SceneObject& copy = screenTemplate->Instantiate();
    _cas.AttachAsSelfDestructing(copy, std::move(cache));

    auto* screen = copy.GetComponent<IFlowViewMono>();
    const std::shared_ptr<IFlowView> view = screen ? screen->GetFlowView() : CreateDefaultView(copy);
    if (auto* drawsOnCanvas = As<IFlowViewCameraCanvas>(view); drawsOnCanvas && _camera) {
        if (Canvas* canvas = drawsOnCanvas->GetCanvas()) canvas->SetCamera(_camera.Get());
    }
    _status->CompleteWithView(view);
}

}  // namespace Veskar::Framework::Flow
