/*
 * Plays the stone window against a running server: the tests prepare the same team data on both
 * sides, click through the window, then read its widgets and compare what client and server hold.
 * Stones are prepared by writing to the collections, past the window, so a window that is already
 * open has to be invalidated before it is used again. Levels count from 0, and the helpers use -1
 * for a stone that is not held. Some tests put their own answer in place of the server's to try
 * refusals and replies.
 */
#include "client/collections/stones/BrekStoneWindow.h"

#include <gmock/gmock.h>

#include "client/app/storage/ClientSaveData.h"
#include "client/collections/stones/BrekStoneBuffListWidget.h"
#include "client/collections/stones/BrekStoneCompletedCountWidget.h"
#include "client/collections/stones/BrekStoneDetailWidget.h"
#include "client/collections/stones/BrekStoneListFilterWidget.h"
#include "client/collections/stones/BrekStoneListItem.h"
#include "client/collections/stones/BrekStoneListWidget.h"
#include "client/net/shortcuts/ShortcutSlotDataMgr.h"
#include "client/ui/windows/InnerPanel.h"
#include "client/ui/windows/Window.h"
#include "client/widgets/AbilityElementWidget.h"
#include "core/generic/EventLink.h"
#include "core/random/MersenneTwister.h"
#include "messages/tickets/BrekStones.h"
#include "server/Answers.h"
#include "server/GameServer.h"
#include "tests/support/BothSides.h"
#include "tests/support/PlayedBag.h"

namespace game {
namespace {

using testing::ElementsAre;

constexpr int32_t iron = 1000001, goblins = 1000003, wolves = 1000004, herbs = 1000005, friendship = 1000007;

class BrekStoneWindowTest : public PlayedBag {
protected:
    BrekStoneWindowTest() {
        for (TeamInfo* each : bothSides(player)) each->team.gold = 5000;
    }
    // The list's switch and the stat filter are kept in static save data, which outlives a single
    // test. They are put back here because the destructor also runs when an ASSERT ends a test
    // early.
    ~BrekStoneWindowTest() override {
        ClientSaveData::BrekStoneListIncludeCompleted.set(false);
        ClientSaveData::SetBrekStoneStatFilterSelected(MonsterAbilityType::MoveSpeed, false);
    }

