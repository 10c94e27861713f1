#pragma once

namespace Veskar::Core::TimeService {
struct ITimeProvider;
}
namespace Veskar::Mirel::Game {
struct IBannerResponseHandler;
struct IGearIconProvider;
}  // namespace Veskar::Mirel::Game

namespace Veskar::Mirel::Game::Shop {

struct IOfferUpdater;
struct IPurchasesCountProvider;
struct IShopOfferProvider;

/// What the shop's screen hands down to its sections and their offers. All of it outlives them.
struct ShopViewServices {
    const IShopOfferProvider& OfferProvider;
    IOfferUpdater& OfferUpdater;
    const IGearIconProvider& GearIconProvider;
    const IPurchasesCountProvider& PurchasesCountProvider;
    Core::TimeService::ITimeProvider& TimeProvider;
    IBannerResponseHandler& BannerResponseHandler;
};

}  // namespace Veskar::Mirel::Game::Shop
