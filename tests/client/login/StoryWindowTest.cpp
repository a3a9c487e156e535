/*
 * Plays a story of pages, each a template with a timeline and a text, and checks when the window
 * turns them. A page gives way to the next one when its timeline ends or a button is used. The
 * tests hand over made-up rows with begin, let frames pass with wait, and ask page which one is on
 * show.
 */
#include "client/login/StoryWindow.h"

#include "client/assets/text/LocalData.h"
#include "data/texts/LoginStoryTable.h"
#include "engine/animation/Timeline.h"
#include "engine/templates/Templates.h"
#include "tests/support/SampleData.h"
#include "tests/support/TestEngine.h"

namespace game {
namespace {

class StoryWindowTest : public testing::Test {
protected:
    // The rows fill only the English text, so the language has to be English. It is global, and
    // the destructor sets it back for other tests. Both pages last 3 seconds and start as soon as
    // they become active.
    StoryWindowTest() {
        LocalData::curFlag = LanguageType::English;
        Templates::addFile("Story/One", "One: Timeline\n  length 3\n  playOnEnable true\n");
        Templates::addFile("Story/Two", "Two: Timeline\n  length 3\n  playOnEnable true\n");
        window->object()->setActive(true);
    }
    ~StoryWindowTest() override { LocalData::curFlag = LanguageType::None; }

    void begin(const std::vector<const char*>& pages) {
        // Resized before the loop, because the window gets pointers into rows. Growing the vector
        // while they are collected could leave them dangling.
        rows.resize(pages.size());
        std::vector<const LoginStoryData*> all;
        for (std::size_t i = 0; i < pages.size(); ++i) {
            rows[i].templatePath = ResourcePath(pages[i]);
            rows[i].msg.msg_eng = std::string("of ") + pages[i];
            all.push_back(&rows[i]);
        }
        window->Init(all);
        window->PlayStep(0);
        engine.frames(2);
    }
    // Looks for the timeline, so that buttons and texts among the children are not taken for a
    // page. Empty means that no page is on show.
    std::string page() const {
        for (const SceneObject* each : window->object()->children()) {
            if (each->active() && each->get<Timeline>()) return each->name;
        }
        return "";
    }
    // 30 frames make a second, so 2.2 seconds become 66 frames.
    void wait(float seconds) { engine.frames(static_cast<int>(seconds * 30)); }

    TestEngine engine;
    std::vector<LoginStoryData> rows;
    // Has to stay below engine: members are made in the order of declaration, and this one needs
    // the canvas.
    StoryWindow* window = &SceneObject::create("story", engine.canvas())->need<StoryWindow>();
};

TEST_F(StoryWindowTest, GoesOnByItselfAndByItsButtons) {
    window->ShowBtns();
    begin({"Story/One", "Story/Two"});
    EXPECT_EQ(page(), "One");
    EXPECT_EQ(window->text->text, "of Story/One");
    EXPECT_TRUE(!window->Btn_Left->object()->active() && window->Btn_Right->object()->active());
    wait(1);
    EXPECT_EQ(window->text->color.a, 1);
    // With the 2 frames of begin and the 30 before, this makes 98 frames, past the 90 of the first
    // page.
    wait(2.2f);
    EXPECT_EQ(page(), "Two");
    wait(5);
    EXPECT_EQ(page(), "Two") << "the last one stays";
    window->OnLeft();
    EXPECT_EQ(page(), "One");
    EXPECT_EQ(window->text->text, "of Story/One");
    window->clearStoryObject();
    EXPECT_EQ(page(), "");
}

// The story shows nothing for a missing page, and waits for the player.
TEST_F(StoryWindowTest, BearsMissingPages) {
    begin({});
    EXPECT_EQ(page(), "");
    begin({"Story/One", "Story/None", "Story/Two"});
    EXPECT_EQ(page(), "One") << "though there was none before";
    // The first page ends after 3 seconds. The missing one after it has no timeline that could
    // end, so the story stays there until OnRight.
    wait(10);
    EXPECT_EQ(page(), "");
    window->OnRight();
    EXPECT_EQ(page(), "Two");
    EXPECT_FALSE(window->Btn_Left->object()->active()) << "there are no buttons yet";
}

} // namespace
} // namespace game
