#pragma once

// The cards of an offer, which are made anew for each. They slide in from below, one after the other, and the chosen
// one stands out while its popup closes. All on unscaled time.

#include <vector>

#include "engine/reflect/Members.h"
#include "engine/scene/Copy.h"

namespace Veskar::Mirel::Game {

class OfferCards final : public Component {
public:
    /// A copy beside its hidden preset.
    template <std::derived_from<Component> Card>
    Card& Add(const Card& preset) {
        Card& card = Instantiate(preset, preset.GetObject().Parent());
        _cards.emplace_back(card.GetObject());
        return card;
    }
    /// Also whenever they are hidden.
    void DestroySpawnedButtons();

    /// Also whenever they are shown.
    void Deal();
    /// By its place in the offer.
    void ShowChosen(std::size_t chosen);

    void OnEnabled() override { Deal(); }
    void OnDisabled() override { DestroySpawnedButtons(); }

private:
    Routine SlideIn();
    Routine StandOut(std::size_t chosen);

    std::vector<Ref<SceneObject>> _cards;
    RoutineHandle _sliding;

    ORVANE_MEMBERS(OfferCards, ())
};

}  // namespace Veskar::Mirel::Game
