#pragma once

// The upper half of a member's popup. His description, abilities and advantages share one note, which begins with the
// description. What there is no entry left for is not shown.

#include <vector>

#include "game/screens/squad/SquadMemberSummary.h"
#include "game/screens/squad/SquadTopics.h"

namespace Veskar::Mirel::Game::Squads {

class SquadMemberPopupDisplay final : public Component {
public:
    void Initialise(const SquadMemberUpgradeData& data, int level);

    void OnWake() override;

private:
    void ShowAdvantages(const std::vector<AdvantageProvider>& advantages);
    void ShowAbilities(const SquadMemberUpgradeData& data);
    void Choose(SquadTopic& topic);

    SquadMemberSummary _summary;
    Ref<Label> _descriptionText;
    Ref<SquadTopic> _descriptionButton;
    std::vector<Ref<SquadUpgradeAbilityDisplay>> _abilityEntries;
    std::vector<Ref<SquadUpgradeAdvantageDisplay>> _advantageEntries;
    Ref<SceneObject> _advantagesPanel;

    Ref<SquadTopic> _chosen;

    ORVANE_MEMBERS(SquadMemberPopupDisplay, (), _summary, _descriptionText, _descriptionButton, _abilityEntries,
                   _advantageEntries, _advantagesPanel)
};

}  // namespace Veskar::Mirel::Game::Squads
