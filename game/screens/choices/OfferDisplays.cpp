/*
 * Fills the cards of an offer and the text of the re-roll button from game data. Both kinds of
 * card end in OfferButtonDisplay::Show, which sets the common parts and wakes the card. The id
 * given there becomes the button's input name, and so decides what the popup hears when it is
 * pressed.
 */
#include "game/screens/choices/OfferDisplays.h"

#include "engine/base/Casts.h"
#include "engine/base/Format.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "framework/flow/views/FIButton.h"
#include "game/arena/skills/SkillData.h"
#include "game/arena/skills/SkillEntry.h"
#include "game/arena/skills/SkillRefreshController.h"
#include "game/arena/troopers/TrooperData.h"
#include "game/common/utils/PriceText.h"
#include "game/screens/choices/SkillDisplays.h"
#include "player/localisation/Translate.h"

namespace Veskar::Mirel::Game {

void OfferButtonDisplay::Show(const std::string& id, const std::string& name, const std::string& description,
                              Sprite* icon) {
    _name->SetText(name);
    _description->SetText(description);
    _icon->SetSprite(icon);
    _defaultButton->InputName = id;
    // Last, so a card copied from a hidden preset appears with its contents already set.
    GetObject().SetActive(true);
}

void SkillButtonDisplay::Setup(const SkillData& skill, const SkillState& state) {
    if (_newDisplay) _newDisplay->SetActive(state.IsNew && state.StarLevel == 0);  // not on what he holds
    // With two stars held, the third is marked as the one on offer.
    ShowStars(_skillTierDisplay, state.StarLevel, skill.GetMaxStarsLevel(), NextStar::Offered);

    // A skill may list several evolutions, but the card shows the first alone; with none, the
    // icon's holder is hidden.
    const SkillData* evolution = skill.EvolutionSkill.empty() ? nullptr : skill.EvolutionSkill.front();
    if (evolution) _evolutionIcon->SetSprite(evolution->SkillIcon);
    _evolutionDisplay->SetActive(evolution != nullptr);

    Show(state.Id, Translate(skill.Name), skill.GetDescription(state.StarLevel), skill.SkillIcon);
}

void SquadButtonDisplay::Setup(const TrooperData& trooper) {
    // The button sends the untranslated name, which FSSquadSelectPopup compares with its
    // selection. Sending the translated one would break that match.
    Show(trooper.Name(), Translate(trooper.DisplayName), Translate(trooper.Description), trooper.DisplayIcon);
}

void SkillRefreshDisplay::Initialise(const SkillRefreshController& rerolls) {
    // Any other payment method gives null here and leaves the button's text as it was; the
    // remaining count is set regardless.
    if (const auto* price = As<CurrencySpendSkillRefreshPaymentMethod>(rerolls.CurrentPaymentMethod()))
        _buttonText->SetText(PriceText(price->CurrencyType, price->Cost, rerolls.GetFunds(price->CurrencyType)));
    _remainingText->SetText(Format(Translate("REMAINING: {0}"), rerolls.RemainingRefreshAmount()));
}

}  // namespace Veskar::Mirel::Game
