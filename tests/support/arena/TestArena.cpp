/*
 * Sets up a playable arena from real assets and records what happens in it. The constructor joins
 * hero, camera, view and combat services, and prepares `Setting`. `Define` turns a few JSON
 * members into an arena asset, and `Play` makes the pools if need be and starts a new sequencer on
 * that arena. Time then passes through the methods of `TestWorld`, while toasts, started items and
 * telemetry calls gather in public lists for the test to read.
 */
#include "tests/support/arena/TestArena.h"

#include <cmath>

#include "app/AllTypes.h"
#include "engine/assets/Template.h"
#include "engine/base/Clock.h"
#include "engine/physics/Collider.h"
#include "engine/render/Camera.h"
#include "game/arena/ground/ArenaTypeData.h"
#include "game/arena/objectives/ObjectiveProgressView.h"
#include "game/arena/timeline/PoolingConfig.h"
#include "game/combat/feedback/DamageIndicatorData.h"
#include "player/joystick/InputVariable.h"

namespace Veskar::Mirel::Game::GameplaySequencing {

TestArena::TestArena()
    : TestWorld({.Registrations = {RegisterAllTypes}}),
      _input(*Assets::Load<Core::Template::Joystick::InputVariable>("Variables/InputVariable")) {
    Hero = Assets::Load<Template>(Player::TemplatePath)->Instantiate().GetComponent<Player>();
    Camera* camera = Assets::Load<Template>("Prefabs/ArenaCamera")->Instantiate().GetComponent<Camera>();
    // The view must exist before `Combat` is made and before the hero is initialised, since both
    // are handed a reference to it.
    View = Add<ViewBoundsController>("View");
    View->Connect(&_input, Hero->GetTransform(), camera);
    Combat.emplace(CombatSetting{.Pooling = Pools, .ViewBounds = *View, .Player = Hero, .TimeScale = &TimeScale});
    Hero->Setup();
    Hero->Initialise(*View);
    Hero->GetCollider().SetEnabled(false);

    // `Arena` stays unset until `Play`. The test itself is the telemetry, so the sequencer's
    // reports end up in `Heard`.
    Setting = {.Pooling = Pools.get(),
               .Spawner = &Combat->GetEnemySpawner(),
               .Enemies = &Combat->EnemiesContainer(),
               .Toasts = &Toasts,
               .Telemetry = this};
    Toasts.OnSequenceToastTriggered.Subscribe(this,
                                              [this](const ToastData& it) { ShownToasts.push_back(it.ToastText); });
    Toasts.OnObjectiveToastTriggered.Subscribe(this,
                                               [this](const ToastData& it) { ShownToasts.push_back(it.ToastText); });
}

// A default is written only if its quoted name occurs nowhere in `members`, nested objects
// included. With `"WinTimeSeconds": 5`, the other three defaults come first, each followed by a
// comma, and then the given member.
ArenaData& TestArena::Define(const std::string& members) {
    const std::pair<std::string, std::string> defaults[] = {
        {"ArenaType", R"({ "$type": "InfiniteArenaTypeData", "EnemyPersistenceOffset": [30, 30] })"},
        {"WinTimeSeconds", "1000"},
        {"DropSequence", R"({ "$type": "DropSequenceData" })"},
        {"Enemies", R"([{ "Enemy": "@Data/Enemy/Thorn" }, { "Enemy": "@Data/Enemy/Flock" },
                        { "Enemy": "@Data/Enemy/Elite" }])"},
    };
    std::string text = R"({ "$type": "ArenaData", )";
    for (const auto& [name, value] : defaults)
        if (members.find('"' + name + '"') == members.npos) text += Format(R"("{0}": {1}, )", name, value);

    text += members + "}";

    // No arena opens without ground and a view, though nobody looks at them here.
    constexpr std::string_view typeEnd = "ArenaTypeData\"";
    // The place is just behind the closing quote of a type such as "InfiniteArenaTypeData", so the
    // setting, which begins with a comma, lands inside the arena type's object. A type given in
    // `members` must therefore have a name with this ending.
    const std::size_t place = text.find(typeEnd) + typeEnd.size();
    std::string setting = R"(, "FovData": { "$type": "FixedFovData", "Fov": 9 })";
    if (text.find("\"ChunkData\"") == text.npos) {
        const bool isConfined = text.find("ConfinedArena") != text.npos;
        setting += Format(R"(, "ChunkData": "@Data/Ground/{0}")", isConfined ? "LastReef" : "SeaFloor");
    }
    text.insert(place, setting);

    // A new path for each arena, "Arena1", then "Arena2", lets one test define several.
    const std::string path = Format("Arena{0}", ++_arenaCount);
    Assets::AddFile(path + ".json", text);
    return *Assets::Load<ArenaData>(path);
}

// `Squad` must be filled before this, because the pooling configuration is built from it and from
// the arena.
void TestArena::MakePools(const ArenaData& arena) {
    Pools->Set(std::make_shared<PoolingConfig>(
                   arena, *Assets::Load<GlobalPoolBehaviourConfig>(GlobalPoolBehaviourConfig::ResourcePath),
                   *Assets::Load<DamageIndicatorData>(DamageIndicatorData::ResourcePath),
                   std::vector<Weapon::WeaponData*>{}, Squad),
               Combat->Items(), TimeScale);
    Pools->CreateAllPools();
}

void TestArena::Play(ArenaData& arena) {
    View->Initialise(arena.ArenaType->EnemyPersistenceOffset);
    View->SetWalls(arena.ArenaType->GetWalls());
    if (const auto* confined = As<ConfinedArenaTypeData>(arena.ArenaType))
        View->SetEnvironmentBounds(confined->EnvironmentBounds, confined->EnvironmentEdgeOffset);
    _input.SetValue({});

    // Pools that are ready are kept, so a second arena plays on those made for the first.
    if (!Pools->IsReady()) MakePools(arena);

    // Playing again replaces the sequencer, while hero, view and combat services stay.
    if (Sequencer) Sequencer->GetObject().Destroy();
    Sequencer = Add<GameplaySequencer>("Sequencer");
    Sequencer->Connect(View, &_input, Assets::Load<Variables::FloatVariable>(Variables::ArenaTimerPath), Hero, nullptr);
    // Subscribing before `Initialise` makes sure that an item started during that call is recorded
    // too.
    Sequencer->OnArenaSequenceSpawned.Subscribe(
        this, [this](int index, float, const auto*, const auto&) { StartedItems.push_back(index); });
    Setting.Arena = &arena;
    Sequencer->Initialise(Setting);
}

// Rounds to the nearest step, so a quotient that floating point leaves just below a whole number
// loses none. With steps of 0.02 s, one second would be 50 steps.
void TestArena::RunSeconds(float seconds) {
    RunSteps(static_cast<int>(std::lround(seconds / Clock::StepLength)));
}

// The input is cleared too, so that no earlier direction of the joystick stays set at the new
// place.
void TestArena::MoveHero(Vector3 position) {
    Hero->GetTransform().SetPosition(position);
    _input.SetValue({});
}

}  // namespace Veskar::Mirel::Game::GameplaySequencing
