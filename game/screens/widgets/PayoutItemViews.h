#pragma once

// The tiles that show what an offer gives, or what a reward was. Each fills the cell that it is put in.

#include <vector>

#include "engine/scene/Component.h"
#include "game/common/loot/Currency.h"
#include "game/common/loot/GearQuality.h"
#include "game/economy/payment/IPayoutModel.h"

namespace Orvane {
class Label;
class Picture;
}  // namespace Orvane

namespace Veskar::Mirel::Game::Shop {

class IPayoutItemView : public Component {
public:
    virtual void Setup(const IPayoutModel& payout) = 0;
};

class PayoutItemWithCurrencyView : public IPayoutItemView {
public:
    /// A quantity of 1 has no number.
    void Setup(const IPayoutModel& payout) override;

private:
    Ref<Label> _quantityLabel;

    ORVANE_MEMBERS(PayoutItemWithCurrencyView, (), _quantityLabel)
};

/// For one currency, whose icon is authored.
class BasicCurrencyPayoutView final : public PayoutItemWithCurrencyView {
    ORVANE_MEMBERS(BasicCurrencyPayoutView, (PayoutItemWithCurrencyView))
};

/// For any currency, with the icon that it has in texts.
class InlineCurrencyPayoutView final : public PayoutItemWithCurrencyView {
public:
    void Setup(const IPayoutModel& payout) override;

private:
    Ref<Picture> _icon;

    ORVANE_MEMBERS(InlineCurrencyPayoutView, (PayoutItemWithCurrencyView), _icon)
};

class BlueprintItemView final : public PayoutItemWithCurrencyView {
public:
    void Setup(const IPayoutModel& payout) override;
    /// The icon alone. Throws for a currency that is not among its blueprints.
    void Setup(CurrencyType type);

private:
    struct TypeToIconPair {
        CurrencyType IconType = CurrencyType::WeaponBluePrint;
        Sprite* IconSprite = nullptr;
        ORVANE_MEMBERS(TypeToIconPair, (), IconType, IconSprite)
    };

    Ref<Picture> _blueprintIcon;
    std::vector<TypeToIconPair> _blueprintSprites;

    ORVANE_MEMBERS(BlueprintItemView, (PayoutItemWithCurrencyView), _blueprintIcon, _blueprintSprites)
};

/// As authored, it stands for a piece that is still to be rolled. Only a `GearPayoutModel` changes that.
class GearItemPayoutView final : public IPayoutItemView {
public:
    void Setup(const IPayoutModel& payout) override;
    /// Null keeps the picture of an unknown piece.
    void SetGearImage(Sprite* icon);

private:
    struct TypeToIconPair {
        GearQualityType QualityType = GearQualityType::Grey;
        Sprite* BackgroundSprite = nullptr;
        ORVANE_MEMBERS(TypeToIconPair, (), QualityType, BackgroundSprite)
    };

    Ref<Picture> _gearImage;
    Ref<Picture> _backgroundImage;
    Ref<Label> _gearLevelLabel;
    std::vector<TypeToIconPair> _backgroundSprites;

    ORVANE_MEMBERS(GearItemPayoutView, (), _gearImage, _backgroundImage, _gearLevelLabel, _backgroundSprites)
};

}  // namespace Veskar::Mirel::Game::Shop
