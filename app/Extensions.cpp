#include "app/Extensions.h"

#include <filesystem>

#include "engine/base/Global.h"
#include "engine/device/Device.h"
#include "game/shell/AppExtensions.h"
#include "standins/sinks/AttributionSink.h"
#include "standins/sinks/ProductAnalyticsSink.h"
#include "standins/store/DeviceStore.h"

namespace Veskar::App {

void FillAppExtensions() {
    Game::AppExtensions& extensions = Global<Game::AppExtensions>();
    extensions.Store = std::make_shared<StandIns::DeviceStore>();
    const std::filesystem::path events = std::filesystem::path(Device::SaveFolder()).replace_filename("analytics");
    extensions.Attribution = std::make_shared<StandIns::AttributionSink>(events / "attribution.jsonl");
    extensions.ProductAnalytics = std::make_shared<StandIns::ProductAnalyticsSink>(events / "events.jsonl");
}

}  // namespace Veskar::App
