/*
 * Plays a Crusader with client and server in one program and works the skill window as a player
 * would, by clicks, then reads its texts, the toasts, the slots and the state of the hero. The
 * helpers set level, gold and skills directly on both sides, whereas clicks have to take the way
 * through messages to the server and back. Therefore click() waits after each press, and
 * play.difference() tells at the end whether both sides still agree. Further down, the lines of
 * the tree, the server's own checks and the tables are tested without such clicks.
 */
#include "client/skills/learning/SkillWindow.h"

#include "battle/skills/Skill.h"
#include "client/app/modules/ModuleManager.h"
#include "client/hud/MainMenuWindow.h"
#include "client/hud/control/HeroControlWidget.h"
#include "client/hud/control/HeroSkillBtn.h"
#include "client/hud/menu/MenuWindow.h"
#include "client/hud/tutorials/BeginnerTutorialPopUp.h"
#include "client/hud/tutorials/TutorialMainWindow.h"
#include "client/hud/tutorials/TutorialMgr.h"
#include "client/net/shortcuts/ShortcutSlotDataSource_Preset.h"
#include "client/net/stores/IStore.h"
#include "client/ui/drag/DragHandler.h"
#include "client/ui/windows/Window.h"
#include "data/characters/ChrTable.h"
#include "data/characters/presets/MonsterPresetTable.h"
#include "data/parameters/GameParameters.h"
#include "data/parameters/SettingsTable.h"
#include "data/quests/ContentsUnlockTable.h"
#include "data/skills/SkillTable.h"
#include "data/skills/SkillTreeTable.h"
#include "data/skills/levels/SkillLevelValueTable.h"
#include "engine/device/Screen.h"
#include "engine/look/Look.h"
#include "engine/objects/Scenes.h"
#include "messages/battle/Deaths.h"
#include "messages/character/Settings.h"
#include "messages/character/Shortcuts.h"
#include "messages/skills/SkillLevels.h"
#include "server/GameServer.h"
#include "server/Player.h"
#include "state/rewards/RewardInfo.h"
#include "state/skills/SkillLearning.h"
#include "tests/support/BothSides.h"
#include "tests/support/Changeable.h"
#include "tests/support/PlayedField.h"
#include "tests/support/client/Told.h"

namespace game {
namespace {

using Slot = ShortcutSlotIdx;

// A hero with the skills that all begin with, who reaches a level and can learn more.
class SkillWindowTest : public testing::Test {
protected:
    PlayedField play{"WolfMeadow", "Crusader"};
    SkillWindowTest() { play.keepPeace(); }

    // Sets level and gold on both sides, so that neither corrects the other, then reports the
    // change and waits for it to arrive. Gold starts at 100000 unless told otherwise, which the
    // sums in the tests count from.
    void reach(int32_t level, int64_t gold = 100000) {
        for (TeamInfo* const team : bothSides(play.player)) {
            team->team.level = level;
            team->setPoint(RewardType::Gold, gold);
        }
        play.player.there().changed();
        wait();
    }
    // Unlike reach(), this tells nobody: an open window may show the old level until it is
    // refreshed or another skill is chosen.
    void know(int32_t skillType, int32_t level) {
        for (TeamInfo* const team : bothSides(play.player))
            team->setSkillLevel(skillType, static_cast<uint8_t>(level));
    }

