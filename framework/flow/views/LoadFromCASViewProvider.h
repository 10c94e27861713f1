#pragma once

#include "framework/flow/views/ViewProviders.h"

namespace Orvane {
class Camera;
class Template;
}  // namespace Orvane

namespace Veskar::Framework::Flow {

/// One owner's cache over the content system.
struct ITemplateCache {
    virtual ~ITemplateCache() = default;
    /// Null when the content system holds none at this virtual path.
    virtual Template* LoadTemplate(const std::string& path) = 0;
    virtual void ReleaseAssets() = 0;
};

/// What a view provider needs of the content system, which lives on a higher floor.
struct ITemplateSource {
    virtual ~ITemplateSource() = default;
    virtual std::unique_ptr<ITemplateCache> MakeCache() = 0;
    /// Gives the cache to the object, whose destruction then releases its assets.
    virtual void AttachAsSelfDestructing(SceneObject& object, std::unique_ptr<ITemplateCache> cache) = 0;
};

/// Copies a template of the content system into the scene, anew for every request.
class LoadFromCASViewProvider : public BaseFlowViewProvider {
public:
    /// A camera is given to the canvas of a view that is an `IFlowViewCameraCanvas`.
    LoadFromCASViewProvider(ITemplateSource& cas, std::string path, Camera* camera = nullptr);

protected:
    void StartRequest() override;

private:
    ITemplateSource& _cas;
    std::string _path;
    Ref<Camera> _camera;
};

}  // namespace Veskar::Framework::Flow
