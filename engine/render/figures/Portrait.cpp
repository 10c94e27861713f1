#include "engine/render/figures/Portrait.h"

#include <algorithm>
#include <bit>
#include <utility>

#include "engine/render/figures/Lighting.h"
#include "engine/render/figures/Mesh.h"

namespace Orvane {
namespace {

/// The larger the picture, the fewer have to do: it is drawn within the frame that first shows it.
int SamplesPerSide(Vector2Int pixels) {
    const int area = pixels.x * pixels.y;
    return area < 80 * 80 ? 4 : area < 200 * 200 ? 3 : 2;
}

Pixel ToPixel(Colour colour) {
    return std::bit_cast<Pixel>(colour.WithAlpha(1).Packed());
}

Vector3 BlownUp(const Mesh::HullVertex& vertex) {
    return vertex.Position + vertex.Outward * Lighting::RimWidth;
}

/// From where to where a triangle lies at that height. Most are long and slanting, and fill little of their box.
std::pair<float, float> SpanAt(float y, Vector2 a, Vector2 b, Vector2 c) {
    float left = Infinity, right = -Infinity;
    for (const auto& [from, to] : {std::pair(a, b), std::pair(b, c), std::pair(c, a)}) {
        if (from.y == to.y || y < std::min(from.y, to.y) || y > std::max(from.y, to.y)) continue;
        const float x = from.x + (to.x - from.x) * (y - from.y) / (to.y - from.y);
        left = std::min(left, x);
        right = std::max(right, x);
    }
    return {left, right};
}

/// Calls `visit(x, y, weights of the corners)` for each sample inside a triangle that faces the eye. y runs down.
template <class Visit>
void ForEachSample(Vector2 a, Vector2 b, Vector2 c, const Image& samples, Visit visit) {
    const float area = Cross(b - a, c - a);
    if (!(area > 0)) return;

    const Vector2 min = Min(a, Min(b, c)), max = Max(a, Max(b, c));
    const int bottom = std::min(FloorToInt(max.y), samples.Height() - 1);
    for (int y = std::max(FloorToInt(min.y), 0); y <= bottom; ++y) {
        const auto [left, right] = SpanAt(y + 0.5f, a, b, c);
        if (left > right) continue;
        const int last = std::min(FloorToInt(right), samples.Width() - 1);
        for (int x = std::max(FloorToInt(left), 0); x <= last; ++x) {
            const Vector2 sample{x + 0.5f, y + 0.5f};
            const Vector3 weights{Cross(b - sample, c - sample), Cross(c - sample, a - sample),
                                  Cross(a - sample, b - sample)};
            if (weights.x >= 0 && weights.y >= 0 && weights.z >= 0) visit(x, y, weights / area);
        }
    }
}

Image Averaged(const Image& samples, int perSide) {
    Image image(samples.Width() / perSide, samples.Height() / perSide);
    for (int y = 0; y < image.Height(); ++y) {
        for (int x = 0; x < image.Width(); ++x) {
            int red = 0, green = 0, blue = 0, covered = 0;
            for (int row = 0; row < perSide; ++row) {
                for (int column = 0; column < perSide; ++column) {
                    const Pixel sample = samples.At(x * perSide + column, y * perSide + row);
                    red += sample.r, green += sample.g, blue += sample.b, covered += sample.a != 0;
                }
            }
            if (covered == 0) continue;
            image.At(x, y) = {static_cast<std::uint8_t>(red / covered), static_cast<std::uint8_t>(green / covered),
                              static_cast<std::uint8_t>(blue / covered),
                              static_cast<std::uint8_t>(255 * covered / (perSide * perSide))};
        }
    }
    return image;
}

}  // namespace

Portrait::Portrait(const Mesh& mesh, float heading, float pitch, float roll)
    : _mesh(mesh),
      _toEye(Quaternion::Euler(0, 0, roll) * Quaternion::Euler(-pitch, 0, 0) * Quaternion::Euler(0, heading, 0)),
      _toWorld(Quaternion::Euler(pitch, 0, 0) * _toEye) {}

Rect Portrait::Frame() const {
    if (_mesh.Vertices.empty()) return {};

    Vector2 min{Infinity, Infinity}, max = -min;
    const auto include = [&](Vector3 point) {
        const Vector2 seen = (_toEye * point).XY();
        min = Min(min, seen);
        max = Max(max, seen);
    };
    for (const auto& vertex : _mesh.Vertices) include(vertex.Position);
    for (const auto& vertex : _mesh.HullVertices) include(BlownUp(vertex));
    return Rect::FromCorners(min, max);
}

Image Portrait::Draw(Vector2Int pixels, const Lighting& lighting) const {
    const Rect frame = Frame();
    if (frame.IsEmpty()) return Image(pixels.x, pixels.y);

    const int perSide = SamplesPerSide(pixels);
    Image samples(pixels.x * perSide, pixels.y * perSide);
    const auto project = [&](Vector3 point) {
        const Vector3 seen = _toEye * point;
        return Vector3{(seen.x - frame.x) / frame.width * samples.Width(),
                       (frame.Max().y - seen.y) / frame.height * samples.Height(), seen.z};
    };

    const Pixel rim = ToPixel(Lighting::RimColour);
    for (std::size_t first = 0; first < _mesh.HullIndices.size(); first += 3) {
        const auto corner = [&](int index) {
            return project(BlownUp(_mesh.HullVertices[_mesh.HullIndices[first + index]])).XY();
        };
        ForEachSample(corner(0), corner(1), corner(2), samples, [&](int x, int y, Vector3) { samples.At(x, y) = rim; });
    }

    const Vector3 towardsLight = _toWorld.Inverse() * lighting.TowardsLight;
    std::vector<float> depths(samples.Pixels().size(), Infinity);
    for (std::size_t first = 0; first < _mesh.Indices.size(); first += 3) {
        const auto corner = [&](int index) -> auto& { return _mesh.Vertices[_mesh.Indices[first + index]]; };
        const Mesh::Vertex &a = corner(0), &b = corner(1), &c = corner(2);
        const Vector3 seenA = project(a.Position), seenB = project(b.Position), seenC = project(c.Position);
        const Pixel light = ToPixel(Lerp(a.Light, lighting.LightColour, a.Light.a * lighting.Strength));
        const Pixel own = ToPixel(a.Own);
        const Pixel shade = ToPixel(Lerp(a.Shade, lighting.Ambient, a.Shade.a));

        ForEachSample(seenA.XY(), seenB.XY(), seenC.XY(), samples, [&](int x, int y, Vector3 weights) {
            const float depth = Dot(weights, {seenA.z, seenB.z, seenC.z});
            float& nearest = depths[static_cast<std::size_t>(y) * samples.Width() + x];
            if (depth > nearest) return;
            nearest = depth;
            const Vector3 normal = a.Normal * weights.x + b.Normal * weights.y + c.Normal * weights.z;
            const float facing = Dot(normal, towardsLight) / normal.Length();
            samples.At(x, y) = facing > Lighting::LightAbove ? light : facing > Lighting::OwnAbove ? own : shade;
        });
    }
    return Averaged(samples, perSide);
}

}  // namespace Orvane
