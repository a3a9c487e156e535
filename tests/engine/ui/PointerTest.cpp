/*
 * Checks which object a press, a drag, a hovering pointer or a finger reaches, and when a press
 * becomes a click. Small components count the calls or write them into a story, so the tests can
 * compare their order as well. Some tests call Pointer directly, one step at a time; others go
 * through Input and run a frame after each step, as with a real device, which matters where the
 * time between two taps decides.
 */
#include "engine/ui/Pointer.h"

#include "engine/templates/Authored.h"
#include "engine/templates/Templates.h"
#include "engine/ui/Button.h"
#include "engine/ui/PointerMessages.h"
#include "engine/ui/Presses.h"
#include "engine/ui/ScrollView.h"
#include "tests/support/TestEngine.h"

namespace game {
namespace {

// Counts the steps of a drag. It stands beside or above other takers to show that they do not keep
// the drag from it.
class Magnet : public Component, public IPointerDrag {
public:
    int drags = 0;
    void onDrag(PointerEvent&) override { ++drags; }
    COMPONENT
};
AUTHORED(Magnet, Component)

TEST(Pointer, ReachesAllComponentsOfTheObjectThatTakesIt) {
    TestEngine engine;
    Templates::addFile("Ui/View", R"(
view: ScrollView, Magnet, Image
  box width 400 height 100
  content list
  list: Image
    box left 0 right 0 top 0 height 400
    row: Button, Image
      box top 0 height 100 width 400
)");
    SceneObject* view = Templates::make("Ui/View", engine.canvas());
    int clicks = 0;
    view->getInTree<Button>()->clicked.add([&] { ++clicks; });
    engine.click(view->getInTree<Button>());
    const Vector2 middle = Rect::of(*view).center();
    engine.drag(middle, middle + Vector2(0, 60));
    EXPECT_EQ(view->get<Magnet>()->drags, 1);
    // The list is 400 high in a view of 100, so 300 can be scrolled. Pulling it up by 60 takes 0.2
    // from the 1 that stands for its top.
    EXPECT_FLOAT_EQ(view->get<ScrollView>()->normalizedPosition().y, 0.8f);
    EXPECT_EQ(clicks, 1); // a drag that another object takes is no click
    EXPECT_TRUE(Pointer::hits(middle + Vector2(0, 60)).empty()); // there the list is cut off
}

TEST(Pointer, HitsTheTopmostCanvasFirst) {
    TestEngine engine;
    Templates::addFile("Ui/Back", "back: Canvas, Image\n  sortingOrder 0\n");
    Templates::addFile("Ui/Front", "front: Canvas, Image\n  sortingOrder 2\n");
    // The front one is made first, so an order by creation would put the wrong one on top.
    SceneObject* front = Templates::make("Ui/Front", nullptr);
    SceneObject* back = Templates::make("Ui/Back", nullptr);
    const Vector2 middle = Rect::of(*back).center();
    EXPECT_EQ(Pointer::hits(middle)[0]->object(), front);
    front->get<Image>()->setEnabled(false);
    EXPECT_EQ(Pointer::hits(middle)[0]->object(), back);
    // With its image back on, only the canvas can keep the front one from being hit: a disabled
    // canvas takes its graphics with it.
    front->get<Image>()->setEnabled(true);
    front->get<Canvas>()->setEnabled(false);
    EXPECT_EQ(Pointer::hits(middle)[0]->object(), back);
}

// Writes down what reaches it.
class Witness : public Component, public IPointerDown, public IPointerUp, public IPointerClick {
public:
    std::string story;
    void onPointerDown(PointerEvent&) override { story += "down "; }
    void onPointerUp(PointerEvent&) override { story += "up "; }
    void onPointerClick(PointerEvent&) override { story += "click "; }
};
// Takes no presses, while Witness takes no hovering. One inside the other, they show that each
// call looks for its own taker.
class Hovered : public Component, public IPointerEnter, public IPointerExit {
public:
    std::string story;
    void onPointerEnter(PointerEvent&) override { story += "enter "; }
    void onPointerExit(PointerEvent&) override { story += "exit "; }
};

// Puts an element with a T at that place. The image gives the pointer something to hit, since a T
// need not be a graphic itself.
template <class T>
T* addAt(SceneObject* parent, Vector2 place) {
    SceneObject* object = SceneObject::create("element", parent);
    Rect::of(*object).anchoredPosition = place;
    object->add<Image>()->color.a = 0; // transparent, it is hit all the same
    return object->add<T>();
}

TEST(Pointer, ClicksWhereItWasPressed) {
    TestEngine engine;
    auto* left = addAt<Witness>(engine.canvas(), {-100, 0});
    auto* right = addAt<Witness>(engine.canvas(), {100, 0});
    const Vector2 from = Rect::of(*left->object()).center(), to = Rect::of(*right->object()).center();
    engine.click(left);
    engine.drag(from, to); // the release stays with the object of the press
    // The first three words are the click. The drag adds a down and an up but no click, because it
    // ends over the other object.
    EXPECT_EQ(left->story, "down up click down up ");
    // From here on the same press and release would be a click, yet a disabled component hears
    // nothing, even though its image can still be hit.
    left->setEnabled(false);
    engine.drag(from, from);
    EXPECT_EQ(left->story, "down up click down up ");
    EXPECT_EQ(right->story, "");
}

TEST(Pointer, EntersAndLeavesTheNearestTaker) {
    TestEngine engine;
    auto* outer = addAt<Hovered>(engine.canvas(), {});
    auto* inner = addAt<Witness>(outer->object(), {});
    const Vector2 middle = Rect::of(*inner->object()).center();
    // The inner element is hit but takes no hovering, so its parent is entered. The second move
    // stays inside and must not enter again; the third leaves.
    Pointer::move(middle);
    Pointer::move(middle + Vector2(5, 0));
    Pointer::move({0, 0});
    EXPECT_EQ(outer->story, "enter exit ");
    Pointer::press(middle, 7); // a finger is there only while it touches
    Pointer::lift(7);
    EXPECT_EQ(outer->story, "enter exit enter exit ");
}

TEST(Pointer, FollowsTheDevicesFingersOneByOne) {
    TestEngine engine;
    auto* stick = addAt<Magnet>(engine.canvas(), {-200, 0});
    auto* skill = addAt<Witness>(engine.canvas(), {200, 0});
    const Vector2 from = Rect::of(*stick->object()).center();
    // A frame has to run after each step, or two positions of the same finger would become one.
    // Finger 1 holds the stick and makes two moves, 80 up and back again, while finger 2 presses
    // and leaves the skill in between without disturbing it.
    Input::touch(1, from);
    engine.frames(1);
    Input::touch(1, from + Vector2(0, 80));
    Input::touch(2, Rect::of(*skill->object()).center());
    engine.frames(1);
    Input::lift(2);
    engine.frames(1);
    Input::touch(1, from);
    engine.frames(1);
    Input::lift(1);
    engine.frames(1);
    EXPECT_EQ(stick->drags, 2);
    EXPECT_EQ(skill->story, "down up click ");
}

// Fingertips are larger than such buttons.
TEST(Pointer, FingersNeedNotMeetTheMiddleOfSmallButtons) {
    TestEngine engine;
    Templates::addFile("Ui/Panel", R"(
panel: Image
  box width 400 height 300
  close: Button, Image
    box right 8 top 8 width 36 height 36
  other: Button, Image
    box right 60 top 8 width 36 height 36
  large: Button, Image
    box left 8 bottom 8 width 200 height 90
)");
    SceneObject* const panel = Templates::make("Ui/Panel", engine.canvas());
    std::string clicked;
    for (SceneObject* const each : panel->children()) {
        each->get<Button>()->clicked.add([&, each] { clicked += each->name + " "; });
    }
    // Presses and lets go at a distance from the middle of that button and returns the names
    // clicked by this tap alone. Finger 0 is the mouse.
    const auto tap = [&](const char* button, Vector2 beside, int64_t finger) {
        clicked.clear();
        Pointer::press(Rect::of(*panel->find(button)).center() + beside, finger);
        Pointer::release(finger);
        return clicked;
    };
    // The buttons are 36 wide, so their edges are 18 from the middle, and 32 below is 14 past the
    // edge. That still counts, while 45 below, 27 past it, does not.
    EXPECT_EQ(tap("close", {0, -32}, 1), "close ");
    // The middles are 52 apart, which leaves a gap of 16. At 30 to the left the finger is 12 from
    // this button but 4 from the other; at 22 it is the other way round.
    EXPECT_EQ(tap("close", {-30, 0}, 1), "other "); // the nearer one
    EXPECT_EQ(tap("close", {-22, 0}, 1), "close ");
    EXPECT_EQ(tap("close", {0, -45}, 1), "");
    // Only 5 above its upper edge, but a button of 200 x 90 is large enough and gets no margin.
    EXPECT_EQ(tap("large", {0, 50}, 1), "");
    EXPECT_EQ(tap("close", {0, -32}, 0), ""); // the mouse is exact

    clicked.clear();
    // The first tap is 34 past the edge and hits nothing, the second 14 past it. They follow each
    // other like a double tap, so a tap that missed must not cause the next one to be ignored.
    for (const float below : {52.0f, 32.0f}) {
        Input::touch(5, Rect::of(*panel->find("close")).center() - Vector2(0, below));
        engine.frames(1);
        Input::lift(5);
        engine.frames(1);
    }
    EXPECT_EQ(clicked, "close ") << "whoever has missed it may correct himself at once";
}

// A card over what closes it: its edges are still the card.
TEST(Pointer, FingersDoNotReachBelowWhatCoversAButton) {
    TestEngine engine;
    Templates::addFile("Ui/Panel", R"(
panel:
  box width 800 height 600
  shade: Button, Image
    box left 0 right 0 top 0 bottom 0
  card: Image
    box width 400 height 300
)");
    SceneObject* const panel = Templates::make("Ui/Panel", engine.canvas());
    int closed = 0;
    panel->find("shade")->get<Button>()->clicked.add([&] { ++closed; });
    // Taps beside the middle of the panel and returns the clicks counted so far. The card reaches
    // 200 to either side: 195 is on it, 205 is on the shade.
    const auto tap = [&](float x) {
        Pointer::press(Rect::of(*panel).center() + Vector2(x, 0), 1);
        Pointer::release(1);
        return closed;
    };
    EXPECT_EQ(tap(195), 0);
    EXPECT_EQ(tap(205), 1);
}

TEST(Pointer, ClicksNothingThatIsLetGo) {
    TestEngine engine;
    auto* button = addAt<Witness>(engine.canvas(), {});
    const Vector2 middle = Rect::of(*button->object()).center();
    Pointer::press(middle);
    // A press on the button counts for what it stands in as well, so letting go of the canvas also
    // frees the button.
    EXPECT_TRUE(Presses::isOn(*engine.canvas()));
    Presses::letGo(*engine.canvas());
    EXPECT_FALSE(Presses::isOn(*button->object()));
    Pointer::release();
    // The release still arrives, so that a component can end what it began at the press; only the
    // click is left out. The next press is a whole one again.
    EXPECT_EQ(button->story, "down up ");
    engine.click(button);
    EXPECT_EQ(button->story, "down up down up click ");
}

class Listener : public Component {
public:
    std::string story;
    void onMessage(std::string_view name, const std::any&) override { story += std::string(name) + " "; }
};

// Shows a panel in one of two ways: by itself in a frame, once isComing is set, or right inside
// the click of a button that calls ask(). The tests need both, since a panel that the player has
// asked for takes his presses sooner.
class Question : public Component {
public:
    SceneObject* panel = nullptr;
    bool isComing = false;
    void ask() const {
        panel->setActive(true);
        // Tells Presses that the panel has just come up, after it was made active. This call is
        // what the wait for a panel that comes by itself hangs on.
        Presses::showsItself(*panel);
    }
    void onFrame() override {
        // The flag is cleared as it is read, so the panel comes up once and not again in the
        // following frames.
        if (std::exchange(isComing, false)) ask();
    }
    COMPONENT
};
AUTHORED(Question, Component)

// The player was about to press what is below it. What he has asked for takes his presses at once,
// but for the second one of a double press.
TEST(Pointer, PressesNothingThatNobodyCanHaveSeen) {
    TestEngine engine;
    // If the wait were counted in game time, the few frames before the next tap would be worth
    // eight times as many, and the tap that should be ignored would land.
    FrameLoop::timeScale = 8; // of the game alone
    auto* const below = addAt<Button>(engine.canvas(), {});
    auto* const answer = addAt<Witness>(engine.canvas(), {});
    auto* const question = engine.canvas()->add<Question>();
    question->panel = answer->object();
    const auto tap = [&] {
        Input::touch(5, Rect::of(*below->object()).center());
        engine.frames(1);
        Input::lift(5);
        engine.frames(1);
    };
    answer->object()->setActive(false);
    question->isComing = true;
    // The panel comes up in this frame, over the button. The tap that follows is meant for the
    // button and must not reach the panel; eight frames later the same tap does.
    engine.frames(1);
    tap();
    EXPECT_EQ(answer->story, "");
    engine.frames(8);
    tap();
    EXPECT_EQ(answer->story, "down up click ");

    below->clicked.add([&] { question->ask(); });
    answer->object()->setActive(false);
    // Parts the next taps from the one above, so that the first of them is not taken for a second
    // tap.
    engine.frames(8);
    // The first tap clicks the button, which asks and so brings the panel up over itself. The
    // second lands on the panel and is ignored.
    tap();
    tap();
    EXPECT_EQ(answer->story, "down up click ") << "the second one of a double tap";
    EXPECT_EQ(Pointer::selected(), below->object()) << "who has begun to write goes on";
    engine.frames(6);
    tap();
    EXPECT_EQ(answer->story, "down up click down up click ");
    // Follows as quickly as the ignored one did. The difference is that the panel already stood
    // there at the first tap of the pair.
    tap();
    EXPECT_EQ(answer->story, "down up click down up click down up click ") << "it was there at the first one";
}

// Such as a tab's buttons: the second tap of a double one is never quite where the first was.
TEST(Pointer, PressesNothingThatTheFirstTapHasBroughtUpBesideIt) {
    TestEngine engine;
    auto* const tab = addAt<Button>(engine.canvas(), {});
    // Right below the tab, edge to edge.
    auto* const page = addAt<Witness>(engine.canvas(), {0, -Rect::of(*tab->object()).size().y});
    tab->clicked.add([&] { page->object()->setActive(true); });
    // Counts from the lower edge of the tab: -4 is just inside it, 4 is on the page. The two taps
    // of a pair are 8 apart.
    const auto tap = [&](float below) {
        Input::touch(5,
                     Vector2(Rect::of(*tab->object()).center().x, Rect::of(*tab->object()).min().y - below));
        engine.frames(1);
        Input::lift(5);
        engine.frames(1);
    };
    page->object()->setActive(false);
    tap(-4);
    tap(4);
    EXPECT_EQ(page->story, "");
    // Long enough to end the first pair. The page stays active, so clicking the tab again brings
    // up nothing new and the second tap counts.
    engine.frames(9);
    tap(-4);
    tap(4);
    EXPECT_EQ(page->story, "down up click ") << "it was there at the first one";
}

TEST(Pointer, ScrollsOnWhateverHasComeUnderTheFinger) {
    TestEngine engine;
    auto* const list = addAt<Magnet>(engine.canvas(), {});
    auto* const next = addAt<Button>(list->object(), {});
    next->object()->setActive(false);
    const Vector2 place = Rect::of(*next->object()).center();
    // The first round drags on the bare list. Then the button appears at that very place, and the
    // second round begins on it at once. Such a press may be ignored for the button, but the drag
    // must still go up to the list, which gives one step per round.
    for (int i = 0; i < 2; ++i) {
        for (const float way : {0.0f, 60.0f}) {
            Input::touch(5, place + Vector2(way, 0));
            engine.frames(1);
        }
        Input::lift(5);
        engine.frames(1);
        next->object()->setActive(true);
    }
    EXPECT_EQ(list->drags, 2);
}

TEST(PointerMessages, CallOperationsAboveByName) {
    TestEngine engine;
    auto* listener = SceneObject::create("window", engine.canvas())->add<Listener>();
    // It stands inside the window and has no listener of its own; the names have to travel up to
    // the one on its parent.
    auto* messages = addAt<PointerMessages>(listener->object(), {});
    messages->enterMessage = "over";
    messages->exitMessage = "out";
    Pointer::move(Rect::of(*messages->object()).center());
    Pointer::move({0, 0});
    EXPECT_EQ(listener->story, "over out ");
}

TEST(Pointer, LeavesOutWhatIsNotAllowed) {
    TestEngine engine;
    auto* element = addAt<Witness>(engine.canvas(), {});
    const Vector2 middle = Rect::of(*element->object()).center();
    EXPECT_EQ(Pointer::hits(middle).size(), 1U);
    // A rule that refuses everything. One refusal is enough to leave a graphic out of the hits.
    Pointer::allowed.push_back([](const Graphic&, Vector2) { return false; });
    EXPECT_TRUE(Pointer::hits(middle).empty());
    // The list does not belong to this test's engine, so the rule is taken out again before it can
    // refuse the hits of others.
    Pointer::allowed.clear();
}

TEST(Pointer, SelectsWhatWasPressedWhileItIsThere) {
    TestEngine engine;
    Button& button = SceneObject::create("Btn_Ok", engine.canvas())->need<Button>();
    engine.frames(1);
    engine.click(&button);
    EXPECT_EQ(Pointer::selected(), button.object());
    // Switching it off drops the selection, and switching it on again does not bring it back.
    button.object()->setActive(false);
    button.object()->setActive(true);
    EXPECT_EQ(Pointer::selected(), nullptr);
    engine.click(&button);
    // A press where there is nothing also ends the selection.
    Pointer::press({1, 1});
    Pointer::release();
    EXPECT_EQ(Pointer::selected(), nullptr);
}

} // namespace
} // namespace game
