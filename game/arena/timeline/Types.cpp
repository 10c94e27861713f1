#include "game/arena/timeline/Types.h"

#include "engine/reflect/TypeRegistry.h"
#include "game/arena/cutscenes/CutsceneMono.h"
#include "game/arena/ground/ArenaTypeData.h"
#include "game/arena/objectives/ObjectiveProgressView.h"
#include "game/arena/objectives/data/ObjectiveData.h"
#include "game/arena/sceneservices/LightingData.h"
#include "game/arena/timeline/GameplaySequencer.h"
#include "game/arena/timeline/PoolingConfig.h"
#include "game/arena/timeline/data/ArenaData.h"
#include "game/arena/timeline/data/DropSequenceData.h"
#include "game/arena/timeline/data/PhaseData.h"
#include "game/arena/timeline/data/Shapes.h"
#include "game/arena/timeline/phases/FlockLane.h"
#include "game/combat/enemies/data/EnemyData.h"
#include "game/combat/hero/Player.h"
#include "player/joystick/InputVariable.h"

namespace Veskar::Mirel::Game {

void RegisterArenaTypes(TypeRegistry& types) {
    types.Add<GameplaySequencer>().Needs({"ViewBoundsController", "InputVariable", "ArenaTimer", "Player"});
    types.Add<GameplaySequencing::FlockLane>().Needs({"LeftLine", "RightLine", "Arrows"});

    types.Add<ArenaData>().Needs({"ArenaType", "WinTimeSeconds"});
    types.Add<ArenaEntrancePopupData>();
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
