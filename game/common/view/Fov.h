#pragma once

// How much of an arena the camera shows. The "field of view" of its parallel camera is the orthographic size.

#include <memory>

#include "engine/base/Vector.h"
#include "engine/reflect/Members.h"

namespace Veskar::Mirel::Game::Resolution {

struct IFovData {
    virtual ~IFovData() = default;

    /// As authored, whatever the screen.
    virtual float Fov() const = 0;
};

class FixedFovData : public IFovData {
public:
    explicit FixedFovData(float fov = 0) : _fov(fov) {}

    float Fov() const override { return _fov; }

private:
    float _fov;

    ORVANE_MEMBERS(FixedFovData, (), _fov)
};

/// Shows about as much of the world on any screen as `DefaultFov` does on the default one.
struct DynamicFovData : IFovData {
    Vector2 DefaultResolution;
    float Match = 0;  ///< 0 matches the widths, 1 the heights
    float DefaultFov = 0;

    float Fov() const override { return DefaultFov; }

    ORVANE_MEMBERS(DynamicFovData, (), DefaultResolution, Match, DefaultFov)
};

}  // namespace Veskar::Mirel::Game::Resolution

namespace Veskar::Game::Scene::Main::Resolution {

struct IFovProvider {
    virtual ~IFovProvider() = default;

    /// For the screen as it is now.
    virtual float GetFov() const = 0;
};

struct FovFactory {
    /// Throws for none, and for a class that it does not know.
    static std::unique_ptr<IFovProvider> GetProvider(const Mirel::Game::Resolution::IFovData* fovData);
};

}  // namespace Veskar::Game::Scene::Main::Resolution

namespace Veskar::Mirel::Game {
using Resolution::DynamicFovData;
using Resolution::FixedFovData;
using Resolution::IFovData;
using Veskar::Game::Scene::Main::Resolution::FovFactory;
using Veskar::Game::Scene::Main::Resolution::IFovProvider;
}  // namespace Veskar::Mirel::Game
