#pragma once

// A thing of the world as a list of simple solids. One list serves twice: as a mesh, and drawn once as a sprite.
//
//     { "$type": "Figure", "Shadow": 0.5,
//       "Solids": [ { "Shape": "Cone", "Foot": 0.47, "Top": 0.27, "Height": 0.96, "Colour": "#FFCE38" },
//                   { "Shape": "Ball", "Radius": 0.27, "At": [0, 1.2, 0], "Colour": "#D08A62" } ] }
//
// Lengths are metres and angles degrees. Cones, boxes and plates stand on `At`; balls and rings lie around it.

#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/assets/Asset.h"
#include "engine/base/Colour.h"
#include "engine/base/Vector.h"
#include "engine/reflect/Members.h"

namespace Orvane {

struct Mesh;

enum class SolidShape { Cone, Ball, Box, Ring, Plate, Mesh };
ORVANE_ENUM(SolidShape, Cone, Ball, Box, Ring, Plate, Mesh)

struct Solid {
    SolidShape Shape = SolidShape::Ball;
    Vector3 At;
    Vector3 Turned;  ///< Euler angles
    float Scale = 1;

    float Foot = 0.5f;           ///< cone: lower radius
    float Top = 0.5f;            ///< cone: upper radius
    float Height = 1;            ///< cone and plate
    std::optional<Vector3> Tip;  ///< cone: where it ends, in place of `Height` and `Turned`
    int Sides = 0;               ///< cone: flat faces; 0 is round
    float Squash = 1;            ///< cone: its depth as a share of its width
    bool Caps = true;            ///< cone: without them it is a band, and shares the rim of what it lies on

    float Radius = 0.5f;           ///< ball and ring
    std::optional<Vector3> Radii;  ///< ball: half-axes, in place of `Radius`
    float From = -90;              ///< ball: the latitudes at which it is cut
    float To = 90;

    Vector3 Size{1, 1, 1};           ///< box
    float Thickness = 0.05f;         ///< ring: radius of its tube
    float Arc = 360;                 ///< ring: how far it runs, from +x towards +z
    std::vector<Vector2> Outline;    ///< plate: x and z of its corners
    std::vector<Vector3> Triangles;  ///< mesh: three points each, seen from both sides

    Orvane::Colour Colour{1, 1, 1, 1};
    float Shade = 0.4f;                 ///< how far the shaded tone goes towards the ambient colour
    std::vector<Orvane::Colour> Tones;  ///< light, own and shaded tone, whatever the light's colours
    bool Unshaded = false;
    bool Rim = true;

    /// Why it cannot be built; empty when it can.
    std::string Fault() const;

    ORVANE_MEMBERS(Solid, (), Shape, At, Turned, Scale, Foot, Top, Height, Tip, Sides, Squash, Caps, Radius, Radii,
                   From, To, Size, Thickness, Arc, Outline, Triangles, Colour, Shade, Tones, Unshaded, Rim)
};

/// White solids of size 1 around their middle. The capsule is 2 high, the plane lies on the ground.
enum class Primitive { None, Cube, Sphere, Cylinder, Plane, Capsule };
ORVANE_ENUM(Primitive, None, Cube, Sphere, Cylinder, Plane, Capsule)

class Figure : public Asset {
public:
    std::vector<Solid> Solids;
    float Scale = 1;   ///< of all solids together
    float Shadow = 0;  ///< radius of its shadow on the ground; 0 casts none

    /// Null for `Primitive::None`.
    static Figure* Of(Primitive primitive);

    /// Built on first use, after which changes to the solids no longer show.
    const std::shared_ptr<const Mesh>& GetMesh() const;

    void OnLoaded() override;

private:
    mutable std::shared_ptr<const Mesh> _mesh;

    ORVANE_MEMBERS(Figure, (Asset), Solids, Scale, Shadow)
};

}  // namespace Orvane
