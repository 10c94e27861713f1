#pragma once

// The game's packs, their catalogue and loading by virtual path. It always asks for content of high quality.

#include "content/catalogue/BaseContentService.h"
#include "content/catalogue/ClientPermutationSetManager.h"
#include "framework/service/IService.h"

namespace Veskar::Game {

struct GameClientQualityResolver final : Framework::Content::IClientQualityResolver {
    void InitForPlatform(Framework::Content::ContentPlatform) override {}
    Framework::Content::ContentQuality GetClientQuality() const override {
        return Framework::Content::ContentQuality::High;
    }
};

class GameContentService final : public Framework::Content::BaseContentService, public Framework::Service::IService {
public:
    GameContentService() { Create(); }

private:
    std::unique_ptr<Framework::Content::IClientQualityResolver> CreateClientQualityResolver() override {
        return std::make_unique<GameClientQualityResolver>();
    }
};

}  // namespace Veskar::Game
