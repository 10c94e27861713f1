#include "engine/render/figures/FigureStage.h"

#include <algorithm>

#include "engine/render/figures/Mesh.h"

namespace Orvane {
namespace {

constexpr int k_enlargement = 2;        // one smoothed read is then the exact mean of four samples
constexpr float k_largestShare = 0.5f;  // of the target; what covers more is a floor or a wall, and not worth a cell
constexpr int k_sizeStep = 256;

constexpr const char* k_skinVertexShader = R"(
    uniform mat4 toClip, normalsToWorld;
    uniform vec4 lightColour, ambient, tint, flash;
    uniform float shading;
    layout(location = 0) in vec3 position;
    layout(location = 1) in vec3 normal;
    layout(location = 2) in vec4 light;
    layout(location = 3) in vec4 own;
    layout(location = 4) in vec4 shade;
    out vec3 v_normal;
    flat out vec3 v_light, v_own, v_shade;
    vec3 painted(vec3 tone) { return mix(mix(own.rgb, tone, shading) * tint.rgb, flash.rgb, flash.a) * tint.a; }
    void main() {
        gl_Position = toClip * vec4(position, 1.0);
        v_normal = mat3(normalsToWorld) * normal;
        v_light = painted(mix(light.rgb, lightColour.rgb, min(light.a * lightColour.a, 1.0)));
        v_own = painted(own.rgb);
        v_shade = painted(mix(shade.rgb, ambient.rgb, shade.a));
    })";

constexpr const char* k_skinFragmentShader = R"(
    uniform vec3 towardsLight;
    uniform vec4 tint;
    uniform float lightAbove, ownAbove;
    in vec3 v_normal;
    flat in vec3 v_light, v_own, v_shade;
    out vec4 colour;
    void main() {
        float facing = dot(normalize(v_normal), towardsLight);
        colour = vec4(facing > lightAbove ? v_light : facing > ownAbove ? v_own : v_shade, tint.a);
    })";

// The hull is pushed to the back, so that it shows around the group and never across it.
constexpr const char* k_rimVertexShader = R"(
    uniform mat4 toWorld, normalsToWorld, worldToClip;
    uniform float width;
    layout(location = 0) in vec3 position;
    layout(location = 1) in vec3 outward;
    void main() {
        vec3 turned = mat3(normalsToWorld) * outward;
        vec3 growth = turned * (length(outward) * width / max(length(turned), 1e-12));
        gl_Position = worldToClip * (toWorld * vec4(position, 1.0) + vec4(growth, 0.0));
        gl_Position.z = 0.99999 * gl_Position.w;
    })";

constexpr const char* k_rimFragmentShader = R"(
    uniform vec4 rim;
    out vec4 colour;
    void main() { colour = rim; })";

bool IsMirrored(const Matrix4& matrix) {
    return Dot(Cross(matrix.Columns[0].XYZ(), matrix.Columns[1].XYZ()), matrix.Columns[2].XYZ()) < 0;
}

/// Unlike the inverse, this still works for something that is squashed quite flat.
Matrix4 ForNormals(const Matrix4& matrix) {
    const float sign = IsMirrored(matrix) ? -1 : 1;
    Matrix4 result;
    for (int axis = 0; axis < 3; ++axis) {
        const Vector3 column = Cross(matrix.Columns[(axis + 1) % 3].XYZ(), matrix.Columns[(axis + 2) % 3].XYZ()) * sign;
        result.Columns[axis] = {column.x, column.y, column.z, 0};
    }
    return result;
}

int RoundedUp(int size) {
    return (size + k_sizeStep - 1) / k_sizeStep * k_sizeStep;
}

}  // namespace

struct FigureStage::Buffers {
    TriangleBuffer Skin;
    TriangleBuffer Hull;

    explicit Buffers(const Mesh& mesh)
        : Skin(sizeof(Mesh::Vertex),
               {{3, GL_FLOAT, offsetof(Mesh::Vertex, Position)},
                {3, GL_FLOAT, offsetof(Mesh::Vertex, Normal)},
                {4, GL_FLOAT, offsetof(Mesh::Vertex, Light)},
                {4, GL_FLOAT, offsetof(Mesh::Vertex, Own)},
                {4, GL_FLOAT, offsetof(Mesh::Vertex, Shade)}},
               mesh.Indices),
          Hull(
              sizeof(Mesh::HullVertex),
              {{3, GL_FLOAT, offsetof(Mesh::HullVertex, Position)}, {3, GL_FLOAT, offsetof(Mesh::HullVertex, Outward)}},
              mesh.HullIndices) {
        Skin.SetVertices(std::as_bytes(std::span(mesh.Vertices)), GL_STATIC_DRAW);
        Hull.SetVertices(std::as_bytes(std::span(mesh.HullVertices)), GL_STATIC_DRAW);
    }
};

