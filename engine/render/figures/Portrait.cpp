/*
 * Rasterises a mesh on the CPU into a picture with a rim and three steps of light. Draw fits the
 * frame to the picture, projects hull and skin into sample space and drops the triangles that face
 * away. It then works downwards in bands that share one buffer: rim first, skin over it by depth,
 * then the average of several samples a pixel. The portrait holds the mesh by reference, so the
 * mesh has to outlive it.
 */
#include "engine/render/figures/Portrait.h"

#include <algorithm>
#include <bit>
#include <utility>

#include "engine/render/figures/Lighting.h"
#include "engine/render/figures/Mesh.h"

namespace Orvane {
namespace {

constexpr int k_rowsInABand = 32;

/// The larger the picture, the fewer have to do: it is drawn within the frame that first shows it.
int SamplesPerSide(Vector2Int pixels) {
    const int area = pixels.x * pixels.y;
    // A picture of 80 by 80 is no longer below the first limit and gets 3 a side, or 9 a pixel.
    return area < 80 * 80 ? 4 : area < 200 * 200 ? 3 : 2;
}

// Alpha is forced to full because AverageInto takes a sample with alpha 0 for an uncovered one.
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
        // A level edge would divide by zero, and the other two edges reach its ends anyway. Where
        // no edge crosses y, left stays above right, which the caller takes for an empty row.
        if (from.y == to.y || y < std::min(from.y, to.y) || y > std::max(from.y, to.y)) continue;
        // For (0, 0), (4, 0), (0, 4) at y = 1 the slanting edge gives 4 - 4 * 1 / 4 = 3 and the
        // upright one 0.
        const float x = from.x + (to.x - from.x) * (y - from.y) / (to.y - from.y);
        left = std::min(left, x);
        right = std::max(right, x);
    }
    return {left, right};
}

/// The samples of some rows of the picture. All at once would take megabytes, and fresh memory is slow to come by.
struct SampleBand {
    int Top = 0;  ///< in rows of samples
    Image Samples;
    std::vector<float> Depths;

    SampleBand(int width, int height) : Samples(width, height), Depths(Samples.Pixels().size()) {}

    void BeginAt(int top) {
        Top = top;
        std::ranges::fill(Samples.Pixels(), Pixel{});
        std::ranges::fill(Depths, Infinity);
    }

    /// Calls `visit(sample, its depth, weights of the corners)` inside a triangle that faces the eye. y runs down.
    template <class Visit>
    void ForEachSample(Vector2 a, Vector2 b, Vector2 c, Visit visit) {
        const int bottom = std::min(FloorToInt(std::max({a.y, b.y, c.y})), Top + Samples.Height() - 1);
        const float area = Cross(b - a, c - a);
        for (int y = std::max(FloorToInt(std::min({a.y, b.y, c.y})), Top); y <= bottom; ++y) {
            const auto [left, right] = SpanAt(y + 0.5f, a, b, c);
            if (left > right) continue;
            const int last = std::min(FloorToInt(right), Samples.Width() - 1);
            for (int x = std::max(FloorToInt(left), 0); x <= last; ++x) {
                const Vector2 sample{x + 0.5f, y + 0.5f};
                // Each weight is twice the area of the triangle between the sample and the side
                // opposite that corner. Together they make `area`, so dividing by it lets them sum
                // to 1.
                const Vector3 weights{Cross(b - sample, c - sample), Cross(c - sample, a - sample),
                                      Cross(a - sample, b - sample)};
                if (weights.x >= 0 && weights.y >= 0 && weights.z >= 0)
                    visit(Samples.At(x, y - Top), Depths[(y - Top) * Samples.Width() + x], weights / area);
            }
        }
    }

    // Colour is averaged over the covered samples alone, so an edge pixel keeps the figure's
    // colour and shows its partial cover in alpha: 3 of 4 samples give 255 * 3 / 4 = 191. Top has
    // to be a multiple of perSide, or a pixel's samples would straddle two bands.
    void AverageInto(Image& image, int perSide) const {
        for (int y = Top / perSide; y < std::min((Top + Samples.Height()) / perSide, image.Height()); ++y) {
            for (int x = 0; x < image.Width(); ++x) {
                int red = 0, green = 0, blue = 0, covered = 0;
                for (int row = 0; row < perSide; ++row) {
                    for (int column = 0; column < perSide; ++column) {
                        const Pixel sample = Samples.At(x * perSide + column, y * perSide + row - Top);
                        red += sample.r, green += sample.g, blue += sample.b, covered += sample.a != 0;
                    }
                }
                if (covered == 0) continue;
                image.At(x, y) = {static_cast<std::uint8_t>(red / covered), static_cast<std::uint8_t>(green / covered),
                                  static_cast<std::uint8_t>(blue / covered),
                                  static_cast<std::uint8_t>(255 * covered / (perSide * perSide))};
            }
        }
    }
};

/// A triangle that faces the eye. x and y count samples, z is the depth.
struct Face {
    Vector3 A, B, C;
    const std::uint32_t* Indices;

    bool Touches(const SampleBand& band) const {
        return std::max({A.y, B.y, C.y}) >= band.Top && std::min({A.y, B.y, C.y}) < band.Top + band.Samples.Height();
    }
};

