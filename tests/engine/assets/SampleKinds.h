/*
 * Small types that the asset and template tests fill from JSON. ORVANE_MEMBERS lists what data may
 * set, and SampleWorld registers the types along with the rules on what they need, so data can
 * name them. Fields left out of the lists, such as TimesLoaded, record what the engine called and
 * in which state.
 */
#pragma once

#include "engine/assets/Assets.h"
#include "engine/assets/Template.h"
#include "engine/base/OrderedMap.h"
#include "engine/reflect/TypeRegistry.h"
#include "tests/support/TestWorld.h"

namespace Veskar::Sample {

enum class Gait { Walk, Hop };
ORVANE_ENUM(Gait, Walk, Hop)

struct IAttack {
    virtual ~IAttack() = default;
};

struct Slam : IAttack {
    float Radius = 1;
    ORVANE_MEMBERS(Slam, (), Radius)
};

// Registered as doing nothing, so data that names it draws a warning.
struct Sulk : IAttack {};

struct Beast;

struct Keeper : Component {
    // Notes whether Partner was already bound when the object woke, which a check after waking
    // could not tell.
    void OnWake() override { HasWokenWithPartner = static_cast<bool>(Partner); }

    int Rank = 0;
    int Pay = 0;
    Beast* Ward = nullptr;
    Ref<Keeper> Partner;
    Ref<Transform> Post;
    LayerMask Watches;
    ORVANE_MEMBERS(Keeper, (), Rank, Pay, Ward, Partner, Post, Watches)

    bool HasWokenWithPartner = false;
};

struct Guard : Component {
    Ref<Component> Charge;
    ORVANE_MEMBERS(Guard, (), Charge)
};

// Adds no members, but naming Guard as its base brings along Charge and the rule that it is
// needed.
struct NightGuard : Guard {
    ORVANE_MEMBERS(NightGuard, (Guard))
};

struct Beast : Asset {
    // Rival may be part of a circle, so its health is right only if its members are read before
    // this runs. The counters are set before the throw, which 13 sets off on purpose.
    void OnLoaded() override {
        ++TimesLoaded;
        RivalHealthOnLoad = Rival ? Rival->Health() : 0;
        if (_health == 13) throw Error("an unlucky beast");
    }
    int Health() const { return _health; }

    Gait Moves = Gait::Walk;
    Beast* Rival = nullptr;
    Keeper* KeeperTemplate = nullptr;
    std::vector<std::unique_ptr<IAttack>> Attacks;
    OrderedMap<Beast*, float> Fears;

    int TimesLoaded = 0;
    int RivalHealthOnLoad = 0;

private:
    // Data writes this member as "Health", without the underscore.
    int _health = 10;
    ORVANE_MEMBERS(Beast, (Asset), _health, Moves, Rival, KeeperTemplate, Attacks, Fears)
};

struct Pack : Asset {
    Beast* Leader = nullptr;
    bool Hunts = false;
    std::vector<std::unique_ptr<IAttack>> Attacks;
    Pack* Friends = nullptr;
    ORVANE_MEMBERS(Pack, (Asset), Leader, Hunts, Attacks, Friends)
};

/// A world that knows these kinds.
struct SampleWorld : TestWorld {
    SampleWorld() : TestWorld({.Registrations = {RegisterTypes}}) {}

    static void RegisterTypes(TypeRegistry& types) {
        types.Add<Slam>();
        types.Add<Keeper>();
        types.Add<Guard>().Needs({"Charge"});
        types.Add<NightGuard>();
        types.Add<Beast>();
        types.Add<Sulk>().DoesNothing();
        // Leader is needed in any case, Attacks only while Hunts is true.
        types.Add<Pack>().Needs({"Leader"}).NeedsIf("Hunts", {"Attacks"});
    }
};

}  // namespace Veskar::Sample
