/*
 * Turns an objective's data into a live object: it instantiates the template out of sight, adds
 * the component for the kind, then gives each marker the components its record asks for. Markers
 * and records are matched by guid. Connectors are resolved after the units exist, and the
 * objective is configured last, because it collects those units from the tree. If a step throws,
 * the half-built object and a boss already spawned are given up and the error goes on to the
 * caller.
 */
#include "game/arena/objectives/ObjectiveBuilder.h"

#include <algorithm>

#include "engine/assets/Assets.h"
#include "engine/assets/Require.h"
#include "engine/assets/Template.h"
#include "engine/base/Format.h"
#include "engine/base/Log.h"
#include "game/arena/cutscenes/AnimatableMono.h"
#include "game/arena/objectives/BreakableObjectives.h"
#include "game/arena/objectives/MiniBossObjective.h"
#include "game/arena/objectives/data/ObjectiveEntity.h"
#include "game/combat/enemies/EnemySpawner.h"
#include "game/combat/enemies/EnemyView.h"
#include "game/combat/enemies/data/EnemyData.h"
#include "game/combat/feedback/AudioObservers.h"
#include "player/audio/AudioData.h"

namespace Veskar::Mirel::Game::Objectives {
namespace {

namespace Kinds = Veskar::Game::Scene::Main::Objectives;
namespace Live = Components::Objectives;
using Configuration::ObjectiveEntity;
using Configuration::ObjectiveEntityType;

// Keep x and z at 0. `MiniBossObjective::Initialise` reads the boss's x and z here as its marker's
// offset, so an x of 50 would shift the middle of the hops by 50.
constexpr Vector3 k_unreachablePosition{0, -10, 0};

/// The making of one objective.
class Assembly {
public:
    // Holds references only, so it must not outlive the `Build` call that makes it.
    Assembly(const ObjectiveServices& services, ObjectiveData& data, SceneObject& root)
        : _services(services), _data(data), _root(root) {}

    Objective& Finish() {
        // Comes first so that an unknown kind throws before any unit or boss has been made.
        Live::DefaultObjective& objective = AddKind();
        const ObjectiveData::UnitsByGuid records = _data.EntitiesData();
        for (ObjectiveEntity* marker : _root.GetComponentsInChildren<ObjectiveEntity>()) {
            Configuration::IUnitData* const* record = records.Find(marker->Guid);
            // A marker without a record is passed over silently and stays plain scenery.
            if (!record) continue;
            // The kind is given the record before the unit is built from it.
            _data.Objective->SetDefaultData(**record);
            BuildUnit(*marker, **record);
        }
        // A second pass, since a connector may name units whose markers come later in the tree
        // than itself.
        for (const auto* connector : _root.GetComponentsInChildren<Configuration::ObjectiveEntitiesConnector>())
            Connect(*connector);

        // Needs the finished units: `Configure` searches the tree once and keeps what it finds, so
        // a unit added afterwards would get no updates.
        objective.Configure(_data);
        // The cast of the data below can't fail, because `AddKind` makes this component only for
        // that kind. Without a boss `SetBoss` is left out, and `Initialise` logs the error later.
        if (auto* duel = As<Live::MiniBossObjective>(&objective); duel && _boss)
            duel->SetBoss(*_boss, _services.ViewBounds,
                          As<Kinds::MiniBossObjectiveData>(_data.Objective.get())->IsChangePosition);
        return objective;
    }

    /// After a failure.
    void Abandon() {
        // The boss stands outside the root's tree, so destroying the root would not give it back.
        if (_boss) _boss->Return();
        _root.Destroy();
    }

private:
    Live::DefaultObjective& AddKind() {
        const Kinds::IObjectiveData* kind = _data.Objective.get();
        if (IsExactly<Kinds::NestObjectiveData>(kind)) return _root.AddComponent<Live::NestObjective>();
        if (IsExactly<Kinds::EggCoreObjectiveData>(kind)) return _root.AddComponent<Live::EggCoreObjective>();
        if (IsExactly<Kinds::MiniBossObjectiveData>(kind)) return _root.AddComponent<Live::MiniBossObjective>();
        throw ArgumentOutOfRangeError("objectiveData", _data.Name() + " is no known kind of objective.");
    }

    // The marker's type decides what is built, and the record must be of the class that goes with
    // it. If it isn't, the unit is skipped with a log entry and the build goes on; an unknown type
    // ends the build.
    void BuildUnit(const ObjectiveEntity& marker, Configuration::IUnitData& record) {
        SceneObject& object = marker.GetObject();
        switch (marker.Type) {
            case ObjectiveEntityType::UnitWithHealth:
                if (auto* unit = Expect<Configuration::UnitWithHealthData>(record)) AddHealth(object, *unit);
                return;
            case ObjectiveEntityType::UnitWithHealthWithChildren:
                if (auto* unit = Expect<Configuration::UnitWithHealthAndChildrenData>(record)) AddParent(object, *unit);
                return;
            case ObjectiveEntityType::UnitShooterWithHealthWithChildren:
                if (auto* unit = Expect<Configuration::UnitWithWeaponWithHealthAndChildrenData>(record))
                    AddShooter(object, *unit);
                return;
            // The two static types take nothing from their record, but they still need one, or
            // `Finish` would not get here.
            case ObjectiveEntityType::UnitStaticWithAnimatorWithUpdate:
                object.AddComponent<Live::ObjectiveUnitWithAnimatorWithUpdate>();
                return;
            case ObjectiveEntityType::UnitStaticWithAnimator:
                object.AddComponent<Live::ObjectiveUnitWithAnimator>();
                return;
            case ObjectiveEntityType::UnitMiniBoss:
                if (auto* unit = Expect<Configuration::UnitMiniBossData>(record)) SpawnBoss(object, unit->Boss);
                return;
            // Leaves the switch for the throw below, where a value outside the enum ends up as
            // well.
            case ObjectiveEntityType::Undefined: break;
        }
        throw ArgumentOutOfRangeError("entity", object.Path() + " is no known type of unit.");
    }

