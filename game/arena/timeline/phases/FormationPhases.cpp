#include "game/arena/timeline/phases/FormationPhases.h"

#include <vector>

#include "engine/base/Casts.h"
#include "engine/base/Format.h"
#include "engine/scene/Layers.h"
#include "game/arena/ground/ArenaTypeData.h"
#include "game/arena/timeline/data/ArenaData.h"
#include "game/arena/timeline/phases/FlockLane.h"

namespace Veskar::Mirel::Game::GameplaySequencing {
namespace {

constexpr BoundsZone k_anySide[] = {BoundsZone::Top, BoundsZone::Top, BoundsZone::Right, BoundsZone::Left,
                                    BoundsZone::Bottom};

Vector3 SideOf(BoundsZone zone) {
    switch (zone) {
        case BoundsZone::Top: return {0, 0, 1};
        case BoundsZone::TopRight: return {1, 0, 1};
        case BoundsZone::TopLeft: return {-1, 0, 1};
        case BoundsZone::Left: return {-1, 0, 0};
        case BoundsZone::Right: return {1, 0, 0};
        case BoundsZone::Bottom: return {0, 0, -1};
        case BoundsZone::BottomLeft: return {-1, 0, -1};
        case BoundsZone::BottomRight: return {1, 0, -1};
        case BoundsZone::Center: break;
    }
    return {};
}

}  // namespace

const IShapeData& FormationPhase::Required(const IShapeData* shape) {
    if (!shape) throw ArgumentError("Shape", "A formation needs a shape.");
    return *shape;
}

void FormationPhase::OnUpdate(float deltaTime) {
    if (!IsRunning() || !Advance(deltaTime) || !TakeTurn() || !HasEnemy()) return;

    const Vector3 centre = DrawCentre();
    SpawnFormation(centre, _shape.GetPositions(centre));
}

std::string FormationPhase::MissingEnemyMessage(int enemyIndex) const {
    return Format("No enemy found for index: {0}", enemyIndex);
}

Vector3 FormationPhase::DrawCentre() {
    const std::span<const BoundsZone> zones = _zones.empty() ? k_anySide : _zones;
    const Vector3 reach = _start.Setting.ViewBounds.CameraBounds().Extents + Vector3::FromXZ(_shape.GetBounds());
    const auto centreIn = [&](std::size_t zone) {
        return _start.Origin->Position() + Scaled(reach, SideOf(zones[zone % zones.size()]));
    };

    const std::size_t drawn = _random.Index(zones.size());
    for (std::size_t zone = drawn; zone < drawn + zones.size(); ++zone)
        if (IsWithinWalls(centreIn(zone))) return centreIn(zone);
    return centreIn(drawn);
}

bool FormationPhase::IsWithinWalls(Vector3 position) const {
    const auto* walled = As<ConfinedArenaTypeData>(_start.Setting.Arena->ArenaType);
    return !walled || walled->EnvironmentBounds.Contains(position);
}

GroupEnemyPhase::GroupEnemyPhase(const GroupEnemyPhaseData& data, const PhaseStart& start)
    : FormationPhase(data, start, data.HasOrigin ? data.Origin.OriginPoints : std::span<const BoundsZone>()) {}

void GroupEnemyPhase::SpawnFormation(Vector3, std::span<const Vector3> positions) {
    for (const Vector3 position : positions) Spawn(position);
}

FlockEnemyPhase::FlockEnemyPhase(const FlockEnemyPhaseData& data, const PhaseStart& start)
    : FormationPhase(data, start, data.OriginPoints), _layer(Layers::Find("FlockEnemy")) {}

void FlockEnemyPhase::SpawnFormation(Vector3 centre, std::span<const Vector3> positions) {
    // Whoever is born beyond a wall is culled at once, and the lane would warn of nobody.
    std::vector<Vector3> members(positions.begin(), positions.end());
    std::erase_if(members, [&](Vector3 member) { return !IsWithinWalls(member); });

    const Vector3 direction = (_start.Origin->Position() - centre).Normalised();
    for (const Vector3 member : members) Spawn(member, _layer, direction);
    FlockLane::Show(centre, direction, members);
}

}  // namespace Veskar::Mirel::Game::GameplaySequencing
