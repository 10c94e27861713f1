#pragma once

#include "engine/render/Renderer.h"
#include "engine/render/figures/Figure.h"

namespace Orvane {

/// Shows a figure as a mesh, which turns freely: for the few, where sprites are for the many.
/// Those on objects below it, in the same layer and order and as opaque, are drawn with it as one figure: they cut
/// into each other by their real depth and have one rim. So a turret's head belongs below its foot.
class FigureRenderer : public Renderer {
public:
    Orvane::Figure* Figure = nullptr;
    Orvane::Primitive Primitive = Primitive::None;  ///< shown when there is no figure; `Tint` gives it its colour

    /// Null when there is nothing to show.
    const Orvane::Figure* ShownFigure() const { return Figure ? Figure : Figure::Of(Primitive); }
    /// The topmost renderer that this one is drawn with; itself if there is none.
    const FigureRenderer& Leader() const;

    Bounds WorldBounds() const override;

private:
    Shader DefaultShader() const override { return Shader::Figure; }
    float FigureShadow() const override;

    ORVANE_MEMBERS(FigureRenderer, (Renderer), Figure, Primitive)
};

}  // namespace Orvane
