#include "game/progress/tutorial/Types.h"

#include "engine/assets/AssetPath.h"
#include "engine/reflect/TypeRegistry.h"
#include "engine/ui/Picture.h"
#include "game/progress/tutorial/TutorialCanvas.h"
#include "game/progress/tutorial/TutorialData.h"
#include "game/progress/tutorial/TutorialScreen.h"
#include "game/progress/unlocks/FeatureTypeUtils.h"
#include "player/animation/AnimationFSMMono.h"

namespace Veskar::Mirel::Game {

void Tutorial::PrefabTutorialStepData::Describe(RulesOf<PrefabTutorialStepData>& rules) {
    rules.Member(&PrefabTutorialStepData::PrefabPath).Form(AssetPath::Read);
}

void Tutorial::TutorialFeatureData::Describe(RulesOf<TutorialFeatureData>& rules) {
    rules.AfterRead([](const TutorialFeatureData& entry) {
        UI::Data::FeatureTypeUtils::GetTutorialTypeForFeature(entry.FeatureType);
    });
}

void Tutorial::TutorialData::Describe(RulesOf<TutorialData>& rules) {
    rules.Member(&TutorialData::TutorialCanvasPrefabPath).Form(AssetPath::ReadOf<TutorialCanvas>);
    rules.Member(&TutorialData::TutorialPointerPath).Form(AssetPath::Read);
}

void RegisterTutorialTypes(TypeRegistry& types) {
    types.Add<Tutorial::TutorialData>();
    types.Add<Tutorial::PointerTutorialStepData>();
    types.Add<Tutorial::PrefabTutorialStepData>();

    types.Add<Tutorial::TutorialCanvas>().Needs({"TutorialMono", "RaycastFilter", "ClickImage", "Animator"});
    types.Add<Tutorial::TutorialMono>();
    types.Add<Tutorial::TutorialRaycastFilter>();
    types.Add<Tutorial::TutorialScreen>();
}

}  // namespace Veskar::Mirel::Game
