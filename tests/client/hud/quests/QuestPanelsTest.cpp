/*
 * Builds the quest widgets one at a time on the client's canvas, fills them from table rows or
 * rows made up here, and compares what they show with the quest log. The log belongs to the
 * client's team and is changed directly, except where accepting and dropping a scroll quest go to
 * the server and have to be waited for. Several tests fill the same widget twice, because it must
 * keep nothing from what it showed before.
 */
#include "client/hud/quests/QuestPanels.h"

#include "client/hud/quests/QuestListItem_QuestBig.h"
#include "client/hud/quests/QuestStoryRows.h"
#include "client/hud/quests/QuestWorldMapWidget.h"
#include "client/ui/messages/MessageWindow.h"
#include "data/quests/QuestChapterTable.h"
#include "data/quests/QuestTable.h"
#include "records/quests/QuestScrollSchema.h"
#include "tests/support/BothSides.h"
#include "tests/support/client/TestQuests.h"
#include "tests/support/client/Told.h"

namespace game {
namespace {

class QuestPanelsTest : public testing::Test {
protected:
    PlayedField play{"Village"};
    QuestTotalInfo& log = play.player.team->quest;

    // The template has the name of the widget's class. The new object hangs on the canvas and
    // lives there, so the caller gets a reference and has nothing to delete.
    template <class Widget>
    Widget& make() {
        return *Templates::make<Widget>(Widget::classType().name, play.client.canvas());
    }
};

TEST_F(QuestPanelsTest, AScrollBringsAQuest) {
    // Both sides need the scrolls: the client lists what it has, and the server takes one when the
    // quest is accepted.
    for (TeamInfo* const each : bothSides(play.player)) {
        each->scrollQuest.Add(111, 2);
    }
    QuestData other;
    // A scroll quest is already running. Accepting another has to push it out of the log.
    log.setQuest(questOf(other, 9001, QuestCategory::Scroll, {QuestTaskType::Reward}));
    auto& panel = make<QuestPanel_Scroll>();
    panel.Show(true);
    const auto& card = *panel.list->getFirst()->get<QuestListItem_QuestBig>();
    EXPECT_EQ(card.tmp_title->text, "Clear the camp");
    EXPECT_TRUE(card.Btn_Accept->object()->activeSelf() && !card.Btn_Drop->object()->activeSelf());
    panel.OnAccept(*Data::QuestTable()->Get(111));
    // The quest comes into the log with the server's answer, not with the call. Then one of the
    // two scrolls is used up on both sides, and the same card changes from accepting to dropping.
    EXPECT_TRUE(play.client.until([&] { return log.findQuest(111) != nullptr; }, 3));
    EXPECT_FALSE(log.findQuest(9001)) << "it has taken the place of that one";
    for (TeamInfo* const each : bothSides(play.player)) {
        EXPECT_EQ(each->scrollQuest.GetCount(111), 1);
    }
    EXPECT_TRUE(card.Btn_Drop->object()->activeSelf());
    // This only asks. The quest is lost after the click on Yes and the answer that follows.
    panel.OnDrop(*Data::QuestTable()->Get(111));
    play.client.frames(1);
    EXPECT_EQ(messageText(), "Drop the quest \"Clear the camp\"? What you have done for it will be lost.");
    play.client.click(MessageWindow::GetMessageWindow()->Btn_Yes);
    EXPECT_TRUE(play.client.until([&] { return !log.findQuest(111); }, 3));
}

// The card counts all tasks but the last one, which is to take the reward.
TEST_F(QuestPanelsTest, ACardTellsHowFarTheTasksAre) {
    using enum QuestTaskType;
    QuestData row;
    const auto quest =
        questOf(row, 9001, QuestCategory::Daily, {HuntMonster, HuntMonster, HuntMonster, VisitNpc, Reward});
    // The tasks count from 0, and their names are looked up as "9001-0" to "9001-4". Each of them
    // asks for 10.
    for (int i = 0; i < 5; ++i) {
        play.client.texts.set("questnames", "9001-" + toText(i), "Task");
        row.tasks[static_cast<std::size_t>(i)].reqValue = 10;
    }
    play.client.texts.set("questnames", "9001", "Five tasks");
    auto& card = make<QuestListItem_QuestBig>();
    const auto lines = [&](bool completed) {
        card.Set(&row, completed);
        std::string all;
        for (const SceneObject* each : card.taskdesc_long->object()->parent()->children()) {
            const auto* const line = each->get<QuestListItem_QuestBig_TaskDesc>();
            // The lines share their parent with other objects, and spare ones are hidden rather
            // than removed, so both have to be passed over.
            if (!line || !each->activeSelf() || !each->name.starts_with("taskdesc_long")) continue;
            const auto& count = *line->tmp_taskdesc_count;
            all += (count.object()->activeSelf() ? count.text : "-") + " ";
        }
        return all;
    };
    // Five tasks give four lines, as the reward is left out. The visit has a line but nothing to
    // count, hence the dash. The quest is not in the log yet, so the others stand at 0.
    EXPECT_EQ(lines(false), "0/10 0/10 0/10 - ");
    quest->taskIdx = 1;
    quest->cur = 3;
    log.setQuest(quest);
    // With taskIdx 1 and cur 3 the task before counts as full (10/10), the present one shows 3/10,
    // and later ones stay at 0/10.
    EXPECT_EQ(lines(false), "10/10 3/10 0/10 - ");
    // A completed quest shows full counts even though the log still has it at its second task.
    EXPECT_EQ(lines(true), "10/10 10/10 10/10 - ");
    EXPECT_TRUE(card.obj_task_long->activeSelf() && !card.obj_reward_item->activeSelf());
    row.reward = {"Quest_Welcome"};
    // With a single task the card changes to its short form: the long lines from before must
    // vanish, and the reward gets its place.
    row.tasks.resize(1);
    EXPECT_EQ(lines(false), "");
    EXPECT_TRUE(card.obj_task_short->activeSelf() && card.obj_reward_item->activeSelf());
}

// The list uses its cards again.
TEST_F(QuestPanelsTest, ACardShowsNoRewardsOfTheLastQuest) {
    play.client.texts.set("questnames", "9001", "A quest");
    QuestData row;
    questOf(row, 9001, QuestCategory::Scroll, {QuestTaskType::Reward});
    auto& card = *Templates::make<QuestListItem_QuestBig>("Ui/Widgets/hud/QuestCard", play.client.canvas());
    // Fills the same card again and counts what hangs under both places for rewards. Three objects
    // come from the first quest, and a quest without rewards has to clear them all.
    const auto rewards = [&](const List<std::string>& ids) {
        row.reward = ids;
        card.Set(&row, false);
        return card.pointReward->object()->children().size() + card.itemReward->object()->children().size();
    };
    EXPECT_EQ(rewards({"Quest_Welcome"}), 3u);
    EXPECT_EQ(rewards({}), 0u);
}

TEST_F(QuestPanelsTest, APresentIsTakenOnceItCanBe) {
    auto& present = make<QuestPresentItem>();
    int taken = -1;
    // While it cannot be taken, a click must not reach the callback, so taken stays at -1.
    // Afterwards it gets the index 3 that was given to Set.
    for (const bool can : {false, true}) {
        present.Set(3, 1500, "Achievement_Small", can, false, [&](int32_t idx) { taken = idx; });
        present.OnClick();
        EXPECT_EQ(taken, can ? 3 : -1);
    }
    EXPECT_EQ(present.tmp_count->text, "1,500");
    EXPECT_TRUE(present.icon->object()->activeSelf());
    // This number comes from the reward itself, as neither the index 3 nor the 1500 points would
    // give it.
    EXPECT_EQ(present.tmp_num->text, "5");
    // A reward that is not known must hide the icon and empty the number that the last call left
    // behind.
    present.Set(3, 1, "unknown", false, true, {});
    EXPECT_FALSE(present.icon->object()->activeSelf());
    EXPECT_EQ(present.tmp_num->text, "");
}

TEST_F(QuestPanelsTest, TheStoryIsDoneUpToThePresentQuest) {
    // The log holds quest 2 alone. That quest 1 is done is not written anywhere: it has to follow
    // from its place before the present one.
    log.setQuestList({std::make_shared<QuestInfo>(*Data::QuestTable()->Get(2))});
    log.quests[0]->cur = 2;
    auto& chapter = make<QuestListItem_Chapter>();
    chapter.Set(Data::QuestChapterTable()->Get(1));
    EXPECT_EQ(chapter.progress->value(), 0.25f);
    EXPECT_TRUE(chapter.Btn_Detail->object()->activeSelf()) << "the present quest is one of it";
    auto& task = make<QuestTaskListItem>();
    // One case for each state: quest 1 lies behind him and is ticked, the first task of quest 2 is
    // under way with 2 of 3, and its second task has not begun, so it shows neither a tick nor a
    // count.
    struct {
        int32_t quest, task;
        bool done;
        const char* progress;
    } const cases[] = {{1, 0, true, ""}, {2, 0, false, "2/3"}, {2, 1, false, ""}};
    for (const auto& each : cases) {
        task.Set(Data::QuestTable()->Get(each.quest), each.task);
        play.client.frames(2);
        EXPECT_EQ(task.completed->selected(), each.done) << each.quest;
        EXPECT_EQ(task.progress->object()->activeSelf() ? task.progress->text : "", each.progress);
    }
}

TEST_F(QuestPanelsTest, ThePresentChapterIsMarkedOnTheMap) {
    auto& map = make<QuestWorldMapWidget>();
    std::string chosen;
    // The names are strung together, so a choice that was told twice would show as a doubled name.
    map.onPointSelected = [&](const std::string& fieldId) { chosen += fieldId; };
    // Gathers the names of all marked points, so a single name also proves that no second point is
    // marked.
    const auto marked = [&] {
        std::string all;
        for (const SceneObject* each : map.grid->Objs()) {
            const auto* const point = each->get<QuestWorldMapPoint>();
            if (each->activeSelf() && point->selected->activeSelf()) all += point->tmp_areaname->text;
        }
        return all;
    };
    // Fills the map at once, without waiting for a frame. Nothing has been chosen yet, so the mark
    // comes from the chapter of the present quest.
    map.InvalidateNow();
    EXPECT_EQ(map.count(), 7);
    EXPECT_EQ(marked(), "Wolf Meadow");
    map.grid->Objs()[1]->get<QuestWorldMapPoint>()->OnClick();
    play.client.frames(2);
    EXPECT_EQ(chosen, "GoblinCamp");
    EXPECT_EQ(marked(), "Goblin Camp");

    log.quests.clear();
    // With an empty log there is no present chapter. A new map is made for this, since a point was
    // already chosen on the first one.
    auto& other = make<QuestWorldMapWidget>();
    other.InvalidateNow();
    EXPECT_EQ(other.selectedFieldId(), "");
}

} // namespace
} // namespace game
