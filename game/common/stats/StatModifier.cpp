#include "game/common/stats/StatModifier.h"

#include <algorithm>

#include "engine/base/Format.h"
#include "engine/base/Text.h"
#include "player/localisation/Translate.h"

namespace Veskar::Mirel::Game::Stats {

StatValue::StatValue(Mode mode, float value)
    : BaseValue(mode == Mode::BaseValue ? value : 0),
      PercentMultiplier(mode == Mode::NormalizedPercent ? value : 0),
      _mode(mode) {}

float StatValue::GetValue() const {
    if (!IsValid()) return 0;
    return _mode == Mode::BaseValue ? BaseValue : PercentMultiplier;
}

float StatValue::Calculate(float defaultValue) const {
    const float base = BaseValue + defaultValue;
    return base + base * PercentMultiplier;
}

StatValue StatValue::operator+(StatValue other) const {
    StatValue sum;
    sum.BaseValue = BaseValue + other.BaseValue;
    sum.PercentMultiplier = PercentMultiplier + other.PercentMultiplier;
    return sum;
}

StatValue StatValue::operator*(float factor) const {
    StatValue product;
    product.BaseValue = BaseValue * factor;
    product.PercentMultiplier = PercentMultiplier * factor;
    return product;
}

std::string StatValue::ToString() const {
    if (!IsValid()) return {};
    return ToText(GetValue(), _mode == Mode::BaseValue ? "" : "P0");
}

std::string StatValue::ToDebugString() const {
    return IsValid() ? Format("Stat Mode: {0} Value: {1}", _mode, ToString()) : std::string();
}

std::vector<int> StatModifier::GetTagHashes() const {
    return StatExtensions::CalculateHashes(GroupTags, SingleTags);
}

std::string StatModifier::GetModifierText() const {
    return Format(Translate(ModifierText), Value.ToString());
}

std::vector<int> StatExtensions::CalculateHashes(const std::vector<GroupTag*>& groupTags,
                                                 const std::vector<SingleTag*>& singleTags) {
    std::vector<int> hashes;
    if (!singleTags.empty()) hashes.push_back(SortAndHash(singleTags));
    for (const GroupTag* tag : groupTags)
        if (tag) hashes.push_back(tag->Number());
    return hashes;
}

int StatExtensions::SortAndHash(std::vector<SingleTag*> tags) {
    std::erase(tags, nullptr);  // broken references, which the loader has reported
    std::ranges::sort(tags, {}, &SingleTag::Name);
    std::string names;
    for (const SingleTag* tag : tags) names += tag->Name();
    return static_cast<int>(StableHash(names));
}

std::string StatExtensions::ToDisplayString(std::span<const StatModifier> modifiers) {
    std::string text;
    for (const StatModifier& modifier : modifiers) {
        if (modifier.IgnoreModifierText) continue;
        text += modifier.GetModifierText();
        if (&modifier != &modifiers.back()) text += '\n';
    }
    return text;
}

}  // namespace Veskar::Mirel::Game::Stats