FigureStage::FigureStage()
    : _skin(k_skinVertexShader, k_skinFragmentShader),
      _rim(k_rimVertexShader, k_rimFragmentShader),
      _largestSide(std::min(LargestTextureSide(), 4096)) {}

FigureStage::~FigureStage() = default;

void FigureStage::Begin(const Matrix4& worldToClip, Vector2Int target, const Lighting& lighting) {
    _worldToClip = worldToClip;
    _target = target;
    _lighting = lighting;
    _actors.clear();
    _groups.clear();
    _nextCell = _used = {};
    std::erase_if(_buffers, [](const auto& entry) { return entry.first.use_count() == 1; });
}

int FigureStage::AddGroup(std::span<const Actor> actors) {
    const PixelBox covered = Covered(actors);
    const bool isSmall = covered.Size.x * covered.Size.y < k_largestShare * _target.x * _target.y;
    _groups.push_back(
        {_actors.size(), actors.size(), covered, isSmall ? ReserveCell(covered.Size * k_enlargement) : std::nullopt});
    _actors.insert(_actors.end(), actors.begin(), actors.end());
    return static_cast<int>(_groups.size()) - 1;
}

FigureStage::PixelBox FigureStage::Covered(std::span<const Actor> actors) const {
    const Matrix4 rows = _worldToClip.Transposed();
    const Vector2 metre{rows.Columns[0].XYZ().Length(), rows.Columns[1].XYZ().Length()};
    Vector2 min{Infinity, Infinity}, max = -min;
    for (const Actor& actor : actors) {
        const Bounds& box = actor.Shape->Box;
        const Matrix4 toClip = _worldToClip * actor.ToWorld;
        const Vector2 rim = metre * (2 * actor.RimWidth);
        for (int corner = 0; corner < 8; ++corner) {
            const Vector3 side{corner & 1 ? 1.f : -1.f, corner & 2 ? 1.f : -1.f, corner & 4 ? 1.f : -1.f};
            const Vector3 point = box.Centre + Scaled(box.Extents, side);
            const Vector4 seen = toClip * Vector4{point.x, point.y, point.z, 1};
            if (!(seen.w > 0)) return {{}, _target};  // it reaches behind the eye
            min = Min(min, (Vector2{seen.x, seen.y} - rim) / seen.w);
            max = Max(max, (Vector2{seen.x, seen.y} + rim) / seen.w);
        }
    }
    const auto toPixels = [&](Vector2 clip) {
        return Scaled({Clamp01((clip.x + 1) / 2), Clamp01((clip.y + 1) / 2)}, _target.ToFloats());
    };
    const Vector2 low = toPixels(min), high = Max(low, toPixels(max));
    const Vector2Int corner{FloorToInt(low.x), FloorToInt(low.y)};
    return {corner, Vector2Int{CeilToInt(high.x), CeilToInt(high.y)} - corner};
}

int FigureStage::RowWidth() const {
    return std::min(_target.x * k_enlargement, _largestSide);
}

std::optional<FigureStage::PixelBox> FigureStage::ReserveCell(Vector2Int size) {
    const int rowWidth = RowWidth();
    const Vector2Int corner = _nextCell.x + size.x <= rowWidth ? _nextCell : Vector2Int{0, _used.y};
    if (size.x > rowWidth || corner.y + size.y > _largestSide) return std::nullopt;

    _nextCell = {corner.x + size.x, corner.y};
    _used = {std::max(_used.x, _nextCell.x), std::max(_used.y, corner.y + size.y)};
    return PixelBox{corner, size};
}

void FigureStage::DrawCells() {
    if (_used.x == 0 || _used.y == 0) return;

    // Roomy from the start: making it anew, when a boss comes, would stall that frame.
    if (!_cells || _cells->Size().x < _used.x || _cells->Size().y < _used.y)
        _cells = std::make_unique<RenderTarget>(
            Vector2Int{RoundedUp(RowWidth()), std::min(RoundedUp(std::max(_used.y, _target.y)), _largestSide)});

    glBindFramebuffer(GL_FRAMEBUFFER, _cells->Id());
    glEnable(GL_SCISSOR_TEST);
    glScissor(0, 0, _used.x, _used.y);
    glClearColor(0, 0, 0, 0);
    glClear(GL_COLOR_BUFFER_BIT | GL_DEPTH_BUFFER_BIT);
    glDisable(GL_SCISSOR_TEST);
    for (const Group& group : _groups)
        if (group.Cell) Draw(group, *group.Cell, 1);
}

