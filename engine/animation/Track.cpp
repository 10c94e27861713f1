/*
 * Reads track keys from JSON and gives a track's value at a time. ReadKey takes time, value and
 * ease in that order, and ReadKeyValue tells the kind of value by its JSON token and first
 * character. ValueAt finds the keys around the time and blends them by a share that Eased has
 * bent.
 */
#include "engine/animation/Track.h"

#include <algorithm>

#include "engine/assets/Asset.h"
#include "engine/json/JsonReader.h"

namespace Orvane {
namespace {

float Eased(Ease ease, float share) {
    constexpr float overshoot = 1.70158f;  // goes a tenth too far
    const float rest = 1 - share;
    switch (ease) {
        case Ease::In: return share * share;
        case Ease::Out: return 1 - rest * rest;
        case Ease::Smooth: return share * share * (3 - 2 * share);
        // Starts at 0 and ends at 1, with a peak of about 1.1 at a share of about 0.58.
        case Ease::Overshoot: return 1 + rest * rest * (overshoot - (overshoot + 1) * rest);
        default: return share;
    }
}

void ReadNumbers(JsonReader& reader, TrackKey& key) {
    const auto numbers = reader.ReadAs<std::vector<float>>();
    if (numbers.size() < 2 || numbers.size() > 4) reader.Fail("a vector has two to four numbers");

    key.Numbers.w = 1;  // a colour of three numbers is opaque
    for (size_t axis = 0; axis < numbers.size(); ++axis) key.Numbers[static_cast<int>(axis)] = numbers[axis];
}

void ReadKeyValue(JsonReader& reader, TrackKey& key) {
    if (reader.Token() == JsonToken::StartArray) return ReadNumbers(reader, key);

    if (reader.Token() == JsonToken::Integer || reader.Token() == JsonToken::Float) {
        key.Numbers = Vector4::One() * reader.AsFloat();
    } else if (reader.Token() == JsonToken::String && reader.Text().starts_with('#')) {
        const auto colour = reader.ReadAs<Colour>();
        key.Numbers = {colour.r, colour.g, colour.b, colour.a};
    } else {
        // Without Step, Blend would show the link or text of the coming key as soon as the earlier
        // one has passed. An ease written in the key still replaces this, as ReadKey reads it
        // afterwards.
        key.Ease = Ease::Step;
        if (reader.Token() == JsonToken::Boolean) {
            key.Numbers.x = reader.AsBool();
        } else if (reader.Token() == JsonToken::Null || reader.Text().starts_with('@')) {
            reader.ReadInto(key.Link);
        } else {
            key.Text = reader.AsText();
        }
    }
}

void ReadKey(JsonReader& reader, TrackKey& key) {
    int count = 0;
    reader.ForEachElement([&] {
        if (count == 0) key.Time = reader.AsFloat();
        if (count == 1) ReadKeyValue(reader, key);
        if (count == 2) key.Ease = reader.ReadAs<Ease>();
        ++count;
    });
    if (count < 2 || count > 3) reader.Fail("a key is [time, value] or [time, value, ease]");
}

}  // namespace

void TrackKey::Describe(RulesOf<TrackKey>& rules) {
    rules.Form(ReadKey);
}

PoseValue Track::ValueAt(float time) const {
    // The key found lies after the time, so the share below does not divide by 0. Of several keys
    // at one time, the last counts.
    const auto next = std::ranges::upper_bound(Keys, time, {}, &TrackKey::Time);
    if (next == Keys.begin()) return next->Value();

    const TrackKey& last = *(next - 1);
    if (next == Keys.end() || next->Ease.value_or(Ease) == Ease::Step) return last.Value();

    const float share = (time - last.Time) / (next->Time - last.Time);
    // The ease is that of the key being approached. From [0, 0] to [0.1, 5, "Out"], time 0.05 is a
    // share of 0.5, eased to 0.75, which gives 3.75.
    return Blend(last.Value(), next->Value(), Eased(next->Ease.value_or(Ease), share));
}

}  // namespace Orvane
