#pragma once

// A beacon's choice of troopers. The chosen one lands when the game goes on.

#include <vector>

#include "game/screens/choices/FSPausingPopup.h"

namespace Veskar::Mirel::Game::Squads {

class SquadService;
struct TrooperData;

class FSSquadSelectPopup final : public FSPausingPopup {
public:
    /// The selection must not be empty: nothing else closes the popup.
    FSSquadSelectPopup(SquadService& squadService, std::vector<TrooperData*> squadSelection,
                       Services::TimeScaleService& timeScaleService);

private:
    void Open() override;
    void Answer(const std::string& input) override;

    SquadService& _squadService;
    std::vector<TrooperData*> _squadSelection;
};

}  // namespace Veskar::Mirel::Game::Squads
