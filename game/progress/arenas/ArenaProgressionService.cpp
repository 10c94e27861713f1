#include "game/progress/arenas/ArenaProgressionService.h"

namespace Veskar::Mirel::Game {

ArenaProgressionService::ArenaProgressionService(std::shared_ptr<IRemoteSettingsService> remoteSettingsService,
                                                 ArenaProgressionData& arenaProgressionData)
    : _remoteSettingsService(std::move(remoteSettingsService)), _arenaProgressionData(arenaProgressionData) {
    if (!_remoteSettingsService) return;

    _remoteSettingsService->OnRemoteSettingsUpdated.Subscribe(this,
                                                              &ArenaProgressionService::UpdateArenaProgressionData);
    UpdateArenaProgressionData();
}

void ArenaProgressionService::UpdateArenaProgressionData() {
    if (!_remoteSettingsService) return;
    auto remote = ArenaProgressionData::RemoteDataModel(*_remoteSettingsService);
    if (!remote) return;

    _arenaProgressionData.ApplyOverride(std::move(*remote));
    _arenaProgressionData.DataModel.OverwriteArenaFiles();
}

}  // namespace Veskar::Mirel::Game
