#pragma once

// Paints tinted pictures of the atlas, each over what came before it: there is no depth test and no back side.
// Whatever follows on the same page, in the same space and under the same clip goes out as one draw call. A large
// shape of one colour is worth a call of its own, which reads no page.

#include <array>
#include <cstdint>
#include <memory>
#include <optional>
#include <span>
#include <vector>

#include "engine/base/Bounds.h"
#include "engine/base/Matrix.h"
#include "engine/base/Vector.h"
#include "engine/render/painting/Atlas.h"
#include "engine/render/painting/Paint.h"

namespace Orvane {

class Camera;

struct PaintVertex {
    Vector3 Position;
    Vector2 Point;  ///< of the picture: (0, 0) is its bottom left, (1, 1) its top right
    float Alpha = 1;
};

class Painter {
public:
    explicit Painter(Atlas& atlas);
    ~Painter();

    Atlas& GetAtlas() { return _atlas; }

    /// Real pixels for each pixel of the screen: n while a picture of n times its size is taken, else 1.
    float PixelScale() const { return _pixelScale; }

    /// From now on positions are pixels of the screen, from its bottom left. Overlays begin so.
    void UseScreen();
    /// From now on positions are places in the world, seen by that camera.
    void UseWorld(const Camera& camera);

    /// Nothing is painted outside this rectangle of screen pixels; none lifts the limit.
    void SetClip(const std::optional<Rect>& clip);

    /// From now on all that is painted is so much fainter, until the next frame at the latest.
    void SetOpacity(float opacity) { _opacity = opacity; }

    /// Paints the part of a picture between the points `from` and `to` (see `PaintVertex::Point`).
    /// The corners are those of the picture: bottom left, bottom right, top right, top left.
    void Quad(const AtlasRegion& picture, const std::array<Vector3, 4>& corners, const Paint& paint,
              Vector2 from = {0, 0}, Vector2 to = {1, 1});
    /// Three vertices make a triangle.
    void Triangles(const AtlasRegion& picture, std::span<const PaintVertex> vertices, const Paint& paint);
    /// A quad whose corners fade each in their own way: for the soft edges of lines.
    void FadingQuad(const AtlasRegion& picture, const std::array<PaintVertex, 4>& corners, const Paint& paint);

    /// A frame's first call; `target` is the size in real pixels of what is drawn on.
    void Begin(Vector2Int target, float pixelScale);
    /// Sends off what has gathered.
    void Flush();
    int DrawCalls() const { return _drawCalls; }  ///< since `Begin`

private:
    struct Vertex;
    struct Device;

    bool IsLarge(const std::array<Vector3, 4>& corners) const;
    Vertex* AddQuad(const AtlasRegion& picture, const std::array<Vector3, 4>& corners);
    void UseSpace(const Matrix4& toClip);
    std::uint32_t Packed(Colour tint) const { return tint.WithAlpha(tint.a * _opacity).Packed(); }

    Atlas& _atlas;
    std::unique_ptr<Device> _device;
    std::vector<Vertex> _vertices;
    std::size_t _quadCount = 0;
    const Texture* _page = nullptr;  ///< none while shapes of one colour gather
    Matrix4 _toClip;
    std::optional<Rect> _clip;
    float _opacity = 1;
    Vector2Int _target;
    float _pixelScale = 1;
    int _drawCalls = 0;
};

}  // namespace Orvane
