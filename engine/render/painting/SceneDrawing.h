#pragma once

#include <memory>
#include <vector>

#include "engine/render/Renderer.h"
#include "engine/render/figures/FigureStage.h"
#include "engine/render/painting/Brush.h"

namespace Orvane {

class FigureRenderer;

/// Draws the renderers in play: finds those in view, puts them in order, and paints them one over the other.
class SceneDrawing {
public:
    explicit SceneDrawing(Painter& painter) : _painter(painter), _brush(painter, _view) {}

    /// All that has to happen before the target is bound.
    void Prepare(const View& view, Vector2Int target, const Lighting& lighting);
    void Draw(const Camera& camera);

private:
    static constexpr int k_noGroup = -1;

    struct Entry {
        DrawLayer Layer;
        int Order;
        float Nearness;
        int DrawOrder;
        std::uint32_t Serial;
        int Group;  ///< on the stage
        const Renderer* Source;

        auto operator<=>(const Entry&) const = default;
    };

    struct Shadow {
        Vector3 Middle;
        float Radius;
        float Opacity;
    };

    struct Member {
        const FigureRenderer* Leader;
        const FigureRenderer* Source;
    };

    void AddEntry(const Renderer& renderer, int group);
    void AddShadow(const Renderer& renderer);
    void StageFigures(Vector2Int target, const Lighting& lighting);
    std::vector<Entry>::const_iterator FirstOf(DrawLayer layer) const;
    void DrawEntries(std::span<const Entry> entries, const Camera& camera);

    Painter& _painter;
    View _view;
    Brush _brush;
    std::unique_ptr<FigureStage> _stage;  // made when the first mesh comes into view
    float _shadowStrength = 1;

    std::vector<Entry> _entries;
    std::vector<Shadow> _shadows;
    std::vector<Member> _figures;
    std::vector<FigureStage::Actor> _actors;
};

}  // namespace Orvane
