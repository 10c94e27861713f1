#include "framework/locator/ServiceManager.h"
#include "framework/service/GameQORVServiceRunner.h"
#include "tests/support/TestWorld.h"

namespace Veskar::Core::Services {
namespace {

struct Meter : IService {
    void HandleUpdate(float deltaTime) override { Times.push_back(deltaTime); }
    std::vector<float> Times;
};

struct Quitter : IService {
    void HandleUpdate(float) override { ServiceManager::Remove<Quitter>(); }
};

TEST(Locator, KeepsTheFirstInstanceOfAClassAndIgnoresInterfaces) {
    TestWorld world;
    const auto meter = std::make_shared<Meter>();
    ServiceManager::Add<IService>(meter);
    EXPECT_EQ(ServiceManager::Get<IService>(), nullptr);

    ServiceManager::Add(meter);
    ServiceManager::Add(meter);
    ServiceManager::Add(std::make_shared<Meter>());
    world.ExpectWarning("Meter to Services Manager but it already exists. Values Equal: True.");
    world.ExpectWarning("Values Equal: False.");
    EXPECT_EQ(ServiceManager::Get<Meter>(), meter.get());

    ServiceManager::Reset();
    EXPECT_EQ(ServiceManager::Get<Meter>(), nullptr);
}

TEST(Locator, IsTickedWithScaledTimeEvenWhileAServiceLeaves) {
    TestWorld world({.Time = {.FrameLength = 0.25}});
    ServiceManager::Add(std::make_shared<Quitter>());
    ServiceManager::Add(std::make_shared<Meter>());
    Clock::SetTimeScale(0.5f);
    world.RunFrames();

    Framework::Service::GameQORVServiceRunner().Update();
    EXPECT_THAT(ServiceManager::Get<Meter>()->Times, testing::ElementsAre(0.125f));
    EXPECT_EQ(ServiceManager::Get<Quitter>(), nullptr);
}

}  // namespace
}  // namespace Veskar::Core::Services
