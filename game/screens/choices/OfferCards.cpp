/*
 * Animates a row of cards with two routines that rewrite offset, scale and alpha from the elapsed
 * time on each frame. Deal starts the slide afresh, ShowChosen starts the farewell, and
 * DestroySpawnedButtons ends both. The routines reach the cards through the shared list, so its
 * order is also the order of arrival.
 */
#include "game/screens/choices/OfferCards.h"

#include "engine/base/Clock.h"
#include "engine/base/Maths.h"
#include "engine/ui/Rectangle.h"
#include "engine/ui/Widget.h"

namespace Veskar::Mirel::Game {
namespace {

constexpr float k_slideSeconds = 0.22f;
constexpr float k_slideDistance = 220;
constexpr float k_secondsBetweenCards = 0.06f;
constexpr float k_standOutSeconds = 0.1f;
constexpr float k_chosenScale = 1.05f;
constexpr float k_passedOverScale = 0.92f;

/// From 0 to 1, arriving slowly.
float Progress(float elapsed, float duration) {
    // Halfway through the time this gives 1 - 0.5 * 0.5 = 0.75. The clamp makes the end exactly 1,
    // which the routines test for.
    return 1 - Square(1 - Clamp01(elapsed / duration));
}

void SetAlpha(SceneObject& card, float alpha) {
    card.GetOrAddComponent<WidgetGroup>().Alpha = alpha;
}

}  // namespace

void OfferCards::DestroySpawnedButtons() {
    // Before the cards go, since the routines use them on each frame.
    StopRoutines();
    for (const Ref<SceneObject>& card : _cards) card->Destroy();
    _cards.clear();
}

void OfferCards::Deal() {
    _sliding.Stop();
    _sliding = StartRoutine(SlideIn());
}

void OfferCards::ShowChosen(std::size_t chosen) {
    StartRoutine(StandOut(chosen));
}

Routine OfferCards::SlideIn() {
    for (float elapsed = 0;; elapsed += Clock::UnscaledFrameTime()) {
        float progress = 1;
        for (std::size_t i = 0; i < _cards.size(); ++i) {
            // A card whose turn has not come has a negative time, clamped to 0. The last card
            // decides the end: three cards take 2 * 0.06 + 0.22 = 0.34 seconds. Without cards,
            // progress stays 1 and the routine ends at once.
            progress = Progress(elapsed - i * k_secondsBetweenCards, k_slideSeconds);
            Rectangle::Of(*_cards[i]).SetOffset({0, (progress - 1) * k_slideDistance});
            SetAlpha(*_cards[i], progress);
        }
        if (progress == 1) co_return;
        co_yield Wait::NextFrame();
    }
}

Routine OfferCards::StandOut(std::size_t chosen) {
    for (float elapsed = 0;; elapsed += Clock::UnscaledFrameTime()) {
        const float progress = Progress(elapsed, k_standOutSeconds);
        for (std::size_t i = 0; i < _cards.size(); ++i) {
            const float scale = Lerp(1.f, i == chosen ? k_chosenScale : k_passedOverScale, progress);
            _cards[i]->GetTransform().SetLocalScale(Vector3::One() * scale);
            // The passed-over cards fade out as they shrink, while the chosen one stays opaque.
            SetAlpha(*_cards[i], i == chosen ? 1 : 1 - progress);
        }
        if (progress == 1) co_return;
        co_yield Wait::NextFrame();
    }
}

}  // namespace Veskar::Mirel::Game
