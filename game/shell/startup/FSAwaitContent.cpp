#include "game/shell/startup/FSAwaitContent.h"

#include "game/shell/content/GameDLCService.h"
#include "game/shell/startup/FSLoadSave.h"

namespace Veskar::Mirel::Game {

FSAwaitContent::FSAwaitContent(const StartupSceneServices& services)
    : FSContentGateWait(
          services.GameDlcService,
          Framework::Content::VirtualContentDependency::Create("",
                                                               {{Veskar::Game::GameRootVirtualDependencyGenerator()}}),
          [services] { return std::make_shared<FSLoadSave>(services); }, "ContentGater") {}

}  // namespace Veskar::Mirel::Game
