/*
 * Turns the criteria for finding clans into request parameters, leaving out what is unset. A
 * search becomes finished query text here, while recommendations become an ordered map that
 * GMClanService turns into text later.
 */
#include "gmsdk/social/ClanQueries.h"

#include "gmsdk/transport/UrlEncoder.h"

namespace Veskar::GameManager::Clans {

std::string ClansSearchParameters::BuildQueryString() const {
    Utils::HttpQueryStringCollection query;
    if (!Locale.empty()) query.Add("locale", Locale);
    if (!Language.empty()) query.Add("language", Language);
    // Tests presence, not the value, so Active set to false is still sent, as active=0. Note the
    // spelling: this flag uses 1 and 0, requires_approval uses true and false.
    if (Active) query.Add("active", *Active ? "1" : "0");
    if (MinMembers) query.Add("min_members", std::to_string(*MinMembers));
    if (MaxMembers) query.Add("max_members", std::to_string(*MaxMembers));
    if (!Name.empty()) query.Add("name", Name);
    if (BatchSize) query.Add("size", std::to_string(*BatchSize));
    if (RequiresApproval) query.Add("requires_approval", *RequiresApproval ? "true" : "false");
    if (PlayerLevel) query.Add("player_level", std::to_string(*PlayerLevel));
    return query.ToString();
}

OrderedMap<std::string, std::string> RecommendedClansQueryBuilder::Build() const {
    OrderedMap<std::string, std::string> parameters;
    // Emptiness of the text decides, so a player level of 0 is kept: it is stored as "0".
    if (!_language.empty()) parameters["language"] = _language;
    if (!_locale.empty()) parameters["locale"] = _locale;
    if (!_playerLevel.empty()) parameters["player_level"] = _playerLevel;
    if (!_size.empty()) parameters["size"] = _size;
    return parameters;
}

// The field is one of this builder's own members; a second call for it replaces the first value.
RecommendedClansQueryBuilder& RecommendedClansQueryBuilder::Set(std::string& field, std::string value) {
    field = std::move(value);
    return *this;
}

}  // namespace Veskar::GameManager::Clans
