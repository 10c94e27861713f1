#include "game/screens/widgets/BannerResponse.h"

#include <algorithm>

#include "engine/scene/Copy.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Label.h"
#include "engine/ui/Rectangle.h"
#include "player/localisation/Translate.h"

namespace Veskar::Mirel::Game {
namespace {

constexpr float k_gapToScreenEdge = 24;

}  // namespace

void BannerResponse::SetText(std::string_view text) {
    _label->SetText(Translate(text));
}

void BannerResponse::KeepOnScreen() {
    Rectangle& rectangle = Rectangle::Of(GetObject());
    const float middle = rectangle.ScreenArea().Centre().x / Canvas::PixelsPerUnit();
    const float reach = rectangle.Size().x / 2 + k_gapToScreenEdge;
    const float wanted = Clamp(middle, reach, Canvas::ScreenSizeInUnits().x - reach);
    rectangle.SetOffset(rectangle.Offset() + Vector2{wanted - middle, 0});
}

void BannerResponseHandler::ShowBanner(std::string_view text, Transform& source) {
    BannerResponse& banner = Instantiate(*_bannerResponse, &source.GetObject());
    banner.SetText(text);
    banner.KeepOnScreen();
}

void ShowFailureBanner(IBannerResponseHandler& handler, std::span<const FailureResponses> responses,
                       Shop::PaymentFailureReasons reason, Transform& source) {
    const auto found = std::ranges::find(responses, reason, &FailureResponses::FailureReason);
    if (found != responses.end()) handler.ShowBanner(found->Response, source);
}

}  // namespace Veskar::Mirel::Game
