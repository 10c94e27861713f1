#include "game/common/view/Fov.h"

#include "engine/base/Casts.h"
#include "engine/base/Errors.h"
#include "engine/render/Screen.h"

namespace Veskar::Game::Scene::Main::Resolution {

using Mirel::Game::DynamicFovData;
using Mirel::Game::FixedFovData;
using Mirel::Game::IFovData;

namespace {

class FixedFovProvider final : public IFovProvider {
public:
    explicit FixedFovProvider(const FixedFovData& data) : _data(data) {}

    float GetFov() const override { return _data.Fov(); }

private:
    FixedFovData _data;
};

class DynamicFovProvider final : public IFovProvider {
public:
    explicit DynamicFovProvider(const DynamicFovData& data) : _data(data) {}

    float GetFov() const override {
        return Proportion(_data.DefaultResolution) / Proportion(Screen::Size().ToFloats()) * _data.DefaultFov;
    }

private:
    float Proportion(Vector2 screen) const { return Lerp(screen.x / screen.y, screen.y / screen.x, _data.Match); }

    DynamicFovData _data;
};

}  // namespace

std::unique_ptr<IFovProvider> FovFactory::GetProvider(const IFovData* fovData) {
    if (IsExactly<FixedFovData>(fovData)) return std::make_unique<FixedFovProvider>(*As<FixedFovData>(fovData));
    if (IsExactly<DynamicFovData>(fovData)) return std::make_unique<DynamicFovProvider>(*As<DynamicFovData>(fovData));
    throw ArgumentOutOfRangeError("fovData");
}

}  // namespace Veskar::Game::Scene::Main::Resolution
