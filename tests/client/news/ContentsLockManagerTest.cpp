/*
 * Closes contents on a game server and checks what the client makes of it: what it refuses, what
 * it tells the player and where it sends him. A lock has a type, a subInfo that names one battle,
 * chapter, field or item, or "0" for the whole type, and a state of Lock, Disable or None. Changes
 * reach the client through ClosedContents::set, or when enterField() has it ask for the present
 * state. Some effects live in static or shared data, so they have to be undone as locks go.
 */
#include "client/news/ContentsLockManager.h"

#include "client/app/modules/ModuleManager.h"
#include "client/net/session/CurrentBattle.h"
#include "client/social/chat/ChatWindow.h"
#include "data/craft/CraftTable.h"
#include "data/framework/Data.h"
#include "messages/system/ServerCommand.h"
#include "messages/travel/Warps.h"
#include "records/cash/CashSchema.h"
#include "server/GameServer.h"
#include "server/Player.h"
#include "server/subjects/operators/ClosedContents.h"
#include "server/subjects/operators/Managers.h"
#include "tests/support/PlayedBattle.h"
#include "tests/support/TestItems.h"
#include "tests/support/client/TestQuests.h"

namespace game {
namespace {

using enum ContentLockType;
using LockType = ClosedContents::LockType;

class ContentsLocks : public testing::Test {
protected:
    PlayedBattle play;

    ContentsLocks() {
        // The module has to be running first, since enterField() calls its Instance.
        play.client.canvas()->add<Component>()->start(ModuleManager::AddModule<ContentsLockManager>());
        enterField();
    }
    // Static, so a test that stops while crystals are divided would otherwise pass that on to the
    // next one.
    ~ContentsLocks() override { CashSchema::CrystalUnified = true; }

