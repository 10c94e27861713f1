/*
 * Feeds damage to the observer and reads its health bar, which shows the remaining health as a
 * share of the current maximum.
 */
#include "engine/ui/Canvas.h"
#include "engine/ui/Picture.h"
#include "game/combat/hero/TrooperHealthObserver.h"
#include "game/combat/hero/Types.h"
#include "tests/support/TestWorld.h"

namespace Veskar::Mirel::Game {
namespace {

TEST(TrooperHealthObserver, CountsHitsDownAgainstTheMaximumOfTheMoment) {
    TestWorld world{{.Registrations = {RegisterHeroTypes}}};
    auto& canvas = world.Add<Canvas>("Canvas");
    Stat maxHealth(100);
    TrooperHealthObserver observer(canvas, maxHealth);
    const Picture& bar = *canvas.GetObject().GetComponentInChildren<HpView>()->FillImage;

    observer.OnNext({.Damage = 30});
    EXPECT_FLOAT_EQ(bar.Fill(), 0.7f);
    maxHealth = Stat(200);
    // The remaining health is kept as a number, not as a share: 70 - 30 = 40, and 40 of 200 is
    // 0.2.
    observer.OnNext({.Damage = 30});
    EXPECT_FLOAT_EQ(bar.Fill(), 0.2f);
    observer.Reset();
    EXPECT_EQ(bar.Fill(), 1);
}

}  // namespace
}  // namespace Veskar::Mirel::Game