// Projects each vertex once, since triangles share them. The faces keep pointers into `indices`,
// which must outlast them and come in threes.
template <class Vertex>
std::vector<Face> FacesOf(const std::vector<Vertex>& vertices, const std::vector<std::uint32_t>& indices,
                          auto project) {
    std::vector<Vector3> seen(vertices.size());
    std::ranges::transform(vertices, seen.begin(), project);

    std::vector<Face> faces;
    for (std::size_t first = 0; first < indices.size(); first += 3) {
        const Face face{seen[indices[first]], seen[indices[first + 1]], seen[indices[first + 2]], &indices[first]};
        // Above 0 means clockwise on the picture, where y points down. Triangles seen edge-on go
        // too, as ForEachSample divides by this area.
        if (Cross(face.B.XY() - face.A.XY(), face.C.XY() - face.A.XY()) > 0) faces.push_back(face);
    }
    return faces;
}

// Neither reads nor writes depth: skin drawn afterwards covers the rim, however near the hull
// lies.
void DrawRim(const Face& face, SampleBand& band) {
    const Pixel rim = ToPixel(Lighting::RimColour);
    band.ForEachSample(face.A.XY(), face.B.XY(), face.C.XY(), [&](Pixel& sample, float, Vector3) { sample = rim; });
}

/// `lighting` is turned as the mesh is.
void DrawSkin(const Face& face, const Mesh& mesh, const Lighting& lighting, SampleBand& band) {
    const Mesh::Vertex &a = mesh.Vertices[face.Indices[0]], &b = mesh.Vertices[face.Indices[1]],
                       &c = mesh.Vertices[face.Indices[2]];
    // The three colours come from the first corner and hold for the whole triangle; depth and
    // normal are blended between the corners.
    const Pixel light = ToPixel(Lerp(a.Light, lighting.LightColour, a.Light.a * lighting.Strength));
    const Pixel own = ToPixel(a.Own);
    const Pixel shade = ToPixel(Lerp(a.Shade, lighting.Ambient, a.Shade.a));

    band.ForEachSample(face.A.XY(), face.B.XY(), face.C.XY(), [&](Pixel& sample, float& nearest, Vector3 weights) {
        const float depth = Dot(weights, {face.A.z, face.B.z, face.C.z});
        if (depth > nearest) return;
        nearest = depth;
        const Vector3 normal = a.Normal * weights.x + b.Normal * weights.y + c.Normal * weights.z;
        // A blend of normals can be shorter than 1, hence the division.
        const float facing = Dot(normal, lighting.TowardsLight) / normal.Length();
        sample = facing > Lighting::LightAbove ? light : facing > Lighting::OwnAbove ? own : shade;
    });
}

}  // namespace

// The rightmost turn comes first: heading, then pitch, then roll. _toWorld takes the pitch back,
// so without a roll it is the heading alone, and the light falls the same way however steeply one
// looks down. It reads _toEye, which therefore has to be declared before it.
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
    // Without the blown-up hull the rim would be cut off at the picture's edge.
    for (const auto& vertex : _mesh.HullVertices) include(BlownUp(vertex));
    return Rect::FromCorners(min, max);
}

Image Portrait::Draw(Vector2Int pixels, const Lighting& lighting) const {
    const Rect frame = Frame();
    if (frame.IsEmpty()) return Image(pixels.x, pixels.y);

    const int perSide = SamplesPerSide(pixels), width = pixels.x * perSide, height = pixels.y * perSide;
    // The top of the frame lands on row 0, as y runs down in the picture. With a frame that starts
    // at x = -1 and is 2 wide, and 200 samples across, x = 0 lands on 100.
    const auto project = [&](Vector3 point) {
        const Vector3 seen = _toEye * point;
        return Vector3{(seen.x - frame.x) / frame.width * width, (frame.Max().y - seen.y) / frame.height * height,
                       seen.z};
    };
    const auto rim = FacesOf(_mesh.HullVertices, _mesh.HullIndices, [&](auto& it) { return project(BlownUp(it)); });
    const auto skin = FacesOf(_mesh.Vertices, _mesh.Indices, [&](auto& it) { return project(it.Position); });
    Lighting turned = lighting;
    // Turning the light once into the mesh's space spares turning the normal at each sample.
    turned.TowardsLight = _toWorld.Inverse() * lighting.TowardsLight;

    Image image(pixels.x, pixels.y);
    // A picture of 100 by 100 has 300 rows of samples and a band of 96, which starts at 0, 96, 192
    // and 288. The last one reaches past the end, where AverageInto stops at the image's height.
    SampleBand band(width, std::min(k_rowsInABand, pixels.y) * perSide);
    for (int top = 0; top < height; top += band.Samples.Height()) {
        band.BeginAt(top);
        for (const Face& face : rim)
            if (face.Touches(band)) DrawRim(face, band);
        for (const Face& face : skin)
            if (face.Touches(band)) DrawSkin(face, _mesh, turned, band);
        band.AverageInto(image, perSide);
    }
    return image;
}

}  // namespace Orvane
