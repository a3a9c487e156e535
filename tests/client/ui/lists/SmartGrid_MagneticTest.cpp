/*
 * Lets a horizontal view go at various places and checks that it comes to rest on a page, then
 * turns pages by the messages that buttons send. Pages sets up the view, and its normalized
 * position from 0 to 1 is compared with the target values.
 */
#include "client/ui/lists/SmartGrid_Magnetic.h"

#include "engine/ui/layout/Layout.h"
#include "tests/support/TestEngine.h"

namespace game {
namespace {

// Four pages that are 100 wide.
class Pages {
public:
    TestEngine engine;
    ScrollView& view = SceneObject::create("view", engine.canvas())->need<ScrollView>();
    SmartGrid_Magnetic& pages = *view.object()->add<SmartGrid_Magnetic>();

    Pages() {
        Rect::of(*view.object()).setSize({100, 100});
        // The layout is switched off first, as it could otherwise replace the width set by hand.
        view.content->object()->get<Layout>()->setEnabled(false);
        view.content->setSize({400, 100});
        view.horizontal = true;
        view.vertical = false;
        pages.targetValues = {0, 1 / 3.0f, 2 / 3.0f, 1};
        engine.frames(1);
    }
    // Where it is let go, and where it comes to rest.
    int32_t letGoAt(float position) {
        // Starts in the middle. The content can move by 400 - 100 = 300, so for 0.2 the finger
        // goes 90 to the right.
        view.setNormalizedPosition({0.5f, 1});
        const Vector2 middle = view.view().center();
        engine.drag(middle, middle - Vector2((position - 0.5f) * 300, 0));
        engine.frames(200);
        return pages.getCurPage();
    }
    float position() const { return view.normalizedPosition().x; }
};

TEST(SmartGrid_Magnetic, RunsToTheNearestPage) {
    Pages pages;
    const std::tuple<float, int32_t, float> cases[] = {
        {0.2f, 1, 1 / 3.0f}, {0.12f, 0, 0}, {0.8f, 2, 2 / 3.0f}, {1.3f, 3, 1}, {-0.3f, 0, 0},
    };
    for (const auto& [letGo, page, rest] : cases) {
        EXPECT_EQ(pages.letGoAt(letGo), page) << letGo;
        EXPECT_NEAR(pages.position(), rest, 0.002f) << letGo;
    }
}

TEST(SmartGrid_Magnetic, TurnsPagesByButtons) {
    Pages pages;
    pages.view.setNormalizedPosition({0, 1});
    pages.pages.object()->send("prevPageMove");
    EXPECT_EQ(pages.pages.getCurPage(), 0);
    for (int i = 0; i < 5; ++i) pages.pages.object()->send("nextPageMove");
    EXPECT_EQ(pages.pages.getCurPage(), 3);
    // The page number changes at once, but the view has gone only about a tenth of the way after
    // one frame.
    pages.engine.frames(1);
    EXPECT_NEAR(pages.position(), 0.095f, 0.001f);
    pages.engine.frames(200);
    EXPECT_NEAR(pages.position(), 1, 0.002f);
}

} // namespace
} // namespace game
