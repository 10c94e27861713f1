#pragma once

// What a gate needs of the rest.

namespace Veskar::Framework::Content {

class ContentAvailabilityManager;
class ContentGate;
struct IContentService;

struct IContentGateBumpResponder {
    virtual ~IContentGateBumpResponder() = default;

    /// Somebody waits at this gate: its packs are to come before all others.
    virtual void OnGateBumped(ContentGate& gate) = 0;
    /// Those of its packs that have failed are to begin again.
    virtual void OnGateRetryRequested(ContentGate& gate) = 0;
};

struct IContentDLCService {
    virtual ~IContentDLCService() = default;

    virtual const ContentAvailabilityManager& AvailabilityManager() const = 0;
    virtual IContentService& ContentService() const = 0;
    virtual IContentGateBumpResponder& ContentPriorityProcessor() const = 0;
};

}  // namespace Veskar::Framework::Content
