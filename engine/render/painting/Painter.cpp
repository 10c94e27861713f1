#include "engine/render/painting/Painter.h"

#include <algorithm>

#include "engine/render/Camera.h"
#include "engine/render/painting/Gl.h"

namespace Orvane {
namespace {

constexpr std::uint32_t k_quadsPerCall = 4096;
constexpr float k_pixelsWorthACall = 4000;

constexpr const char* k_vertexShader = R"(
    uniform mat4 toClip;
    layout(location = 0) in vec3 position;
    layout(location = 1) in vec2 place;
    layout(location = 2) in vec4 tint;
    layout(location = 3) in vec4 flash;
    out vec2 v_place;
    out vec4 v_tint;
    flat out vec4 v_flash;
    void main() {
        gl_Position = toClip * vec4(position, 1.0);
        v_place = place;
        v_tint = tint;
        v_flash = flash;
    })";

// The flash spares what is as dark as a rim, so that a white body still stands out from its neighbours.
constexpr const char* k_fragmentShader = R"(
    uniform sampler2D page;
    in vec2 v_place;
    in vec4 v_tint;
    flat in vec4 v_flash;
    out vec4 colour;
    void main() {
        vec4 texel = texture(page, v_place);
        float body = clamp(1.25 * (texel.r + texel.g + texel.b) - 0.42 * texel.a, 0.0, 1.0);
        colour = vec4(mix(texel.rgb * v_tint.rgb, v_flash.rgb * texel.a, v_flash.a * body), texel.a) * v_tint.a;
    })";

// What the one above makes of a white picture. Reading the atlas is most of what a pixel costs a software driver.
constexpr const char* k_plainFragmentShader = R"(
    in vec4 v_tint;
    flat in vec4 v_flash;
    out vec4 colour;
    void main() { colour = vec4(mix(v_tint.rgb, v_flash.rgb, v_flash.a), 1.0) * v_tint.a; })";

std::vector<std::uint32_t> QuadIndices() {
    std::vector<std::uint32_t> indices;
    for (std::uint32_t first = 0; first < 4 * k_quadsPerCall; first += 4)
        indices.insert(indices.end(), {first, first + 1, first + 2, first, first + 2, first + 3});
    return indices;
}

}  // namespace

struct Painter::Vertex {
    Vector3 Position;
    Vector2 Place;
    std::uint32_t Tint;
    std::uint32_t Flash;
};

// Four vertices a quad rather than instances: software drivers set up their whole pipeline for each instance.
struct Painter::Device {
    ShaderProgram Program{k_vertexShader, k_fragmentShader};
    ShaderProgram PlainProgram{k_vertexShader, k_plainFragmentShader};
    TriangleBuffer Quads{sizeof(Vertex),
                         {{3, GL_FLOAT, offsetof(Vertex, Position)},
                          {2, GL_FLOAT, offsetof(Vertex, Place)},
                          {4, GL_UNSIGNED_BYTE, offsetof(Vertex, Tint)},
                          {4, GL_UNSIGNED_BYTE, offsetof(Vertex, Flash)}},
                         QuadIndices()};
};

Painter::Painter(Atlas& atlas) : _atlas(atlas), _device(std::make_unique<Device>()), _vertices(4 * k_quadsPerCall) {}

Painter::~Painter() = default;

void Painter::Begin(Vector2Int target, float pixelScale) {
    _target = target;
    _pixelScale = pixelScale;
    _quadCount = 0;
    _drawCalls = 0;
    _clip.reset();
    _opacity = 1;
    UseScreen();
}

void Painter::UseScreen() {
    Matrix4 toClip;
    toClip.Columns[0].x = 2 * _pixelScale / _target.x;
    toClip.Columns[1].y = 2 * _pixelScale / _target.y;
    toClip.Columns[2].z = 0;
    toClip.Columns[3] = {-1, -1, 0, 1};
    UseSpace(toClip);
}

void Painter::UseWorld(const Camera& camera) {
    UseSpace(camera.WorldToClip());
}

