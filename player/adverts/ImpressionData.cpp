/*
 * Builds an impression's details as a JSON object and prints them as text.
 */
#include "player/adverts/ImpressionData.h"

#include "engine/base/Format.h"

namespace Veskar::Core::AdService {

ImpressionData::ImpressionData(const std::string& providerPlacementId, const std::string& impressionId,
                               const std::string& providerName)
    : _details(JsonValue::Object({
          {"provider_placement_id", providerPlacementId},
          {"provider_impression_id", impressionId},
          {"provider_name", providerName},
      })) {}

// Three lines for a new impression, and a fourth for `game_placement_id` once SetGamePlacementId
// has been called; Join puts no line break after the last.
std::string ImpressionData::ToString() const {
    std::vector<std::string> lines;
    for (const auto& [key, value] : _details.Members()) lines.push_back(key + ": " + value.Text());
    return Join(lines, "\n");
}

}  // namespace Veskar::Core::AdService
