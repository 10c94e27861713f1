#pragma once

// A refusal: a few words on a pennant that shows itself for a moment, where the player has pressed.

#include <span>
#include <string>
#include <string_view>

#include "engine/scene/SceneObject.h"
#include "game/economy/payment/IPaymentMethod.h"

namespace Orvane {
class Label;
}

namespace Veskar::Mirel::Game {

struct IBannerResponseHandler {
    virtual ~IBannerResponseHandler() = default;

    /// `text` is in English. The banner becomes a child of `source`, beside any that are there.
    virtual void ShowBanner(std::string_view text, Transform& source) = 0;
};

class BannerResponse final : public Component {
public:
    void SetText(std::string_view text);
    /// Moves it sideways as far as it reaches beyond the screen.
    void KeepOnScreen();
    /// For its clip to call at the end.
    void DestroyOnComplete() { GetObject().Destroy(); }

    /// Its clip stops with its screen, and would never end.
    void OnDisabled() override { DestroyOnComplete(); }

private:
    Ref<Label> _label;

    ORVANE_MEMBERS(BannerResponse, (), _label)
};

class BannerResponseHandler final : public Component, public IBannerResponseHandler {
public:
    void ShowBanner(std::string_view text, Transform& source) override;

private:
    BannerResponse* _bannerResponse = nullptr;  // a template

    ORVANE_MEMBERS(BannerResponseHandler, (), _bannerResponse)
};

/// What an offer says when its payment fails for that reason.
struct FailureResponses {
    Shop::PaymentFailureReasons FailureReason = Shop::PaymentFailureReasons::None;
    std::string Response;

    ORVANE_MEMBERS(FailureResponses, (), FailureReason, Response)
};

/// The first that answers the reason; without one, nothing is shown.
void ShowFailureBanner(IBannerResponseHandler& handler, std::span<const FailureResponses> responses,
                       Shop::PaymentFailureReasons reason, Transform& source);

}  // namespace Veskar::Mirel::Game
