/*
 * Checks the list of quests in the main window: which quests it shows in a field or a battle, what
 * a tap on one does, and which entries and hints stand beside it. The tests change the client's
 * log or the quest rows directly; change() then announces this and lets frames pass, after which
 * row() and shown() read the grid. Taps are judged by the quest that is active afterwards or by
 * the toast. The rows made by take() belong to the fixture, because the quests in the log go on
 * reading them.
 */
#include "client/hud/quests/QuestWidgetList.h"

#include "client/app/modules/ModuleManager.h"
#include "client/hud/quests/QuestPopUp.h"
#include "client/hud/quests/QuestWidget.h"
#include "client/hud/quests/QuestWindow.h"
#include "client/hud/tutorials/TutorialMgr.h"
#include "client/net/stores/ContentsUnlockStore.h"
#include "data/field/FieldData.h"
#include "data/quests/QuestTable.h"
#include "tests/support/Changeable.h"
#include "tests/support/LogCapture.h"
#include "tests/support/PlayedBattle.h"
#include "tests/support/client/TestQuests.h"
#include "tests/support/steps/TapTwice.h"

namespace game {
namespace {

class QuestWidgetListTest : public testing::Test {
protected:
    PlayedBattle play;
    QuestTotalInfo& log = play.player.team->quest;
    QuestManager& quests = QuestManager::instance();
    // Held by pointer so that a row keeps its address when the vector grows: take() returns
    // references to them, and quests in the log use them.
    std::vector<std::unique_ptr<QuestData>> rows;

