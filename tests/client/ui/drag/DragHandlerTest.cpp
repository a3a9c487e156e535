/*
 * Plays the dragging of an icon from a scrolling list to a slot. Bag builds the scene, and its
 * helpers send the touches of one finger and run the frames in which they are noticed. A hold of
 * more than 0.6 s makes a copy that follows the finger, and lifting the finger gives the icon's
 * number to the slot entered last. The current drag and the picked number are static and shared by
 * all handlers, so a Bag has to clear both when it goes.
 */
#include "client/ui/drag/DragHandler.h"

#include "client/ui/drag/DropSlot.h"
#include "engine/ui/Button.h"
#include "tests/support/TestEngine.h"

namespace game {
namespace {

// An icon in a list, and two slots beside it.
class Bag {
public:
    TestEngine engine;
    // Records the patterns, so a test can tell how often and how the device would have buzzed.
    struct Buzz : Vibrator {
        std::vector<std::vector<int64_t>> patterns;
        void vibrate(const std::vector<int64_t>& pattern, int32_t) override { patterns.push_back(pattern); }
    } buzz;
    ScrollView* list;
    SceneObject* icon;
    DropSlot *left, *right;
    std::string dropped;

    Bag() {
        Templates::addFile("Ui/Bag", R"(
bag:
  box left 0 right 0 top 0 bottom 0
  list: ScrollView, Image
    box left 0 bottom 0 width 300 height 300
    content row
    row: Image
      box left 0 bottom 0 width 600 height 300
      icon: Button, Image, DragHandler
        box left 100 bottom 100 width 80 height 60
  left: DropSlot, Image
    box left 500 bottom 100 width 100 height 100
  right: DropSlot, Image
    box left 700 bottom 100 width 100 height 100
)");
        SceneObject* bag = Templates::make("Ui/Bag", engine.canvas());
        list = bag->getInTree<ScrollView>();
        icon = bag->find("icon");
        left = bag->find("left")->get<DropSlot>();
        right = bag->find("right")->get<DropSlot>();
        left->callback = [this](int32_t data) { dropped += "left " + std::to_string(data) + " "; };
        right->callback = [this](int32_t data) { dropped += "right " + std::to_string(data) + " "; };
        // 0.6 is the length of the hold in seconds, and 42 is what a slot receives for this icon.
        icon->get<DragHandler>()->Init(list, &Rect::of(*bag), 0.6f, 1, [](SceneObject&) { return 42; });
    }
    // The body runs before the members are destroyed, so the scene still exists while the drag is
    // ended.
    ~Bag() {
        DragHandler::StopDragging();
        DragHandler::SetPickedDragging(0);
    }