    // Null means that the record has the wrong class, which has been logged by then; callers only
    // have to skip.
    template <class Record>
    Record* Expect(Configuration::IUnitData& record) const {
        Record* fitting = As<Record>(&record);
        if (!fitting) Log::Error(Format("The record of {0} in {1} does not fit its marker", record.Guid, _data.Name()));
        return fitting;
    }

    void AddHealth(SceneObject& object, const Configuration::UnitWithHealthData& record) {
        auto& unit = object.AddComponent<Live::ObjectiveUnitWithHealth>();
        unit.Initialise(record, _services.Units, _services.Targets);
        AttachDeathSound(unit.GetDamageReceiver(), record.DeathSfx);
        // This list is what `Connect` searches, so a unit left out of it could be neither parent
        // nor child.
        _unitsWithHealth.push_back(&unit);
    }

    // The kinds of unit build on each other: a shooter gets the health, children and weapon
    // components, in this order, all on the marker's object.
    void AddParent(SceneObject& object, const Configuration::UnitWithHealthData& record) {
        AddHealth(object, record);
        object.AddComponent<Live::ObjectiveUnitWithChildren>();
    }

    void AddShooter(SceneObject& object, const Configuration::UnitWithWeaponWithHealthAndChildrenData& record) {
        AddParent(object, record);
        object.AddComponent<Live::ObjectiveUnitWithWeapon>().Initialise(_services.ViewBounds,
                                                                        record.WeaponsData.Weapons);
    }

    // A missing path or asset costs only the sound. The unit itself is complete either way.
    void AttachDeathSound(DamageReceiver& receiver, const std::string& path) const {
        if (path.empty()) return Log::Warning(Format("Path for hit sfx is null for {0}!", receiver.Name()));

        auto* sound = Assets::Load<Framework::Audio::AudioData>(path);
        if (!sound)
            return Log::Warning(Format("Path for hit sfx does not match an audio data file for {0}!", receiver.Name()));
        receiver.DestroyObservers().Subscribe(std::make_shared<AudioDestroyObserver>(_services.Audio, sound));
    }

    void SpawnBoss(SceneObject& marker, EnemyData* data) {
        // The objective is then built without a boss.
        if (!data) return;
        // The marker's world position already includes the place below the ground, so a marker at
        // x 3, z 4 puts the boss at (3, -10, 4).
        _boss = _services.EnemySpawner.Spawn(*data, nullptr, marker.GetTransform().Position(), data->Layer, false,
                                             _services.Targets);

        // Through its marker, the template's animation sequence drives the boss.
        auto* strings = marker.GetComponent<AnimatorMono>();
        if (_boss && strings) strings->Initialise(_boss->View().GetAnimator());
    }

    /// By guid, not by object: several markers may share a record.
    void Connect(const Configuration::ObjectiveEntitiesConnector& connector) const {
        if (!connector.Parent) return;
        // No break after a match: if two markers share the parent's guid, both units receive a
        // child set of their own.
        for (const Live::ObjectiveUnitWithHealth* unit : _unitsWithHealth) {
            auto* parent = unit->GetComponent<Live::ObjectiveUnitWithChildren>();
            if (parent && unit->Guid() == connector.Parent->Guid) parent->AddChildSet(ChildSetOf(connector));
        }
    }

    // The children come in the order in which they were built, not in the connector's. A unit is
    // added once even if the connector lists its guid twice, and a listed child that was never
    // built as a unit with health is left out.
    Live::ObjectiveUnitWithChildren::ChildSet ChildSetOf(
        const Configuration::ObjectiveEntitiesConnector& connector) const {
        Live::ObjectiveUnitWithChildren::ChildSet set;
        for (const Live::ObjectiveUnitWithHealth* unit : _unitsWithHealth) {
            const auto isThisUnit = [&](const auto& child) { return child && child->Guid == unit->Guid(); };
            if (std::ranges::any_of(connector.Children, isThisUnit)) set.Children.push_back(unit->GetDamageReceiver());
        }
        // Reuses a component already there, so parents that share a connector object share its
        // component too.
        if (connector.Connector) set.Connector = connector.Connector->GetOrAddComponent<Live::ObjectiveUnitConnector>();
        return set;
    }

    const ObjectiveServices& _services;
    ObjectiveData& _data;
    SceneObject& _root;
    // Plain pointers are enough, as the list is dropped when the build ends.
    std::vector<Live::ObjectiveUnitWithHealth*> _unitsWithHealth;
    Enemy* _boss = nullptr;
};

}  // namespace

Objective* ObjectiveBuilder::Build(ObjectiveData& data) const {
    // Outside the try block, since nothing has been made yet if the template can't be had.
    const auto& original = Assets::Require<Template>(data.PrefabPath);
    Assembly assembly(_services, data, original.Instantiate({.Position = k_unreachablePosition}));
    try {
        return &assembly.Finish();
    } catch (...) {
        assembly.Abandon();
        // Passes on the original error after the cleanup, so the caller never receives a
        // half-built objective.
        throw;
    }
}

}  // namespace Veskar::Mirel::Game::Objectives
