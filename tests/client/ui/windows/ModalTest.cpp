/*
 * Shows windows one above the other in the single Modal and follows where each is kept. A window
 * shown moves from its place to the active pivot, the one before it is parked, and closing sends
 * it back and brings the parked one forward. Each window's callback adds its name to one string,
 * which therefore records the order of closing.
 */
#include "client/ui/windows/Modal.h"

#include <gtest/gtest.h>

#include "tests/support/TestClient.h"

namespace game {
namespace {

class ModalTest : public testing::Test {
protected:
    TestClient client;
    SceneObject* place = SceneObject::create("place", client.canvas());
    SceneObject* opener = SceneObject::create("opener", client.canvas());
    Modal& modal = *Modal::instance();
    std::string closed;

    SceneObject* show(const char* name) {
        // Made inactive, so it is the modal that first wakes it.
        auto* const window = new SceneObject(name, place, false);
        window->add<WidgetBase>();
        modal.Show(*window, opener, [this, name] { closed += name; });
        return window;
    }
};

TEST_F(ModalTest, TheOneOnTopIsSeenAndTheNextComesBack) {
    EXPECT_FALSE(modal.object()->activeSelf());
    SceneObject* const a = show("a");
    SceneObject* const b = show("b");
    client.frames(2);
    EXPECT_TRUE(a->parent() == modal.inactivePivot && a->active()) << "parked, but it goes on";
    EXPECT_TRUE(b->parent() == modal.activePivot && b->active());
    // A tap on the background closes only the window on top.
    client.click(modal.bg);
    EXPECT_EQ(closed, "b");
    EXPECT_TRUE(b->parent() == place && !b->activeSelf());
    EXPECT_EQ(a->parent(), modal.activePivot);
    modal.Close();
    EXPECT_EQ(closed, "ba");
    EXPECT_FALSE(modal.object()->activeSelf() || modal.isModalActive());
}

TEST_F(ModalTest, WindowsGoWithWhatTheyBelongTo) {
    SceneObject* const a = show("a");
    // Hiding the opener closes what it opened, although the window itself is no child of it.
    opener->setActive(false);
    client.frames(1);
    EXPECT_EQ(closed, "a");
    EXPECT_FALSE(a->activeSelf() || modal.isModalActive());

    opener->setActive(true);
    // Destroyed while shown, so its callback never runs and "b" is missing at the end.
    show("b")->destroyNow();
    const Ref<SceneObject> c = show("c");
    // While c is shown it hangs in the modal and not in its place, so it outlives that. When it
    // closes there is nowhere to return to, and it is destroyed.
    place->destroyNow();
    client.frames(1);
    EXPECT_TRUE(c) << "as long as it is shown";
    modal.AllClose();
    client.frames(1);
    EXPECT_FALSE(c) << "its place has gone";
    EXPECT_EQ(closed, "ac") << "nobody hears of one that was destroyed";
}

struct Counted : WidgetBase {
    int drawn = 0;
    void DoInvalidate() override { ++drawn; }
};

TEST_F(ModalTest, AWindowThatIsThereAlreadyIsDrawnAnew) {
    auto* const window = SceneObject::create("window", place)->add<Counted>();
    modal.Show(*window->object(), opener);
    // No frame has run since the window was made, so this one drawing comes from Show itself.
    EXPECT_EQ(window->drawn, 1);
}

} // namespace
} // namespace game
