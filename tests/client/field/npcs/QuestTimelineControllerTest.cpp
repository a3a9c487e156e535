/*
 * Plays quest timelines beside a character and checks which part repeats, what the interface is
 * told and when the player gets control back. Most tests use a fake interface that writes its
 * calls into one string, so their order is checked along with their number. The last test runs a
 * real field instead and looks at the menu, the camera, the input lock and the hero's movement.
 * Time passes through client frames, 30 of them to a second.
 */
#include "client/field/npcs/QuestTimelineController.h"

#include "client/battle/control/IBattleUI.h"
#include "client/battle/control/quests/QuestManager.h"
#include "client/battle/presentation/camera/BattleCamera.h"
#include "client/net/session/Session.h"
#include "client/ui/lock/CustomRaycaster.h"
#include "client/ui/windows/IMainUI.h"
#include "state/TeamInfo.h"
#include "tests/support/PlayedField.h"

namespace game {
namespace {

// What the interface is told, in one line.
class Screen : public Component, public IMainUI, public IBattleUI, public ITimelineDialog {
public:
    std::string told;
    double shown = 0;
    // Kept so that a test can end the dialog itself, at a moment of its choosing.
    std::function<void()> onEnded;

    void showUI() override { told += "show "; }
    void hideUI() override { told += "hide "; }
    // Returning itself puts dialog calls into the same string as the interface calls, which keeps
    // their order visible.
    ITimelineDialog* dialog() override { return this; }
    void Stop(bool, bool) override { told += "quiet "; }
    void PlayByTimeline(const std::string& name, bool, bool, const std::function<void()>& ended) override {
        told += name + " ";
        onEnded = ended;
    }
    bool OnTimelineUpdated(double time) override {
        shown = time;
        return true;
    }
};

class QuestTimelineControllerTest : public testing::Test {
protected:
    const SampleData data;
    TestClient client;
    Screen& screen = *SceneObject::create("screen")->add<Screen>();
    SceneObject* npc = SceneObject::create("npc");
    QuestTimelineController& scene = *npc->add<QuestTimelineController>();
    QuestInfo main;

