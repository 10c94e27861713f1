#include "game/screens/choices/OfferDisplays.h"

#include "engine/base/Casts.h"
#include "engine/base/Format.h"
#include "engine/reflect/Enums.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "framework/flow/views/FIButton.h"
#include "game/arena/skills/SkillData.h"
#include "game/arena/skills/SkillEntry.h"
#include "game/arena/skills/SkillRefreshData.h"
#include "game/arena/troopers/TrooperData.h"
#include "game/screens/choices/SkillDisplays.h"
#include "player/localisation/Translate.h"

namespace Veskar::Mirel::Game {

void OfferButtonDisplay::Show(const std::string& id, const std::string& name, const std::string& description,
                              Sprite* icon) {
    _name->SetText(name);
    _description->SetText(description);
    _icon->SetSprite(icon);
    _defaultButton->InputName = id;
    GetObject().SetActive(true);
}

void SkillButtonDisplay::Setup(const SkillData& skill, const SkillState& state) {
    if (_newDisplay) _newDisplay->SetActive(state.IsNew && state.StarLevel == 0);  // not on what he holds
    ShowStars(_skillTierDisplay, state.StarLevel, skill.GetMaxStarsLevel());

    const SkillData* evolution = skill.EvolutionSkill.empty() ? nullptr : skill.EvolutionSkill.front();
    if (evolution) _evolutionIcon->SetSprite(evolution->SkillIcon);
    _evolutionDisplay->SetActive(evolution != nullptr);

    Show(state.Id, Translate(skill.Name), skill.GetDescription(state.StarLevel), skill.SkillIcon);
}

void SquadButtonDisplay::Setup(const TrooperData& trooper) {
    Show(trooper.Name(), Translate(trooper.DisplayName), Translate(trooper.Description), trooper.DisplayIcon);
}

void SkillRefreshDisplay::Initialise(const ISkillRefreshPaymentMethod* paymentMethod, int remaining) {
    if (const auto* price = As<CurrencySpendSkillRefreshPaymentMethod>(paymentMethod))
        _buttonText->SetText(Format("<sprite name={0}> {1}", EnumName(price->CurrencyType), price->Cost));
    _remainingText->SetText(Format(Translate("REMAINING: {0}"), remaining));
}

}  // namespace Veskar::Mirel::Game
