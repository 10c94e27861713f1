#include "game/arena/Types.h"

#include "engine/reflect/TypeRegistry.h"
#include "game/arena/GameplaySequencer.h"
#include "game/arena/PoolingConfig.h"
#include "game/arena/data/DropSequenceData.h"
#include "game/arena/data/PhaseData.h"
#include "game/arena/data/Shapes.h"
#include "game/arena/phases/FlockLane.h"
#include "game/cutscenes/CutsceneMono.h"
#include "game/enemies/data/EnemyData.h"
#include "game/hero/Player.h"
#include "game/objectives/ObjectiveProgressView.h"
#include "game/objectives/data/ObjectiveData.h"
#include "game/sceneservices/LightingData.h"
#include "player/joystick/InputVariable.h"

namespace Veskar::Mirel::Game {

void RegisterArenaTypes(TypeRegistry& types) {
    types.Add<GameplaySequencer>();
    types.Add<GameplaySequencing::FlockLane>();

    types.Add<ArenaData>();
    types.Add<DropSequenceData>();
    types.Add<GlobalPoolBehaviourConfig>();

    types.Add<GameplaySequencing::GroupEnemyPhaseData>();
    types.Add<GameplaySequencing::ObjectivePhaseData>();
    types.Add<GameplaySequencing::RegularEnemyPhaseData>();
    types.Add<GameplaySequencing::SingleEnemyPhaseData>();
    types.Add<GameplaySequencing::DefaultDropPhaseData>();
    types.Add<GameplaySequencing::IntervalDropPhaseData>();

    types.Add<GameplaySequencing::CircleShapeData>();
    types.Add<GameplaySequencing::FrameContourShapeData>();
    types.Add<GameplaySequencing::RingContourShapeData>();
    types.Add<GameplaySequencing::SquareShapeData>();
}

}  // namespace Veskar::Mirel::Game