    QuestWidgetListTest() {
        for (const char* each : {"9001", "9001-0", "9002", "9002-0"}) {
            // The key is the quest's id for its name, and the id with a dash and the task's index
            // for the text of a task.
            play.client.texts.set("questnames", each, std::string("Quest ") + each);
        }
    }
    QuestWidgetList& list() const { return *play.ui().mainMenuWindow()->questlist.get(); }
    // Counts the objects of the grid with the hidden ones among them, so an index here can differ
    // from one in shown().
    QuestWidget& row(std::size_t idx) { return *list().grid->Objs()[idx]->get<QuestWidget>(); }
    // The ids in the order of the grid. Objects that are not active are skipped, since the grid
    // may keep rows that it does not use at the moment.
    std::vector<int32_t> shown() const {
        std::vector<int32_t> ids;
        for (const SceneObject* each : list().grid->Objs()) {
            if (each->active()) ids.push_back(each->get<QuestWidget>()->questInfo->questId);
        }
        return ids;
    }
    // Puts a quest with one task into the client's log alone and returns its row. A test may still
    // change the row afterwards, and the quest follows.
    QuestData& take(int32_t id, QuestCategory category, QuestTaskType type) {
        QuestData& row = *rows.emplace_back(std::make_unique<QuestData>());
        log.setQuest(questOf(row, id, category, {type}));
        change();
        return row;
    }
    // Needed after a direct change of the log or a row: the list hears of it through the manager
    // and has two frames to bring its rows up to date.
    void change() {
        quests.fireQuestChanged();
        play.client.frames(2);
    }
};

TEST_F(QuestWidgetListTest, ATapSendsTheHeroAndTheNextOneStopsHim) {
    // The last argument is the count so far, which appears as the 2 in "2/5".
    log.AddQuest(101, 0, 2);
    change();
    EXPECT_EQ(shown(), (std::vector<int32_t>{1, 101}));
    EXPECT_EQ(row(1).tmp_title->text, "<color=#FFE3A3>Daily</color> Today's hunt");
    EXPECT_EQ(row(1).tmp_progress->text, "2/5");
    EXPECT_FALSE(row(0).tmp_progress->object()->active());
    EXPECT_EQ(row(1).bg->color.b, 0.6f);

    play.client.click(row(1).object());
    play.client.frames(2);
    EXPECT_EQ(quests.activeQuest()->questId, 101);
    EXPECT_TRUE(row(1).activated->active());
    // A tap on another row moves the hero over to that quest at once; he need not be stopped
    // first. Only a tap on the row that is active already stops him.
    play.client.click(row(0).object());
    play.client.frames(2);
    EXPECT_EQ(quests.activeQuest()->questId, 1);
    EXPECT_TRUE(row(0).activated->active() && !row(1).activated->active());
    play.client.click(row(0).object());
    EXPECT_FALSE(quests.activeQuest());
}

TEST_F(QuestWidgetListTest, ADoubleTapCountsAsOne) {
    change();
    // Two separate taps would start the quest and stop it again, leaving none active. Taken as
    // one, the first pair starts it and the second pair stops it.
    tapTwice(&row(0));
    EXPECT_TRUE(quests.activeQuest());
    tapTwice(&row(0));
    EXPECT_FALSE(quests.activeQuest());
}

// The notices, after which it begins, may come late.
TEST_F(QuestWidgetListTest, TheFirstQuestBeginsByItselfButIsNotStopped) {
    // Unlike a tap this must not toggle: the second call finds the quest active and leaves it so.
    for (int i = 0; i < 2; ++i) {
        TutorialMgr::linkAction_QuestStart();
        EXPECT_TRUE(quests.activeQuest());
    }
}

// "14/10…" would be another number.
TEST_F(QuestWidgetListTest, LargeCountsAreNotCut) {
    constexpr int32_t patrol = 102;
    // Seven digits make a text far wider than the usual "2/5".
    changeable(*Data::QuestTable()->Get(patrol)->getTask(0)).reqValue = 9'999'999;
    log.AddQuest(patrol, 0, 14);
    change();
    Label& count = *row(1).tmp_progress;
    EXPECT_EQ(count.text, "14/9999999");
    // The text alone could be right and still be cut on the screen, so the label's width is
    // compared with what the text needs.
    EXPECT_GE(Rect::of(*count.object()).size().x, count.preferredWidth());
}

TEST_F(QuestWidgetListTest, AFoldedListOnlyOpens) {
    play.client.frames(2);
    // A reference to the live rectangle, which follows the row as the list slides, while the two
    // points below keep the places from before the folding.
    const Rect& first = Rect::of(*row(0).object());
    const Vector2 middle = first.center(), strip(Vector2(first.corners()[0]).x + 15, middle.y);
    play.client.click(list().Btn_Hide);
    // Gives the sliding time to end before the position is compared.
    play.client.frames(30);
    EXPECT_FLOAT_EQ(list().tweenObj->localPosition().x, list().tweenMinimizePos);
    EXPECT_FALSE(list().Btn_Hide->object()->active());
    // A drag from a point to itself is a tap on whatever lies there, where click() would name its
    // target. It must open the list and not reach the quest.
    play.client.drag(strip, strip); // what is left of it at the edge
    EXPECT_FALSE(quests.activeQuest());
    play.client.frames(30);
    EXPECT_EQ(first.center(), middle);
    EXPECT_FLOAT_EQ(list().tweenObj->localPosition().x, list().tweenMaximizePos);
    EXPECT_TRUE(list().Btn_Hide->object()->active());
}

TEST_F(QuestWidgetListTest, ABattleHasOnlyItsOwnQuests) {
    take(9001, QuestCategory::NpcQuest, QuestTaskType::Arena);
    // In the field both are listed, though the second is for the arena; the battle below is what
    // narrows the list.
    EXPECT_EQ(shown(), (std::vector<int32_t>{1, 9001}));
    play.enter(BattleType::Arena);
    ASSERT_TRUE(play.fights());
    EXPECT_EQ(shown(), (std::vector<int32_t>{9001}));
    // A quest of the battle itself pushes out even 9001, which fits this arena too.
    take(9002, QuestCategory::BattleStage, QuestTaskType::HuntMonster);
    EXPECT_EQ(shown(), (std::vector<int32_t>{9002})) << "made by this battle";
    // The log changes while the list is switched off. Once it is back it must show the new state
    // and not the quest that has gone.
    list().object()->setActive(false); // other lists take its place
    log.removeQuest(9002);
    change();
    list().object()->setActive(true);
    play.client.frames(2);
    EXPECT_EQ(shown(), (std::vector<int32_t>{9001}));

    // As after a lost connection.
    const auto before = Session::instance()->teamInfo;
    // The list has to read the team from the session each time; one that it had kept would still
    // have quests.
    Session::instance()->teamInfo = std::make_shared<TeamInfo>();
    EXPECT_TRUE(list().quests().empty()) << "those of the character that was there before";
    // Puts back the team that the fixture's log belongs to.
    Session::instance()->teamInfo = before;
}

TEST_F(QuestWidgetListTest, KnowsWhichBattleATaskIsAbout) {
    using Task = QuestTaskType;
    // The field's id is "Here" in all these cases. A named dungeon decides by its id: "Here" lets
    // a hunt fit an arena, and "There" rules out an arena task although the type of battle is
    // right.
    struct {
        Task task;
        const char* dungeon;
        BattleType battle;
        bool fits;
    } const cases[] = {{Task::ExpDungeon, "", BattleType::ExpDungeon, true},
                       {Task::ExpDungeon, "", BattleType::Arena, false},
                       {Task::ArenaWin, "", BattleType::Arena, true},
                       {Task::GuildBattle, "", BattleType::GuildPvP, true},
                       {Task::ShowDownSingle, "", BattleType::ShowDown_Single, true},
                       {Task::HuntMonster, "", BattleType::Arena, false},
                       {Task::HuntMonster, "Here", BattleType::Arena, true},
                       {Task::Arena, "There", BattleType::Arena, false}};
    for (const auto& each : cases) {
        QuestData row;
        const auto quest = questOf(row, 9001, QuestCategory::NpcQuest, {each.task});
        // Set after the quest was made from the row, and still seen by it, because the quest
        // refers to the row.
        row.tasks[0].dungeonId = each.dungeon;
        FieldData field;
        field.id = "Here";
        field.type = each.battle;
        EXPECT_EQ(QuestWidgetList::IsQuestFor(*quest, field), each.fits) << toText(each.task);
    }
    // Hides the fixture's log within this test. A quest without a task must fit nowhere and leave
    // exactly one warning.
    const LogCapture log(Logger::levelWarning);
    EXPECT_FALSE(QuestWidgetList::IsQuestFor(QuestInfo(), FieldData()));
    EXPECT_EQ(log.lines(), std::vector<std::string>{"quest task is null, id:0"});
}

// A dungeon keeps the hero from going there by himself.
TEST_F(QuestWidgetListTest, NamesThePlaceOfAQuestWhenThereIsOne) {
    QuestData& quest = take(9001, QuestCategory::NpcQuest, QuestTaskType::VisitNpc);
    play.enter(BattleType::ExpDungeon);
    struct {
        const char *field, *toast;
    } const cases[] = {{"", ""}, {"OgreDen", "That comes next in Ogre Den, once you are done here."}};
    // A quest without a field gives no toast. With one, the toast names the place by its display
    // name, "Ogre Den" for the id "OgreDen".
    for (const auto& each : cases) {
        quest.tasks[0].fieldId = each.field;
        list().OnQuestClicked(log.findQuest(9001));
        EXPECT_EQ(toast(), each.toast);
    }
}

// Also when the tap puts the quest aside, as after the talk about it.
TEST_F(QuestWidgetListTest, TellsHowToDoWhatNoHeroDoesByHimself) {
    take(9001, QuestCategory::NpcQuest, QuestTaskType::ItemIdentify);
    // The first tap takes the quest up and the second puts it aside. Other words in the second
    // round prove that its toast is new and not left over from the first.
    for (const char* const words : {"Ask the scholar.", "He is in the village."}) {
        play.client.texts.set("toasts", "quest.byhand.ItemIdentify", words);
        list().OnQuestClicked(log.findQuest(9001));
        EXPECT_EQ(toast(), words);
    }
}

TEST_F(QuestWidgetListTest, TellsFirstWhyAndWhereOneCannotBegin) {
    QuestData& quest = take(9001, QuestCategory::Main, QuestTaskType::ItemIdentify);
    play.client.texts.set("toasts", "quest.byhand.ItemIdentify", "Ask the scholar.");
    // The quest now has two things to tell, the level and the hint set above; the level must win.
    quest.levelMin = 50;
    list().OnQuestClicked(log.findQuest(9001));
    EXPECT_EQ(toast(), "That quest needs level 50.");
    // With the level out of the way the place comes next, again before the hint.
    quest.levelMin = 0;
    quest.tasks[0].fieldId = "OgreDen";
    play.enter(BattleType::ExpDungeon);
    list().OnQuestClicked(log.findQuest(9001));
    EXPECT_EQ(toast(), "That comes next in Ogre Den, once you are done here.");
}

// A scroll may be for a chapter to which the story has not come.
TEST_F(QuestWidgetListTest, TellsWhatOpensALockedChapter) {
    play.ui().start(ModuleManager::AddModule<ContentsUnlockStore>());
    // The store comes up only after some frames, and the tap below needs its answer about the
    // chapter.
    ASSERT_TRUE(play.client.soon([] { return ContentsUnlockStore::Instance != nullptr; }));
    // The chapter is set on the row after the quest is in the log; the tap reads it from there.
    take(9001, QuestCategory::Scroll, QuestTaskType::HuntMonster).chapter = 2;
    list().OnQuestClicked(log.findQuest(9001));
    EXPECT_EQ(toast(), "Finish \"Goblins on the road\" in chapter 2 first.");
}

TEST_F(QuestWidgetListTest, LeadsToOtherQuestsWhileThereIsRoom) {
    openSpecialQuests(1, "Feast of the wolves");
    // Refreshes the list first and then names the entries that are visible. "daily " ends with a
    // space, so it has that space even when it stands alone.
    const auto entries = [&] {
        change();
        std::string all;
        if (list().dailyQuestRemainCount->object()->active()) all += "daily ";
        if (list().specialQuestBtn->active()) all += "special";
        return all;
    };
    EXPECT_EQ(entries(), "daily special");
    // Live rectangles again: the checks further down see the entries where the layout has moved
    // them.
    const Rect &daily = Rect::of(*list().dailyQuestRemainCount->object()),
               &special = Rect::of(*list().specialQuestBtn);
    // The top of the one must meet the bottom of the other, with less than one unit between them
    // for rounding.
    const auto isBelow = [&] { return std::abs(special.max().y - daily.min().y) < 1; };
    EXPECT_TRUE(isBelow());
    EXPECT_EQ(special.min().x, daily.min().x);
    // With a daily quest in hand the entry that leads to such quests goes, and the special one
    // takes its place.
    log.AddQuest(101, 0, 0);
    EXPECT_EQ(entries(), "special");
    EXPECT_EQ(special.anchoredPosition.y, daily.anchoredPosition.y) << "it moves up";
    SpecialInfoManager::Instance->specialInfoList_Quest.clear();
    log.removeQuest(101);
    EXPECT_EQ(entries(), "daily ");
    play.client.click(list().dailyQuestRemainCount->object());
    play.client.frames(1);
    const auto* const book = WindowManager::get<QuestWindow>(false);
    ASSERT_TRUE(book && book->isActive());
    EXPECT_EQ(book->selectedCategory(), QuestCategory::Daily);
}

// The server is asked in each field, and may answer late.
TEST_F(QuestWidgetListTest, LeadsToSpecialQuestsOnceTheyAreKnown) {
    openSpecialQuests(0, "");
    // Begins with nothing known, so the entry can only come from the answer to the request below.
    SpecialInfoManager::Instance->specialInfoList_Quest.clear();
    change();
    EXPECT_FALSE(list().specialQuestBtn->active());
    SpecialInfoManager::Instance->reqSpecialInfoList();
    // change() is not called here: the answer itself has to refresh the list.
    EXPECT_TRUE(play.client.soon([this] { return list().specialQuestBtn->active(); }));
}

TEST_F(QuestWidgetListTest, HelpsBeginnersWhoDoNothing) {
    // While a quest is active the guide stays away, however many frames pass.
    quests.activateQuest(log.mainQuest(), false);
    play.client.frames(40);
    EXPECT_FALSE(list().guide->active());
    quests.DeactivateQuest();
    // The time counts from when the hero became idle: 20 frames are too few, and 40 are enough.
    play.client.frames(20);
    EXPECT_FALSE(list().guide->active());
    play.client.frames(20);
    EXPECT_TRUE(list().guide->active());
    // With the highest level at 0 the hero is above it, so the guide goes although he is still
    // idle.
    list().guideShowLevelMax = 0;
    play.client.frames(60);
    EXPECT_FALSE(list().guide->active()) << "he is no beginner";

    list().guideShowLevelMax = 50;
    play.enter(BattleType::ExpDungeon);
    play.client.frames(60);
    EXPECT_TRUE(list().guide->active()) << "in dungeons, too";
}

// Its own picture, that of what is gathered, one for its kind, or one for all others.
TEST_F(QuestWidgetListTest, EachTaskHasItsPicture) {
    QuestData& quest = take(9001, QuestCategory::Weekly, QuestTaskType::HuntMonster);
    QuestTask& task = quest.tasks[0];
    // The cases follow the order of choice: an icon beats a resource, and a resource beats the
    // mark for the kind of task. The resource "Nothing" yields no picture and falls back to the
    // mark for all others, which lists None among its types.
    struct {
        QuestTaskType type;
        const char *icon, *resource;
        QuestTaskType mark; // None with `own` for none
        bool own;
    } const cases[] = {{QuestTaskType::HuntMonster, "", "", QuestTaskType::HuntMonster, false},
                       {QuestTaskType::HuntMonster, "icons/Wolf", "HealingHerbs", QuestTaskType::None, true},
                       {QuestTaskType::Resource, "", "HealingHerbs", QuestTaskType::None, true},
                       {QuestTaskType::Resource, "", "Nothing", QuestTaskType::None, false},
                       {QuestTaskType::StrengthenItem, "", "", QuestTaskType::None, false}};
    for (const auto& each : cases) {
        task.type = each.type;
        task.icon = TexturePath(each.icon);
        task.resourceId = each.resource;
        change();
        // Quest 1 has row 0, so the quest that is changed here is in row 1.
        QuestWidget& shown = row(1);
        EXPECT_EQ(shown.bg->color, shown.color_etc);
        EXPECT_EQ(shown.itemObj->active(), each.own);
        for (const auto& mark : shown.taskMarks) {
            // With a picture of its own, no mark may be visible; otherwise exactly those marks
            // that list the wanted type.
            const bool fits = !each.own && std::ranges::count(mark->CurTypes, each.mark) > 0;
            EXPECT_EQ(mark->object()->active(), fits) << toText(each.type) << " " << mark->object()->name;
        }
    }
}

} // namespace
} // namespace game
