/*
 * Tests Space and ContactBook against a slow but plain search. Jumble makes each random change
 * both in its own map and in the Space, so the two should hold the same shapes at any time, and
 * queries and trigger pairs are then compared with a walk over the map. The last test puts shapes
 * at impossible places beside ordinary ones.
 */
#include <map>
#include <random>
#include <set>

#include <gtest/gtest.h>

#include "engine/physics/core/ContactBook.h"
#include "engine/physics/core/Space.h"

namespace Orvane {
namespace {

using PairSet = std::set<std::pair<ShapeId, ShapeId>>;

/// A space beside a plain list of what it should hold: shapes of all sizes, in clumps that lie far apart.
struct Jumble {
    struct Item {
        Shape Form;
        ShapeRole Role;
    };

    Space Tested;
    std::map<ShapeId, Item> Items;
    // Seeded, so a failure at a given change comes back in the next run.
    std::mt19937 Dice{7};

    float Between(float low, float high) { return std::uniform_real_distribution(low, high)(Dice); }

    Shape AnyShape() {
        const float clump = std::array{0.f, -64.f, 2048.f}[Dice() % 3];
        const Vector3 centre{clump + Between(-12, 12), Between(0, 3), Between(-12, 12)};
        // One shape in 25 is up to 30 in size, far beyond the usual 1.2, so that large and small
        // ones have to be found together.
        const float size = Dice() % 25 == 0 ? Between(2, 30) : Between(0.1f, 1.2f);
        const Quaternion turn = Quaternion::Euler(Between(0, 30), Between(0, 360), 0);
        if (Dice() % 2) return Shape::Sphere(centre, size);
        if (Dice() % 2) return Shape::Capsule(centre, turn * Vector3{size, 0, 0}, 0.3f);
        return Shape::Box(centre, {size, 1, 0.4f}, turn);
    }

    void ChangeOne() {
        const ShapeId id = Dice() % 600;
        // Ids come from a small range so that they are soon reused. An unknown id must be put
        // first; one time in eight a known one is put again, which has to replace its shape and
        // role.
        if (!Items.contains(id) || Dice() % 8 == 0) {
            const Mobility moves = Dice() % 2 ? Mobility::Fixed : Mobility::Steered;
            // Layers are 0 or 31, the two ends of a 32-bit mask, and three shapes in four are
            // triggers.
            Items[id] = {AnyShape(), {nullptr, std::uint8_t(Dice() % 2 * 31), Dice() % 4 != 0, moves}};
            Tested.Put(id, Items[id].Form, Items[id].Role);
        } else if (Dice() % 3 == 0) {
            Items.erase(id);
            Tested.Remove(id);
        } else if (Dice() % 2) {
            const Vector3 way{Between(-2, 2), 0, Between(-2, 2)};
            // The map has to follow each change by the same amount, or the comparison would blame
            // the Space for a drift of its own.
            Items[id].Form.Centre += way;
            Tested.Nudge(id, way);
        } else {
            Tested.Reshape(id, Items[id].Form = AnyShape());
        }
    }

    PairSet TriggerPairs() const {
        PairSet pairs;
        // The map is sorted, so each pair appears once with the lower id first. The sets compare
        // equal only if the Space orders its pairs the same way.
        for (auto a = Items.begin(); a != Items.end(); ++a) {
            for (auto b = std::next(a); b != Items.end(); ++b) {
                const ShapeRole &one = a->second.Role, &other = b->second.Role;
                if (!one.IsTrigger && !other.IsTrigger) continue;
                // Two fixed shapes make no pair even when one is a trigger; at least one has to be
                // able to move.
                if (one.Moves == Mobility::Fixed && other.Moves == Mobility::Fixed) continue;
                if (Tested.LayersMeet(one.Layer, other.Layer) && Overlap(a->second.Form, b->second.Form)) {
                    pairs.insert({a->first, b->first});
                }
            }
        }
        return pairs;
    }
};

TEST(Space, AnswersQueriesLikeAPlainSearchAfterEveryChange) {
    Jumble jumble;
    for (int change = 0; change < 2000; ++change) {
        jumble.ChangeOne();
        const Shape query = jumble.AnyShape();
        // Multisets, because a shape reported twice is an error that plain sets would hide.
        std::multiset<ShapeId> found, expected;
        jumble.Tested.ForEachOverlapping(query, 1u << 31, [&](ShapeId id) { found.insert(id); });
        for (const auto& [id, item] : jumble.Items) {
            if (item.Role.Layer == 31 && Overlap(query, item.Form)) expected.insert(id);
        }
        ASSERT_EQ(found, expected) << "after change " << change;
    }
}

TEST(Space, ContactsThatEnterAndLeaveAddUpToThoseOfAPlainSearch) {
    Jumble jumble;
    jumble.Tested.SetLayersMeet(31, 31, false);
    ContactBook book;
    PairSet inContact;
    std::vector<ShapePair> overlapping, entered, left;
    for (int step = 0; step < 8; ++step) {
        for (int change = 0; change < 200; ++change) jumble.ChangeOne();
        jumble.Tested.FindTriggerPairs(overlapping);
        book.Update(overlapping, entered, left);

        // The news is replayed: what leaves must have been in contact and what enters must not.
        // Leaving is applied first.
        for (const auto [first, second] : left) ASSERT_EQ(inContact.erase({first, second}), 1u);
        for (const auto [first, second] : entered) ASSERT_TRUE(inContact.insert({first, second}).second);
        ASSERT_EQ(inContact, jumble.TriggerPairs());
    }
    // Guards against a run in which hardly anything touched and the comparisons proved nothing.
    EXPECT_GT(inContact.size(), 300u);
}

TEST(Space, AShapeThatIsNowhereHarmsNoOther) {
    Space space;
    // The spheres stand 3 apart with radius 1, so a query of radius 1 at x = 30 meets only id 10.
    for (ShapeId id = 0; id < 40; ++id) space.Put(id, Shape::Sphere({id * 3.f, 0, 0}, 1), {});
    // Neither a position that is not a number nor one beyond all reasonable range may disturb the
    // search or turn up in it.
    space.Put(40, Shape::Sphere({std::nanf(""), 0, Infinity}, 1), {});
    space.Put(41, Shape::Sphere({-1e30f, 0, 0}, 1), {});

    std::vector<ShapeId> found;
    space.ForEachOverlapping(Shape::Sphere({30, 0, 0}, 1), ~0u, [&](ShapeId id) { found.push_back(id); });
    EXPECT_EQ(found, std::vector<ShapeId>{10});
}

}  // namespace
}  // namespace Orvane
