#pragma once

// The ticks of plain objects, which their owner drives.

namespace Veskar::Game::Scene::Main {

struct IUpdateable {
    virtual ~IUpdateable() = default;
    virtual void OnUpdate(float deltaTime) = 0;
};

struct IFixedUpdateable {
    virtual ~IFixedUpdateable() = default;
    virtual void OnFixedUpdate(float deltaTime) = 0;
};

}  // namespace Veskar::Game::Scene::Main

namespace Veskar::Mirel::Game {
using Veskar::Game::Scene::Main::IFixedUpdateable;
using Veskar::Game::Scene::Main::IUpdateable;
}  // namespace Veskar::Mirel::Game
