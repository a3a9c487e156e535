/*
 * Checks how counts reach the badges of the user interface. A Notifier supplies the count for one
 * type, Notify marks that type as changed, and Update counts what was marked and redraws the
 * badges registered for it. Until Update runs, a badge keeps its old count. The tests change the
 * numbers behind the notifiers and look at how often they are asked and how often a badge is
 * drawn.
 */
#include "client/news/NotifierManager.h"

#include "client/news/badges/NotifierWidget.h"
#include "engine/templates/Authored.h"
#include "tests/support/LogCapture.h"
#include "tests/support/TestClient.h"

namespace game {
namespace {

class Badge : public NotifierWidget {
public:
    int drawn = 0;
    bool fails = false;
    void Invalidate() override {
        // Counted before the throw, so that a failed attempt shows up as well.
        ++drawn;
        if (fails) throw InvalidOperationException("no icon");
        NotifierWidget::Invalidate();
    }
    COMPONENT
};
AUTHORED(Badge, NotifierWidget)

// Two types that nothing else counts.
constexpr NotifyType boxes = NotifyType::Warehouse, rings = NotifyType::Combine;

class NotifierManagerTest : public testing::Test {
protected:
    // Declared first, so the client exists before the notifiers below are made and is destroyed
    // after them.
    TestClient client;
    int32_t inBoxes = 2, inRings = 1, checks = 0;
    // The comma operator adds to checks on each call and then returns inBoxes.
    const Notifier boxNotifier{boxes, [this](const TeamInfo&) { return ++checks, inBoxes; }};
    const Notifier ringNotifier{rings, [this](const TeamInfo&) { return inRings; }};

    Badge& make(std::vector<NotifyType> types, SceneObject* parent = nullptr) {
        auto* const badge = SceneObject::create("badge", parent ? parent : client.canvas())->add<Badge>();
        badge->types = std::move(types);
        badge->notifyIcon = SceneObject::create("icon", badge->object());
        badge->Register();
        // Leaves out any drawing done while registering, so tests count only what follows.
        badge->drawn = 0;
        return *badge;
    }
    static void notify(NotifyType type) {
        NotifierManager::Notify(type);
        NotifierManager::Update();
    }
};

TEST_F(NotifierManagerTest, CountsOnceForAllThatWasNotified) {
    Badge& badge = make({boxes, rings});
    // This badge is destroyed while still registered, and the update below has to get past it.
    const Ref<SceneObject> gone = make({boxes}).object();
    gone->destroyNow();
    for (const NotifyType each : {boxes, boxes, rings}) NotifierManager::Notify(each);
    EXPECT_EQ(badge.Check(), 0) << "not before the update";
    NotifierManager::Update();
    NotifierManager::Update(); // nothing is new
    // Boxes were notified twice but counted once, and the badge is drawn once although both of its
    // types changed.
    EXPECT_TRUE(checks == 1 && badge.drawn == 1 && badge.notifyIcon->activeSelf());
    // The counts are not added up: 2 boxes and 1 ring give 2. Once the boxes are at 0, the ring's
    // 1 shows.
    EXPECT_EQ(badge.Check(), 2) << "the first type with anything";
    inBoxes = 0;
    notify(boxes);
    EXPECT_EQ(badge.Check(), 1);
    inRings = 0;
    notify(rings);
    EXPECT_FALSE(badge.notifyIcon->activeSelf());
    checks = badge.drawn = 0;
    NotifierManager::Notify(boxes);
    NotifierManager::CheckAll();
    NotifierManager::Update();
    // Between them the three calls count the boxes twice, but they draw the badge only once.
    EXPECT_TRUE(checks == 2 && badge.drawn == 1);
}

TEST_F(NotifierManagerTest, OneThatFailsDoesNotStopTheOthers) {
    const LogCapture log;
    // The broken badge registers first, so its exception comes before the good one has had its
    // turn.
    Badge &broken = make({boxes}), &badge = make({boxes});
    broken.fails = true;
    const Notifier faulty(NotifyType::BrekStone,
                          [](const TeamInfo&) -> int32_t { throw InvalidOperationException("no table"); });
    NotifierManager::Notify(NotifyType::BrekStone);
    notify(boxes);
    EXPECT_TRUE(badge.notifyIcon->activeSelf());
    // One line for the count that throws and one for the badge that throws.
    EXPECT_EQ(log.lines().size(), 2u);
    NotifierManager::Update();
    EXPECT_EQ(broken.drawn, 1) << "it is not tried again in each frame";
}

TEST_F(NotifierManagerTest, AMenuThatIsClosedTellsOfAllInIt) {
    SceneObject* const menu = SceneObject::create("menu", client.canvas());
    Badge &first = make({boxes}, menu), &second = make({rings}, menu);
    // The badges inside are inactive from here on, yet the button outside must still add up their
    // counts: 2 boxes, then 2 + 1 = 3.
    menu->setActive(false);
    auto* const button = SceneObject::create("button", client.canvas())->add<MenuNotifierWidget>();
    button->notifyIcon = SceneObject::create("icon", button->object());
    button->childParent = menu;
    button->Register();
    notify(boxes);
    EXPECT_TRUE(button->notifyIcon->activeSelf() && button->Check() == 2);
    notify(rings);
    EXPECT_EQ(button->Check(), 3);
    // There are still 2 boxes, so the button would stay lit if it went on counting the destroyed
    // badge.
    first.object()->destroyNow();
    inRings = 0;
    notify(rings);
    EXPECT_FALSE(button->notifyIcon->activeSelf() || second.notifyIcon->activeSelf());
}

} // namespace
} // namespace game
