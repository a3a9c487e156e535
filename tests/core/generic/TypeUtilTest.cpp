/*
 * Checks a registry of C++ types that serves as reflection: modules hold registered types, which
 * can then be listed by base, created, compared and found by name. The fixture fills two named
 * modules once for the suite. The tests compare addresses of Type objects, so typeOf, arrayOf and
 * the lookups must hand out the same object for the same type. The small classes below differ in
 * the base layouts and constructors that make casting and creation hard.
 */
#include "core/generic/TypeUtil.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

namespace game {

namespace typetest {

// As first base of SkillCmd it pushes the Cmd part away from the start of the object, so creating
// a SkillCmd as Cmd needs a real pointer adjustment.
struct Named {
    virtual ~Named() = default;
    int padding = 0;
};
template <class T>
struct Handler {
    virtual ~Handler() = default;
};
struct Cmd {
    virtual ~Cmd() = default;
    virtual int type() const = 0;
};
struct SkillCmd : Named, Cmd {
    int type() const override { return 2; }
};
// The virtual base rules out a static_cast from Cmd down to MoveCmd.
struct MoveCmd : virtual Cmd, Handler<int> {
    int type() const override { return 1; }
};
struct RunCmd : MoveCmd {
    static constexpr bool obsolete = true;
    // This leaves the class without a default constructor, so create throws, although getTypes
    // still lists it.
    explicit RunCmd(int) {}
};
struct Bag : std::vector<float> {};
struct Point {
    int x, y;
};

} // namespace typetest

namespace {

using namespace typetest;
using testing::ElementsAre;

class TypeUtilTest : public testing::Test {
protected:
    static void SetUpTestSuite() {
        TypeUtil::getModule("test").add<SkillCmd, Cmd, MoveCmd, Handler<int>, RunCmd, Bag>();
        TypeUtil::getModule("other").add<Point>();
    }
    const TypeModule& module = TypeUtil::getModule("test");
};

TEST_F(TypeUtilTest, FindsAndCreatesTheConcreteClassesOfABase) {
    EXPECT_THAT(TypeUtil::getTypes(typeOf<Cmd>(), false),
                ElementsAre(&typeOf<SkillCmd>(), &typeOf<MoveCmd>(), &typeOf<RunCmd>()));
    // With true the types come by name and not in the order of registration.
    EXPECT_THAT(TypeUtil::getTypes(typeOf<Cmd>(), true, &module),
                ElementsAre(&typeOf<MoveCmd>(), &typeOf<RunCmd>(), &typeOf<SkillCmd>()));
    EXPECT_THAT(TypeUtil::getTypes(typeOf<Handler>(), false),
                ElementsAre(&typeOf<MoveCmd>(), &typeOf<Handler<int>>(), &typeOf<RunCmd>()));

    EXPECT_EQ(typeOf<SkillCmd>().create<Cmd>()->type(), 2);
    EXPECT_EQ(typeOf<MoveCmd>().create<Cmd>()->type(), 1);
    EXPECT_THROW(typeOf<SkillCmd>().create<MoveCmd>(), InvalidCastException);
    EXPECT_THROW(typeOf<RunCmd>().create<Cmd>(), InvalidOperationException);
    EXPECT_THROW(typeOf<Cmd>().create<Cmd>(), InvalidOperationException);
}

TEST_F(TypeUtilTest, KnowsWhatDerivesFromWhat) {
    EXPECT_THAT(TypeUtil::GetTypesAssignableFrom(typeOf<MoveCmd>()),
                ElementsAre(&typeOf<MoveCmd>(), &typeOf<RunCmd>()));
    // Given a module, the result leaves out the asked type itself, unlike the call above.
    EXPECT_THAT(TypeUtil::GetTypesAssignableFrom(module, typeOf<MoveCmd>()), ElementsAre(&typeOf<RunCmd>()));
    EXPECT_TRUE(TypeUtil::IsType(typeOf<RunCmd>(), {&typeOf<Bag>(), &typeOf<Cmd>()}));
    EXPECT_FALSE(TypeUtil::IsType(typeOf<Cmd>(), typeOf<RunCmd>()));
    EXPECT_EQ(TypeUtil::FindGenericInterface(typeOf<RunCmd>(), typeOf<Handler>()), &typeOf<Handler<int>>());
    EXPECT_EQ(TypeUtil::FindGenericInterface(typeOf<SkillCmd>(), typeOf<Handler>()), nullptr);
    EXPECT_EQ(TypeUtil::GetTypes({}, {&module}).size(), 6u);
    EXPECT_TRUE(TypeUtil::IsObsolete(typeOf<RunCmd>()));
    EXPECT_FALSE(TypeUtil::IsObsolete(typeOf<MoveCmd>()));
}

TEST_F(TypeUtilTest, FindsTypesByName) {
    const Type* point = &typeOf<Point>();
    EXPECT_EQ(TypeUtil::FindType("Point", false, false), point);
    // The first flag asks for the full name, which the bare "Point" is not; the second ignores
    // case.
    EXPECT_EQ(TypeUtil::FindType("Point", true, false), nullptr);
    EXPECT_EQ(TypeUtil::FindType("GAME::typetest::point", true, true), point);
    EXPECT_EQ(TypeUtil::FindType("Point", typeOf<Cmd>(), false, false), nullptr);
    EXPECT_EQ(TypeUtil::FindType("", false, false), nullptr);
    EXPECT_EQ(TypeUtil::FindType("Handler<int>", false, false), &typeOf<Handler<int>>());
    EXPECT_EQ(TypeUtil::ParseType("other", "game::typetest::Point"), point);
    EXPECT_EQ(TypeUtil::ParseType("test", "game::typetest::Point"), nullptr);

    const Type* points = TypeUtil::FindType("Point[]", false, false);
    ASSERT_EQ(points, &arrayOf(*point));
    EXPECT_EQ(TypeUtil::GetElementTypeOfListType(*points), point);
    EXPECT_FALSE(TypeUtil::IsType(*points, *point));
}

TEST_F(TypeUtilTest, TellsListsAndDefaultValues) {
    const Type* inner = nullptr;
    EXPECT_TRUE(TypeUtil::IsListType(typeOf<Bag>(), inner));
    EXPECT_EQ(inner, &typeOf<float>());
    // With true a class derived from a vector does not count as a list, and the failed call clears
    // inner, so no float is left from the call before.
    EXPECT_FALSE(TypeUtil::IsListType(typeOf<Bag>(), true, inner));
    EXPECT_EQ(inner, nullptr);
    EXPECT_TRUE(TypeUtil::IsListType(typeOf<std::vector<int>>(), true));
    EXPECT_FALSE(TypeUtil::IsListType(typeOf<Point>()));

    EXPECT_EQ(std::any_cast<Point>(TypeUtil::GetDefaultValue(typeOf<Point>())).y, 0);
    EXPECT_FALSE(TypeUtil::GetDefaultValue(typeOf<MoveCmd>()).has_value());
}

} // namespace
} // namespace game
