/*
 * Drives a bare WidgetWindow subclass frame by frame to settle when redraws happen and how
 * closing, parameters and child windows behave. Board counts its redraws, and the fixture compares
 * that count before and after some client frames, because a request made with Invalidate is
 * carried out as frames run. The last tests play two fade-in effects on groups of elements, which
 * must end exactly at their own place and size.
 */
#include "client/ui/windows/WidgetWindow.h"

#include <gtest/gtest.h>

#include "engine/templates/Authored.h"
#include "tests/support/LogCapture.h"
#include "tests/support/TestClient.h"
#include "tests/support/TestClock.h"

namespace game {
namespace {

// Refreshes that may fail or ask for another one.
class Board : public WidgetWindow {
public:
    int redrawn = 0;
    // Runs after the count is raised, so a redraw that throws is counted too.
    std::function<void()> onRedraw;
    void DoInvalidate() override {
        ++redrawn;
        if (onRedraw) onRedraw();
    }
    COMPONENT
};
AUTHORED(Board, WidgetWindow)

class WidgetWindowTest : public testing::Test {
protected:
    TestClient client;
    // Needs the canvas, so client must stay declared above it: members are initialised in the
    // order of their declaration.
    Board* board = SceneObject::create("board", client.canvas())->add<Board>();
    int redrawnIn(int frames) {
        const int before = board->redrawn;
        client.frames(frames);
        return board->redrawn - before;
    }
};

TEST_F(WidgetWindowTest, RedrawsOnceForManyChanges) {
    for (int i = 0; i < 3; ++i) board->Invalidate();
    EXPECT_EQ(redrawnIn(2), 1);

    // Without a teamInfo the request waits instead of being lost: no redraw in two frames, then
    // one as soon as it is back.
    const auto team = std::exchange(Session::instance()->teamInfo, nullptr);
    board->Invalidate();
    EXPECT_EQ(redrawnIn(2), 0);
    Session::instance()->teamInfo = team;
    EXPECT_EQ(redrawnIn(2), 1);

    const LogCapture log;
    // Asks again and then throws. One redraw in three frames shows that a failing window does not
    // repeat itself each frame, and that the exception ends in the log.
    board->onRedraw = [&] {
        board->Invalidate();
        throw InvalidOperationException("no data");
    };
    board->Invalidate();
    EXPECT_EQ(redrawnIn(3), 1);
    EXPECT_FALSE(log.lines().empty());
}

TEST_F(WidgetWindowTest, RedrawsAtTheEarliestTimeThatWasAskedFor) {
    const auto start = TestClock::utc(2024, 5, 1);
    TestClock clock(start);
    const uint32_t now = TimeUtil::ToUSec(start);
    // The later request must not replace the earlier one. The redraw comes at second 10 and serves
    // both, so nothing is left to do at second 30.
    board->InvalidateAt(now + 10);
    board->InvalidateAt(now + 20);
    EXPECT_EQ(redrawnIn(2), 0);
    clock.set(TestClock::utc(2024, 5, 1, 0, 0, 10));
    EXPECT_EQ(redrawnIn(2), 1);
    clock.set(TestClock::utc(2024, 5, 1, 0, 0, 30));
    EXPECT_EQ(redrawnIn(2), 0);
}

TEST_F(WidgetWindowTest, TellsOnceThatItWasClosed) {
    int closed = 0;
    board->onClosed = [&] { ++closed; };
    EXPECT_TRUE(board->Close());
    EXPECT_TRUE(board->Close());
    board->object()->destroyNow();
    EXPECT_TRUE(board->Close());
    EXPECT_EQ(closed, 1);
}

TEST_F(WidgetWindowTest, ReadsItsParametersByType) {
    // An unset parameter reads as null for a pointer and as empty for a string, but an int has no
    // such value and throws.
    EXPECT_EQ(board->getParam<Board*>(), nullptr);
    EXPECT_EQ(board->getParam<std::string>(), "");
    EXPECT_THROW(board->getParam<int>(), InvalidCastException);
    board->param = "text";
    EXPECT_EQ(board->getParam<std::string>(), "text");
    board->param = board;
    EXPECT_EQ(board->getParam<Board*>(), board);
    EXPECT_THROW(board->getParam<std::shared_ptr<int>>(), InvalidCastException);
}

TEST_F(WidgetWindowTest, HidesAndRefreshesItsChildren) {
    const auto addChild = [&] { return SceneObject::create("child", board->object())->add<Board>(); };
    Board* first = addChild();
    Board* second = addChild();
    board->openChildWindow(first);
    EXPECT_TRUE(first->isActive() && !second->isActive());
    EXPECT_EQ(board->getOpened(), first);
    EXPECT_EQ(board->getOpened(first), nullptr);

    board->Invalidate();
    // Opening may already have redrawn it, so the difference counts.
    const int before = first->redrawn;
    client.frames(1);
    EXPECT_EQ(first->redrawn, before + 1);
    EXPECT_EQ(second->redrawn, 0);

    board->Close();
    EXPECT_FALSE(first->isActive());
    first->Destroy();
    EXPECT_EQ(board->windows().size(), 1u);
}

TEST_F(WidgetWindowTest, OpensAChildByItsClass) {
    EXPECT_EQ(board->openChildWindow<Board>(), nullptr);
    const auto addChild = [&](WidgetWindow* window) {
        board->addChildWindow(window);
        return window;
    };
    const auto object = [&] { return SceneObject::create("child", board->object()); };
    auto* first = addChild(object()->add<Board>());
    auto* second = addChild(object()->add<Board>());
    auto* other = addChild(object()->add<WidgetWindow>());
    first->paramEx = 3;
    EXPECT_EQ(board->openChildWindow<Board>(4), first);
    // The 4 goes to param, while paramEx keeps the 3 set before because the call gives none.
    EXPECT_TRUE(first->getParam<int>() == 4 && first->getParamEx<int>() == 3);
    EXPECT_TRUE(second->isActive() && !other->isActive());
}

// --- Fade-in ---

class FadeInTest : public testing::Test {
protected:
    TestEngine engine;
    SceneObject* panel = SceneObject::create("panel", engine.canvas());
    SceneObject* addAt(float x, float y) {
        SceneObject* element = SceneObject::create("element", panel);
        element->setPosition({640 + x, y, 0});
        return element;
    }
};

TEST_F(FadeInTest, SlidesNearerColumnsInFirst) {
    auto* effect = panel->add<WidgetFadeInEffect_FromSide>();
    // Within 10 units of another they come together.
    effect->SetObjects({addAt(-5, 0), addAt(15, 0), addAt(45, 0), addAt(-48, 0), addAt(8, 30)});
    effect->fromSide = WidgetFadeInEffect_FromSide::FromSide::BothSide;
    std::vector<Vector3> rest;
    for (const auto& each : effect->objs) rest.push_back(each->position());
    effect->Play();
    // By distance from 640, 5 and 8 share the first column, 15 starts the second, 45 and 48 share
    // the third: 0, 0.1 and 0.2. The last element is in the first column but at another y, which
    // gives it 0.07.
    const float delays[] = {0, 0.1f, 0.2f, 0.2f, 0.07f};
    for (int i = 0; i < 5; ++i) {
        EXPECT_FLOAT_EQ(effect->elems[i].delay, delays[i]) << i;
        EXPECT_FLOAT_EQ(effect->objs[i]->position().x, rest[i].x + (rest[i].x < 640 ? -700 : 700)) << i;
    }
    engine.frames(8);
    effect->SetObjects(effect->objs); // on their way
    // The places of rest must survive a SetObjects in mid-flight; taking the current positions for
    // them would leave the elements off rest[i].
    effect->Play();
    engine.frames(30);
    for (int i = 0; i < 5; ++i) EXPECT_EQ(effect->objs[i]->position(), rest[i]) << i;
}

TEST_F(FadeInTest, ShrinksOneAfterTheOther) {
    auto* effect = panel->add<WidgetFadeInEffect_ScaleUp>();
    effect->objs = {addAt(0, 0), addAt(0, 0)};
    effect->Play();
    EXPECT_FLOAT_EQ(effect->objs[0]->localScale().x, 1.3f);
    engine.frames(8); // 0.27 s
    EXPECT_EQ(effect->objs[0]->localScale(), Vector3::one);
    EXPECT_GT(effect->objs[1]->localScale().x, 1);
    // Stopping finishes the second one at once rather than leaving it half shrunk.
    effect->Stop();
    EXPECT_EQ(effect->objs[1]->localScale(), Vector3::one);
}

} // namespace
} // namespace game
