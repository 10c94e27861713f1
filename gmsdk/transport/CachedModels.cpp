#include "gmsdk/transport/CachedModels.h"

#include "engine/reflect/TypeOf.h"

namespace Veskar::GameManager {
namespace {

bool AllAreGiven(const auto&... texts) {
    return ((texts && !texts->empty()) && ...);
}

}  // namespace

bool SessionModel::IsComplete() const {
    return AllAreGiven(sessionId, sessionSecret, sessionToken);
}

bool LoginResponseModel::IsComplete() const {
    return AllAreGiven(playerId, deviceId, sessionId, sessionSecret, sessionToken);
}

bool PlayerModel::IsComplete() const {
    return AllAreGiven(playerId);
}

void SessionModel::Describe(RulesOf<SessionModel>& rules) {
    rules.Names(Naming::Hyphenated);
}

void LoginFields::Describe(RulesOf<LoginFields>& rules) {
    rules.Names(Naming::Hyphenated).OmitNulls();
}

void LoginResponseModel::Describe(RulesOf<LoginResponseModel>& rules) {
    rules.Names(Naming::Hyphenated);
}

void PlayerModel::Describe(RulesOf<PlayerModel>& rules) {
    rules.Names(Naming::Hyphenated);
}

void ConsentsListModel::ConsentListItem::Describe(RulesOf<ConsentListItem>& rules) {
    rules.Names(Naming::Hyphenated);
}

void ConsentsListModel::Describe(RulesOf<ConsentsListModel>& rules) {
    rules.Names(Naming::Hyphenated);
}

}  // namespace Veskar::GameManager
