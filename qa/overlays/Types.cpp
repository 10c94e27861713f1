/*
 * Enters the debug overlays, widgets and read-outs in a type registry. Each type is added once,
 * and the calls chained on Add attach the names it needs and the operations that can be reached by
 * name. The order runs by namespace and then by type name, which makes a missing entry easy to
 * spot. Names are plain text, so the compiler does not check them against the classes.
 */
#include "qa/overlays/Types.h"

#include "engine/reflect/TypeRegistry.h"
#include "qa/overlays/ColliderOverlay.h"
#include "qa/overlays/DebugObjects.h"
#include "qa/overlays/DebugWidgets.h"
#include "qa/overlays/QAPositionViewer.h"
#include "qa/overlays/QASpeedButtons.h"
#include "qa/overlays/ReadOuts.h"
#include "qa/overlays/TouchTracker.h"

namespace Veskar::QATools {

void RegisterTypes(TypeRegistry& types) {
    namespace QA = Mirel::Game::QA;
    using QA::QASpeedButtons;

    types.Add<Components::RuntimeColliderRenderer>();
    // The text matches the member _inputTracker without its underscore and with a capital.
    // TouchTracker uses that reference every frame without a null check, so it has to be filled
    // in. Its colours, fade time and touch index have defaults and are not listed.
    types.Add<Components::TouchTracker>().Needs({"InputTracker"});

    types.Add<Game::DebugMenuButtonCanvas>();
    types.Add<Game::Debug::ControlCall>();
    types.Add<Game::Debug::DebugButtonWithCallback>().Needs({"Button", "Label"});
    types.Add<Game::Debug::DebugFPSObject>();
    // The text and the member pointer are separate: renaming the method forces a change to the
    // pointer, while the text can stay as it is for whatever refers to it.
    types.Add<Game::Debug::DebugInputBlocker>().Operation("OnAwake", &Game::Debug::DebugInputBlocker::OnAwake);
    types.Add<Game::Debug::DebugObject>();
    types.Add<Game::Debug::SliderWithLabel>().Needs({"Slider", "Label"});

    types.Add<QA::QACumultativeDamageByPlayerDisplay>().Needs({"TextBox"});
    types.Add<QA::QAEnemiesHpDisplay>().Needs({"TextBox", "UnitsContainerData"});
    types.Add<QA::QAExtraInfoTracker>().Needs({"TextBox"});
    types.Add<QA::QAPlayerDPSDisplay>().Needs({"TextBox"});
    types.Add<QA::QAPlayerHpDisplay>().Needs({"TextBox", "PlayerHealth", "PlayerData"});
    types.Add<QA::QAPositionViewer>().Needs({"Text"});
    types.Add<QA::QAWaveDamageByPlayerDisplay>().Needs({"TextBox"});
    types.Add<QA::QAWeaponInfoTracker>().Needs({"TextBox"});
    types.Add<QA::QAXpDisplay>().Needs({"TextBox", "XPObject", "PlayerLevelObject", "FormulaData"});
    // All four needs and the whole list of operations hang on this single Add, so a new button
    // action goes into the chain, before the semicolon. The operations are sorted by name.
    types.Add<QASpeedButtons>()
        .Needs({"SliderObject", "SliderText", "ServicesData", "PlayerLevel"})
        .Operation("KillTroopers", &QASpeedButtons::KillTroopers)
        .Operation("LevelUp", &QASpeedButtons::LevelUp)
        .Operation("LoseArena", &QASpeedButtons::LoseArena)
        .Operation("ModifyTimescale", &QASpeedButtons::ModifyTimescale)
        .Operation("OverrideSliderValue", &QASpeedButtons::OverrideSliderValue)
        .Operation("PageLeft", &QASpeedButtons::PageLeft)
        .Operation("PageRight", &QASpeedButtons::PageRight)
        .Operation("ResetEnemyPos", &QASpeedButtons::ResetEnemyPos)
        .Operation("SpawnBeacon", &QASpeedButtons::SpawnBeacon)
        .Operation("SpawnBomb", &QASpeedButtons::SpawnBomb)
        .Operation("SpawnGear", &QASpeedButtons::SpawnGear)
        .Operation("SpawnGold", &QASpeedButtons::SpawnGold)
        .Operation("SpawnHealth", &QASpeedButtons::SpawnHealth)
        .Operation("SpawnMagnet", &QASpeedButtons::SpawnMagnet)
        .Operation("SpawnRandomTrooper", &QASpeedButtons::SpawnRandomTrooper)
        .Operation("SpawnSkillLottery", &QASpeedButtons::SpawnSkillLottery)
        .Operation("SpawnXPRing", &QASpeedButtons::SpawnXPRing)
        .Operation("ToggleHideContent", &QASpeedButtons::ToggleHideContent)
        .Operation("UpdateCurrentTimeScale", &QASpeedButtons::UpdateCurrentTimeScale)
        .Operation("WinArena", &QASpeedButtons::WinArena);
}

}  // namespace Veskar::QATools
