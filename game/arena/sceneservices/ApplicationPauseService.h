#pragma once

#include "engine/base/Event.h"
#include "framework/service/IService.h"

namespace Veskar::Mirel::Services {

/// Tells the arena that the player has turned away from it. Coming back is for the player to say.
class ApplicationPauseService final : public Framework::Service::IService,
                                      public Framework::Service::IAppPauseSubscriber,
                                      public Framework::Service::IAppFocusSubscriber {
public:
    void AppPaused() override { OnAppPaused.Raise(); }
    void AppResumed() override {}
    void AppLostFocus() override { OnAppPaused.Raise(); }
    void AppGainedFocus() override {}

    Event<> OnAppPaused;
};

}  // namespace Veskar::Mirel::Services

namespace Veskar::Mirel::Game {
using Mirel::Services::ApplicationPauseService;
}