void FigureStage::Show(int number, Painter& painter) {
    const Group& group = _groups[number];
    const auto [corner, size] = group.OnTarget;
    const float opacity = _actors[group.FirstActor].Look.Tint.a;
    painter.UseScreen();
    if (size.x == 0 || size.y == 0) return;

    if (!group.Cell) {
        painter.Flush();
        glEnable(GL_SCISSOR_TEST);
        glScissor(corner.x, corner.y, size.x, size.y);
        glClear(GL_DEPTH_BUFFER_BIT);
        glDisable(GL_SCISSOR_TEST);
        Draw(group, group.OnTarget, opacity);
        return;
    }

    const auto inTexture = [&](Vector2Int pixel) {
        return Vector2{static_cast<float>(pixel.x) / _cells->Size().x, static_cast<float>(pixel.y) / _cells->Size().y};
    };
    const AtlasRegion cell{&_cells->GetTexture(), inTexture(group.Cell->Corner),
                           inTexture(group.Cell->Corner + group.Cell->Size), group.Cell->Size};
    const Vector2 low = corner.ToFloats() / painter.PixelScale();
    const Vector2 high = (corner + size).ToFloats() / painter.PixelScale();
    painter.Quad(cell, {{{low.x, low.y}, {high.x, low.y}, {high.x, high.y}, {low.x, high.y}}},
                 {.Tint = Colour::White().WithAlpha(opacity)});
}

FigureStage::Buffers& FigureStage::BuffersOf(const Actor& actor) {
    std::unique_ptr<Buffers>& buffers = _buffers[actor.Shape];
    if (!buffers) buffers = std::make_unique<Buffers>(*actor.Shape);
    return *buffers;
}

void FigureStage::Draw(const Group& group, PixelBox viewport, float opacity) {
    if (viewport.Size.x == 0 || viewport.Size.y == 0) return;

    // Blow the group's part of the picture up until it fills the viewport.
    Matrix4 crop;
    const Vector2 corner = group.OnTarget.Corner.ToFloats(), size = group.OnTarget.Size.ToFloats();
    for (int axis = 0; axis < 2; ++axis) {
        const float whole = _target.ToFloats()[axis];
        crop.At(axis, axis) = whole / size[axis];
        crop.At(axis, 3) = (whole - 2 * corner[axis]) / size[axis] - 1;
    }
    const Matrix4 worldToClip = crop * _worldToClip;
    const auto actors = std::span(_actors).subspan(group.FirstActor, group.ActorCount);

    glViewport(viewport.Corner.x, viewport.Corner.y, viewport.Size.x, viewport.Size.y);
    glEnable(GL_DEPTH_TEST);
    glEnable(GL_CULL_FACE);
    glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
    opacity < 1 ? glEnable(GL_BLEND) : glDisable(GL_BLEND);

    glDepthFunc(GL_LEQUAL);  // of two faces in one plane the later solid shows
    _skin.Use();
    _skin.Set("towardsLight", _lighting.TowardsLight);
    _skin.Set("lightColour", _lighting.LightColour.WithAlpha(_lighting.Strength));
    _skin.Set("ambient", _lighting.Ambient);
    _skin.Set("lightAbove", Lighting::LightAbove);
    _skin.Set("ownAbove", Lighting::OwnAbove);
    for (const Actor& actor : actors) {
        glFrontFace(IsMirrored(actor.ToWorld) ? GL_CCW : GL_CW);
        _skin.Set("toClip", worldToClip * actor.ToWorld);
        _skin.Set("normalsToWorld", ForNormals(actor.ToWorld));
        _skin.Set("tint", actor.Look.Tint.WithAlpha(opacity));
        _skin.Set("flash", actor.Look.Flash.WithAlpha(Clamp01(actor.Look.Flash.a)));
        _skin.Set("shading", actor.Unshaded ? 0.f : 1.f);
        BuffersOf(actor).Skin.Draw(actor.Shape->Indices.size());
    }

    glDepthFunc(GL_LESS);
    _rim.Use();
    _rim.Set("worldToClip", worldToClip);
    _rim.Set("rim", Lighting::RimColour * opacity);
    for (const Actor& actor : actors) {
        if (actor.RimWidth <= 0) continue;
        glFrontFace(IsMirrored(actor.ToWorld) ? GL_CCW : GL_CW);
        _rim.Set("toWorld", actor.ToWorld);
        _rim.Set("normalsToWorld", ForNormals(actor.ToWorld));
        _rim.Set("width", actor.RimWidth);
        BuffersOf(actor).Hull.Draw(actor.Shape->HullIndices.size());
    }
}

}  // namespace Orvane
