#include "engine/render/FigureRenderer.h"

#include "engine/render/figures/Mesh.h"
#include "engine/scene/SceneObject.h"

namespace Orvane {

const FigureRenderer& FigureRenderer::Leader() const {
    const FigureRenderer* leader = this;
    const float opacity = GetPaint().Tint.a;
    for (const Transform* above = GetTransform().Parent(); above; above = above->Parent()) {
        const auto* other = above->GetObject().GetComponent<FigureRenderer>();
        if (other && other->IsInPlay() && other->Layer == Layer && other->Order == Order &&
            other->GetPaint().Tint.a == opacity)
            leader = other;
    }
    return *leader;
}

Bounds FigureRenderer::WorldBounds() const {
    const Orvane::Figure* figure = ShownFigure();
    if (!figure) return {GetTransform().Position(), {}};

    const Matrix4 toWorld = GetTransform().LocalToWorld();
    const Bounds& box = figure->GetMesh()->Box;
    Vector3 extents;
    for (int axis = 0; axis < 3; ++axis) extents += Abs(toWorld.Columns[axis].XYZ()) * box.Extents[axis];
    return {toWorld.ApplyToPoint(box.Centre), extents};
}

float FigureRenderer::FigureShadow() const {
    return Figure ? Figure->Shadow : 0;
}

}  // namespace Orvane
