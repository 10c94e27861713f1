#include "content/dlc/DLCFileInstaller.h"

#include "content/dlc/DLCLog.h"

namespace Veskar::Core::DLCService {

void DLCFileInstaller::InstallFile(DLCFile& file) {
    if (!HasFreeInstallSlot()) return;
    if (file.State() != DLCFile::FSMState::ReadyToInstall) {
        return DLCLog().ErrorFormat("[DLCService] The file is not ready for download! Current State '{0}'",
                                    file.State());
    }

    _activeInstalls.insert(file.Id());
    file.OnInstallStarted([this](const std::string& id) { OnInstallationComplete(id); });
}

}  // namespace Veskar::Core::DLCService
