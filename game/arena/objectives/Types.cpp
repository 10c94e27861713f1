/*
 * Tells the reflection system about the records and components of objectives. The Describe
 * functions mark which string members hold asset paths, so that these are read through
 * AssetPath::Read and other strings stay plain text. RegisterObjectivesTypes then adds the
 * concrete classes to the registry: first the data records, then the components.
 */
#include "game/arena/objectives/Types.h"

#include "engine/assets/AssetPath.h"
#include "engine/reflect/TypeRegistry.h"
#include "engine/render/Sprite.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "game/arena/objectives/Objective.h"
#include "game/arena/objectives/ObjectiveProgressView.h"
#include "game/arena/objectives/data/ObjectiveData.h"
#include "game/arena/objectives/data/ObjectiveEntity.h"
#include "game/arena/objectives/units/Gaze.h"
#include "game/arena/objectives/units/UnitStates.h"
#include "game/combat/enemies/data/EnemyData.h"
#include "game/combat/weapons/data/WeaponData.h"

void Veskar::Game::Scene::Main::Objectives::DefaultObjectiveData::Describe(RulesOf<DefaultObjectiveData>& rules) {
    // The three members share one type, pointer to a string member, which is what lets a single
    // loop cover them.
    for (const auto path :
         {&DefaultObjectiveData::HitVfx, &DefaultObjectiveData::DeathVfx, &DefaultObjectiveData::DeathSfx})
        rules.Member(path).Form(AssetPath::Read);
}

namespace Veskar::Mirel::Game {

// ObjectiveName is a string too, but gets no form because it is text to show.
void Objectives::ObjectiveData::Describe(RulesOf<ObjectiveData>& rules) {
    rules.Member(&ObjectiveData::PrefabPath).Form(AssetPath::Read);
    rules.Member(&ObjectiveData::AreaIndicatorPath).Form(AssetPath::Read);
}

void Objectives::ObjectiveMessageData::Describe(RulesOf<ObjectiveMessageData>& rules) {
    rules.Member(&ObjectiveMessageData::ToastPath).Form(AssetPath::Read);
}

void Objectives::Configuration::UnitWithHealthData::Describe(RulesOf<UnitWithHealthData>& rules) {
    rules.Member(&UnitWithHealthData::DeathVfx).Form(AssetPath::Read);
    rules.Member(&UnitWithHealthData::DeathSfx).Form(AssetPath::Read);
    rules.Member(&UnitWithHealthData::HitVfx).Form(AssetPath::Read);
}

void RegisterObjectivesTypes(TypeRegistry& types) {
    namespace Configuration = Objectives::Configuration;
    namespace Kinds = Veskar::Game::Scene::Main::Objectives;

    // The type records are held through a pointer to IObjectiveData, so a new kind of objective
    // needs its class in this list too.
    types.Add<ObjectiveData>();
    types.Add<Kinds::DefaultObjectiveData>();
    types.Add<Kinds::EggCoreObjectiveData>();
    types.Add<Kinds::MiniBossObjectiveData>();
    types.Add<Kinds::NestObjectiveData>();
    types.Add<Kinds::UndefinedObjectiveData>();
    // The same holds for unit records, which are held through pointers to IUnitData, at the top of
    // the tree and among the children of a parent.
    types.Add<Configuration::UnitDefaultData>();
    types.Add<Configuration::UnitMiniBossData>();
    types.Add<Configuration::UnitWithHealthAndChildrenData>();
    types.Add<Configuration::UnitWithHealthData>();
    types.Add<Configuration::UnitWithWeaponWithHealthAndChildrenData>();

    types.Add<Configuration::ObjectiveEntitiesConnector>();
    types.Add<Configuration::ObjectiveEntity>();
    types.Add<Components::Objectives::Gaze>();
    types.Add<Components::Objectives::ObjectiveUnitObjectSwapper>();
    types.Add<Components::Objectives::ObjectiveUnitParticlePlayer>();
    types.Add<ObjectiveAreaIndicator>();
    // The view uses these four without a null check. The timer image is left out because DoUpdate
    // tests it before use.
    types.Add<ObjectiveProgressView>().Needs({"TimerText", "InfoText", "NameText", "ProgressSliderImage"});
}

}  // namespace Veskar::Mirel::Game