    // Touches the same point each time, so a second call without a lift continues the hold: 0.5 s
    // and 0.2 s make 0.7 s.
    void hold(float seconds) {
        Input::touch(1, Rect::of(*icon).center());
        engine.wait(seconds);
    }
    void moveTo(Vector2 place) {
        Input::touch(1, place);
        engine.frames(1);
    }
    void lift() {
        Input::lift(1);
        engine.frames(2);
    }
    // Looks only among the bag's direct children. The real icon lies deeper, in the row of the
    // list, and is not found here.
    SceneObject* copy() { return engine.canvas()->child("bag")->child("icon"); }
};

TEST(DragHandler, CarriesTheHeldIconToASlot) {
    Bag bag;
    bag.hold(0.5f);
    EXPECT_EQ(bag.copy(), nullptr);
    bag.hold(0.2f);
    ASSERT_NE(bag.copy(), nullptr);
    EXPECT_EQ(DragHandler::draggingSource(), bag.icon);
    EXPECT_EQ(bag.buzz.patterns, (std::vector<std::vector<int64_t>>{{0, 70}}));
    EXPECT_EQ(bag.copy()->localScale(), Vector3::one * 1.7f);
    EXPECT_EQ(Rect::of(*bag.copy()).size(), Vector2(80, 60));
    // The list is off during the drag, so that it does not scroll along with the finger.
    EXPECT_FALSE(bag.list->enabled());

    bag.moveTo({550, 150});
    EXPECT_EQ(Vector2(bag.copy()->position()), Vector2(550, 150));
    bag.lift();
    EXPECT_EQ(bag.dropped, "left 42 ");
    EXPECT_EQ(bag.copy(), nullptr);
    EXPECT_EQ(DragHandler::draggingSource(), nullptr);
    EXPECT_TRUE(bag.list->enabled());
}

TEST(DragHandler, DropsOnTheSlotThatWasEnteredLast) {
    Bag bag;
    bag.hold(0.7f);
    bag.lift();
    EXPECT_EQ(bag.dropped, "");
    bag.hold(0.7f);
    bag.moveTo({550, 150});
    bag.moveTo({750, 150});
    // No slot lies here, but leaving the right one does not take the drop away from it.
    bag.moveTo({1000, 600});
    bag.lift();
    EXPECT_EQ(bag.dropped, "right 42 ");
}

TEST(DragHandler, GivesUpAHold) {
    Bag bag;
    const std::pair<const char*, std::function<void()>> ends[] = {
        {"lifted", [&] { bag.lift(); }},
        {"left the icon",
         [&] {
             bag.moveTo({250, 250});
         }},
        {"list ran to the right", [&] { bag.list->velocity.x = 1.5f; }},
    };
    for (const auto& [name, end] : ends) {
        bag.list->inertia = false;
        bag.hold(0.5f);
        end();
        // About a second, far more than the 0.1 s that the hold still lacked.
        bag.engine.frames(30);
        EXPECT_EQ(DragHandler::draggingSource(), nullptr) << name;
        bag.list->velocity = {};
        bag.lift();
        // If the 0.5 s from before still counted, this would make 0.9 s and start a drag.
        bag.hold(0.4f); // the next one counts from its own beginning
        EXPECT_EQ(DragHandler::draggingSource(), nullptr) << name;
        bag.lift();
    }
}

TEST(DragHandler, LetsTheListGoWhenItsIconIsGoneOrReset) {
    Bag bag;
    bag.hold(0.7f);
    bag.icon->get<DragHandler>()->Reset();
    EXPECT_TRUE(bag.list->enabled());
    EXPECT_EQ(DragHandler::draggingSource(), nullptr);
    bag.lift();
    bag.hold(0.7f);
    // The handler goes with its icon in the middle of the drag, and still the list has to come on
    // again.
    bag.icon->destroy();
    bag.lift();
    EXPECT_TRUE(bag.list->enabled());
    EXPECT_EQ(bag.copy(), nullptr);
}

TEST(DragHandler, EndsWithItsWindow) {
    Bag bag;
    // This handler stays active when the bag closes, so the drag has to end with its own window
    // and not with the last handler.
    SceneObject::create("icon of another window", bag.engine.canvas())->add<DragHandler>();
    bag.hold(0.7f);
    ASSERT_EQ(DragHandler::draggingSource(), bag.icon);
    bag.engine.canvas()->child("bag")->setActive(false);
    bag.lift();
    EXPECT_EQ(DragHandler::draggingSource(), nullptr) << "the other one can be dragged";
}

TEST(DropSlot, TakesWhatWasPicked) {
    Bag bag;
    EXPECT_FALSE(bag.left->onTab());
    DragHandler::SetPickedDragging(7);
    EXPECT_TRUE(bag.left->onTab());
    // The left slot has taken the number, but it stays picked and can be given to another slot as
    // well.
    EXPECT_TRUE(bag.right->IsPicked());
    EXPECT_EQ(bag.dropped, "left 7 ");

    const std::string name = "a name that is too long to be kept in place ";
    bag.left->callback = [&bag, name](int32_t) {
        // The callback clears itself while it runs and reads its captured name afterwards, so the
        // slot has to keep the function alive until the call returns. The name is long so that its
        // text lies in memory of its own, which is released together with the function.
        bag.left->callback = nullptr; // the slot is shown anew
        bag.dropped = name;
    };
    EXPECT_TRUE(bag.left->onTab());
    EXPECT_EQ(bag.dropped, name);
}

} // namespace
} // namespace game
