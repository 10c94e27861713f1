/*
 * Turns one solid into triangles with normals. Round shapes sweep a profile round the y axis,
 * prisms raise an outline, and loose triangles are doubled to show from both sides. The builders
 * append to one surface through AddTriangle, which settles the winding from the normals, so these
 * have to point outwards beforehand. Stretch reshapes whatever the surface holds by then, which is
 * why cones and balls call it last.
 */
#include "engine/render/figures/Surface.h"

#include <algorithm>
#include <span>

#include "engine/base/Curves.h"
#include "engine/render/figures/Figure.h"

namespace Orvane {
namespace {

constexpr float k_roundness = 0.25f;  // pixels by which a flat face may miss the curve it stands for
constexpr float k_fewestFaces = 8;
constexpr float k_mostFaces = 256;

/// A point of the line that is swept round the y axis: x is its distance from the axis.
struct ProfilePoint {
    Vector2 Position;
    Vector2 Normal;
};

// With n faces, a circle of radius r is missed by about r * Pi² / (2n²); this is solved for n. A
// radius of 32 pixels gives Pi * sqrt(32 / 0.5) = 25.1, so 26 faces, or 13 for 180 degrees. The
// limits apply to the full circle, before the part is taken.
int FacesAround(float pixels, float degrees = 360) {
    const float whole = Clamp(Pi * std::sqrt(std::abs(pixels) / (2 * k_roundness)), k_fewestFaces, k_mostFaces);
    return std::max(2, CeilToInt(whole * degrees / 360));
}

Vector2 OnCircle(float degrees) {
    return {Cos(ToRadians(degrees)), Sin(ToRadians(degrees))};
}

/// Winds it to agree with its normals, and drops it if it has no area.
void AddTriangle(Surface& surface, std::uint32_t a, std::uint32_t b, std::uint32_t c) {
    const auto& points = surface.Points;
    const Vector3 facing = Cross(points[b].Position - points[a].Position, points[c].Position - points[a].Position);
    // Such triangles arise where points fall together on the axis, as at a cone's tip or a ball's
    // pole.
    if (facing.SquaredLength() < 1e-14f) return;
    if (Dot(facing, points[a].Normal + points[b].Normal + points[c].Normal) < 0) std::swap(b, c);
    surface.Indices.insert(surface.Indices.end(), {a, b, c});
}

// The corners get points of their own with one normal, so the edge to the next face stays sharp.
// The fan from the first corner would spill out of a face with a notch.
void AddConvexFace(Surface& surface, std::span<const Vector3> corners, Vector3 normal) {
    const auto first = static_cast<std::uint32_t>(surface.Points.size());
    for (Vector3 corner : corners) surface.Points.push_back({corner, normal});
    for (std::uint32_t index = 2; index < corners.size(); ++index)
        AddTriangle(surface, first, first + index - 1, first + index);
}

void AddDisc(Surface& surface, float radius, float height, int faces, Vector3 normal) {
    std::vector<Vector3> corners;
    for (int face = 0; face < faces; ++face)
        corners.push_back(Vector3::FromXZ(OnCircle(360.f * face / faces) * radius, height));
    AddConvexFace(surface, corners, normal);
}

// Lays down faces + 1 columns of profile points and joins neighbouring columns with two triangles
// a step. Faces share the points between them, so the light blends across and the skin looks
// round.
void Sweep(Surface& surface, std::span<const ProfilePoint> profile, int faces, float degrees = 360) {
    const auto first = static_cast<std::uint32_t>(surface.Points.size());
    const auto count = static_cast<std::uint32_t>(profile.size());
    for (int face = 0; face <= faces; ++face) {
        // 360 degrees become 0 here, so the last column of a full turn falls exactly on the first
        // and leaves no slit.
        const Vector2 out = OnCircle(std::fmod(degrees * face / faces, 360.f));
        for (const auto& [position, normal] : profile)
            surface.Points.push_back(
                {Vector3::FromXZ(out * position.x, position.y), Vector3::FromXZ(out * normal.x, normal.y)});
    }
    for (int face = 0; face < faces; ++face) {
        for (std::uint32_t step = 0; step + 1 < count; ++step) {
            const std::uint32_t here = first + face * count + step, beside = here + count;
            AddTriangle(surface, here, beside, here + 1);
            AddTriangle(surface, here + 1, beside, beside + 1);
        }
    }
}

void Stretch(Surface& surface, Vector3 by) {
    // Normals have to shrink where positions grow, or they would no longer stand upright on the
    // skin. The products of the other two axes do this without dividing by an axis: {1, 1, 0.5}
    // gives {0.5, 0.5, 1}.
    const Vector3 normalsBy{by.y * by.z, by.x * by.z, by.x * by.y};
    for (auto& point : surface.Points) {
        point.Position = Scaled(point.Position, by);
        point.Normal = Scaled(point.Normal, normalsBy / normalsBy.Length()).Normalised();
    }
}

void AddCone(Surface& surface, const Solid& cone, float pixelsPerMetre) {
    const int faces = cone.Sides ? cone.Sides : FacesAround(std::max(cone.Foot, cone.Top) * pixelsPerMetre);
    // The side's normal, as its parts away from the axis and up. Foot 2, Top 1 and Height 1 give
    // equal parts of both; with equal radii it is level.
    const Vector2 slope = Vector2{cone.Height, cone.Foot - cone.Top}.Normalised();
    if (cone.Sides == 0) Sweep(surface, {{{{cone.Foot, 0}, slope}, {{cone.Top, cone.Height}, slope}}}, faces);

    for (int side = 0; side < cone.Sides; ++side) {
        // The remainder brings the last side back to exactly the first corner.
        const Vector2 from = OnCircle(360.f * side / faces), to = OnCircle(360.f * ((side + 1) % faces) / faces);
        const Vector3 corners[] = {Vector3::FromXZ(from * cone.Foot), Vector3::FromXZ(to * cone.Foot),
                                   Vector3::FromXZ(to * cone.Top, cone.Height),
                                   Vector3::FromXZ(from * cone.Top, cone.Height)};
        AddConvexFace(surface, corners, Vector3::FromXZ((from + to).Normalised() * slope.x, slope.y));
    }
    if (cone.Caps) {
        AddDisc(surface, cone.Foot, 0, faces, Vector3::Down());
        AddDisc(surface, cone.Top, cone.Height, faces, Vector3::Up());
    }
    Stretch(surface, {1, 1, cone.Squash});
}

void AddBall(Surface& surface, const Solid& ball, float pixelsPerMetre) {
    // A single negative radius would mirror the ball and leave its normals pointing inwards, so
    // signs are dropped.
    const Vector3 radii = Abs(ball.Radii.value_or(Vector3::One() * ball.Radius));
    const float radius = std::max({radii.x, radii.y, radii.z}) * pixelsPerMetre;
    const int faces = FacesAround(radius), bands = FacesAround(radius, ball.To - ball.From);

    std::vector<ProfilePoint> profile;
    for (int band = 0; band <= bands; ++band) {
        // The ball is built with radius 1, where a point is its own normal, and gets its size from
        // Stretch. From and To are latitudes, with the poles at -90 and 90.
        const Vector2 point = OnCircle(Lerp(ball.From, ball.To, static_cast<float>(band) / bands));
        profile.push_back({point, point});
    }
    Sweep(surface, profile, faces);
    const Vector2 lowest = profile.front().Position, highest = profile.back().Position;
    // A ball that stops short of a pole is closed with a disc: From 0 makes a dome with a floor at
    // height 0.
    if (ball.From > -90) AddDisc(surface, lowest.x, lowest.y, faces, Vector3::Down());
    if (ball.To < 90) AddDisc(surface, highest.x, highest.y, faces, Vector3::Up());
    Stretch(surface, radii);
}

void AddRing(Surface& surface, const Solid& ring, float pixelsPerMetre) {
    const int bands = FacesAround(ring.Thickness * pixelsPerMetre);
    std::vector<ProfilePoint> profile;
    for (int band = 0; band <= bands; ++band) {
        const Vector2 out = OnCircle(360.f * (band % bands) / bands);
        profile.push_back({Vector2{ring.Radius, 0} + out * ring.Thickness, out});
    }
    // Reckoned at the outer edge, the largest circle of the ring, where flat faces miss the curve
    // by the most.
    Sweep(surface, profile, FacesAround((ring.Radius + ring.Thickness) * pixelsPerMetre, ring.Arc), ring.Arc);
}

// Tells whether a corner can be cut off without taking in another point of the outline. The
// outline has to run so that its area counts as positive; a negative turn is then a notch.
bool IsEar(std::span<const Vector2> outline, std::size_t index) {
    const std::size_t count = outline.size();
    const Vector2 a = outline[(index + count - 1) % count], b = outline[index], c = outline[(index + 1) % count];
    if (Cross(b - a, c - b) < 0) return false;
    return std::none_of(outline.begin(), outline.end(), [&](Vector2 point) {
        if (point == a || point == b || point == c) return false;
        return Cross(b - a, point - a) >= 0 && Cross(c - b, point - b) >= 0 && Cross(a - c, point - c) >= 0;
    });
}

void AddPrism(Surface& surface, std::vector<Vector2> outline, float height) {
    // Twice the signed area, of which the sign matters: IsEar and the normals of the walls both
    // need it positive. A floor of 1 by 1 gives 4 * 0.5 = 2.
    float area = 0;
    for (std::size_t index = 0; index < outline.size(); ++index)
        area += Cross(outline[index], outline[(index + 1) % outline.size()]);
    if (area < 0) std::reverse(outline.begin(), outline.end());

    for (std::size_t index = 0; index < outline.size(); ++index) {
        const Vector2 from = outline[index], to = outline[(index + 1) % outline.size()];
        const Vector3 wall[] = {Vector3::FromXZ(from), Vector3::FromXZ(to), Vector3::FromXZ(to, height),
                                Vector3::FromXZ(from, height)};
        AddConvexFace(surface, wall, Vector3::FromXZ(Perpendicular(from - to).Normalised()));
    }

    // Floor and lid may have notches, so they are cut off corner by corner.
    while (outline.size() >= 3) {
        const std::size_t count = outline.size();
        // If no corner passes, the search stops at the last one and that is cut, so each round
        // removes a corner and the loop ends. Six corners make four triangles each for floor and
        // lid.
        std::size_t ear = 0;
        while (ear + 1 < count && !IsEar(outline, ear)) ++ear;
        const Vector2 a = outline[(ear + count - 1) % count], b = outline[ear], c = outline[(ear + 1) % count];
        const auto addAt = [&](float y, Vector3 normal) {
            AddConvexFace(surface, {{Vector3::FromXZ(a, y), Vector3::FromXZ(b, y), Vector3::FromXZ(c, y)}}, normal);
        };
        addAt(0, Vector3::Down());
        addAt(height, Vector3::Up());
        outline.erase(outline.begin() + ear);
    }
}

// Centred on the y axis, with its floor at height 0.
void AddBox(Surface& surface, Vector3 size) {
    const float x = size.x / 2, z = size.z / 2;
    AddPrism(surface, {{-x, -z}, {x, -z}, {x, z}, {-x, z}}, size.y);
}

// The second copy has its normal turned round, so AddTriangle winds it the other way. Points left
// over after the last full three are ignored.
void AddTwoSided(Surface& surface, std::span<const Vector3> points) {
    for (std::size_t first = 0; first + 2 < points.size(); first += 3) {
        const auto corners = points.subspan(first, 3);
        const Vector3 normal = Cross(corners[1] - corners[0], corners[2] - corners[0]).Normalised();
        AddConvexFace(surface, corners, normal);
        AddConvexFace(surface, corners, -normal);
    }
}

}  // namespace

Surface Surface::Of(const Solid& solid, float pixelsPerMetre) {
    Surface surface;
    switch (solid.Shape) {
        case SolidShape::Cone: AddCone(surface, solid, pixelsPerMetre); break;
        case SolidShape::Ball: AddBall(surface, solid, pixelsPerMetre); break;
        case SolidShape::Box: AddBox(surface, solid.Size); break;
        case SolidShape::Ring: AddRing(surface, solid, pixelsPerMetre); break;
        case SolidShape::Plate: AddPrism(surface, solid.Outline, solid.Height); break;
        case SolidShape::Mesh: AddTwoSided(surface, solid.Triangles); break;
    }
    return surface;
}

}  // namespace Orvane
