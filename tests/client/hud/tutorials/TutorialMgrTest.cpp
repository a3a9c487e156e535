/*
 * Runs the tutorial manager on a small window template written here. Lessons wait in line, are
 * shown page by page and end up recorded as passed for the player and in theirs(). Some are laid
 * out by hand in the template, others come from the table and are drawn by the window's data
 * element. ShowTutorial heeds what has been learnt already, ForceShowTutorial does not. Frames are
 * played after a step so that the next page or lesson can come up. The last two tests do the same
 * in the sample game, with fields and other windows around.
 */
#include "client/hud/tutorials/TutorialMgr.h"

#include <gtest/gtest.h>

#include "client/app/modules/ModuleManager.h"
#include "client/battle/scenes/FieldBattleSceneParam.h"
#include "client/hud/MainMenuWindow.h"
#include "client/hud/tutorials/BeginnerTutorialPopUp.h"
#include "client/hud/tutorials/TutorialMainWindow.h"
#include "client/hud/tutorials/TutorialOverlayWindow.h"
#include "client/store/offers/SpecialOfferWindow.h"
#include "client/ui/buttons/ContentLocks.h"
#include "core/tools/FileSystemDataProvider.h"
#include "data/framework/Data.h"
#include "data/store/SpecialOfferPopupTable.h"
#include "data/tutorials/BeginnerTutorialTable.h"
#include "engine/device/Application.h"
#include "engine/device/Input.h"
#include "engine/device/Preferences.h"
#include "engine/ui/Canvas.h"
#include "tests/support/PlayedField.h"
#include "tests/support/TempFolder.h"

namespace game {
namespace {

using enum TutorialInfoType;

// What a window names is counted as text: "a1 a2 ".
class TutorialMgrTest : public testing::Test {
protected:
    TestClient client;
    TestGame game;
    TestPlayer player{game, "Hunter", "Crusader", 5};
    SceneObject& parent = *SceneObject::create("GiftWindow");
    std::string done;

    TutorialMgrTest() {
        // Preferences can outlast a test, so a value left by an earlier one must not count for
        // this player.
        Preferences::remove("firstQuestAutoStarted");
        // Added before the module, so that it is there when the first window is made. In byHand,
        // Page0 only points, Page1 has a linker that waits for its own tap, and Page2 moves to
        // another window. The quiet lesson has one empty page and no actionType, so a tap anywhere
        // on the board ends it.
        Templates::addFile("Ui/Windows/TutorialMainWindow", R"(TutorialMainWindow: TutorialMainWindow, Canvas
  reference 1280 720
  elementList byHand
  elementList quiet
  obj_Normal:
    box left 0 right 0 top 0 bottom 0
    clickboard_Normal: Image
      box left 0 right 0 top 0 bottom 0
    byHand: TutorialInfoElement
      curType Info_25
      actionType UserInput
      infoList Page0
      infoList Page1
      infoList Page2
      Page0: TutorialInfoMagnet
        fluidTransform true
      Page1:
        way: TutorialInfoMagnet, TutorialInfoCover
          fluidTransform true
          cover way
        point: TutorialActionLinker, Image
          box width 60 height 60
      Page2: TutorialInfoMagnet, TutorialParentWindowChanger
        nameTag Skip
        windowName TutorialOverlayWindow
    quiet: TutorialInfoElement
      curType Info_30_Crest
      infoList Page
      Page:
    dataElement: TutorialInfoElementWithData
      basePage: @Ui/Tutorials/TutorialInfoPage
        active false
  obj_Overlay:
    box left 0 right 0 top 0 bottom 0
    clickboard_Overlay: Image
      box left 0 right 0 top 0 bottom 0
    dataElementOverlay: TutorialInfoElementWithData
      basePage: @Ui/Tutorials/TutorialInfoPage
        active false
  skipButton: Image
    box left 0 top 0 width 100 height 40
)");
        addModule();
    }
    // Added templates are shared by the whole process and must not reach other tests.
    ~TutorialMgrTest() override { Templates::removeAddedFiles(); }
    void addModule() { parent.add<Component>()->start(ModuleManager::AddModule<TutorialMgr>()); }

