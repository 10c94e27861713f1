#pragma once

// The gate of a screen that waits. The screen calls `UpdateGate` each frame until it is `Resolved`. A gater that may
// bump asks, once in its life, for its packs to come first; any other waits for somebody else to want them. While it
// waits, packs that have failed begin again every half a minute. That pause grows while one is among them that costs
// all its bytes each time.

#include "content/delivery/ContentGate.h"
#include "engine/base/Clock.h"

namespace Veskar::Framework::Content {

class ContentGater {
public:
    explicit ContentGater(const IContentDLCService& contentDlcService) : _contentDLCService(contentDlcService) {}

    /// Replaces the gate, and updates the new one.
    void Init(std::string name, VirtualContentDependency vcd, bool allowBump = false);
    void UpdateGate();
    void Cancel();

    /// Null before `Init`.
    const IContentGate* GetContentGate() const { return _gate.get(); }
    bool Resolved() const { return _gate && _gate->State() == ContentGateState::Open; }

    bool BumpAllowed() const { return _bumpAllowed; }
    void SetBumpAllowed(bool allowed) { _bumpAllowed = allowed; }
    bool Bumped() const { return _bumped; }

private:
    const IContentDLCService& _contentDLCService;
    std::shared_ptr<ContentGate> _gate;
    bool _bumpAllowed = false;
    bool _bumped = false;
    Stopwatch _sinceRetry;  // runs from the first on
    double _secondsUntilRetry = 30;
};

}  // namespace Veskar::Framework::Content