    BrekStoneWindow& open() {
        auto* const window = WindowManager::open<BrekStoneWindow>();
        client.frames(3);
        return *window;
    }
    // Brings the stone to that level on both sides.
    void reach(int32_t stone, int32_t level, uint32_t endTime = 0) {
        // Both copies get the same entry without any request, so no gold or material is spent.
        // Level 0 is already a filled stone, the first step.
        for (TeamInfo* each : bothSides(player)) each->collection.AddCollected(stone, level, endTime);
    }
    static std::vector<int32_t> listed(const BrekStoneWindow& window) {
        std::vector<int32_t> ids;
        for (int32_t i = 0; i < window.list->count(); ++i) ids.push_back(window.list->at(i).id);
        return ids;
    }
    // Hidden rows are passed over before their data is read. A stone that the current tab or
    // filter leaves out gives nullptr, so callers ask only for stones they expect to see.
    static BrekStoneListItem* rowOf(const BrekStoneWindow& window, int32_t id) {
        for (SceneObject* const each : window.list->grid->Objs()) {
            auto* const row = each->get<BrekStoneListItem>();
            if (each->activeSelf() && row->data()->id == id) return row;
        }
        return nullptr;
    }
    static int32_t levelOf(const TeamInfo& team, int32_t stone) {
        int32_t level = 0;
        // The level comes back through the second argument and counts only when the call returns
        // true. That keeps a stone at level 0 apart from one that is not held, which gives -1.
        return team.getBrekStoneValue(stone, level) ? level : -1;
    }
    // Compares the whole collections byte by byte, so a differing end time or an extra stone shows
    // up as well as a wrong level. Gold is compared too, because completing has a price.
    bool agreesOnStones() const {
        return agrees() && bytesOf(player.team->collection) == bytesOf(player.theirs().collection) &&
               player.team->team.gold == player.theirs().team.gold;
    }
    // The place of the marked line, -1 for none.
    static int markedLevel(const BrekStoneDetailWidget& detail) {
        const auto lines = detail.abilityGrid->Objs();
        const auto marked = std::ranges::find_if(lines, [](SceneObject* line) {
            return line->activeSelf() && line->get<AbilityElementWidget>()->selected->activeSelf();
        });
        // The place is counted over all lines of the grid, hidden ones included, so it can be
        // compared directly with a level.
        return marked == lines.end() ? -1 : static_cast<int>(marked - lines.begin());
    }
};

TEST_F(BrekStoneWindowTest, AKeeperHoldsTheLevelThatWasReached) {
    giveStack("GoblinEar", 30);
    giveStack("State_Keeper", 2);
    BrekStoneWindow& window = open();
    BrekStoneDetailWidget& detail = *window.detail;
    click(rowOf(window, goblins));
    EXPECT_EQ(detail.tmp_title->text, "Stone of the goblins");
    EXPECT_EQ(markedLevel(detail), -1);
    click(detail.useStatKeeper);
    EXPECT_THAT(toast(), testing::StartsWith("A stone at its first level needs no"));
    EXPECT_FALSE(detail.useStatKeeper->selected());

    // The level that a completion brings is drawn at random. A fixed seed makes the run
    // repeatable, and the checks still ask only for some level from 0 up.
    MersenneTwister::instance = MersenneTwister(3);
    click(detail.Btn_Complete);
    ASSERT_GE(levelOf(mine(), goblins), 0);
    EXPECT_TRUE(agreesOnStones());
    EXPECT_EQ(markedLevel(detail), levelOf(mine(), goblins));
    EXPECT_EQ(mine().inventory.countMaterial(itemNumber("GoblinEar")), 29);

    reach(goblins, 3);
    // The level was raised behind the window's back, and the keeper can be chosen only once the
    // window knows that the stone is past its first level.
    window.InvalidateNow();
    click(detail.useStatKeeper);
    for (int i = 0; i < 2; ++i) {
        // Another try is made only while the stone still stands at 3. Once it has risen the loop
        // just checks again, so zero to two keepers may be left afterwards.
        if (levelOf(mine(), goblins) == 3) click(detail.Btn_Complete);
        EXPECT_GE(levelOf(mine(), goblins), 3);
    }
    EXPECT_TRUE(agreesOnStones());
    reach(goblins, 2);
    for (TeamInfo* each : bothSides(player)) {
        const auto keeper = itemNumber("State_Keeper");
        // How many keepers remain depends on the draws above, so each side gives up whatever it
        // still counts.
        each->inventory.takeMaterial(keeper, each->inventory.countMaterial(keeper));
    }
    window.InvalidateNow();
    click(detail.Btn_Complete);
    EXPECT_THAT(toast(), testing::HasSubstr("Charm of constancy"));
    EXPECT_EQ(levelOf(mine(), goblins), 2);
}

TEST_F(BrekStoneWindowTest, ShinesOnlyWhenTheServerHasAgreed) {
    giveStack("GoblinEar", 3);
    BrekStoneWindow& window = open();
    BrekStoneDetailWidget& detail = *window.detail;
    click(rowOf(window, goblins));
    using NetMsg::BrekStoneComplete;
    // From here on the server refuses each such request, so the click must bring neither the shine
    // nor a level. The empty answer further down takes this replacement away again.
    game.server.wire.answer<BrekStoneComplete>(
        [](const BrekStoneComplete& ask) { return refusal(&ask, "stone.closed"); });
    click(detail.Btn_Complete);
    EXPECT_FALSE(detail.brekStoneMat->fxObtain->activeSelf());
    EXPECT_EQ(levelOf(mine(), goblins), -1);
    game.server.wire.answer<BrekStoneComplete>({});
    // The refusal leaves a message open, which has to go before the button is clicked again.
    MessageWindow::CloseWnd();
    click(detail.Btn_Complete);
    EXPECT_TRUE(detail.brekStoneMat->fxObtain->activeSelf());
    EXPECT_TRUE(rowOf(window, goblins)->abilityWidget->activeSelf()) << "it is drawn anew by then";
}

// --- The list ---

TEST_F(BrekStoneWindowTest, WhatCanBeFilledComesFirst) {
    giveStack("HealingHerb", 1);
    giveStack("WolfPelt", 1);
    reach(wolves, 4);
    reach(iron, 1);
    BrekStoneWindow& window = open();
    // Herbs lead because one is in the bag and the stone can be filled. Wolves come last in spite
    // of their pelt, since level 4 is the top. The rest keep the order of their ids.
    EXPECT_THAT(listed(window), ElementsAre(herbs, iron, goblins, friendship, wolves));
    EXPECT_EQ(window.list->selected()->id, herbs);
    // The text counts all seven stones, while the list above shows only the five of the first tab.
    EXPECT_EQ(window.completedNums->text, "1 of 7 at their best");
    const BrekStoneListItem& best = *rowOf(window, wolves);
    EXPECT_EQ(best.buffValue->text, " 3.00%");
    EXPECT_EQ(best.progress->value(), 1);
    EXPECT_TRUE(best.maxValue->activeSelf());
    EXPECT_EQ(best.panelImg->color, best.perfect);
    const BrekStoneListItem& begun = *rowOf(window, iron);
    EXPECT_EQ(begun.buffValue->text, "10") << "points are no rate";
    // Progress counts the steps reached out of five: level 1 is the second step, so 2 / 5 = 0.4,
    // and level 4 gives 5 / 5 = 1.
    EXPECT_FLOAT_EQ(begun.progress->value(), 0.4f);

    click(window.list->includeCompleted);
    // With the switch on, the list shows the stones at their best instead of the others, not in
    // addition to them.
    EXPECT_THAT(listed(window), ElementsAre(wolves));
    window.Close();
    open();
    EXPECT_THAT(listed(window), ElementsAre(wolves)) << "the choice is kept";
}

TEST_F(BrekStoneWindowTest, WhatHasEndedCanBeFilledAgain) {
    reach(friendship, 2, TimeUtil::GetCurrentUSec() + 10);
    BrekStoneWindow& window = open();
    EXPECT_TRUE(rowOf(window, friendship)->remainTime->object()->activeSelf());
    // The stone ends 10 after the start, so a wait of 11 passes its end while the window stays
    // open. The row is looked up again afterwards, as the list may have been redrawn.
    client.wait(11);
    EXPECT_EQ(levelOf(mine(), friendship), -1);
    EXPECT_FALSE(rowOf(window, friendship)->abilityWidget->activeSelf());
}

TEST_F(BrekStoneWindowTest, TheListFollowsTheFilterAtOnce) {
    BrekStoneWindow& window = open();
    BrekStoneListFilterWidget& filter = *window.filterWidget;
    // Finds a visible option by its label, and is asked anew for each click, so no tab is held
    // across a reset or a reopening.
    const auto option = [&](const char* name) -> Component* {
        for (SceneObject* const each : filter.filiterGrid->Objs()) {
            auto* const tab = each->get<StatFilterOptionTabMenu>();
            if (each->activeSelf() && tab->tmp_type->text == name) return tab;
        }
        return nullptr;
    };
    click(window.Btn_Filter);
    click(option("Speed"));
    click(filter.btn_saveClose);
    EXPECT_FALSE(filter.isActive());
    EXPECT_THAT(listed(window), ElementsAre(wolves));

    click(window.Btn_Filter);
    // Reset reaches the list at once, without saving. An option chosen after it stays pending
    // until it is saved, which is why closing now asks first.
    click(filter.btn_reset);
    EXPECT_EQ(listed(window).size(), 5u) << "also while the panel is open";
    click(option("Speed"));
    click(filter.btn_close);
    ASSERT_TRUE(MessageWindow::GetActiveMessageWindow());
    // No keeps the panel open with the pending choice. Yes, further down, closes it and drops the
    // choice, so the list stays at the five that the reset brought back.
    click(MessageWindow::GetActiveMessageWindow()->Btn_No);
    ASSERT_TRUE(filter.isActive());
    EXPECT_TRUE(static_cast<TabMenu*>(option("Speed"))->selected());
    EXPECT_TRUE(InnerPanel::closeLast(*window.object())) << "the back key asks, too";
    ASSERT_TRUE(MessageWindow::GetActiveMessageWindow());
    click(MessageWindow::GetActiveMessageWindow()->Btn_Yes);
    EXPECT_FALSE(filter.isActive());
    EXPECT_EQ(listed(window).size(), 5u) << "what was not applied is forgotten";
}

// --- What they bring ---

TEST_F(BrekStoneWindowTest, SumsUpWhatTheStonesBring) {
    reach(iron, 1);
    reach(wolves, 0);
    reach(1000002, 1);
    // Stones and collections share one store. This entry must add no line to the sums and must not
    // raise the 3 / 7 below.
    reach(4, 0); // a collection
    BrekStoneWindow& window = open();
    click(window.Btn_ShowBuffList);
    std::vector<std::string> sums;
    for (const BuffLine& line : window.buffDetailList->lines()) sums.push_back(line.sum.text());
    EXPECT_THAT(sums, ElementsAre("10", " 0.50%", "200"));
    click(window.Btn_ShowCompletedCount);
    EXPECT_FALSE(window.buffDetailList->isActive());
    BrekStoneCompletedCountWidget& milestones = *window.completedCount;
    ASSERT_TRUE(milestones.isActive());
    EXPECT_EQ(milestones.completedRate->labelText->text, "3 / 7");
    const auto colors = [&] {
        std::vector<bool> applied;
        for (SceneObject* const each : milestones.grid->Objs()) {
            auto* const row = each->get<BrekStoneCompletedCountListItem>();
            if (each->activeSelf()) applied.push_back(row->reqCount->color == row->appliedColor);
        }
        return applied;
    };
    EXPECT_THAT(colors(), ElementsAre(true, false, false));
    click(milestones.tabs->object()->children().at(1)->get<TabMenu>());
    // The second tab counts only the five stones of one kind. Iron and wolves are among them,
    // 1000002 is not, so 3 / 7 becomes 2 / 5.
    EXPECT_EQ(milestones.completedRate->labelText->text, "2 / 5");
    EXPECT_THAT(colors(), ElementsAre(true, false));
    milestones.Close();
    click(window.Btn_ShowBuffList);
    // The first Close shuts the open panel and returns false. Only the second one closes the
    // window itself.
    EXPECT_FALSE(window.Close()) << "only what lies above";
    EXPECT_TRUE(window.Close());
}

// The console steps through the levels, and beyond the last one takes the stones away.
TEST_F(BrekStoneWindowTest, DevelopersCompleteAllStones) {
    using NetMsg::AllBrekStoneComplete;
    // Builds a reply that names iron alone and hands back the level from the request, so the level
    // found afterwards shows which one the client asked for.
    const auto answer = [&](bool isRemove) {
        game.server.wire.answer<AllBrekStoneComplete>([isRemove](const AllBrekStoneComplete& ask) {
            auto reply = std::make_shared<AllBrekStoneComplete::Result>(&ask);
            reply->isRemove = isRemove;
            reply->datas.edit().push_back(std::make_shared<AllBrekStoneComplete::CompleteData>());
            reply->datas.edit().back()->brekStoneId = iron;
            reply->datas.edit().back()->abilityIdx = ask.abilityIdx;
            return reply;
        });
    };
    int refreshed = 0;
    const EventLink hearing(ShortcutSlotDataMgr::onShortcutChanged, [&] { ++refreshed; });
    answer(false);
    // The argument is the level reached so far and the result is the next one: 3 gives 4. After 4
    // there is none, so the result is -1 and the stones are taken away.
    EXPECT_EQ(BrekStoneDetailWidget::DoAllComplete(3), 4);
    client.wait(1);
    EXPECT_EQ(levelOf(mine(), iron), 4);
    EXPECT_EQ(refreshed, 1);
    answer(true);
    EXPECT_EQ(BrekStoneDetailWidget::DoAllComplete(4), -1);
    client.wait(1);
    EXPECT_EQ(levelOf(mine(), iron), -1);
}

} // namespace
} // namespace game
