/*
 * Walks by reflection from an arena's data to whatever it leads to, and checks that the pooling
 * configuration built from the same arena has a behaviour for every pooled thing met on the way.
 * The constructor runs the whole walk and leaves the outcome in Found. Visit and VisitRecord go
 * through values and members, VisitObject follows pointers, and they call one another until
 * nothing new turns up.
 */
#include <set>

#include "engine/base/Global.h"
#include "engine/reflect/TypeRegistry.h"
#include "game/arena/timeline/PoolingConfig.h"
#include "game/arena/troopers/TrooperData.h"
#include "game/combat/feedback/DamageIndicatorData.h"
#include "tests/support/arena/TestArena.h"

namespace Veskar::Mirel::Game::GameplaySequencing {
namespace {

/// Follows every member of every record, and so knows of no kind of data in particular.
class PooledThings {
public:
    explicit PooledThings(const ArenaData& arena) { VisitObject(AnyObject::Of(&arena)); }

    std::set<IPoolData*> Found;

private:
    void Visit(const TypeInfo& type, const void* value) {
        if (type.Kind == TypeKind::Record) return VisitRecord(type, value);
        if (type.ForEach)
            type.ForEach(value, [&](const void*, const void* entry) { Visit(type.Element(), entry); });
        else if (type.Get)
            VisitObject(type.Get(value));
    }

    void VisitRecord(const TypeInfo& type, const void* record) {
        // The cast from void* below relies on As yielding the address of the IPoolData base
        // itself, which may differ from the record's own.
        const AnyObject object{const_cast<void*>(record), type.Id};
        if (void* pooled = object.As(typeid(IPoolData))) Found.insert(static_cast<IPoolData*>(pooled));
        for (const MemberInfo& member : type.Members)
            if (member.Type) Visit(member.Type(), member.In(record));
    }

    /// Of a part of a template, also all that lie below it.
    void VisitObject(AnyObject object) {
        // Data may point back at itself or share a part, so an address is entered once; without
        // this a cycle would keep the walk going forever.
        if (!object.Address || !_seen.insert(object.Address).second) return;
        if (*object.Class == typeid(TrooperData)) return;  // he names what he gathers; the squad brings his weapons
        if (const auto* known = Global<TypeRegistry>().Find(*object.Class)) VisitRecord(*known->Info, object.Address);
        if (const auto* part = static_cast<Component*>(object.As(typeid(Component))))
            for (const Component* below : part->GetObject().GetComponentsInChildren<Component>())
                VisitObject(AnyObject::Of(below));
    }

    std::set<const void*> _seen;
};

TEST(ShippedPools, HoldAllThatAnArenasDataLeadsTo) {
    TestArena world;
    for (const ArenaData* arena : Assets::LoadAll<ArenaData>("Data/Arena")) {
        SCOPED_TRACE(arena->Path());
        DamageIndicatorData numbers;
        const PoolingConfig pools(
            *arena, *Assets::Load<GlobalPoolBehaviourConfig>(GlobalPoolBehaviourConfig::ResourcePath), numbers);
        const PooledThings things(*arena);
        // A walk that found next to nothing would pass the loop below with hardly a check.
        EXPECT_GT(things.Found.size(), 10u);
        for (IPoolData* thing : things.Found)
            EXPECT_TRUE(pools.GetPoolBehaviour(thing)) << Mirel::Services::Pooling::NameOf(thing);
    }
}

}  // namespace
}  // namespace Veskar::Mirel::Game::GameplaySequencing
