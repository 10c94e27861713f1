#include "qa/pages/Types.h"

#include "engine/reflect/TypeRegistry.h"
#include "qa/pages/AudioFinderPage.h"
#include "qa/pages/AutobotDebugPage.h"
#include "qa/pages/BuildManagerPage.h"
#include "qa/pages/ConnectivityServicePage.h"
#include "qa/pages/TimeServicePage.h"

namespace Veskar::DebugPages {

void RegisterTypes(TypeRegistry& types) {
    types.Add<BuildManager::BuildManagerDebug>();
    types.Add<BuildManager::BuildManagerDebugPage>();
    types.Add<Core::ConnectivityService::Debug::ConnectivityServiceDebug>();
    types.Add<Core::ConnectivityService::Debug::ConnectivityServiceDebugMenuPage>();
    types.Add<Core::TimeService::Debug::TimeOffsetUnitPanel>();
    types.Add<Core::TimeService::Debug::TimeServiceDebug>();
    types.Add<Core::TimeService::Debug::TimeServicePage>();
    types.Add<Framework::Audio::AudioFinderDebugPage>();
    types.Add<Framework::Audio::AudioPlayerView>();
    types.Add<Mirel::Game::Autobot::AutobotDebugPage>();
}

}  // namespace Veskar::DebugPages
