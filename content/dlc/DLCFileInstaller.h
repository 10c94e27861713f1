#pragma once

// Owns the install slots. The file does the work itself, and gives its slot back however that ends.

#include <algorithm>
#include <set>

#include "content/dlc/DLCFile.h"

namespace Veskar::Core::DLCService {

class DLCFileInstaller {
public:
    void SetInstallSlots(std::uint32_t slots) { _installSlotsCount = std::clamp(slots, 1u, 5u); }
    bool HasFreeInstallSlot() const { return _activeInstalls.size() < _installSlotsCount; }

    /// Does nothing without a free slot.
    void InstallFile(DLCFile& file);

private:
    void OnInstallationComplete(const std::string& dlcFileId) {
        _activeInstalls.erase(_activeInstalls.find(dlcFileId));
    }

    std::multiset<std::string> _activeInstalls;  // two manifests may name one address
    std::uint32_t _installSlotsCount = 1;
};

}  // namespace Veskar::Core::DLCService
