/*
 * Checks how objects hang together in a tree: where a child ends up in the world, how siblings are
 * ordered, and how components are found from above or below. Each test makes its engine first,
 * then the objects, and runs a frame by hand where something has to happen during one. The two
 * helper components play the part of game code: one copies a position late in the frame, the other
 * counts calls and messages.
 */
#include "engine/objects/SceneObject.h"

#include <gtest/gtest.h>

#include "tests/support/TestEngine.h"

namespace game {
namespace {

// Keeps a mark over whatever it follows.
class FollowMark : public Component {
public:
    Ref<SceneObject> target;

    int frameOrder() const override { return FrameOrder::followers; }
    void onLateFrame() override {
        // A Ref turns false once its object is destroyed, so a mark that lost its target stays
        // where it was.
        if (target) object()->setPosition(target->position());
    }
};

TEST(SceneObject, IsPlacedByAllAboveIt) {
    TestEngine engine;
    SceneObject* ship = SceneObject::create("ship");
    ship->setLocalPosition({10, 0, 0});
    ship->setLocalRotation(Quaternion::Euler(0, 90, 0)); // forward becomes right
    ship->setLocalScale({1, 1, 2});
    SceneObject* hero = SceneObject::create("hero", ship);
    // The ship's stretch makes 6 of the 3, its turn points that along +x, and from 10 this gives
    // 16.
    hero->setLocalPosition({0, 0, 3});
    SceneObject* mark = SceneObject::create("mark", ship);
    mark->add<FollowMark>()->target = hero;
    engine.frames(1);
    EXPECT_EQ(mark->position(), Vector3(16, 0, 0));
    EXPECT_EQ(mark->localPosition(), hero->localPosition());
    EXPECT_EQ(mark->forward(), Vector3::right);

    // Without a second argument the place in the world is kept, so the ship's turn and stretch
    // move into the mark's own values.
    mark->setParent(nullptr);
    EXPECT_EQ(mark->position(), Vector3(16, 0, 0));
    EXPECT_EQ(mark->localRotation(), ship->rotation());
    EXPECT_EQ(mark->localScale(), Vector3(1, 1, 2));
    // With false the local values are kept instead. The mark is now above the hero, so hanging it
    // below the hero would close a ring.
    hero->setParent(mark, false);
    EXPECT_EQ(hero->localPosition(), Vector3(0, 0, 3));
    EXPECT_THROW(mark->setParent(hero), ArgumentException);
}

std::string names(const std::vector<SceneObject*>& objects) {
    std::string names;
    for (const SceneObject* each : objects) names += each->name;
    return names;
}

TEST(SceneObject, KeepsItsChildrenInOrder) {
    TestEngine engine;
    SceneObject* list = SceneObject::create("list");
    // The order goes from abcd to bcda, then dbca, then dcba.
    for (const char* name : {"a", "b", "c", "d"}) SceneObject::create(name, list);
    list->child("a")->toLast();
    list->child("d")->toFirst();
    list->child("c")->setIndex(1);
    EXPECT_EQ(names(list->children()), "dcba");
    EXPECT_EQ(list->child("b")->index(), 2u);
    // Children are destroyed while the loop runs, so it relies on a list that does not shrink
    // along with them.
    for (SceneObject* each : list->children()) {
        if (each->name != "b") each->destroyNow();
    }
    EXPECT_EQ(names(list->children()), "b");
}

class IGreets {
public:
    virtual ~IGreets() = default;
    virtual void greet() = 0;
};
class Greeter : public Component, public IGreets {
public:
    int greetings = 0;
    void greet() override { ++greetings; }
    // The argument must hold exactly an int, or any_cast throws.
    void onMessage(std::string_view name, const std::any& argument) override {
        if (name == "greet") greetings += std::any_cast<int>(argument);
    }
};

TEST(SceneObject, FindsComponentsByClassBaseOrInterface) {
    TestEngine engine;
    SceneObject* top = SceneObject::create("top");
    SceneObject* off = new SceneObject("off", top, false);
    SceneObject* on = SceneObject::create("on", top);
    Greeter *first = off->add<Greeter>(), *second = on->add<Greeter>();
    EXPECT_EQ(top->get<Component>(), nullptr);
    // The inactive object comes first but is passed over; true asks for inactive ones as well.
    EXPECT_EQ(top->getInTree<IGreets>(), second);
    EXPECT_EQ(top->allInTree<IGreets>(true), (std::vector<IGreets*>{first, second}));
    EXPECT_EQ(&on->need<Greeter>(), second);
    // There is no Greeter on the top object yet, so need adds one, while above it returned the one
    // that was there.
    Greeter& own = top->need<Greeter>();
    EXPECT_EQ(SceneObject::create("below", off)->getInParents<IGreets>(), first);
    EXPECT_EQ(Scenes::find<Greeter>(), &own);

    // The message reaches the object itself and the one above it, 2 for each, which makes 4.
    off->sendUp("greet", 2);
    EXPECT_EQ(own.greetings + first->greetings, 4);
    const Ref<IGreets> held = second;
    held->greet();
    on->destroyNow();
    EXPECT_FALSE(held);
}

} // namespace
} // namespace game
