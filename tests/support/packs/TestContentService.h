/*
 * Sets up the content system with a fixed medium quality, so that tests do not depend on the
 * device they run on.
 */
#pragma once

#include "content/catalogue/BaseContentService.h"
#include "content/catalogue/ClientPermutationSetManager.h"
#include "content/catalogue/ContentCatalogManager.h"
#include "content/packs/ContentAbstractionSystem.h"
#include "content/packs/ContentPackManager.h"

namespace Veskar::Framework::Content {

/// The whole content system of a client that is V1_ANDROID_ME_EN. Make the world first.
class TestContentService final : public BaseContentService {
public:
    // The class is final and its base is complete here, so a virtual call made from Create reaches
    // the override below.
    TestContentService() { Create(); }

private:
    struct MediumQuality final : IClientQualityResolver {
        void InitForPlatform(ContentPlatform) override {}
        ContentQuality GetClientQuality() const override { return ContentQuality::Medium; }
    };

    std::unique_ptr<IClientQualityResolver> CreateClientQualityResolver() override {
        return std::make_unique<MediumQuality>();
    }
};

}  // namespace Veskar::Framework::Content
