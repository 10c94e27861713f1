#pragma once

// Gives meshes smooth edges at a price that a software driver can pay. Multisampling the whole screen would slow down
// every sprite; instead each group of meshes is drawn aside, enlarged, into a cell of one texture, and then painted
// small again in its turn among the sprites. The screen itself needs no depth test, and a group has one rim.

#include <memory>
#include <optional>
#include <unordered_map>
#include <vector>

#include "engine/render/figures/Lighting.h"
#include "engine/render/painting/Gl.h"
#include "engine/render/painting/Painter.h"

namespace Orvane {

struct Mesh;

class FigureStage {
public:
    struct Actor {
        std::shared_ptr<const Mesh> Shape;
        Matrix4 ToWorld;
        Paint Look;  ///< the opacity of a group's first actor is that of the group
        float RimWidth = 0;
        bool Unshaded = false;
    };

    FigureStage();
    ~FigureStage();

    void Begin(const Matrix4& worldToClip, Vector2Int target, const Lighting& lighting);
    /// Actors of one group hide each other by their real depth. Tells the group's number.
    int AddGroup(std::span<const Actor> actors);
    /// Draws all groups into their cells. Leaves another framebuffer bound.
    void DrawCells();
    /// Leaves the painter in the screen's space.
    void Show(int group, Painter& painter);

private:
    struct PixelBox {
        Vector2Int Corner;
        Vector2Int Size;
    };

    struct Group {
        std::size_t FirstActor;
        std::size_t ActorCount;
        PixelBox OnTarget;
        std::optional<PixelBox> Cell;  ///< without one it is drawn straight onto the target
    };

    struct Buffers;

    PixelBox Covered(std::span<const Actor> actors) const;
    int RowWidth() const;
    std::optional<PixelBox> ReserveCell(Vector2Int size);
    Buffers& BuffersOf(const Actor& actor);
    void Draw(const Group& group, PixelBox viewport, float opacity);

    ShaderProgram _skin;
    ShaderProgram _rim;
    std::unique_ptr<RenderTarget> _cells;
    std::unordered_map<std::shared_ptr<const Mesh>, std::unique_ptr<Buffers>> _buffers;
    int _largestSide;

    Matrix4 _worldToClip;
    Vector2Int _target;
    Lighting _lighting;
    std::vector<Actor> _actors;
    std::vector<Group> _groups;
    Vector2Int _nextCell;
    Vector2Int _used;  ///< how much of the texture this frame's cells take
};

}  // namespace Orvane
