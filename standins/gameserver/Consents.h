#pragma once

// What each player has agreed to, and the page where that can be changed.

#include "standins/gameserver/Players.h"

namespace Veskar::StandIns {

class Consents {
public:
    Consents(Backend& backend, Players& players);

    /// None while there is no answer.
    std::optional<bool> IsGiven(const std::string& playerId, const std::string& category) const;

private:
    Answer TellList(const std::string& playerId) const;
    Answer TellPage(const std::string& playerId) const;
    Answer Record(const ServedRequest& request);
    /// Given, version and timestamp.
    std::optional<Database::Row> AnswerOf(const std::string& playerId, const std::string& category) const;

    Backend& _backend;
};

}  // namespace Veskar::StandIns
