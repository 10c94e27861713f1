#include "engine/render/Types.h"

#include "engine/json/Json.h"
#include "engine/reflect/TypeRegistry.h"
#include "engine/render/Camera.h"
#include "engine/render/FigureRenderer.h"
#include "engine/render/Font.h"
#include "engine/render/Light.h"
#include "engine/render/LineRenderer.h"
#include "engine/render/ParticleProbe.h"
#include "engine/render/ParticleSystem.h"
#include "engine/render/Sprite.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/render/VirtualCamera.h"

namespace Orvane {

void Spread::Describe(RulesOf<Spread>& rules) {
    rules.ShortForm([](JsonReader& reader, Spread& spread) {
        if (reader.Token() != JsonToken::StartArray) {
            reader.ReadInto(spread.Min);
            spread.Max = spread.Min;
            return;
        }
        Vector2 ends;
        reader.ReadInto(ends);
        spread = {ends.x, ends.y};
    });
}

void RegisterRenderTypes(TypeRegistry& types) {
    types.Add<Camera>();
    types.Add<CameraPath>();
    types.Add<Figure>();
    types.Add<FigureRenderer>();
    types.Add<Font>();
    types.Add<Light>();
    types.Add<LineRenderer>();
    types.Add<Material>();
    types.Add<ParticleProbe>();
    types.Add<ParticleSystem>();
    types.Add<RingRenderer>();
    types.Add<Sprite>();
    types.Add<SpriteRenderer>();
    types.Add<TrailRenderer>();
    types.Add<VirtualCamera>();
}

}  // namespace Orvane
