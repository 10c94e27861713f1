#include "game/arena/timeline/phases/PhaseFactory.h"

#include "engine/base/Format.h"
#include "engine/base/Log.h"
#include "engine/render/Camera.h"
#include "game/arena/ground/ArenaTypeData.h"
#include "game/arena/timeline/Lookups.h"
#include "game/arena/timeline/phases/FormationPhases.h"
#include "game/arena/timeline/phases/ObjectivePhase.h"
#include "game/arena/timeline/phases/RegularEnemyPhase.h"
#include "game/arena/timeline/phases/SingleEnemyPhase.h"

namespace Veskar::Mirel::Game::GameplaySequencing {
namespace {

std::unique_ptr<IArenaPhase> GetObjectivePhase(const ObjectivePhaseData& data, const PhaseStart& start) {
    const std::vector<ObjectiveData*>& objectives = start.Setting.Arena->Objectives;
    if (data.Index >= 0 && data.Index < std::ssize(objectives) && objectives[data.Index])
        return std::make_unique<ObjectivePhase>(data, *objectives[data.Index], start.Setting, start.Culling);

    Log::Error(
        Format("No objective sequence was spawned for phaseData: {0},index: {1}", ClassNameOf(&data), data.Index));
    return nullptr;
}

}  // namespace

std::unique_ptr<IArenaPhase> PhaseFactory::GetProvider(const IArenaPhaseData* data, const PhaseStart& start) {
    if (const auto* objective = As<ObjectivePhaseData>(data)) return GetObjectivePhase(*objective, start);
    if (const auto* enemies = As<IEnemyPhaseData>(data)) return GetEnemyPhase(enemies, start);
    return nullptr;
}

std::unique_ptr<EnemyPhase> PhaseFactory::GetEnemyPhase(const IEnemyPhaseData* data, const PhaseStart& start) {
    if (const auto* regular = As<RegularEnemyPhaseData>(data)) {
        return std::make_unique<RegularEnemyPhase>(
            *regular, start, GetSpawnBoundsProvider(start.Setting.Arena->ArenaType.get(), start.Origin, *regular));
    }
    if (const auto* group = As<GroupEnemyPhaseData>(data)) return std::make_unique<GroupEnemyPhase>(*group, start);
    if (const auto* flock = As<FlockEnemyPhaseData>(data)) return std::make_unique<FlockEnemyPhase>(*flock, start);
    if (const auto* single = As<SingleEnemyPhaseData>(data))
        return std::make_unique<SingleEnemyPhase>(*single, start.Setting, start.Origin);
    throw ArgumentOutOfRangeError("enemyPhaseData");
}

std::unique_ptr<ISpawnBoundsProvider> PhaseFactory::GetSpawnBoundsProvider(const IArenaTypeData* arenaType,
                                                                           Ref<Transform> origin,
                                                                           const RegularEnemyPhaseData& data) {
    const Ref<Camera> camera = Camera::Main();
    const Vector2 inner = data.InnerBoundsOffset, outer = data.OuterBoundsOffset;
    const Walls walls = arenaType ? arenaType->GetWalls() : Walls();
    if (const Axis across = walls.Corridor(); across != Axis::None) {
        return std::make_unique<FollowerOriginSpawnBoundsProvider>(walls.Inside(), origin, camera, across, inner,
                                                                   outer);
    }
    return std::make_unique<ClampedBoundsProvider>(walls.Inside(), origin, camera, inner, outer);
}

std::unique_ptr<Enemies::CullingController> PhaseFactory::GetCullingController(
    const IArenaPhaseData* data, const PhaseSetting& setting, const ICullingProvider& cullingProvider,
    const Core::Template::Joystick::InputVariable* input) {
    const auto* regular = As<RegularEnemyPhaseData>(data);
    if (!regular) return std::make_unique<Enemies::CullingController>(cullingProvider);

    const IArenaTypeData* arenaType = setting.Arena->ArenaType.get();
    if (!arenaType) return nullptr;

    return std::make_unique<Enemies::AxisLockedTranslateCullingController>(
        cullingProvider, input, GetSpawnBoundsProvider(arenaType, setting.Player, *regular),
        arenaType->GetWalls().Corridor());
}

}  // namespace Veskar::Mirel::Game::GameplaySequencing
