/*
 * Runs the offer to revive a fallen hero. Opening fetches both offers, sets up buttons and price,
 * and makes sure that the revive weapon is at hand. A pay button only starts a purchase; the popup
 * stays open until a success callback arrives, perhaps much later, and revives the hero. Giving up
 * closes the run as lost before the lose screen takes this popup's place.
 */
#include "game/screens/run/PlayOnPopup.h"

#include <limits>

#include "engine/base/Clock.h"
#include "engine/base/Format.h"
#include "engine/base/Log.h"
#include "engine/ui/Label.h"
#include "framework/flow/views/ViewProviders.h"
#include "game/combat/hero/Player.h"
#include "game/combat/hero/PlayerData.h"
#include "game/combat/hero/VariableDamageReceiver.h"
#include "game/combat/weapons/ActorWeaponsController.h"
#include "game/economy/playon/PlayOnService.h"
#include "game/progress/telemetry/ArenaTelemetry.h"
#include "game/screens/run/EndScreens.h"
#include "game/screens/run/RunEnding.h"

namespace Veskar::Mirel::Game::UI {
namespace {

constexpr const char* k_close = "Close";
constexpr const char* k_watchAd = "PlayOnWithAd";
constexpr const char* k_currencySpend = "PlayOnWithCurrency";
constexpr const char* k_eventContext = "PlayOnPopup";
constexpr const char* k_eventPurchase = "PlayOnSelected";

constexpr float k_swell = 0.3f;  // of a new number's size
constexpr float k_swellSeconds = 0.3f;

// Changes nothing on the popup, so the player can try again or pay the other way. Reasons other
// than a lack of currency are not logged.
void OnPurchaseAttemptFailure(Shop::PaymentFailureReasons reason, const std::string&) {
    if (reason == Shop::PaymentFailureReasons::NotEnoughCurrency)
        Log::Warning(Format("Purchase Failed, Reason: {0}", EnumName(reason)));
}

}  // namespace

std::shared_ptr<Framework::Flow::IFlowView> FMPlayOnPopup::GetFlowView() {
    return GetOrMakeView<FVPlayOnPopup>(*this);
}

void FVPlayOnPopup::Initialize(bool adAvailable, bool playerHasEnoughCurrency, int cost, CurrencyType currencyType) {
    _time = k_StartTime;
    ShowTime();

    // Buttons come in pairs, and exactly one of each pair is active.
    _playOnPopup->AdAvailableButton->SetActive(adAvailable);
    _playOnPopup->AdUnavailableButton->SetActive(!adAvailable);
    _playOnPopup->CurrencyAvailableButton->SetActive(playerHasEnoughCurrency);
    _playOnPopup->CurrencyUnavailableButton->SetActive(!playerHasEnoughCurrency);

    // Both labels get the price, since either currency button may be the one that shows.
    const std::string price = Format("<sprite name={0}> x {1}", EnumName(currencyType), cost);
    _playOnPopup->CurrencyAmountText->SetText(price);
    _playOnPopup->CurrencyAmountUnavailableText->SetText(price);
}

void FVPlayOnPopup::StateUpdate_Interactive() {
    FVBaseUI::StateUpdate_Interactive();
    // Unscaled, because the game's own time is held while this popup is open. The clamp keeps the
    // countdown at 0 once it has run out.
    _time = std::max(_time - Clock::UnscaledFrameTime(), 0.f);
    ShowTime();
}

void FVPlayOnPopup::ShowTime() {
    const int shown = FloorToInt(_time + 0.5f);
    const float shownFor = static_cast<float>(shown) + 0.5f - _time;
    Label& countdown = *_playOnPopup->CountdownText;
    countdown.SetText(std::to_string(shown));
    countdown.GetTransform().SetLocalScale(Vector3::One() * Lerp(1 + k_swell, 1, shownFor / k_swellSeconds));
}

FSPlayOnPopup::FSPlayOnPopup(const GameSceneServices& services, Player& player, float arenaTime,
                             GameScreenSequencer& gameScreenSequencer)
    : FSPausingPopup(services.TimeScaleService),
      _services(services),
      _player(player),
      _arenaTime(arenaTime),
      _gameScreenSequencer(gameScreenSequencer) {
    _viewProvider = std::make_shared<Framework::Flow::FindMonoInSceneViewProvider<FMPlayOnPopup>>();
}

void FSPlayOnPopup::Open() {
    PlayOn::PlayOnService& playOn = _services.PlayOnService;
    // Both offers are kept in members, because Answer dereferences them when a button is pressed
    // later.
    _currencySpendOffer = playOn.GetCurrencySpendOffer();
    _adWatchOffer = playOn.GetAdWatchOffer();

    // The call wants somewhere to put its reason, but only its yes or no is used here.
    Shop::PaymentFailureReasons refusal{};
    ViewAs<FVPlayOnPopup>()->Initialize(playOn.GetAvailableAdsToday() > 0, playOn.PlayerHasEnoughCurrency(refusal),
                                        playOn.Cost(), playOn.Type());
    _reviveWeaponsController = GetReviveWeapon();
}

// Looks for a secondary weapon made from the very same data object and adds one only if there is
// none, so a second fall finds the weapon of the first. The hero's weapons controller is where it
// lives; the popup just refers to it.
FSPlayOnPopup::WeaponController* FSPlayOnPopup::GetReviveWeapon() {
    Weapon::WeaponData* data = _player->GetPlayerData().ReviveWeapon;
    if (!data) {
        Log::Warning("No Valid Revive Weapon Data was provided to Play On Popup");
        return nullptr;
    }

    ActorWeaponsController& weapons = _player->GetActorWeaponsController();
    for (WeaponController* weapon : weapons.GetSecondary()) {
        if (weapon->Data() == data) return weapon;
    }
    return &weapons.AddSecondaryWeapon(*data);
}

template <class Payment>
void FSPlayOnPopup::Attempt(Offer::Offer<Payment>& offer) {
    // An advert may answer when the player has already paid or given up.
    const auto onSuccess = [self = Ref(*this)] {
        // The reference is tested first, as the popup may be gone by now. Being on top of the
        // stack then shows that it is still waiting for an answer, which keeps a second success
        // from counting another revive.
        if (self && self->_stack->Top() == self.Get()) self->OnPurchaseSuccess();
    };
    // The same for both ways of paying: nothing in it tells an advert from currency.
    const Shop::SpendInfo spend(CurrencyChangeReason::Spend, k_eventContext, Shop::SpendInfo::PropertyTable::Object(),
                                k_eventPurchase);
    offer.AttemptPurchase(onSuccess, OnPurchaseAttemptFailure, spend);
}

// The close input means giving up here and leads to the lose screen, while Close() itself is
// called after a payment.
void FSPlayOnPopup::Answer(const std::string& input) {
    if (input == k_close) {
        OnRefused();
    } else if (input == k_watchAd) {
        Attempt(*_adWatchOffer);
    } else if (input == k_currencySpend) {
        Attempt(*_currencySpendOffer);
    }
}

// The hit is the lowest float, about -3.4e38, so it heals instead of hurting.
void FSPlayOnPopup::OnPurchaseSuccess() {
    // The hero's next physics step cuts this down to his full health. Healing asks for no category.
    _player->GetDamageReceiver().Receive(std::numeric_limits<float>::lowest(), nullptr, Vector3::Zero());
    ++_services.ArenaTelemetry.RevivesUsed;
    Close();
    // Null when the player data names no revive weapon; the hero is then revived without it.
    if (_reviveWeaponsController) _reviveWeaponsController->Reset();
}

void FSPlayOnPopup::OnRefused() {
    // Gives out the rewards and asks for the save, so it has to come before the lose screen is
    // made.
    CloseRun(_services, *_player, _gameScreenSequencer, EndReason::PlayerLost);
    _stack->Swap(std::make_shared<FSLoseScreen>(_services, _arenaTime));
}

}  // namespace Veskar::Mirel::Game::UI
