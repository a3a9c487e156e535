// Those who have hurt a boss roll dice for what it leaves.
#include "client/modes/dice/DiceListWidget.h"

#include <gmock/gmock.h>

#include "client/hud/MainUI.h"
#include "client/hud/guides/GameGuidePopUp.h"
#include "client/modes/BattleMenu.h"
#include "client/modes/dungeons/ResourceDungeonWindow.h"
#include "client/ui/windows/Window.h"
#include "core/generic/EventLink.h"
#include "messages/eventgames/DiceContest.h"
#include "server/Player.h"
#include "server/subjects/DiceRolls.h"
#include "server/subjects/social/Mailbox.h"
#include "state/rewards/RewardInfo.h"
#include "tests/support/Heard.h"
#include "tests/support/PlayedBattle.h"
#include "tests/support/TestItems.h"
#include "tests/support/client/OtherPlayer.h"

namespace game {
namespace {

using namespace NetMsg;

// A played battle and a second player share one server. A test drops a reward for both through it,
// lets one or both of them roll, and reads the outcome from the rows of the client's list and from
// the results that the rival hears. The members are built in this order, so play must come first:
// rival and list are made from it, and ends listens to the rival's client.
class DiceList : public testing::Test {
protected:
    PlayedBattle play;
    OtherPlayer rival{play, "Rival", "DarkWizard"};
    Heard<DiceResultNotify> ends{rival.client};
    // Bound once for the whole test, even across travel(), whereas row() asks the grid anew at
    // each call.
    DiceListWidget& list = *play.ui().mainMenuWindow()->object()->getInTree<DiceListWidget>(true);