    static TutorialMainWindow* window() { return Scenes::find<TutorialMainWindow>(); }
    // The corner at 5, 5 lies on the board but off the skip button, so this tap means going on and
    // not leaving.
    void tapBoard() {
        Pointer::press({5, 5});
        Pointer::release();
        client.frames(3);
    }
    template <class Element>
    void tap(Element* pointer) {
        client.click(pointer);
        client.frames(3);
    }
    // What its steps do.
    void name(TutorialInfoType type, int32_t step) {
        // Each run adds its step and a space, so done tells which steps ran, in which order and
        // how often.
        TutorialMgr::registerLinkAction(type, step, [this, step] { done += toText(step) + " "; });
    }
    void force(TutorialInfoType type) {
        TutorialMgr::ForceShowTutorial(&parent, type);
        client.frames(3);
    }
    static TutorialInfoTable& table() {
        return *dynamic_cast<TutorialInfoTable*>(Data::GetTable(typeid(TutorialInfoTable)));
    }
    // A tutorial of data with so many pages.
    static TutorialInfoData& add(TutorialInfoType type, std::size_t pages) {
        auto data = std::make_unique<TutorialInfoData>();
        data->Id = type;
        data->pages.resize(pages);
        // The reference is taken before the pointer is moved away. Moving hands over ownership but
        // leaves the object where it is, so a test can go on changing the data through it as long
        // as the table keeps the entry.
        TutorialInfoData& added = *data;
        table().Remove(type);
        table().Add(std::move(data));
        return added;
    }
    // Waits for the player's own record and only then reads theirs(), so true means that both have
    // it.
    bool passed(TutorialInfoType type) {
        return client.soon([&] { return player.team->IsTutorialPassed(type); }) &&
               player.theirs().IsTutorialPassed(type);
    }
    static std::string textOnPage() { return window()->dataElement->page()->text->text; }
};

// --- One after the other ---

TEST_F(TutorialMgrTest, ShowsOneAfterTheOther) {
    // Before ableCheckTutorialType() is called an ordinary wish shows nothing, while the forced
    // one below comes up all the same.
    TutorialMgr::ShowTutorial(&parent, Info_01);
    EXPECT_FALSE(TutorialMgr::isShowTutorial()) << "nobody is in a field";
    force(Info_25);
    EXPECT_TRUE(TutorialMgr::isCurTutorial(Info_25));
    TutorialMgr::ableCheckTutorialType();
    EXPECT_TRUE(TutorialMgr::isCurTutorial(Info_25)) << "it goes on";

    const Ref<SceneObject> closed = SceneObject::create("closed"), hidden = SceneObject::create("hidden");
    // These wait behind Info_25. Info_01 is asked for twice but shown once, the parents closed and
    // hidden are out of use when their turn comes, and Info_09 has no lesson. Info_30_Crest is
    // learnt in the meantime, so just Info_01 and Info_E_Skill will be seen.
    TutorialMgr::ShowTutorial(&parent, Info_01);
    TutorialMgr::ShowTutorial(&parent, Info_01);
    TutorialMgr::ShowTutorial(&parent, Info_30_Crest);
    TutorialMgr::ShowTutorial(closed, Info_E_Pet);
    TutorialMgr::ShowTutorial(hidden, Info_E_Vehicle);
    TutorialMgr::ForceShowTutorial(&parent, Info_E_Skill);
    TutorialMgr::ShowTutorial(&parent, Info_09); // there is none
    closed->destroy();
    hidden->setActive(false);
    tap(window()->skipButton.get());
    EXPECT_TRUE(passed(Info_25));
    EXPECT_TRUE(textOnPage().starts_with("<b>Welcome!"));
    EXPECT_FALSE(TutorialMgr::isCurTutorial(Info_01)) << "it is data";

    for (const TutorialInfoType learnt : {Info_30_Crest, Info_E_Skill}) {
        // The bits are set while both lessons are still waiting. What has been learnt must
        // therefore be checked when a lesson's turn comes, not when it is asked for.
        player.team->team.tutorialState |= static_cast<int64_t>(TutorialInfoTypeUtil::ConvertToBits(learnt));
    }
    tap(window()->skipButton.get());
    EXPECT_EQ(textOnPage(), "First, open the menu.") << "that one is forced";
    tap(window()->skipButton.get());
    EXPECT_FALSE(TutorialMgr::isShowTutorial() || window());
    TutorialMgr::ShowTutorial(&parent, Info_25);
    EXPECT_FALSE(TutorialMgr::isShowTutorial()) << "it was passed";
}

TEST_F(TutorialMgrTest, LeavesNothingForTheNextOne) {
    TutorialInfoData& over = add(Info_02, 1);
    over.isOverlay = true;
    over.actionType = TutorialActionType::UserInput;
    // Under UserInput this page waits for action 1, and a tap on the board does not end it. If
    // that wait outlived the lesson, the tap on the quiet one at the end would do nothing.
    over.pages[0].pointInfo.actionLinkerIdx = 1;
    force(Info_02);
    EXPECT_TRUE(window()->obj_Overlay->activeSelf() && !window()->obj_Normal->activeSelf());
    TutorialMgr::ForceShowTutorial(&parent, Info_30_Crest);
    TutorialMgr::ForceShowTutorial(&parent, Info_09); // nothing draws it
    // Ending the overlay lesson lets the next in line come up, which has to switch back to the
    // normal board. Info_09 behind it must not block the line, so one more tap leaves nothing
    // shown.
    TutorialMgr::forceEndTutorial();
    client.frames(3);
    EXPECT_TRUE(TutorialMgr::isCurTutorial(Info_30_Crest));
    EXPECT_TRUE(window()->obj_Normal->activeSelf() && !window()->obj_Overlay->activeSelf());
    tapBoard();
    EXPECT_FALSE(TutorialMgr::isShowTutorial());
}

TEST_F(TutorialMgrTest, KeepsWhatComesLater) {
    TutorialMgr::ableCheckTutorialType();
    // The first function set for a lesson stays, the second is dropped, and activating uses it up.
    // Two activations therefore give "1" and neither "12" nor "11".
    for (const int32_t step : {1, 2}) {
        TutorialMgr::setTriggerTutorial(Info_25, [this, step] { done += toText(step); });
    }
    TutorialMgr::activateTriggerTutorial(Info_25);
    TutorialMgr::activateTriggerTutorial(Info_25);
    EXPECT_EQ(done, "1");
    TutorialMgr::setTriggerTutorial(Info_25, [this] { done += "late"; });
    // Passing the lesson between setting and activating makes the function void, so "late" is not
    // added.
    TutorialMgr::onTutorialInfoPassed(Info_25);
    TutorialMgr::activateTriggerTutorial(Info_25);
    EXPECT_EQ(done, "1") << "he has learnt it by himself";
}

// --- Page by page ---

TEST_F(TutorialMgrTest, WaitsForWhatTheDataAsks) {
    TutorialInfoData& data = add(Info_02, 4);
    data.actionType = TutorialActionType::UserInput;
    // With pages 1 and 3 disabled, 0 and 2 remain. In "1/1 (2/3)" the first pair is the index
    // among the enabled pages and their last index, the pair in brackets the same among all four.
    data.pages[1].disabled = true;
    data.pages[2].pointInfo.actionLinkerIdx = 2;
    data.pages[3].disabled = true;
    TutorialMgr::ableCheckTutorialType();
    force(Info_02);
    name(Info_02, 1);
    name(Info_02, 2);
    TutorialInfoElementWithData& element = *window()->dataElement;
    EXPECT_EQ(element.GetPageInfo(), "0/1 (0/3)");
    EXPECT_EQ(TutorialMgr::curDoneTutorialType, None);
    tapBoard();
    EXPECT_EQ(element.GetPageInfo(), "1/1 (2/3)");
    // The lesson already counts as done while its last enabled page is open, although that page
    // still waits for its step.
    EXPECT_EQ(TutorialMgr::curDoneTutorialType, Info_02);
    tapBoard();
    EXPECT_EQ(element.GetPageInfo(), "1/1 (2/3)") << "it waits";

    // Going back passes over the disabled page 1 as well, from 2 to 0. A further step back stays
    // on the first page.
    element.GoBack(1);
    EXPECT_EQ(element.GetPageInfo(), "0/1 (0/3)");
    element.GoBack(1);
    EXPECT_EQ(element.GetPageInfo(), "0/1 (0/3)");
    tapBoard();
    // Going back by 0 stays on the same page. Its pointer must still run step 2 just once, so done
    // is "2 " and not "2 2 ". Step 1 is named but no page asks for it.
    element.GoBack(0);
    client.frames(2);
    EXPECT_EQ(element.GetPageInfo(), "1/1 (2/3)");
    tap(element.page()->point.get());
    EXPECT_EQ(done, "2 ");
    EXPECT_FALSE(TutorialMgr::isShowTutorial());
    EXPECT_TRUE(passed(Info_02));
}

TEST_F(TutorialMgrTest, GoesOnWhenItsTableChangesMeanwhile) {
    TutorialInfoData& data = add(Info_02, 2);
    TutorialMgr::ableCheckTutorialType();
    force(Info_02);
    // The table's pages vanish while the lesson is up. It goes on with those it began with, so the
    // second of two pages is still "1/1 (1/1)".
    data.pages = {};
    client.frames(2);
    tapBoard();
    EXPECT_EQ(window()->dataElement->GetPageInfo(), "1/1 (1/1)");
}

TEST_F(TutorialMgrTest, PointsAtTheWindowsControls) {
    parent.add<Canvas>()->bare();
    parent.setLocalScale({2, 2, 1});
    Rect& gift = Rect::of(*SceneObject::create("gift", &parent));
    gift.place("left 100 bottom 80 width 60 height 40");
    gift.object()->add<TutorialInfoMagnet>()->nameTag = "Gift";
    TutorialInfoData& data = add(Info_02, 3);
    data.pages[0].magnet.nameTag = "Gift";
    data.pages[0].pointInfo.useCover = true;
    data.pages[0].pointInfo.coverInfo = {10, 20};
    data.pages[1].magnet.dynamicTransformIdx = 1;
    data.pages[2].magnet.nameTag = "Nowhere";
    TutorialMgr::ableCheckTutorialType();
    force(Info_02);
    // Registered while page 0 is up, which is early enough, as page 1 is the one that asks for
    // transform 1.
    TutorialMgr::registerDynamicTransform(Info_02, 1, [&] { return &gift; });
    const TutorialInfoPage& page = *window()->dataElement->page();
    const Rect& point = Rect::of(*page.point);
    EXPECT_EQ(point.center(), gift.center());
    // The cover is added to the control's own size: 60 + 10 and 40 + 20.
    EXPECT_EQ(point.size(), Vector2(70, 60));
    // The control moves before the page turns, so its place has to be looked up again and not kept
    // from page 0.
    gift.anchoredPosition = {200, 200};
    tapBoard();
    EXPECT_EQ(point.center(), gift.center());
    // Page 1 has no cover, so the point does not take the control's 60 by 40 and follows only its
    // centre.
    EXPECT_EQ(point.size(), Vector2(70, 70));
    tapBoard();
    // No control bears the tag of page 2, so the point goes to the middle of the window.
    EXPECT_EQ(point.center(), Rect::of(*window()->object()).center()) << "not where the last page was";
    // No frame is played between going back and going on. What page 1 began must not move the
    // point once page 2 is there again.
    window()->dataElement->GoBack(1);
    window()->OnClick_Next();
    client.frames(3);
    EXPECT_EQ(point.center(), Rect::of(*window()->object()).center()) << "nor when that is turned at once";

    parent.setActive(false);
    tapBoard();
    EXPECT_FALSE(TutorialMgr::isShowTutorial()) << "its window is closed";
}

TEST_F(TutorialMgrTest, CountsStepsThatATemplateLaysOut) {
    parent.add<Canvas>()->bare();
    Rect& gift = Rect::of(*SceneObject::create("gift", &parent));
    gift.place("left 100 bottom 80 width 60 height 40");
    TutorialMgr::ableCheckTutorialType();
    TutorialMgr::ForceShowTutorial(&parent, Info_25);
    // The functions write their target into done when they are asked, so the text shows when the
    // pages look for their places.
    for (const int32_t target : {1, 2, 2}) {
        TutorialMgr::registerDynamicTransform(Info_25, target, [&, target] {
            done += "t" + toText(target) + " ";
            return &gift;
        });
    }
    name(Info_25, 1);
    name(Info_25, 2);
    client.frames(3);
    const auto& pages = window()->elementList[0]->infoList;
    EXPECT_TRUE(pages[0]->active() && !pages[1]->active());
    EXPECT_EQ(pages[0]->position(), gift.object()->position());
    // The first tap turns to Page1, the second changes nothing because that page has a linker.
    tapBoard();
    tapBoard();
    EXPECT_TRUE(pages[1]->active()) << "it waits";
    EXPECT_EQ(Rect::of(*pages[1]->child("way")).size(), Vector2(60, 40));
    // Opened and tagged before the tap that leads to Page2, whose changer names this window and
    // whose nameTag is Skip.
    SceneObject& other = *WindowManager::open<TutorialOverlayWindow>()->Btn_Skip->object();
    other.add<TutorialInfoMagnet>()->nameTag = "Skip";
    tap(pages[1]->child("point"));
    // Page0 asks for target 1. Page1 has fluidTransform on both its magnet and its cover, and both
    // belong to target 2, hence "t2" twice. The closing 1 is the link action: Page1's linker is
    // the first one in the lesson, so it is step 1 although it stands on the second page, and
    // action 2 does not run.
    EXPECT_EQ(done, "t1 t2 t2 1 ");
    EXPECT_TRUE(pages[2]->active());
    EXPECT_EQ(pages[2]->position(), other.position()) << "it goes on over another window";
    EXPECT_EQ(TutorialMgr::curDoneTutorialType, Info_25);
    tapBoard();
    EXPECT_FALSE(TutorialMgr::isShowTutorial());
}

// --- For authors ---

TEST_F(TutorialMgrTest, TurnsATemplateIntoData) {
    const TempFolder folder;
    // Tables are written to this bundle's folder, so the lesson's JSON lands in the temporary one
    // and can be read below.
    FileSystemDataProvider::addAssetBundleFolder("cab_table", folder.path.string());
    TutorialMgr::ForceShowTutorial(&parent, Info_25);
    const TutorialInfoElement& element = *window()->elementList[0];
    element.ConvertToData();
    EXPECT_EQ(table().Get(Info_25), nullptr) << "players change nothing";
    // Converting works in development only. The flag is global and is put back before the checks,
    // as a failing ASSERT leaves the test at once.
    Application::isDevelopment = true;
    element.ConvertToData();
    Application::isDevelopment = false;
    const TutorialInfoData* const data = table().Get(Info_25);
    ASSERT_TRUE(data && data->pages.size() == 3);
    EXPECT_FALSE(data->disabled);
    EXPECT_EQ(data->actionType, TutorialActionType::UserInput);
    EXPECT_NE(folder.read("TutorialDatas/Info_25.json"), "");
}

// --- Beginners ---

TEST_F(TutorialMgrTest, OffersHelpToWhoHasFallen) {
    // At 0 the quest has not started by itself yet. The first call runs the action and writes 1,
    // and the second finds the 1 and does nothing.
    Preferences::set("firstQuestAutoStarted", 0);
    TutorialMgr::linkAction_QuestStart = [this] { done += "quest "; };
    TutorialMgr::QuestAutoStart();
    TutorialMgr::QuestAutoStart();
    EXPECT_EQ(done, "quest ");
    EXPECT_EQ(Preferences::number("firstQuestAutoStarted"), 1);

    // Asked for and kept before anything is passed, since the table chooses by the team's state
    // and could name another one later.
    const TutorialInfoType offered = Data::BeginnerTutorialTable()->GetAvailable(*player.team)->Id;
    // Pairs the player's own gold with theirs(), so the reward has to show on both sides in the
    // same amount.
    const auto gold = [&] { return std::pair(player.team->team.gold, player.theirs().team.gold); };
    const auto before = gold();
    {
        // The object is handed to nobody and works by being alive. The block ends it before the
        // second half, which needs the tutorial unlocked.
        struct : ContentLocks {
            bool isLock(ContentLockType type, bool) override {
                return type == ContentLockType::BeginnerTutorial;
            }
        } locks;
        TutorialMgr::onRevived(false);
        client.frames(20);
    }
    EXPECT_FALSE(player.theirs().IsTutorialPassed(offered));
    TutorialMgr::onRevived(true);
    client.frames(20);
    EXPECT_TRUE(player.theirs().IsTutorialPassed(offered));
    TutorialMgr::startTutorialAsync(offered, false);
    EXPECT_TRUE(passed(offered));
    EXPECT_GT(gold().first, before.first);
    EXPECT_EQ(gold().first, gold().second);
}

// --- In the sample game ---

TEST(FirstSteps, AreToldOnceAndCanBeSkipped) {
    // Begins in another field, because the lesson comes up on entering the village.
    PlayedField play("WolfMeadow");
    play.ui().start(ModuleManager::AddModule<TutorialMgr>());
    play.travel("Village");
    EXPECT_TRUE(play.client.until([] { return TutorialMgr::isShowTutorial(); }, 10));
    EXPECT_TRUE(play.ui().holdsHero());
    play.client.frames(3);
    auto& window = *Scenes::find<TutorialMainWindow>();
    // A reference to the live text, so every check below reads what the page shows by then.
    const auto& text = window.dataElement->page()->text->text;
    window.OnClick_Next();
    play.client.frames(3);
    EXPECT_TRUE(text.starts_with("<b>Walking")) << text;
    // Walking by the key fulfils the page about walking, without a tap on the board.
    Input::press(Key::s);
    play.client.frames(3);
    Input::release(Key::s);
    EXPECT_FALSE(text.starts_with("<b>Walking")) << "he does it by the keys";
    Screen::resize(720, 1280);
    play.client.frames(3);
    const Rect& events = Rect::of(*play.ui().mainMenuWindow()->eventButtons.object());
    // The skip button's right edge may at most touch the left edge of the event buttons.
    EXPECT_LE(Rect::of(*window.skipButton).max().x, events.min().x) << "upright it lay on them";
    Screen::resize(1280, 720);
    play.client.frames(3);
    play.client.click(window.skipButton);
    EXPECT_FALSE(play.ui().holdsHero());
    EXPECT_TRUE(play.client.soon([&] { return play.player.team->IsTutorialPassed(Info_01); }));
    // Entering the village again would bring the lesson up once more if it were not recorded as
    // passed.
    play.travel("WolfMeadow");
    play.travel("Village");
    EXPECT_FALSE(play.client.until([] { return TutorialMgr::isShowTutorial(); }, 5));
}

// Also when the main menu has come over it, so that it no longer counts as a question.
TEST(FirstSteps, WaitUntilAnOfferIsRead) {
    PlayedField play("WolfMeadow");
    play.ui().start(ModuleManager::AddModule<TutorialMgr>());
    play.client.frames(3);
    TutorialMgr::ableCheckTutorialType();
    const auto* const data = Data::LoadedTable<SpecialOfferPopupTable>().Get("Homecoming");
    auto* const offer = WindowManager::open<SpecialOfferWindow>(false, data);
    play.client.frames(3);
    // The menu now lies over the offer, so the wait must depend on the offer being open and not on
    // its being the topmost window.
    play.ui().mainMenuWindow()->object()->toLast();
    auto& field = *Scenes::find<FieldBattleSceneParam>();
    field.tutorial = Info_01;
    FieldBattleSceneParam::tutorialWanted(field);
    EXPECT_FALSE(play.client.until([] { return TutorialMgr::isShowTutorial(); }, 3));
    EXPECT_TRUE(offer->isActive());
    // Nothing asks for the lesson a second time. The wish made while the offer was open is kept
    // and fulfilled once it closes.
    offer->Show(false);
    EXPECT_TRUE(play.client.until([] { return TutorialMgr::isShowTutorial(); }, 3));
}

} // namespace
} // namespace game
