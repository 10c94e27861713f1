#include "game/screens/widgets/Types.h"

#include "engine/animation/ClipPlayer.h"
#include "engine/assets/Template.h"
#include "engine/reflect/TypeRegistry.h"
#include "engine/render/Sprite.h"
#include "engine/ui/Label.h"
#include "engine/ui/Layouts.h"
#include "engine/ui/Picture.h"
#include "framework/flow/views/FIButton.h"
#include "game/screens/widgets/ArenaRewardsDisplay.h"
#include "game/screens/widgets/BannerResponse.h"
#include "game/screens/widgets/CollectionParticleHandler.h"
#include "game/screens/widgets/CurrencyDisplays.h"
#include "game/screens/widgets/CurrencyParticleEmitter.h"
#include "game/screens/widgets/FeatureUnlockForFIButton.h"
#include "game/screens/widgets/GearInventoryDisplay.h"
#include "game/screens/widgets/ParticleTargets.h"
#include "game/screens/widgets/PayoutItemViewProvider.h"
#include "game/screens/widgets/PopInChildren.h"
#include "game/screens/widgets/RewardsGrid.h"
#include "game/screens/widgets/offers/CurrencyOfferView.h"
#include "game/screens/widgets/offers/GearChestOfferView.h"
#include "game/screens/widgets/offers/PackOfferView.h"
#include "game/screens/widgets/offers/ShopButton.h"
#include "player/audio/AudioTrigger.h"
#include "player/haptics/HapticTrigger.h"

namespace Veskar::Mirel::Game {

void RegisterWidgetsTypes(TypeRegistry& types) {
    types.Add<ArenaRewardsDisplay>().Needs(
        {"GearInventoryDisplay", "CurrencyItemDisplays", "GearGrid", "CurrencyGrid"});
    types.Add<BannerResponse>().Needs({"Label"}).Operation("DestroyOnComplete", &BannerResponse::DestroyOnComplete);
    types.Add<BannerResponseHandler>().Needs({"BannerResponse"});
    types.Add<CollectionParticleHandler>().Needs({"GearParticleEmitter"});
    types.Add<CurrencyAmountDisplay>().Needs({"Amount"});
    types.Add<CurrencyInventoryDisplay>().Needs({"Amount"});
    types.Add<CurrencyParticleEmitter>().Needs({"ArrivalSound"});
    types.Add<CurrencyParticleTarget>();
    types.Add<CurrencyRewardArenaDisplay>().Needs({"Amount"});
    types.Add<FeatureUnlockForFIButton>();
    types.Add<GearInventoryDisplay>().Needs({"GearItemDisplayTemplate", "InventoryRoot"});
    types.Add<GearItemDisplay>().Needs({"BackgroundImage", "GearIconImage", "LockImage", "SelectedImage",
                                        "NewBadgeObject", "CanUpgradeObject", "GearLevelText", "FiButton"});
    types.Add<GearParticleTarget>();
    types.Add<PopInChildren>();

    types.Add<Shop::BasicCurrencyPayoutView>().Needs({"QuantityLabel"});
    types.Add<Shop::BlueprintItemView>().Needs({"QuantityLabel", "BlueprintIcon"});
    types.Add<Shop::GearItemPayoutView>().Needs({"GearImage", "BackgroundImage", "GearLevelLabel"});
    types.Add<Shop::InlineCurrencyPayoutView>().Needs({"QuantityLabel", "Icon"});
    types.Add<Shop::PayoutItemViewProvider>().Needs(
        {"GoldPayout", "GemPayout", "EnergyPayout", "BlueprintPayout", "OtherCurrencyPayout", "GearItemPayout"});
    types.Add<Shop::RewardsGrid>().Needs({"VerticalLayoutGroup", "HorizontalGroupPrefab", "PayoutItemViewProvider"});

    types.Add<Shop::CurrencyOfferView>().Needs({"ButtonRoot", "BannerResponseRoot", "PaymentLabelFactory",
                                                "AmountLabel", "DescriptionLabel", "BonusRoot", "BonusLabel",
                                                "OfferImage", "PurchaseButton"});
    types.Add<Shop::GearChestOfferView>().Needs({"ButtonRoot", "BannerResponseRoot", "PaymentLabelFactory",
                                                 "TitleLabel", "DescriptionLabel", "ChestOfferImage", "EpicGround",
                                                 "ChestPanel", "OpenInfoButton", "InfoPanel", "InfoLabel"});
    types.Add<Shop::PackOfferView>().Needs({"DescriptionLabel", "CostLabel", "PurchasesRemainingRoot",
                                            "PurchasesRemainingLabel", "RewardsGrid", "BackgroundImage",
                                            "ForegroundImage", "PurchaseButton"});
    types.Add<Shop::PaymentLabel>().Needs({"Label", "Button"});
    types.Add<Shop::PaymentLabelFactory>().Needs(
        {"FreeLabel", "CurrencySpendLabel", "AdWatchLabel", "AdWatchInactiveLabel"});
    types.Add<Shop::ShopButton>();
    types.Add<Shop::ShopPressGate>().Needs({"Sound", "Vibration"});
}

}  // namespace Veskar::Mirel::Game