    // Both interface singletons must point to the fake before a scene plays. The timeline object
    // is a child of the character and lasts 6 seconds, which the waits below rely on.
    void SetUp() override {
        IMainUI::instance = &screen;
        IBattleUI::instance = &screen;
        scene.timelineObj = SceneObject::create("scene", npc);
        scene.timeline = scene.timelineObj->add<Timeline>();
        scene.timeline->length = 6;
    }
    // A camera below the timeline object is what makes the scene exclusive.
    void addCamera() { SceneObject::create("eye", scene.timelineObj)->add<Camera>(); }
    // The log is cleared first, so the quest given here is the sole one when the change is
    // announced.
    void come(int32_t questId, int32_t taskIdx) {
        QuestTotalInfo& log = Session::getTeamInfo()->quest;
        log.quests.clear();
        log.AddQuest(questId, taskIdx, 0);
        QuestManager::instance().fireQuestChanged();
    }
};

TEST_F(QuestTimelineControllerTest, RepeatsThePartOfTheMainQuest) {
    // An entry holds quest, task, first frame and last frame, at 60 frames a second: 120 to 300
    // means second 2 to second 5.
    scene.states = {{1, 0, 0, 60}, {1, 1, 120, 300}, {3, 0, 0, 60}};
    // Quest 2 has no entry of its own, and the index is still 1 there.
    const std::tuple<int32_t, int32_t, int32_t> cases[] = {{1, 0, 0}, {1, 1, 1}, {2, 0, 1}, {3, 0, 2}};
    for (const auto& [questId, taskIdx, state] : cases) {
        come(questId, taskIdx);
        EXPECT_EQ(scene.curTimelineState(), state) << questId << " " << taskIdx;
    }
    come(1, 1);
    scene.Play();
    // Play starts at 0 and not at the part's beginning, so 135 frames lead to 4.5. Another second
    // would give 5.5, which is past 5 and wraps by the part's 3 seconds to 2.5.
    client.frames(4 * 30 + 15);
    EXPECT_NEAR(scene.timeline->time(), 4.5, 0.1);
    client.frames(30);
    EXPECT_NEAR(scene.timeline->time(), 2.5, 0.1) << "from the end of the part to its beginning";
}

TEST_F(QuestTimelineControllerTest, OneWithACameraHasTheScreenForItself) {
    addCamera();
    scene.dialog = "hello";
    scene.Play();
    EXPECT_TRUE(scene.exclusive);
    EXPECT_EQ(screen.told, "hide hello ");
    client.frames(30);
    EXPECT_NEAR(screen.shown, 1, 0.1);
    EXPECT_TRUE(client.until([&] { return !scene.playing(); }, 6));
    // The interface is told twice to show itself: "quiet show" comes at about 4.5 seconds, "show
    // quiet" when the scene ends at 6.
    EXPECT_EQ(screen.told, "hide hello quiet show show quiet ") << "1.5 seconds before its end, and at it";
    EXPECT_FALSE(scene.timelineObj->active());
}

// What is said by then belongs to others.
TEST_F(QuestTimelineControllerTest, NothingHappensOnceItWasStopped) {
    addCamera();
    scene.dialog = "hello";
    scene.Play();
    // Playing again while a scene runs first closes the running one, hence "show quiet" before the
    // second "hide hello".
    scene.Play();
    EXPECT_EQ(screen.told, "hide hello show quiet hide hello ") << "the first one ends first";
    screen.onEnded();
    EXPECT_FALSE(scene.playing());
    screen.told.clear();
    // Seven seconds outlast the timeline of six, so both the early return of the screen and the
    // end would have shown up in the string.
    client.frames(7 * 30);
    EXPECT_EQ(screen.told, "");
    scene.Play();
    // Switching off the character ends the scene too, without a call to Stop.
    npc->setActive(false);
    EXPECT_FALSE(scene.playing());
}

// The timeline is loaded, or stands on the stage under the same name.
TEST_F(QuestTimelineControllerTest, FindsWhatItPlays) {
    Templates::addFile("Scenes/Meeting", "Meeting: Timeline\n  length 2\n");
    // With no timeline set, Play has to load the template. The file is registered without the
    // ".prefab" that the path carries.
    scene.timeline = nullptr;
    scene.timelineTemplate = ResourcePath("Scenes/Meeting.prefab");
    scene.Play();
    ASSERT_TRUE(scene.timeline);
    EXPECT_EQ(scene.duration(), 2);
    scene.Stop();
    // Stop also lets go of the object the scene was played on.
    EXPECT_FALSE(scene.timelineObj);
    scene.timelineTemplate = ResourcePath("Scenes/Nothing.prefab");
    scene.Play();
    EXPECT_FALSE(scene.playing());
}

TEST(CutScenes, GiveTheScreenBack) {
    PlayedField play("Village");
    auto& scene = *SceneObject::create("npc")->add<QuestTimelineController>();
    scene.timelineObj = SceneObject::create("scene", scene.object());
    scene.timeline = scene.timelineObj->add<Timeline>();
    scene.timeline->length = 2;
    scene.timelineObj->add<Camera>();
    // Both are looked up before Play, while they are still active, and watched by reference
    // through the whole scene.
    const SceneObject& menu = *play.ui().mainMenuWindow()->object();
    const SceneObject& camera = *BattleCamera::instance()->object();
    scene.Play();
    EXPECT_FALSE(menu.active() || camera.active());
    // The scene lasts 2 seconds and gives the menu back 1.5 before its end, so after about half a
    // second. Input stays locked until the scene is really over.
    EXPECT_TRUE(play.client.until([&] { return menu.active(); }, 1));
    play.client.frames(30);
    EXPECT_TRUE(scene.playing() && CustomRaycaster::IsLocked()) << "a tap would end the visit";
    EXPECT_TRUE(play.client.until([&] { return !scene.playing(); }, 3));
    EXPECT_TRUE(menu.active() && camera.active() && !CustomRaycaster::IsLocked());
    const Vector3 from = play.hero().getPos();
    // Half a second of holding the stick must move the hero, which shows that control has come
    // back as well as the picture.
    play.holdStick({1, 0});
    play.client.frames(15);
    EXPECT_GT(play.hero().getPos().x, from.x + 0.5f);
}

} // namespace
} // namespace game
