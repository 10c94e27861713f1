/*
 * Lets a test play the part of the player. A request leaves its callbacks in `_open`, and the test
 * answers later through methods such as WatchToTheEnd or Confirm. These empty `_open` before they
 * call back, so that the callback can open a new request. The payment factory is given these
 * scripted objects, which puts its payments under the test's control.
 */
#pragma once

// An `AccountWorld` in which things can be paid for. Adverts and confirmations stay open until the test answers them.

#include <utility>

#include "game/economy/adverts/AdWatcher.h"
#include "game/economy/payment/ICurrencySpendConfirmationRequester.h"
#include "game/economy/payment/PaymentMethodFactory.h"
#include "tests/support/AccountWorld.h"
#include "tests/support/FixedConnectivity.h"

namespace Veskar::Mirel::Game {

/// As in the game, a request is passed over while another is open.
class ScriptedAdverts final : public Veskar::Game::Services::Ads::IAdWatcher,
                              public Veskar::Game::Services::Ads::IAdRequester {
public:
    using AdCallback = Core::AdService::AdCallback;
    using PlacementCallback = Core::AdService::PlacementCallback;

    void WatchRewardAd(const std::string& placementId, AdCallback onWatched, PlacementCallback onFailed) override {
        // The callback itself marks a request as open. One that is passed over gets no answer at
        // all.
        if (!_open.OnWatched) _open = {placementId, std::move(onWatched), std::move(onFailed)};
    }
    void WatchInterstitialAd(const std::string&, AdCallback, PlacementCallback) override { ADD_FAILURE(); }
    void RequestInterstitialAd(AdCallback, AdCallback) override { ADD_FAILURE(); }

    /// Empty while no request is open.
    const std::string& Placement() const { return _open.Placement; }
    // Needs an open request, as the callback is called unchecked.
    void WatchToTheEnd() { std::exchange(_open, {}).OnWatched(); }
    void CloseEarly() {
        // The request is moved out whole, because its placement is still needed after `_open` has
        // been emptied.
        const Request request = std::exchange(_open, {});
        request.OnFailed(request.Placement);
    }
    // Drops the request without calling either callback.
    void BeUnavailable() { _open = {}; }

private:
    struct Request {
        std::string Placement;
        AdCallback OnWatched;
        PlacementCallback OnFailed;
    };

    Request _open;
};

class ScriptedConfirmations final : public Shop::ICurrencySpendConfirmationRequester {
public:
    void RequestCurrencySpendConfirmation(const Shop::CurrencySpendConfirmationModel& model,
                                          std::function<void()> onConfirmed,
                                          std::function<void()> onDeclined) override {
        Shown = model;
        // Unlike with adverts, a new request replaces one that is still open, whose callbacks are
        // then never called.
        _open = {std::move(onConfirmed), std::move(onDeclined)};
    }
    void SetFlowStack(Ref<Framework::Flow::IFlowStack>) override {}

    bool IsOpen() const { return _open.OnConfirmed != nullptr; }
    void Confirm() { std::exchange(_open, {}).OnConfirmed(); }
    void Decline() { std::exchange(_open, {}).OnDeclined(); }

    // The last model asked about, which stays after the answer.
    Shop::CurrencySpendConfirmationModel Shown;

private:
    struct Request {
        std::function<void()> OnConfirmed;
        std::function<void()> OnDeclined;
    };

    Request _open;
};

class PaymentWorld : public AccountWorld {
public:
    using AccountWorld::AccountWorld;

    static Shop::SpendInfo Spend() { return {CurrencyChangeReason::Spend, "Test"}; }

    Core::ConnectivityService::FixedConnectivity Connectivity;
    ScriptedAdverts Adverts;
    ScriptedConfirmations Confirmations;
    // Declared last because it is built from the members above.
    Shop::PaymentMethodFactory Payments{Connectivity, *Accounts, Adverts, Confirmations};
};

}  // namespace Veskar::Mirel::Game