    void drop(const char* reward) { DiceRolls::start({&play.player.there(), &rival.there()}, reward); }
    // Gives null when the list is hidden, has too few rows or keeps that row switched off, so it
    // can serve as a condition to wait for.
    DiceListItem* row(std::size_t at = 0) const {
        const auto rows = list.grid->Objs();
        return list.object()->activeSelf() && at < rows.size() && rows[at]->activeSelf()
                   ? rows[at]->get<DiceListItem>()
                   : nullptr;
    }
    // Here the rival rolls; the player himself rolls by a click on his row. In a fresh fixture the
    // first dice dropped have the id 1.
    void roll(uint64_t id) {
        DiceRollReq request;
        request.diceId = id;
        rival.tell(request);
    }
    static int32_t stones() { return mine().inventory.countMaterial(itemNumber("PowerStone")); }
};

TEST_F(DiceList, GivesItToTheHighestRoll) {
    EXPECT_FALSE(row());
    drop("Dice_Ogre");
    drop("Drop_Wolf");
    // Two drops make two rows, so waiting for the second one makes sure that both have arrived.
    ASSERT_TRUE(play.client.until([&] { return row(1) != nullptr; }, 3));
    EXPECT_EQ(row()->tmp_highestName->text, "-");
    const int32_t before = stones();
    // The guide is opened before the click, so that the roll has to work while it is still shown.
    play.ui().popups->gameGuide->Show(GameGuideType::FieldBoss, false); // as a boss is near
    play.client.frames(5);
    EXPECT_TRUE(play.ui().popups->gameGuide.isActive());
    play.client.click(row()->Btn_Roll);
    ASSERT_TRUE(play.client.until([&] { return row()->tmp_myDice->object()->activeSelf(); }, 3));
    EXPECT_FALSE(row()->Btn_Roll->object()->activeSelf());
    EXPECT_TRUE(row(1)->Btn_Roll->object()->activeSelf()) << "that is another one";
    EXPECT_EQ(row()->tmp_highestName->text, "Hunter");
    // The value is kept because a second request for the same dice must not throw them again.
    const int32_t mineRolled = DiceManager::Instance->dices()[0].myDice;
    DiceManager::SendRollReq(1); // once more
    play.client.frames(5);
    EXPECT_EQ(DiceManager::Instance->dices()[0].myDice, mineRolled);
    // Now both have rolled, so the first dice end within 3 seconds instead of running out their
    // time.
    roll(1);
    ASSERT_TRUE(play.client.until([&] { return ends.all.size() == 1; }, 3)) << "nobody is waited for";
    ASSERT_TRUE(play.client.until([&] { return !row(1); }, 3));
    // Either of them may win. What the player gains therefore follows from the winner that was
    // told: 2 stones for his own team, otherwise none.
    const bool hasWon = ends.all[0].teamId == Session::teamId();
    EXPECT_EQ(stones() - before, hasWon ? 2 : 0);
    EXPECT_EQ(play.player.theirs().inventory.countMaterial(itemNumber("PowerStone")), stones());
    // The second dice were left alone by both, so only their time ends them, and the winner's id
    // stays 0.
    ASSERT_TRUE(play.client.until([&] { return ends.all.size() == 2; }, 25)) << "when the time is over";
    EXPECT_EQ(ends.all[1].teamId, 0u) << "nobody has rolled";
}

// Bosses kill, and who closes the window of a battle gives up his place in its line. An upright phone has the
// least room.
TEST_F(DiceList, LetsTheFallenRollAndWhoWaitsForABattle) {
    Screen::resize(720, 1280);
    drop("Dice_Ogre");
    play.ui().showDeath(DeathPopUp::DieHelp, play.hero());
    ASSERT_TRUE(play.client.until([&] { return row() != nullptr; }, 3));
    play.client.wait(1);
    // This only asks whether a touch would get through to the button. The roll itself is kept for
    // the click under the dungeon's window.
    EXPECT_TRUE(Pointer::reaches(*row()->Btn_Roll->object()));
    play.ui().hideDeath();
    ASSERT_TRUE(BattleMenu::Open<ResourceDungeonWindow>());
    play.client.wait(1);
    play.client.click(row()->Btn_Roll);
    EXPECT_TRUE(play.client.until([&] { return row()->tmp_myDice->object()->activeSelf(); }, 3));
}

TEST_F(DiceList, SendsItToAWinnerWhoIsLost) {
    drop("Dice_Ogre");
    // The rival alone rolls, which makes him the winner, while the dice stay open for the player
    // until their time is over.
    roll(1);
    play.client.frames(5);
    // The id is read before he disconnects, as his mailbox is looked up by it afterwards.
    const uint64_t winner = rival.team->Id();
    rival.client.Disconnect(DisconnectType::Graceful);
    play.client.wait(22); // nobody else rolls
    const auto& mails = mailboxes.of(play.game.server, winner).mails;
    const auto brings = [](const auto& mail) {
        return mail->type == static_cast<int32_t>(MailType::DungeonReward);
    };
    // Exactly one such mail: the reward is neither lost nor sent twice.
    EXPECT_EQ(std::ranges::count_if(mails, brings), 1);
}

// The player goes on, or loses his line for a moment, while the dice are still to be thrown.
TEST_F(DiceList, GoesAlongIntoTheNextField) {
    drop("Dice_Ogre");
    roll(1);
    play.travel("WolfMeadow");
    ASSERT_TRUE(play.client.until([&] { return row() != nullptr; }, 3));
    // The new field shows the rival's roll as well, so the standing has come along and not just
    // the dice.
    EXPECT_EQ(row()->tmp_highestName->text, "Rival");
    play.client.click(row()->Btn_Roll);
    EXPECT_TRUE(play.client.until([&] { return ends.all.size() == 1; }, 3));
}

// What the manager makes of each message, whatever the server's dice show.
TEST_F(DiceList, KeepsTheFirstOfEqualRolls) {
    int32_t changes = 0;
    const EventLink hearing(DiceManager::diceListChanged, [&](const auto&) { ++changes; });
    DiceStartNotify start;
    start.diceId = 7;
    DiceManager& manager = *DiceManager::Instance;
    manager.OnMsg(start);
    DiceRollReq::Result roll;
    // The dice with id 7 take three rolls: 50 leads, the equal 50 does not replace it, and 20 is
    // too low. The 99 belongs to id 8, which was never started.
    for (const auto& [name, value, id] :
         {std::tuple("First", 50, 7), {"Second", 50, 7}, {"Third", 20, 7}, {"Fourth", 99, 8}}) {
        roll.diceId = static_cast<uint64_t>(id);
        roll.teamName = std::string(name);
        roll.diceVal = value;
        manager.OnMsg(roll);
    }
    EXPECT_EQ(manager.dices()[0].highestName, "First");
    // No result above was given the player's team id, so his own dice stay at 0.
    EXPECT_EQ(manager.dices()[0].myDice, 0);
    // One change for the start and three for the rolls of id 7 make 4.
    EXPECT_EQ(changes, 4) << "nobody knows the last one";
    // These dice were told to the manager alone, so after the journey no server can tell of them
    // again.
    play.travel("WolfMeadow");
    EXPECT_TRUE(manager.dices().empty()) << "they stay behind";
}

TEST_F(DiceList, IsTakenFromTheListBeforeItsWinnerHasIt) {
    const int64_t before = mine().getPoint(RewardType::Gold);
    // No amount of gold is expected to be -1, so a match with before also proves that the event
    // was raised at all.
    int64_t then = -1;
    // Reads the gold in the middle of OnMsg: the event has to come first and the 50 gold only
    // after it.
    const EventLink hearing(DiceManager::diceListChanged,
                            [&](const auto&) { then = mine().getPoint(RewardType::Gold); });
    DiceResultNotify end;
    end.teamId = Session::teamId();
    end.reward = std::make_shared<RewardInfo>();
    end.reward->points.edit().Add(RewardType::Gold, 50);
    DiceManager::Instance->OnMsg(end);
    EXPECT_EQ(then, before);
    EXPECT_EQ(mine().getPoint(RewardType::Gold), before + 50);
}

} // namespace
} // namespace game