    // Has the client ask what is closed, as it does when a field begins.
    void enterField() {
        ContentsLockManager::Instance->OnBattleStageInit(*CurrentBattle::getFieldData());
        // Gives the question and its answer time to travel; the locks are not yet known when the
        // call above returns.
        play.client.wait(0.3f);
    }
    void set(ContentLockType type, const std::string& subInfo, LockType state) {
        ClosedContents::set(play.game.server, type, subInfo, state);
        play.client.wait(0.3f);
    }
    bool comesTo(const char* field) {
        return play.client.soon([=] { return CurrentBattle::getFieldId() == field; });
    }
    // True for Disable as well as for Lock. The second argument has the refusal shown to the
    // player, which is why the tests read toast() right after asking.
    static bool isClosed(ContentLockType type) { return ContentLocks::get().isLock(type, true); }
};

TEST_F(ContentsLocks, FollowTheOperators) {
    EXPECT_FALSE(isClosed(Craft));
    set(Craft, "0", LockType::Lock);
    EXPECT_TRUE(isClosed(Craft));
    EXPECT_EQ(toast(), "That is closed for now.");
    set(Craft, "0", LockType::Disable);
    EXPECT_TRUE(isClosed(Craft));
    EXPECT_EQ(toast(), "That is not available now.");
    set(Craft, "0", LockType::None);
    EXPECT_FALSE(isClosed(Craft));
    NetMsg::CheatServerCommand command;
    command.cmd = "contents.lock";
    command.arg0 = "Craft";
    EXPECT_EQ(play.player.refused(command), "command.unknown") << "that is for operators";
    // The same command is sent again once the player counts as an operator; nothing else differs
    // from the refused one.
    managers.of(play.player.there()) = true;
    play.player.ask(command);
    EXPECT_TRUE(play.client.until([] { return isClosed(Craft); }, 1));
    set(Store, "", LockType::Lock);
    EXPECT_FALSE(isClosed(Store)) << "\"0\" stands for all of it";
}

TEST_F(ContentsLocks, CloseOneBattleChapterOrField) {
    using enum ContentType;
    set(ContentLockType::Battle, toText(static_cast<int32_t>(Battle_Arena)), LockType::Lock);
    set(ContentLockType::MainQuest, "503", LockType::Lock);
    set(ContentLockType::DailyQuest, "503", LockType::Disable);
    set(ContentLockType::NpcQuest, "4", LockType::Lock);
    set(ContentLockType::Map, "WolfMeadow", LockType::Disable);
    ContentLocks& locks = ContentLocks::get();
    using State = ContentLocks::LockType;
    // The states are read while the table is built, with false where a toast could appear, so none
    // is left over for the check below. A lock holds only for its own kind: chapter 4 is closed as
    // a quest but not as a battle, and the arena as a battle but not as a quest.
    const std::tuple<const char*, State, State> cases[] = {
        {"arena", locks.GetLock_Battle(Battle_Arena, false), State::Lock},
        {"another battle", locks.GetLock_Battle(Battle_ExpDungeon, false), State::None},
        {"no battle", locks.GetLock_Battle(QuestChapter04, false), State::None},
        {"story", locks.GetQuestLock(ContentLockType::MainQuest, QuestChapter04), State::Lock},
        {"no chapter", locks.GetQuestLock(ContentLockType::Battle, Battle_Arena), State::None},
        {"people", locks.GetQuestLock(ContentLockType::NpcQuest, 4), State::Lock},
        {"field", locks.GetLock_Field("WolfMeadow", false), State::Disable},
        {"no field", locks.GetLock_Field("", false), State::None},
        {"craft", locks.GetLock(ContentLockType::Craft, false), State::None},
    };
    for (const auto& [what, state, expected] : cases) EXPECT_EQ(state, expected) << what;
    EXPECT_TRUE(locks.isLock_Battle(Battle_Arena, true));
    EXPECT_EQ(toast(), "That is closed for now.");
    EXPECT_TRUE(locks.isEnabled(ContentLockType::Craft, false));

    // Lock and Disable exclude each other here: the main quest was locked and the daily quest
    // disabled, with the same subInfo.
    EXPECT_TRUE(locks.isLock_MainQuest(QuestChapter04) && !locks.isDisable_MainQuest(QuestChapter04));
    EXPECT_TRUE(!locks.isLock_DailyQuest(QuestChapter04) && locks.isDisable_DailyQuest(QuestChapter04));
    EXPECT_TRUE(locks.isLock_NpcQuest(4) && !locks.isDisable_NpcQuest(4));
    // Neighbours of a closed chapter or person stay open.
    EXPECT_FALSE(locks.isLock_NpcQuest(5) || locks.isLock_MainQuest(QuestChapter05));
}

TEST_F(ContentsLocks, SendPlayersOutOfFieldsAndChat) {
    ChatWindow::Show();
    play.client.frames(2);
    // Without an open window the check after the lock would prove nothing.
    ASSERT_TRUE(ChatWindow::isFullOpened());
    set(Chat, "0", LockType::Lock);
    EXPECT_FALSE(ChatWindow::isFullOpened());

    play.travel("WolfMeadow");
    // Noted before the field closes, so that a charge for the way out would show.
    const int64_t points = play.player.theirs().getPoint(RewardType::WarpPoint);
    set(Map, "WolfMeadow", LockType::Lock);
    EXPECT_TRUE(comesTo("Village"));
    EXPECT_EQ(play.player.theirs().getPoint(RewardType::WarpPoint), points) << "he did not want to go";
}

// The content closes while the player is on his way there, and he hears of it while the field loads.
TEST_F(ContentsLocks, SendPlayersOnFromWhereTheyArrive) {
    // WarpToField leads to the saved field, so this sets where the next warp goes.
    play.player.theirs().team.savedFieldId = "WolfMeadow";
    play.player.ask(NetMsg::WarpToField());
    // Added after the warp was asked for. The player therefore still reaches the field, and is
    // sent on from there.
    closedContents.of(play.game.server).add(Map, "WolfMeadow", LockType::Lock);
    EXPECT_TRUE(comesTo("WolfMeadow"));
    play.arrive("Village");
    play.player.theirs().team.savedFieldId = "WolfMeadow";
    play.player.ask(NetMsg::WarpToField());
    // The lock stands this time when he asks, so the saved field is not entered at all.
    EXPECT_EQ(play.player.there().fieldId, "Village") << "he comes back from elsewhere";
}

TEST_F(ContentsLocks, SendPlayersOutOfFieldsBetweenServers) {
    play.enter(BattleType::GlobalField);
    // The constructor asked for the field he was in before; this asks again for the new one.
    enterField();
    // No operator has closed crafting in this test. The field does it by itself and gives its own
    // reason.
    EXPECT_TRUE(isClosed(Craft));
    EXPECT_EQ(toast(), "That is not possible here.");
    EXPECT_FALSE(isClosed(Chat));
    set(Store, "0", LockType::Lock);
    EXPECT_TRUE(CashSchema::CrystalUnified) << "the field closes much, but not that";
    set(Map, CurrentBattle::getFieldId(), LockType::Lock);
    EXPECT_TRUE(comesTo("Village"));
}

TEST_F(ContentsLocks, DivideCrystalsAlsoForWhoComesLater) {
    ClosedContents& there = closedContents.of(play.game.server);
    // Put straight into the server's list, so the client finds out only by asking in enterField(),
    // like a player who arrives after the change.
    there.add(DisableCrystalUnified, "0", LockType::Lock);
    enterField();
    EXPECT_FALSE(CashSchema::CrystalUnified);
    set(DisableCrystalUnified, "0", LockType::None);
    EXPECT_TRUE(CashSchema::CrystalUnified);
}

TEST_F(ContentsLocks, FreeRowsThatWereOpenedMeanwhile) {
    const ItemType potion = itemType("SmallHealingPotion");
    // Refers to the row in the loaded table, so the checks below see the lock on the shared recipe
    // itself.
    const auto& recipe = *Data::LoadedTable<CraftTable>().Get(potion);
    const std::string id = toText(static_cast<int32_t>(potion));
    set(CraftData, id, LockType::Lock);
    enterField();
    EXPECT_TRUE(recipe.IsContentLocked());
    // Takes the rows out of the server's list without setting them to None. The client hears of no
    // opening, so it has to free the recipe because the next answer no longer names it.
    std::erase_if(closedContents.of(play.game.server).locks,
                  [](const auto& each) { return each.second->contentLockType == CraftData; });
    enterField();
    EXPECT_FALSE(recipe.IsContentLocked());
}

} // namespace
} // namespace game