    void wait(float seconds = 0.5f) { play.client.wait(seconds); }
    // Old toasts are skipped before the press, so toast() afterwards speaks of this one. The wait
    // behind it gives the server time to answer; a test that must act before the answer calls
    // play.client.click instead.
    void click(Component* control) {
        play.client.frames(2);
        Toast::SkipToast();
        play.client.click(control);
        wait();
    }
    // Opens the window by its button in the menu.
    SkillWindow& open() {
        MainMenuWindow& bar = *play.ui().mainMenuWindow();
        // The menu may still be open from an earlier call, and then its tab must not be pressed
        // again.
        if (!bar.mainMenu.isActive()) play.client.click(bar.tabMainMenu);
        play.client.frames(5);
        click(bar.mainMenu.made()->Btn_Skill);
        auto* const window = WindowManager::get<SkillWindow>(false);
        EXPECT_TRUE(window && window->isOpened());
        return *window;
    }
    // Starts the lesson as a player would, from the pop-up, and taps through to its end. Level and
    // skills have to be set before, as the lesson works with what the hero can raise then.
    void followLesson() {
        play.ui().start(ModuleManager::AddModule<TutorialMgr>());
        TutorialMgr::ableCheckTutorialType();
        play.ui().showBeginnerTutorialPopUp(TutorialInfoType::Info_E_Skill, nullptr);
        play.client.frames(15);
        play.client.click(play.ui().popups->beginnerTutorialPopUp->btnOpenTutorial);
        tapThrough();
    }
    void tapThrough() {
        const auto tap = [&] {
            play.client.frames(10);
            // Looked up at each tap, because the page and the point to press change from step to
            // step.
            const auto& page = *Scenes::find<TutorialMainWindow>()->dataElement->page();
            Pointer::press(Rect::of(*page.point).center());
            play.client.frames(2);
            Pointer::release();
            wait();
        };
        // Ten taps at most: a lesson that does not move on fails the check below and does not hang
        // the test.
        for (int steps = 0; steps < 10 && TutorialMgr::isShowTutorial(); ++steps) tap();
        EXPECT_FALSE(TutorialMgr::isShowTutorial());
    }
    void choose(const SkillWindow& window, int32_t skillType) {
        click(window.Panel()->findIcon(skillType)->icon);
    }
    static SkillShortcutBtn& slot(const SkillWindow& window, int number) {
        return *window.shortcut->skillBtnSlots[number];
    }
    // Gives 0 for an empty slot, so tests can compare without a check for null.
    static int32_t inSlot(Slot slot) {
        const ShortCutDataUnit* const unit = ShortcutSlotDataMgr::getDataUnit(slot);
        return unit ? unit->targetId : 0;
    }
};

// None of his skills is in the slots that he sees then.
TEST_F(SkillWindowTest, WhoLearnsDuringAMatchAsSomebodyElseKeepsHisSlots) {
    reach(3);
    const int32_t first = inSlot(Slot::SkillSlot_1_0);
    ASSERT_NE(first, 0);
    const MonsterPresetData& preset = *Data::MonsterPresetTable()->Get("ArenaCrusader");
    // The slots now come from the preset of the arena and no longer from his own list, which must
    // not change while he learns.
    ShortcutSlotDataMgr::init(std::make_shared<ShortcutSlotDataSource_Preset>(preset));
    const SkillWindow& window = open();
    choose(window, 11);
    click(window.skillDesc_active->Btn_LevelUp);
    EXPECT_EQ(int{mine().getSkillLevel(11)}, 1);
    // Travelling brings his own slots back, and the first still holds what it held before the
    // match.
    play.travel("Village");
    EXPECT_EQ(inSlot(Slot::SkillSlot_1_0), first);
}

// Follows one skill the whole way, from the price in the window to its cooldown in the fight.
TEST_F(SkillWindowTest, AHeroLearnsASkillPutsItIntoASlotAndUsesIt) {
    reach(3);
    SkillWindow& window = open();
    EXPECT_EQ(window.skillDesc_active->tmp_name->text, "Shield bash") << "the first one is chosen";
    choose(window, 11);
    EXPECT_FALSE(window.skillDesc_active->tmp_level->object()->active());
    EXPECT_EQ(window.skillDesc_active->tmp_priceCoin->text, "10");
    click(window.skillDesc_active->Btn_LevelUp);
    // The price of 10 is taken from 100000 on the server and on the client alike, which leaves
    // 99990, and one skill point remains.
    for (TeamInfo* const team : bothSides(play.player)) {
        EXPECT_EQ(int{team->getSkillLevel(11)}, 1);
        EXPECT_EQ(team->getPoint(RewardType::Gold), 99990);
        EXPECT_EQ(team->getSkillPoint(), 1);
    }
    // A newly learned skill goes into a slot without being asked. The first one was taken, so it
    // is the second.
    EXPECT_EQ(inSlot(Slot::SkillSlot_1_1), 11) << "the first free slot";
    EXPECT_FALSE(slot(window, 1).isEmpty());
    EXPECT_EQ(window.Panel()->findIcon(11)->icon->tmp_level->text, "1/5");

    click(&slot(window, 0)); // it moves there, and the other one leaves
    EXPECT_EQ(inSlot(Slot::SkillSlot_1_0), 11);
    EXPECT_EQ(inSlot(Slot::SkillSlot_1_1), 0);
    choose(window, 10);
    click(&slot(window, 1));
    EXPECT_EQ(inSlot(Slot::SkillSlot_1_1), 10);
    window.Close();
    // With the window closed nothing may stay picked, or the next press on a slot would still
    // carry it.
    EXPECT_EQ(DragHandler::pickedData(), 0);

    // The buttons in the fight are counted from 1 for skills: button 1 shows slot 1_0, where 11
    // was moved.
    HeroSkillBtn& heal = *play.control().heroSkillBtns[1];
    EXPECT_EQ(heal.getSkillType(), 11);
    // A cooldown that is running proves that the skill was really used, and not only that the
    // button was pressed.
    const auto restsAfterUse = [&] {
        int64_t remain = 0, total = 0;
        play.hero().getCooltime(11, remain, total);
        return remain > 0;
    };
    play.client.click(&heal);
    EXPECT_TRUE(play.client.until(restsAfterUse, 5));
    EXPECT_EQ(play.difference(), "");
}

TEST_F(SkillWindowTest, MakesItsTreeAnew) {
    SkillWindow& window = open();
    // A Ref turns false once its object is destroyed, which shows below that the old tree is
    // really gone.
    const Ref<SkillTreePanelWidget> before = window.Panel();
    SkillIconWidget& icon = *slot(window, 0).icon;
    const Vector3 place = icon.object()->localPosition();
    icon.shake(true);
    play.client.wait(1.2f); // longer than one shake
    EXPECT_NE(icon.object()->localPosition(), place);
    // Stopping must put the picture back exactly where it was, although it is in the middle of a
    // movement.
    icon.shake(false);
    EXPECT_EQ(icon.object()->localPosition(), place);

    window.RefreshTreePanel();
    wait();
    EXPECT_FALSE(before);
    EXPECT_TRUE(window.Panel() && window.Panel()->selected);
}

TEST_F(SkillWindowTest, SaysWhatASkillStillTakes) {
    const struct : IStore {
    } nobodySells;
    reach(3);
    SkillWindow& window = open();
    SkillDescWidget& desc = *window.skillDesc_active;
    choose(window, 12); // from level 8 on, behind 11
    EXPECT_EQ(desc.tmp_levelRestrict->text, "Lv.8~");
    EXPECT_FALSE(desc.Btn_LevelUp->object()->active());
    EXPECT_EQ(desc.tmp_precedenceSkill->text, "First learn Holy light up to level 5.\n");
    click(desc.LevelLock->get<Button>());
    EXPECT_EQ(toast(), "Your hero's level is too low for that.");
    click(&slot(window, 1));
    EXPECT_EQ(toast(), "You have to learn it first.");

    // Chooses a skill, tries to raise it and returns the toast. The calls below take one hindrance
    // away after another, so each time the next reason comes to light.
    const auto refusal = [&](int32_t skillType) {
        choose(window, skillType);
        click(desc.Btn_LevelUp);
        return toast();
    };
    reach(8);
    EXPECT_EQ(refusal(12), "Learn the skills that it needs first.");
    know(11, 5);
    EXPECT_EQ(refusal(11), "You cannot learn any more of that.");
    EXPECT_EQ(desc.tmp_priceCoin->text, "300") << "as long as the list of prices goes on";
    EXPECT_FALSE(desc.Btn_ShowNextLevel->object()->active());
    EXPECT_EQ(refusal(12), "You are short of skill points. Each level brings one.");
    // The level brings the missing point, and 5 gold leaves the price as the one thing in the way.
    reach(9, 5);
    EXPECT_EQ(refusal(12), "You are short of gold.");
    // The window refused all of these by itself, and no request went out.
    EXPECT_EQ(play.game.server.wire.all<NetMsg::LevelUpSkill>().size(), 0u);
}

// The window stays open and nobody refreshes it by hand: the message alone has to take the lock
// away. Skill 12 opens at level 8, and the news is of level 20.
TEST_F(SkillWindowTest, ANewLevelOpensSkillsInTheOpenWindow) {
    SkillWindow& window = open();
    choose(window, 12);
    EXPECT_TRUE(window.skillDesc_active->LevelLock->activeSelf());
    NetMsg::RewardNotify news; // for a quest that pays nothing else
    news.reward = std::make_shared<RewardInfo>();
    GainExpInfo& exp = news.reward->exp.edit();
    exp.gainExp = 100;
    exp.newLevel = 20;
    exp.isLevelUp = true;
    play.player.there().push(news);
    EXPECT_TRUE(play.client.until([&] { return !window.skillDesc_active->LevelLock->activeSelf(); }, 3));
}

TEST_F(SkillWindowTest, ASkillOutsideTheTreeIsShownAllTheSame) {
    SkillWindow& window = open();
    SkillDescWidget& desc = *window.skillDesc_active;
    // Skill 1 has no place in the tree, so there is no needed level and no skill before it to
    // show.
    desc.Set(*Data::SkillTable()->GetSkill(RaceType("Crusader"), 1), 0, {});
    EXPECT_FALSE(desc.tmp_precedenceSkill->object()->active());
    EXPECT_FALSE(desc.LevelLock->activeSelf());
}

TEST_F(SkillWindowTest, ShowsTheNextLevelWhileThereIsOne) {
    reach(12);
    // Of five levels he has three, which leaves two clicks until there is no next level: the
    // preview goes from 4 to 5 and then closes.
    know(10, 3);
    SkillWindow& window = open();
    SkillDescWidget& next = *window.skillDesc_activenext;
    click(window.skillDesc_active->Btn_ShowNextLevel);
    EXPECT_EQ(next.tmp_level->text, "Level 4");
    CloseBtn::DoClick();
    EXPECT_TRUE(window.isActive() && !next.isActive()) << "the back key closes only this";
    click(window.skillDesc_active->Btn_ShowNextLevel);
    click(window.skillDesc_active->Btn_LevelUp);
    EXPECT_EQ(next.tmp_level->text, "Level 5");
    click(window.skillDesc_active->Btn_LevelUp);
    EXPECT_FALSE(next.isActive()) << "it was the last one";
    choose(window, 11);
    EXPECT_FALSE(next.isActive());
}

TEST_F(SkillWindowTest, SlotsOpenByLevelAndThereAreTwoSetsOfThem) {
    reach(3);
    SkillWindow& window = open();
    // An active skill is chosen at first, and the closed slot just refuses it. With a passive one
    // chosen, the same slot tells when it opens, and a slot that is open and empty tells how to
    // fill it.
    click(&slot(window, 2));
    EXPECT_EQ(toast(), "This slot is not open yet.");
    choose(window, 15); // a passive one, which needs no slot
    click(&slot(window, 2));
    EXPECT_EQ(toast(), "Opens at level 8.");
    click(&slot(window, 1));
    EXPECT_EQ(toast(), "Learn a skill in the menu, under Skills, and put it here.");
    // A refused tab must not stay marked, so the first set is still the selected one.
    click(window.shortcut->Tab_Add);
    EXPECT_EQ(toast(), "You need level 20.");
    EXPECT_TRUE(window.shortcut->Tab_Basic->selected());
    SceneObject* const lock = window.shortcut->Tab_Add->object()->find("lock");
    EXPECT_TRUE(lock->active());

    reach(20);
    click(window.shortcut->Tab_Add);
    EXPECT_FALSE(lock->active());
    EXPECT_TRUE(slot(window, 0).isEmpty());
    choose(window, 10);
    // The skill is in the first set but not yet in this one, so there is nothing here to use by
    // itself. Once it is put in, the switch appears and is on.
    EXPECT_FALSE(window.skillDesc_active->toggle_auto->object()->active());
    click(&slot(window, 0));
    EXPECT_EQ(inSlot(Slot::SkillSlot_2_0), 10);
    EXPECT_TRUE(window.skillDesc_active->toggle_auto->selected());
    click(window.skillDesc_active->toggle_auto);
    EXPECT_FALSE(ShortcutSlotDataMgr::IsSlotAutoUse(Slot::SkillSlot_2_0));
    EXPECT_FALSE(slot(window, 0).autoEnabled->active());
    window.Close();
    open();
    EXPECT_TRUE(window.shortcut->Tab_Basic->selected()) << "the first set again";
}

TEST_F(SkillWindowTest, AScrollGivesAllPointsBack) {
    reach(10);
    know(14, 2);
    // A mastery beside the skills, so that both kinds of points have something to come back from.
    for (TeamInfo* const team : bothSides(play.player)) team->skillInfo.SetMasteryLevel(1, 1);
    SkillWindow& window = open();
    click(window.Btn_ResetSkillpoints);
    EXPECT_EQ(messageText(), "You have no scroll of oblivion. Go to the store?");
    click(MessageWindow::GetActiveMessageWindow()->Btn_No);
    // The kind of scroll is read from the parameters and so follows the table if that is changed.
    const auto scroll =
        static_cast<int32_t>(Data::LoadedTable<GameParameters>().resetSkillPrice.materialItemTypes[0]);
    for (TeamInfo* const team : bothSides(play.player)) team->inventory.addMaterial(scroll, 2);
    // The scrolls were put in behind the window's back, so it has to be told to look again.
    window.Invalidate();
    click(window.Btn_ResetSkillpoints);
    click(MessageWindow::GetActiveMessageWindow()->Btn_Yes);
    for (TeamInfo* const team : bothSides(play.player)) {
        // At level 10 he has all ten skill points back, and two mastery points, since every five
        // levels bring one. One of the two scrolls is used up.
        EXPECT_EQ(team->getSkillPoint(), 10);
        EXPECT_EQ(team->getMasteryPoint(), 2);
        EXPECT_EQ(team->inventory.countMaterial(scroll), 1);
    }
    EXPECT_EQ(inSlot(Slot::SkillSlot_1_0), 0);
    // An emptied slot shows as -1 on the button in the fight, while inSlot gives 0.
    EXPECT_EQ(play.control().heroSkillBtns[1]->getSkillType(), -1);
    EXPECT_EQ(play.difference(), "");

    click(window.Btn_ResetSkillpoints);
    EXPECT_TRUE(MessageWindow::isMessageWindowActive());
    // There is nothing left to forget. A message still comes up in the window, but the server
    // refuses the request.
    EXPECT_EQ(play.player.refused(NetMsg::ResetSkillPoints()), "skill.notlearned");
}

// The server has been slow, and he has looked at something else meanwhile.
TEST_F(SkillWindowTest, ForgottenSkillsLeaveTheirSlotsInAnyCase) {
    const auto scroll =
        static_cast<int32_t>(Data::LoadedTable<GameParameters>().resetSkillPrice.materialItemTypes[0]);
    for (TeamInfo* const team : bothSides(play.player)) team->inventory.addMaterial(scroll, 1);
    ASSERT_NE(inSlot(Slot::SkillSlot_1_0), 0);
    SkillWindow& window = open();
    click(window.Btn_ResetSkillpoints);
    // Pressed without the wait of click(), so that the window is closed before the answer is
    // there. The slots must be emptied even so.
    play.client.click(MessageWindow::GetActiveMessageWindow()->Btn_Yes);
    window.Close();
    WindowManager::open<SkillWindow>();
    wait();
    EXPECT_EQ(int{mine().getSkillLevel(10)}, 0);
    EXPECT_EQ(inSlot(Slot::SkillSlot_1_0), 0);
}

TEST_F(SkillWindowTest, ChoosesWhatThePlainAttackDoes) {
    reach(5);
    SkillWindow& window = open();
    SkillDefaultAttackAttrWidget& choice = *window.defaultAttackAttrWidget;
    click(window.Btn_ChangeDefaultAttackType);
    // Confirmed without another choice: the entry marked first is the one he has, and nothing is
    // charged for it.
    click(choice.Btn_Confirm);
    EXPECT_EQ(toast(), "That is what your attack does already.");
    click(choice.grid->Objs()[4]->get<SkillDefaultAttackAttrListItem>());
    click(choice.Btn_Confirm);
    EXPECT_FALSE(choice.isActive());
    for (TeamInfo* const team : bothSides(play.player)) {
        EXPECT_EQ(team->team.defaultAttackAttrType, AttributeType::Fire);
        // The change costs 10000 of his 100000 gold.
        EXPECT_EQ(team->getPoint(RewardType::Gold), 90000);
    }
    // Opened again, the list has to mark the new choice as the present one.
    click(window.Btn_ChangeDefaultAttackType);
    EXPECT_TRUE(choice.grid->Objs()[4]->get<SkillDefaultAttackAttrListItem>()->current->active());
}

TEST_F(SkillWindowTest, RaisesMasteries) {
    // Level 10 gives two mastery points, which pay for two steps below; the third is refused.
    reach(10);
    SkillWindow& window = open();
    click(window.Tab_Mastery);
    MasteryDescWidget& desc = *window.masteryDesc;
    EXPECT_EQ(desc.tmp_name->text, "Bulwark");
    EXPECT_FALSE(desc.tmp_level->object()->active());
    EXPECT_EQ(desc.tmp_priceCoin->text, "200") << "the first level costs as much as the second";
    // Without a first level there is no next one to look at, so this button comes only after he
    // has learned it.
    EXPECT_FALSE(desc.Btn_LevelUpNext->object()->active());
    click(window.mastery->grid->Objs()[1]->get<MasteryElement>());
    EXPECT_EQ(desc.tmp_name->text, "Zeal");
    click(desc.Btn_LevelUp);
    EXPECT_EQ(window.mastery->grid->Objs()[1]->get<MasteryElement>()->tmp_lv->text, "1/5");
    click(desc.Btn_LevelUpNext);
    EXPECT_EQ(window.masteryDescNext->tmp_level->text, "Level 2");
    click(desc.Btn_LevelUp);
    for (TeamInfo* const team : bothSides(play.player)) {
        EXPECT_EQ(int{team->skillInfo.GetMasteryLevel(1)}, 2);
        // Two steps at 200 each leave 99600 of 100000.
        EXPECT_EQ(team->getPoint(RewardType::Gold), 99600);
    }
    click(desc.Btn_LevelUp);
    EXPECT_EQ(toast(), "You are short of mastery points. Every five levels bring one.");
    EXPECT_EQ(play.difference(), "");
}

// The price is that of the new step, although the button asks for as much as the next one costs.
TEST_F(SkillWindowTest, MarksAMasteryThatIsNewToHim) {
    // With 3 in this place the first step is too dear for him: level 10 brings two mastery points,
    // one for every five levels.
    changeable(Data::LoadedTable<SettingsTable>()).mastery.edit()[1] = 3;
    reach(10);
    SkillWindow& window = open();
    click(window.Tab_Mastery);
    EXPECT_TRUE(window.mastery->grid->Objs()[0]->get<MasteryElement>()->news->activeSelf());
    click(window.masteryDesc->Btn_LevelUp);
    EXPECT_EQ(toast(), "You are short of mastery points. Every five levels bring one.");
}

// The first level-up leads here.
TEST_F(SkillWindowTest, ABeginnerIsShownHowToLearn) {
    reach(5);
    followLesson();
    EXPECT_EQ(int{play.player.theirs().getSkillLevel(10)}, 2);
    // The first lesson has raised skill 10 from 1 to 2. Opening the masteries starts a second one
    // by itself, which spends the one mastery point that level 5 brings.
    click(WindowManager::get<SkillWindow>(false)->Tab_Mastery);
    EXPECT_TRUE(TutorialMgr::isShowTutorial());
    tapThrough();
    EXPECT_EQ(int{play.player.theirs().skillInfo.GetMasteryLevel(0)}, 1);
}

// The player has spent his point before he follows the lesson.
TEST_F(SkillWindowTest, TheLessonDoesNothingWithoutASkillToRaise) {
    reach(2);
    know(10, 2);
    // followLesson() also checks that the lesson comes to its end, so it must neither send a
    // request nor get stuck.
    followLesson();
    EXPECT_TRUE(play.game.server.wire.all<NetMsg::LevelUpSkill>().empty());
}

// --- The tree ---

TEST_F(SkillWindowTest, LinesLightUpWithTheSkillBehindThem) {
    reach(8);
    SkillWindow& window = open();
    const SkillTreePanelWidget& tree = *window.Panel();
    // Finds the line by the skill it leads to and gives an empty Ref if there is none.
    const auto lineTo = [&](int32_t skillType) {
        for (const auto& each : tree.lines2) {
            if (each->childIcon->skillType == skillType) return each;
        }
        return Ref<SkillTreeLine2>();
    };
    ASSERT_EQ(tree.lines2.size(), 2u);
    EXPECT_TRUE(lineTo(12)->offLines[0]->object()->active());
    EXPECT_FALSE(lineTo(12)->onLines[0]->object()->active());
    know(11, 5);
    // know() tells nobody, so the window is made to look again at once. Skill 12 needs level 5 of
    // 11, and the line to it lights up with that.
    window.InvalidateNow();
    EXPECT_FALSE(lineTo(12)->offLines[0]->object()->active());
    EXPECT_TRUE(lineTo(12)->onLines[0]->object()->active());
    // Measured from the icon where the line begins, within the tree, so that a shift of the whole
    // tree does not count, but a line that leaves its icon does.
    const auto fromIcon = [&] {
        return tree.object()->toLocal(lineTo(12)->object()->position()) -
               tree.findIcon(11)->object()->localPosition();
    };
    const Vector3 before = fromIcon();
    Screen::resize(2340, 1080);
    play.client.frames(2);
    EXPECT_LT(Vector3::Distance(fromIcon(), before), 1) << "on a wider screen";
    // Puts the screen back to its former size before the lines are measured in numbers.
    Screen::resize(1280, 720);
    play.client.frames(2);

    using Line = SkillTreeData::LineType;
    SkillTreeIcon &from = *tree.findIcon(10), &to = *tree.findIcon(14);
    // The second icon is set 100 away in each direction, so the corners below can be reckoned by
    // hand.
    to.object()->setLocalPosition(from.object()->localPosition() + Vector3(100, 100, 0));
    // Each line begins at (0, 10) and ends at (100, 110). The 0.5 places the bend halfway:
    // DownSideDown turns at 10 + 0.5 * 100 = 60 in height, SideDownSide at 0.5 * 100 = 50 across.
    // Lines with a single corner do not depend on it.
    const std::pair<Line, std::vector<Vector2>> cases[] = {
        {Line::Direct, {{0, 10}, {100, 110}}},
        {Line::DownSide, {{0, 10}, {0, 110}, {100, 110}}},
        {Line::SideDown, {{0, 10}, {100, 10}, {100, 110}}},
        {Line::DownSideDown, {{0, 10}, {0, 60}, {100, 60}, {100, 110}}},
        {Line::SideDownSide, {{0, 10}, {50, 10}, {50, 110}, {100, 110}}}};
    for (const auto& [type, points] : cases) {
        const auto& drawn = SkillTreeLine2::Create(from, to, type, 0.5f)->offLines[0]->points;
        ASSERT_EQ(drawn.size(), points.size()) << toText(type);
        for (std::size_t i = 0; i < points.size(); ++i)
            EXPECT_LT(Vector2::Distance(drawn[i], points[i]), 0.01f) << toText(type) << i;
    }
    // No line is made at all for this type, not an empty one.
    EXPECT_FALSE(SkillTreeLine2::Create(from, to, Line::None, 0.5f));
}

// These messages go to the server without the window, which would have stopped most of them
// itself. Each time one rule is broken, and the key of the refusal tells which.
TEST_F(SkillWindowTest, TheServerKnowsTheRulesToo) {
    reach(10, 100);
    NetMsg::ChangeShortcut fill;
    fill.addSlot = Slot::SkillSlot_1_1;
    fill.value = 11;
    EXPECT_EQ(play.player.refused(fill), "skill.notlearned");
    // He knows this one, so now the closed slot is the reason.
    fill.value = 10;
    fill.addSlot = Slot::SkillSlot_1_5;
    EXPECT_EQ(play.player.refused(fill), "skill.slotlocked");
    NetMsg::LevelUpMastery raise;
    EXPECT_EQ(play.player.refused(raise), "skill.notupgradable") << "no gold";
    raise.masteryType = 3; // of another class
    // Gold is plentiful again, so what is left to refuse is the mastery of another class.
    reach(10);
    EXPECT_EQ(play.player.refused(raise), "skill.notupgradable");
    // He has no scroll, and that is found before anything else is looked at.
    EXPECT_EQ(play.player.refused(NetMsg::ResetSkillPoints()), "store.notenough");
    NetMsg::SetDefaultAttackAttrType attack;
    attack.attributeType = AttributeType::Heal;
    EXPECT_EQ(play.player.refused(attack), "skill.noattribute");
}

// Their buttons stand side by side, with nothing but a picture.
TEST_F(SkillWindowTest, EachSkillOfAClassHasAPictureOfItsOwn) {
    for (const RaceType& race : Data::ChrTable()->heroDatas) {
        std::vector<Sign> pictures;
        for (const SkillData* const skill : Data::SkillTable()->GetSkills(race)) {
            if (skill->skillicon.isEmpty()) continue; // a second blow of the plain attack
            // The pictures themselves are compared by their signs, not their paths, so a copy
            // under another name is found as well.
            const Sign picture = Look::signOf(skill->skillicon.path());
            EXPECT_EQ(std::ranges::count(pictures, picture), 0) << skill->skillicon.path();
            pictures.push_back(picture);
        }
        // A class whose skills had no pictures would pass the loop above without a single
        // comparison.
        EXPECT_GT(pictures.size(), 1U);
    }
}

// Who is told of it looks there for a skill. It must not take more points than he has by then.
TEST_F(SkillWindowTest, TheFirstSlotsOpenWithASkillForEach) {
    for (const auto& [slot, skills] :
         {std::pair(ContentType::SkillSlot_02, 2), {ContentType::SkillSlot_03, 3}}) {
        const int32_t level = Data::ContentsUnlockTable()->getSkillSlotUnlockLevel(slot);
        for (const RaceType& race : Data::ChrTable()->heroDatas) {
            // A skill counts if he can use it from a slot and afford it at the level that opens
            // the slot. Its own first level takes one point, and each skill it needs is reckoned
            // with all its levels: one before it with five levels makes 1 + 5 = 6 points, which
            // fits from level 6 on, if its own required level is reached too.
            const auto fits = [&](const SkillTreeData* node) {
                const SkillData* const skill = Data::SkillTable()->GetSkill(race, node->skillType);
                int32_t points = 1;
                for (const int32_t each : node->reqSkills)
                    points += Data::SkillLevelValueTable()->getMaxLevel(race, each);
                return skill && !skill->isPassive() && node->reqLevel <= level && points <= level;
            };
            EXPECT_GE(std::ranges::count_if(Data::SkillTreeTable()->GetSkills(race), fits), skills)
                << race.ToString();
        }
    }
}

// There is a player here but no field with a hero, so the window opens with nothing chosen to act
// on. A press on the switch must then leave the stored slots alone.
TEST(SkillWindow, ChangesNothingBeforeTheHeroIsThere) {
    TestClient client;
    TestGame game;
    TestPlayer player(game, "Hunter", "Crusader");
    auto* const window = WindowManager::open<SkillWindow>();
    client.frames(2);
    const auto before = player.team->shortcuts;
    window->skillDesc_active->toggle_auto->OnClick();
    EXPECT_EQ(player.team->shortcuts, before);
}

} // namespace
} // namespace game
