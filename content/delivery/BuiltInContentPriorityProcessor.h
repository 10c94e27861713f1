#pragma once

// Turns what happens on screen into download priorities: a bumped gate's packs become `Local`, and after each move the
// packs of the nodes one route away become `Neighbouring`.

#include "content/delivery/IContentDLCService.h"
#include "engine/base/Ref.h"

namespace Veskar::Framework::Content {

class ContentCatalogManager;
class ContentNavigationService;
class DependencyPriorityManager;
struct IContentDownloader;
namespace Download {
class DownloadSlotManager;
}

class BuiltInContentPriorityProcessor final : public IContentGateBumpResponder, public Referable {
public:
    BuiltInContentPriorityProcessor(ContentNavigationService& navigationService,
                                    DependencyPriorityManager& dependencyPriorityManager,
                                    const ContentCatalogManager& catalogManager, IContentDownloader& contentDownloader,
                                    Download::DownloadSlotManager& downloadSlotManager);

    /// A gate that does not know its packs is bumped as soon as it does.
    void OnGateBumped(ContentGate& gate) override;
    void OnGateRetryRequested(ContentGate& gate) override;

private:
    void OnGateDependencyResolved(ContentGate& gate);
    void SetPriorityToImmediateForGateDependency(const ContentGate& gate);
    void ClearErrorsOnGateDependencies(const ContentGate& gate);
    void PrioritizeNeighbouringNodeDependencies();

    const ContentNavigationService& _navigationService;
    DependencyPriorityManager& _dependencyPriorityManager;
    const ContentCatalogManager& _catalogManager;
    IContentDownloader& _contentDownloader;
    Download::DownloadSlotManager& _downloadSlotManager;
};

}  // namespace Veskar::Framework::Content