void Painter::UseSpace(const Matrix4& toClip) {
    if (toClip != _toClip) Flush();
    _toClip = toClip;
}

void Painter::SetClip(const std::optional<Rect>& clip) {
    if (clip != _clip) Flush();
    _clip = clip;
}

bool Painter::IsLarge(const std::array<Vector3, 4>& corners) const {
    const auto seen = [&](int corner) {
        const Vector4 clip = _toClip * Vector4{corners[corner].x, corners[corner].y, corners[corner].z, 1};
        return Vector2{clip.x, clip.y} / clip.w;
    };
    const float shareOfTarget = std::abs(Cross(seen(2) - seen(0), seen(3) - seen(1))) / 8;
    return shareOfTarget * _target.x * _target.y > k_pixelsWorthACall;
}

Painter::Vertex* Painter::AddQuad(const AtlasRegion& picture, const std::array<Vector3, 4>& corners) {
    const Texture* page = picture.IsWhite && (!_page || IsLarge(corners)) ? nullptr : picture.Page;
    if (page != _page || _quadCount == k_quadsPerCall) Flush();
    _page = page;
    return &_vertices[4 * _quadCount++];
}

void Painter::Quad(const AtlasRegion& picture, const std::array<Vector3, 4>& corners, const Paint& paint, Vector2 from,
                   Vector2 to) {
    const Vector2 low = picture.At(from), high = picture.At(to);
    const std::uint32_t tint = Packed(paint.Tint), flash = paint.Flash.Packed();
    Vertex* quad = AddQuad(picture, corners);
    quad[0] = {corners[0], low, tint, flash};
    quad[1] = {corners[1], {high.x, low.y}, tint, flash};
    quad[2] = {corners[2], high, tint, flash};
    quad[3] = {corners[3], {low.x, high.y}, tint, flash};
}

void Painter::FadingQuad(const AtlasRegion& picture, const std::array<PaintVertex, 4>& corners, const Paint& paint) {
    const std::uint32_t flash = paint.Flash.Packed();
    Vertex* next =
        AddQuad(picture, {corners[0].Position, corners[1].Position, corners[2].Position, corners[3].Position});
    for (const auto& [position, point, alpha] : corners)
        *next++ = {position, picture.At(point), Packed(paint.Tint.WithAlpha(paint.Tint.a * alpha)), flash};
}

void Painter::Triangles(const AtlasRegion& picture, std::span<const PaintVertex> vertices, const Paint& paint) {
    for (std::size_t first = 0; first + 2 < vertices.size(); first += 3)
        FadingQuad(picture, {vertices[first], vertices[first + 1], vertices[first + 2], vertices[first + 2]}, paint);
}

void Painter::Flush() {
    if (_quadCount == 0) return;

    glViewport(0, 0, _target.x, _target.y);
    glDisable(GL_DEPTH_TEST);
    glDisable(GL_CULL_FACE);
    glEnable(GL_BLEND);
    glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
    if (_clip) {
        const Rect whole = Rect::FromSize({}, _target.ToFloats());
        const Rect real = whole.Intersection(Rect::FromSize(_clip->Min() * _pixelScale, _clip->Size() * _pixelScale));
        const int left = RoundToInt(real.x), bottom = RoundToInt(real.y);
        glEnable(GL_SCISSOR_TEST);
        glScissor(left, bottom, RoundToInt(real.Max().x) - left, RoundToInt(real.Max().y) - bottom);
    }

    const ShaderProgram& program = _page ? _device->Program : _device->PlainProgram;
    program.Use();
    program.Set("toClip", _toClip);
    if (_page) glBindTexture(GL_TEXTURE_2D, _page->Id());
    _device->Quads.SetVertices(std::as_bytes(std::span(_vertices).first(4 * _quadCount)), GL_STREAM_DRAW);
    _device->Quads.Draw(6 * _quadCount);
    glDisable(GL_SCISSOR_TEST);

    _quadCount = 0;
    ++_drawCalls;
}

}  // namespace Orvane
