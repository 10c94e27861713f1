#include "engine/base/Global.h"
#include "engine/reflect/TypeRegistry.h"
#include "framework/utils/TypeUtils.h"
#include "tests/support/TestWorld.h"

namespace Veskar::Framework::Utils {
namespace {

struct Weapon {
    virtual ~Weapon() = default;
    virtual int Reach() const = 0;
    int Damage = 1;
    ORVANE_MEMBERS(Weapon, (), Damage)
};

class Bow : public Weapon {
    int Reach() const override { return _reach; }
    int _reach = 10;
    ORVANE_MEMBERS(Bow, (Weapon), _reach)
};

TEST(TypeUtils, FindsMakesAndChangesARegisteredClass) {
    TestWorld world;
    Global<TypeRegistry>().Add<Weapon>();
    Global<TypeRegistry>().Add<Bow>();
    EXPECT_EQ(TypeUtils::FindAllDerivedTypes(typeid(Weapon)).size(), 2u);
    EXPECT_THROW(TypeUtils::CreateInstance<Weapon>(TypeOf<Weapon>()), ArgumentError);

    const auto concrete = TypeUtils::FindAllDerivedTypes(typeid(Weapon), false, true);
    ASSERT_EQ(concrete.size(), 1u);
    const std::unique_ptr<Weapon> bow = TypeUtils::CreateInstance<Weapon>(*concrete[0]);

    const MemberInfo& reach = *MemberUtils::GetMemberInfo(bow.get(), "_reach");
    MemberUtils::SetValue(reach, *bow, MemberUtils::GetValue<int>(reach, *bow) + 2);
    EXPECT_EQ(bow->Reach(), 12);
    EXPECT_THROW(MemberUtils::SetValue(reach, *bow, 2.5), ArgumentError);
    EXPECT_THROW(MemberUtils::GetMemberInfo(bow.get(), "Colour"), ArgumentOutOfRangeError);
}

}  // namespace
}  // namespace Veskar::Framework::Utils
