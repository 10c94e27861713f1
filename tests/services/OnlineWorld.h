#pragma once

#include <memory>

#include "engine/base/Task.h"
#include "framework/debug/Appenders.h"
#include "framework/debug/DebugManager.h"
#include "tests/support/TestWorld.h"

namespace Veskar {

/// A world in which every logger speaks at every level, so that a secret would show.
class OnlineWorld : public TestWorld {
public:
    OnlineWorld() { Core::Debug::DebugManager::Initialise(std::make_shared<Core::Debug::OrvaneLogAppender>()); }
};

}  // namespace Veskar
