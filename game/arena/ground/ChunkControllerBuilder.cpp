/*
 * Picks the ground's controller by the class of its data asset: the first cast that succeeds
 * decides which component goes onto a new scene object, initialised before the caller gets it.
 */
#include "game/arena/ground/ChunkControllerBuilder.h"

#include "engine/base/Casts.h"
#include "engine/base/Errors.h"
#include "engine/scene/SceneObject.h"
#include "game/arena/ground/CustomChunkControllers.h"
#include "game/arena/ground/RandomChunkController.h"

namespace Veskar::Mirel::Game::ChunkSystem {
namespace {

template <class Controller, class Data>
Controller& Make(const char* name, const Data& data, Ref<Transform> player, ISquadActionService* actionsService) {
    auto& controller = SceneObject::Create(name).AddComponent<Controller>();
    // The group and random controllers keep a pointer to the data, so the asset must outlive them.
    controller.Initialise(player, data, actionsService);
    return controller;
}

}  // namespace

ChunkController& ChunkControllerBuilder::Build(const IChunkControllerData* data) const {
    if (const auto* group = As<GroupChunkControllerData>(data))
        return Make<GroupChunkController>("GroupChunkController", *group, _player, _actionsService);
    if (const auto* random = As<RandomChunkControllerData>(data))
        return Make<RandomChunkController>("RandomChunkController", *random, _player, _actionsService);
    if (const auto* single = As<SingleChunkControllerData>(data))
        return Make<SingleChunkController>("SingleChunkController", *single, _player, _actionsService);
    // A plain CustomChunkControllerData ends here too, as it is neither a group nor a single
    // chunk.
    throw ArgumentOutOfRangeError("chunkControllerData");
}

}  // namespace Veskar::Mirel::Game::ChunkSystem
