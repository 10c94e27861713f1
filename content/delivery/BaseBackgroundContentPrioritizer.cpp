#include "content/delivery/BaseBackgroundContentPrioritizer.h"

#include "content/catalogue/ContentCatalogManager.h"
#include "content/delivery/DependencyPriorityManager.h"
#include "content/delivery/PriorityUtils.h"
#include "content/dlc/ManifestFiles.h"
#include "engine/assets/Assets.h"
#include "framework/logging/LogUtils.h"

namespace Veskar::Framework::Content {
namespace {

BackgroundContentPriorityModel LoadPriorityList(const char* path) {
    const auto* resource = Assets::Load<TextAsset>(path);
    if (!resource) return {};

    const auto model = Core::DLCService::ParseOrLog<BackgroundContentPriorityModel>(resource->Text());
    Assets::Unload(*resource);
    return model.value_or(BackgroundContentPriorityModel());
}

}  // namespace

BaseBackgroundContentPrioritizer::BaseBackgroundContentPrioritizer(ContentCatalogManager& contentCatalogManager,
                                                                   DependencyPriorityManager& dependencyPriorityManager)
    : _contentCatalogManager(contentCatalogManager),
      _dependencyPriorityManager(dependencyPriorityManager),
      _model(LoadPriorityList(k_contentPriorityListResourcesPath)) {}

void BaseBackgroundContentPrioritizer::FollowCatalog() {
    if (_contentCatalogManager.Ready()) UpdateAndPrioritizeDependency();
    _contentCatalogManager.OnCatalogReady.Subscribe(this,
                                                    &BaseBackgroundContentPrioritizer::UpdateAndPrioritizeDependency);
}

void BaseBackgroundContentPrioritizer::AddVirtualDependenciesFromContentPriorityList(VirtualContentDependency& vcd,
                                                                                     float maxPriority,
                                                                                     float minPriority) const {
    for (const auto& [request, weight] : _model.Dependencies)
        vcd.AddRequest(VirtualPackDependency(request, std::min(std::max(weight, minPriority), maxPriority)));
}

void BaseBackgroundContentPrioritizer::UpdateAndPrioritizeDependency() {
    _dependencyPriorityManager.RemoveDependency(_backgroundDependency, {.SuppressSort = true, .SuppressApply = true});
    _backgroundDependency = CreateVirtualContentDependency().TryResolve(_contentCatalogManager);
    if (!_backgroundDependency)
        Logging::LogUtils::ErrorLog("Failed to resolve background downloading dependency in OnCatalogReady");
    TryApplyPriorityToBackgroundDependency();
}

void BaseBackgroundContentPrioritizer::TryApplyPriorityToBackgroundDependency() {
    if (!_backgroundDependency) return;
    _dependencyPriorityManager.SetDependencyPriority(
        _backgroundDependency, PriorityUtils::GetTemporalPriorityLevelValue(TemporalPriorityLevel::Eventual),
        {.IncreaseOnly = true});
}

}  // namespace Veskar::Framework::Content
