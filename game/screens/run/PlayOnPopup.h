#pragma once

// Offers a fallen hero another go, for an advert or a price, while the game stands still. Paid for, it heals him, sets
// off his revive weapon and closes; refused, it makes way for the lose screen. Its countdown only hurries the player:
// nothing happens at 0.

#include "game/economy/payment/IOfferProvider.h"
#include "game/screens/choices/FSPausingPopup.h"
#include "game/screens/run/GameSceneServices.h"
#include "game/screens/sequencing/GameScreenSequencer.h"
#include "player/ui/FMBaseUI.h"

namespace Orvane {
class Label;
}
namespace Veskar::Mirel::Game {
class Player;
}  // namespace Veskar::Mirel::Game
namespace Veskar::Mirel::Game::Controllers::Weapons {
class WeaponController;
}

namespace Veskar::Mirel::Game::UI {

class FMPlayOnPopup final : public Framework::Flow::FMBaseUI {
public:
    Ref<SceneObject> AdAvailableButton;
    Ref<SceneObject> AdUnavailableButton;
    Ref<SceneObject> CurrencyAvailableButton;
    Ref<SceneObject> CurrencyUnavailableButton;
    Ref<Label> CountdownText;
    Ref<Label> CurrencyAmountText;
    Ref<Label> CurrencyAmountUnavailableText;

    std::shared_ptr<Framework::Flow::IFlowView> GetFlowView() override;

    ORVANE_MEMBERS(FMPlayOnPopup, (FMBaseUI), AdAvailableButton, AdUnavailableButton, CurrencyAvailableButton,
                   CurrencyUnavailableButton, CountdownText, CurrencyAmountText, CurrencyAmountUnavailableText)
};

class FVPlayOnPopup final : public Framework::Flow::FVBaseUI {
public:
    explicit FVPlayOnPopup(FMPlayOnPopup& popup) : FVBaseUI(popup), _playOnPopup(popup) {}

    void Initialize(bool adAvailable, bool playerHasEnoughCurrency, int cost, CurrencyType currencyType);

private:
    static constexpr float k_StartTime = 10;

    void StateUpdate_Interactive() override;
    void ShowTime();

    Ref<FMPlayOnPopup> _playOnPopup;
    float _time = k_StartTime;  // unscaled seconds
};

class FSPlayOnPopup final : public FSPausingPopup {
public:
    /// The caller has asked `CanPlayOn`, and has not let the hero die. `arenaTime` is for the lose screen.
    FSPlayOnPopup(const GameSceneServices& services, Player& player, float arenaTime,
                  GameScreenSequencer& gameScreenSequencer);

private:
    using WeaponController = Controllers::Weapons::WeaponController;

    void Open() override;
    void Answer(const std::string& input) override;

    /// Gives it to the hero at his first fall. Null when he has no such weapon.
    WeaponController* GetReviveWeapon();
    template <class Payment>
    void Attempt(Offer::Offer<Payment>& offer);
    void OnPurchaseSuccess();
    void OnRefused();

    GameSceneServices _services;
    Ref<Player> _player;
    float _arenaTime;
    GameScreenSequencer& _gameScreenSequencer;
    std::shared_ptr<Offer::Offer<Shop::AdWatchPaymentMethod>> _adWatchOffer;
    std::shared_ptr<Offer::Offer<Shop::CurrencySpendPaymentMethod>> _currencySpendOffer;
    Ref<WeaponController> _reviveWeaponsController;
};

}  // namespace Veskar::Mirel::Game::UI
