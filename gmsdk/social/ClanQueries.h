/*
 * Holds the criteria for the two ways to find clans: a plain struct for searching and a chained
 * builder for recommendations.
 */
#pragma once

#include <optional>

#include "engine/base/OrderedMap.h"

namespace Veskar::GameManager::Clans {

/// An empty text and an absent value do not narrow the search.
struct ClansSearchParameters {
    std::string Language;
    std::string Locale;
    std::optional<int> MinMembers;
    std::optional<int> MaxMembers;
    std::string Name;
    std::optional<bool> RequiresApproval;
    std::optional<bool> Active;
    // Set from the start, so even an untouched search asks for size=25. Reset it to leave the size
    // out.
    std::optional<int> BatchSize = 25;
    std::optional<int> PlayerLevel;

    std::string BuildQueryString() const;
};

// Each With method stores one text and returns the builder, so calls chain. Build only reads, and
// may be called again after further changes.
class RecommendedClansQueryBuilder {
public:
    RecommendedClansQueryBuilder& WithLanguage(std::string language) { return Set(_language, std::move(language)); }
    RecommendedClansQueryBuilder& WithLocale(std::string locale) { return Set(_locale, std::move(locale)); }
    RecommendedClansQueryBuilder& WithPlayerLevel(unsigned level) { return Set(_playerLevel, std::to_string(level)); }
    RecommendedClansQueryBuilder& WithSize(unsigned size) { return Set(_size, std::to_string(size)); }

    /// For `GetRecommendedClans`; without what is empty.
    OrderedMap<std::string, std::string> Build() const;

private:
    RecommendedClansQueryBuilder& Set(std::string& field, std::string value);

    // Numbers are kept as text too, so that empty means unset for all four fields.
    std::string _language;
    std::string _locale;
    std::string _playerLevel;
    std::string _size;
};

}  // namespace Veskar::GameManager::Clans
