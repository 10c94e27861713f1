#include "engine/render/figures/Figure.h"

#include "engine/base/Format.h"
#include "engine/base/Global.h"
#include "engine/base/Log.h"
#include "engine/render/figures/Mesh.h"

namespace Orvane {
namespace {

constexpr int k_mostSides = 256;
constexpr std::size_t k_mostCorners = 512;

struct Primitives {
    Figure Cube, Sphere, Cylinder, Plane, Capsule;

    Primitives() {
        const Solid cylinder{.Shape = SolidShape::Cone, .At = {0, -0.5f, 0}};
        Cube.Solids = {{.Shape = SolidShape::Box, .At = {0, -0.5f, 0}}};
        Sphere.Solids = {{.Shape = SolidShape::Ball}};
        Cylinder.Solids = {cylinder};
        Plane.Solids = {{.Shape = SolidShape::Box, .Size = {1, 0, 1}, .Rim = false}};
        Capsule.Solids = {cylinder,
                          {.Shape = SolidShape::Ball, .At = {0, 0.5f, 0}, .From = 0},
                          {.Shape = SolidShape::Ball, .At = {0, -0.5f, 0}, .To = 0}};
    }
};

}  // namespace

std::string Solid::Fault() const {
    if (!Tones.empty() && Tones.size() != 3) return "there are three tones: light, own and shaded";
    if (Sides != 0 && (Sides < 3 || Sides > k_mostSides)) return Format("a cone has 3 to {0} sides", k_mostSides);
    if (Shape == SolidShape::Ball && !(-90 <= From && From < To && To <= 90))
        return "a ball runs from a lower to a higher latitude within -90 to 90";
    if (Shape == SolidShape::Ring && !(Arc > 0 && Arc <= 360)) return "a ring's arc is above 0 and at most 360";
    if (Shape == SolidShape::Plate && (Outline.size() < 3 || Outline.size() > k_mostCorners))
        return Format("a plate has 3 to {0} corners", k_mostCorners);
    if (Shape == SolidShape::Mesh && Triangles.size() % 3 != 0) return "a mesh has three points for each triangle";
    return {};
}

Figure* Figure::Of(Primitive primitive) {
    Primitives& all = Global<Primitives>();
    switch (primitive) {
        case Primitive::Cube: return &all.Cube;
        case Primitive::Sphere: return &all.Sphere;
        case Primitive::Cylinder: return &all.Cylinder;
        case Primitive::Plane: return &all.Plane;
        case Primitive::Capsule: return &all.Capsule;
        case Primitive::None: break;
    }
    return nullptr;
}

const std::shared_ptr<const Mesh>& Figure::GetMesh() const {
    if (!_mesh) _mesh = std::make_shared<Mesh>(Mesh::Of(Solids, Scale));
    return _mesh;
}

void Figure::OnLoaded() {
    for (std::size_t index = 0; index < Solids.size(); ++index) {
        const std::string fault = Solids[index].Fault();
        if (!fault.empty()) Log::Warning(Format("Figure {0}, solid {1}: {2}", Name(), index + 1, fault));
    }
}

}  // namespace Orvane
