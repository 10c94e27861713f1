#include "game/screens/widgets/BannerResponse.h"

#include <algorithm>

#include "engine/scene/Copy.h"
#include "engine/ui/Label.h"
#include "player/localisation/Translate.h"

namespace Veskar::Mirel::Game {

void BannerResponse::SetText(std::string_view text) {
    _label->SetText(Translate(text));
}

void BannerResponseHandler::ShowBanner(std::string_view text, Transform& source) {
    Instantiate(*_bannerResponse, &source.GetObject()).SetText(text);
}

void ShowFailureBanner(IBannerResponseHandler& handler, std::span<const FailureResponses> responses,
                       Shop::PaymentFailureReasons reason, Transform& source) {
    const auto found = std::ranges::find(responses, reason, &FailureResponses::FailureReason);
    if (found != responses.end()) handler.ShowBanner(found->Response, source);
}

}  // namespace Veskar::Mirel::Game
