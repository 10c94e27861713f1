#include "engine/render/figures/Mesh.h"

#include <algorithm>
#include <unordered_map>

#include "engine/base/Matrix.h"
#include "engine/render/figures/Figure.h"
#include "engine/render/figures/Lighting.h"
#include "engine/render/figures/Surface.h"

namespace Orvane {
namespace {

constexpr float k_weldsPerMetre = 2000;
constexpr float k_longestOutlineMitre = 1.5f;  // sharp tips would otherwise grow needles

Surface PlacedSurface(Solid solid, float figureScale, float pixelsPerMetre) {
    Quaternion turn = Quaternion::Euler(solid.Turned);
    if (solid.Tip && solid.Scale != 0) {
        turn = Quaternion::FromTo(Vector3::Up(), *solid.Tip - solid.At);
        solid.Height = Distance(*solid.Tip, solid.At) / solid.Scale;
    }
    Surface surface = Surface::Of(solid, solid.Scale * figureScale * pixelsPerMetre);
    for (auto& point : surface.Points) {
        point.Position = (solid.At + turn * point.Position * solid.Scale) * figureScale;
        point.Normal = turn * point.Normal;
    }
    return surface;
}

Mesh::Vertex WithTonesOf(const Solid& solid) {
    const auto fixed = [](Colour light, Colour own, Colour shade) {
        return Mesh::Vertex{.Light = light.WithAlpha(0), .Own = own, .Shade = shade.WithAlpha(0)};
    };
    if (solid.Unshaded) return fixed(solid.Colour, solid.Colour, solid.Colour);
    if (!solid.Tones.empty()) return fixed(solid.Tones[0], solid.Tones[1], solid.Tones[2]);
    return {.Light = solid.Colour.WithAlpha(Lighting::LightShare),
            .Own = solid.Colour,
            .Shade = solid.Colour.WithAlpha(solid.Shade)};
}

void AddSkin(Mesh& mesh, const Surface& surface, Mesh::Vertex vertex) {
    const auto first = static_cast<std::uint32_t>(mesh.Vertices.size());
    for (const auto& point : surface.Points) {
        vertex.Position = point.Position;
        vertex.Normal = point.Normal;
        mesh.Vertices.push_back(vertex);
    }
    for (std::uint32_t index : surface.Indices) mesh.Indices.push_back(first + index);
}

/// The way out from a corner at which faces with these normals meet.
Vector3 Mitre(std::span<const Vector3> normals) {
    Vector3 sum;
    for (Vector3 normal : normals) sum += normal;
    const Vector3 out = sum.Normalised();
    float least = 1;
    for (Vector3 normal : normals) least = std::min(least, Dot(normal, out));
    return out / std::max(least, 1 / k_longestOutlineMitre);
}

/// Points in one place are welded, or the hull would tear open along the edges as it grows.
void AddHull(Mesh& mesh, const Surface& surface) {
    const auto first = static_cast<std::uint32_t>(mesh.HullVertices.size());
    std::unordered_map<Vector3Int, std::uint32_t> cornerAt;
    std::vector<std::uint32_t> cornerOfPoint;
    std::vector<std::vector<Vector3>> normalsOfCorner;

    for (const auto& [position, normal] : surface.Points) {
        const Vector3 cell = position * k_weldsPerMetre;
        const auto [entry, isNew] = cornerAt.try_emplace({RoundToInt(cell.x), RoundToInt(cell.y), RoundToInt(cell.z)},
                                                         static_cast<std::uint32_t>(normalsOfCorner.size()));
        if (isNew) {
            mesh.HullVertices.push_back({position, {}});
            normalsOfCorner.emplace_back();
        }
        cornerOfPoint.push_back(entry->second);
        auto& normals = normalsOfCorner[entry->second];
        if (std::find(normals.begin(), normals.end(), normal) == normals.end()) normals.push_back(normal);
    }
    for (std::size_t corner = 0; corner < normalsOfCorner.size(); ++corner)
        mesh.HullVertices[first + corner].Outward = Mitre(normalsOfCorner[corner]);
    for (std::uint32_t index : surface.Indices) mesh.HullIndices.push_back(first + cornerOfPoint[index]);
}

}  // namespace

Mesh Mesh::Of(std::span<const Solid> solids, float scale, float pixelsPerMetre) {
    Mesh mesh;
    for (const Solid& solid : solids) {
        if (!solid.Fault().empty()) continue;
        const Surface surface = PlacedSurface(solid, scale, pixelsPerMetre);
        AddSkin(mesh, surface, WithTonesOf(solid));
        if (solid.Rim && (solid.Caps || solid.Shape != SolidShape::Cone)) AddHull(mesh, surface);
    }
    if (mesh.Vertices.empty()) return mesh;

    Vector3 min = mesh.Vertices[0].Position, max = min;
    for (const Vertex& vertex : mesh.Vertices) {
        min = Min(min, vertex.Position);
        max = Max(max, vertex.Position);
    }
    mesh.Box = Bounds::FromCorners(min, max);
    return mesh;
}

}  // namespace Orvane
