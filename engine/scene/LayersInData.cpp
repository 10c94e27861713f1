/*
 * Reads layers and layer masks from data and writes masks back as numbers; names in a mask go
 * through the same Layers::Read as single layers, so both accept the same spellings.
 */
#include "engine/base/Format.h"
#include "engine/json/Json.h"
#include "engine/scene/Layers.h"

namespace Orvane {
namespace {

void ReadMask(JsonReader& reader, LayerMask& mask) {
    if (reader.Token() == JsonToken::Integer) {
        const std::int64_t bits = reader.AsInteger();
        // The range spans signed and unsigned 32 bits, so -1 and 4294967295 both end up as all
        // bits set.
        if (bits < INT32_MIN || bits > UINT32_MAX) reader.Fail("the number is out of range");
        mask.Bits = static_cast<std::uint32_t>(bits);
        return;
    }

    LayerMask named;
    const auto addLayer = [&] {
        int layer = Layers::None;
        Layers::Read(reader, layer);
        named = named | LayerMask::Of(layer);
    };
    if (reader.Token() == JsonToken::StartArray) {
        reader.ForEachElement([&] { reader.Attempt(addLayer); });
    } else {
        addLayer();
    }
    // Replaces what the mask held before; an empty list therefore gives an empty mask.
    mask = named;
}

}  // namespace

void LayerMask::Describe(RulesOf<LayerMask>& rules) {
    // The cast to int writes a full mask as -1, which ReadMask turns back into the same bits.
    rules.Form(ReadMask, [](JsonWriter& writer, const LayerMask& mask) { writer.Write(static_cast<int>(mask.Bits)); });
}

void Layers::Read(JsonReader& reader, int& layer) {
    const bool isNumber = reader.Token() == JsonToken::Integer;
    const std::int64_t found = isNumber ? reader.AsInteger() : Find(reader.AsText());
    // Rejects None from a failed Find as well as numbers outside 0 to 31.
    if (found >= 0 && found < Count) {
        layer = static_cast<int>(found);
        return;
    }
    if (!reader.AuthoredFile()) reader.Fail("expected a layer");
    reader.Fail(
        Format("unknown layer \"{0}\"{1}", reader.Text(), DidYouMean(reader.Text(), {Names().begin(), Names().end()})));
}

}  // namespace Orvane
