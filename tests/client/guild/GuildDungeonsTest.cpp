// What a guild fights for, by taps: its raids and dungeons, the flag, and the sky-light towers.
#include <gmock/gmock.h>

#include "battle/simulation/BattleSimulation.h"
#include "battle/world/BattleWorld.h"
#include "client/guild/GuildBattleFieldResultWindow.h"
#include "client/guild/battles/GuildBattleFieldWindow.h"
#include "client/guild/battles/GuildPvPWindow.h"
#include "client/guild/dungeons/GuildExpDungeonWidget.h"
#include "client/guild/dungeons/GuildRaidStoneWidget.h"
#include "client/guild/dungeons/GuildRaidsWidget.h"
#include "client/guild/window/GuildInfoWindow.h"
#include "client/guild/window/GuildWindow.h"
#include "client/hud/MainUI.h"
#include "client/inventory/rewards/OpenBoxResultWindow.h"
#include "client/modes/BattleMenu.h"
#include "client/modes/RankingWidget.h"
#include "client/modes/dungeons/DungeonResult.h"
#include "client/modes/rooms/DungeonRoomListItem.h"
#include "client/modes/rooms/DungeonWaitingRoom.h"
#include "client/ui/windows/Window.h"
#include "data/field/FieldTable.h"
#include "data/field/kinds/GuildFieldData.h"
#include "data/parameters/GameParameters.h"
#include "messages/castle/CastleBattle.h"
#include "messages/dungeons/QuestDungeon.h"
#include "messages/guild/GuildMembership.h"
#include "messages/guild/Guilds.h"
#include "messages/guildbattles/GuildExpDungeons.h"
#include "messages/rooms/DungeonQueue.h"
#include "records/guild/GuildJoinStateSchema.h"
#include "records/mail/MailSchema.h"
#include "server/Answers.h"
#include "server/GameServer.h"
#include "server/Player.h"
#include "server/battle/FieldBattle.h"
#include "server/subjects/guilds/FlagSeason.h"
#include "server/subjects/guilds/GuildDungeons.h"
#include "server/subjects/social/Mailbox.h"
#include "tests/support/Changeable.h"
#include "tests/support/LogCapture.h"
#include "tests/support/PlayedBattle.h"
#include "tests/support/SkipTime.h"
#include "tests/support/client/Click.h"
#include "tests/support/client/OtherPlayer.h"
#include "tests/support/client/Told.h"
#include "tests/support/steps/OpenRaid.h"

namespace game {
namespace {

using namespace NetMsg;
using testing::SizeIs;
using Rank = GuildMemberType;

// Plays guild fights through one shown client, play, while mate acts as a second player who only
// sends requests. A test opens a page with choose, taps its widgets and compares three things:
// what the widgets show, what the client's DataStore holds and what the server's guild record
// says, since server and client run in one process. Messages travel while frames run, so a check
// after a request that did not go through a tap needs frames or an until before it. Tests that
// need a certain answer put their own on the wire, and those that change the shared data tables
// put the old state back at their end.
class GuildFights : public testing::Test {
protected:
    PlayedBattle play{"Crusader", 20};
    OtherPlayer mate{play, "Mate", "DarkWizard", 20};

    GuildFights() {
        // The store has to listen before joinGuild, or it would miss what the server tells about
        // the guild while he joins. The 100 of sky-light set below pay for raids at 30 apiece.
        play.player.client.addReceiveFilter(&DataStore::init());
        play.joinGuild();
        setRank(Rank::Elder);
        wanderers().info.skylight = 100;
    }
    Guild& wanderers() const { return *guilds.of(play.game.server).find(1); }
    // Writes the rank straight into the server's record and then tells the client, which would
    // otherwise go on showing the buttons of the old rank. The player must already be in the
    // guild, as the found member is dereferenced. The frames at the end let the news arrive.
    void setRank(Rank rank) {
        GuildJoinStateSchema& member = *wanderers().findMember(Session::teamId());
        member.memberType = static_cast<int32_t>(rank);
        member.totalSkylight = rank == Rank::Elder ? 100 : 0; // by which he has become one
        GuildLife::tellMembership(play.game.server, Session::teamId());
        play.client.frames(5);
    }
    // Puts a player into a guild without a request or an approval. It runs no frames, so a client
    // learns of the new member only when the test goes on.
    void join(const TestPlayer& who, const char* guild) {
        GuildLife::enter(play.game.server, *guilds.of(play.game.server).find(guild), who.theirs(),
                         Rank::Member);
    }

    // Takes a pointer to member, so that one helper serves buttons of different types. The tab has
    // to be tapped first, as the menu that holds the button is reached through it.
    template <class Tile>
    void choose(Tile BattleMenu::*tile) { // in the menu of battles
        MainMenuWindow& bar = *play.ui().mainMenuWindow();
        click(bar.tabBattleMenu);
        click((*bar.battleMenu.get()).*tile);
    }
    // Dereferences the guild window, so something must have opened it before, as choose does with
    // the raid and flag buttons.
    template <class Page>
    Page& page() const {
        return *GuildWindow::instance()->info->page<Page>();
    }
    // A part that does not exist counts as hidden, so a false result does not prove that the
    // widget is there.
    static bool isShown(const Component* part) { return part && part->object()->active(); }
    static bool tells(const char* key) { return toast() == textOf("toasts", key); }
    // In minutes, to fit pass: pass(day) skips 60 * 1440 = 86400 seconds.
    static constexpr int64_t day = 24 * 60;
    // Jumps the clock instead of playing the time out. The frames afterwards give server and
    // client a chance to notice what has run out and to tell of it.
    void pass(int64_t minutes) {
        skipSeconds(60 * minutes);
        play.client.frames(10);
    }
};

TEST_F(GuildFights, ARaidIsPaidForWhateverIsShownByThen) {
    GuildGetBasicInfo look;
    look.id = wanderers().Id();
    // No frame runs between the two requests, so both are under way together. The store must end
    // with 100 - 30 = 70, whatever the first answer says about the sky-light.
    NetMsgExtension::Request(look);
    CreateGuildRaid request;
    request.fieldId = "GuildLair";
    NetMsgExtension::Request(request);
    play.client.frames(10);
    EXPECT_EQ(wanderers().info.skylight, 70);
    EXPECT_EQ(DataStore::instance().getMyGuild()->info->skylight, 70);
}

TEST_F(GuildFights, InARaidShareABossAndItsRewards) {
    join(mate, "Wanderers");
    choose(&BattleMenu::Btn_GUILDRAID);
    auto* raids = &page<GuildRaidsWidget>();
    // What the guild has, then the price: 100 in stock, 30 for this raid.
    EXPECT_EQ(raids->raidStone->item->num->text, "100/30");
    EXPECT_EQ(raids->tmp_DescTxt->text, textOf("characterdescs", "Ogre"));
    EXPECT_FALSE(isShown(raids->Btn_Enter));
    click(raids->Btn_Create);
    EXPECT_EQ(wanderers().info.skylight, 70);
    ASSERT_THAT(wanderers().raids, SizeIs(1));
    const auto raid = wanderers().raids[0];

    // The mate goes in first and by request, so that the shown player later has a running battle
    // to join instead of starting one.
    EnterGuildRaidBattle request;
    request.raidId = raid->Id;
    mate.ask(request);
    ASSERT_TRUE(play.client.until([&] { return raid->curPlayers == 1; }, 5));
    play.client.frames(8 * 30); // he is fighting when the other one comes
    // Credits the mate with a hit of 1 directly, so that his share in the raid does not hang on
    // what his fighter managed in those 240 frames. Further down he is expected to get a reward by
    // mail too.
    GuildDungeons::countHit(play.game.server, wanderers(), raid->Id, mate.team->Id(), 1);
    click(raids->Btn_Enter);
    play.arrive("GuildLair");
    ASSERT_TRUE(play.fights());
    // Compares the battles themselves and not their fields: two separate battles in GuildLair
    // would be a failure here.
    EXPECT_EQ(mate.there().battle, play.player.there().battle);
    Monster& boss = *play.player.there().battle->world().findBoss();
    // With one point of life left, the first hit that lands ends the raid, and the automatic fight
    // needs no tuning to win in time.
    boss.setCurHp(1);
    play.client.click(play.control().autoBattle);
    ASSERT_TRUE(play.client.until([] { return WindowManager::isOpened<game::DungeonResult>(); }, 60));
    EXPECT_TRUE(raid->isCleared());
    // The cast gives both entries one type, which the braced list needs to deduce its element.
    // Both players must have the mail, the one who came first and the one who was there at the
    // end.
    for (const TestPlayer* const each : {static_cast<TestPlayer*>(&mate), &play.player}) {
        const auto& mails = mailboxes.of(each->there()).mails;
        EXPECT_TRUE(std::ranges::any_of(mails, [](const auto& mail) {
            return mail->type == static_cast<int32_t>(MailType::GuildRaidReward) && !mail->reward.empty();
        }));
    }

    play.client.frames(2);
    const auto& result = *WindowManager::get<game::DungeonResult>(false);
    EXPECT_LT(Rect::of(*result.object()).size().y, 300) << "room for a list that is not there";
    play.client.click(result.Btn_ReturnSuccess);
    play.arrive("Village");
    ASSERT_TRUE(
        play.client.until([] { return GuildWindow::instance() && GuildWindow::instance()->isActive(); }, 5));
    play.client.frames(20);
    // Looked up again, because the page tapped before the battle belongs to the village he left
    // and need not have outlived it.
    raids = &page<GuildRaidsWidget>();
    EXPECT_TRUE(isShown(raids->Btn_ReceiveReward));
    EXPECT_FALSE(isShown(raids->m_viewReward)) << "he has his own to see";
    EXPECT_TRUE(raids->inCooltime->active());
    // The button still answers a tap while the raid rests, but with a message instead of a second
    // raid.
    click(raids->Btn_Create);
    EXPECT_TRUE(tells("raid.incooltime"));
    click(raids->Btn_ShowParticipants);
    EXPECT_EQ(raids->participantList->grid->getFirst()->get<GuildRaidParticipantItem>()->tmp_rank->text, "1");
    {
        // The capture lives in a block of its own, so the line must come from this tap on the
        // close button and not from something earlier.
        const LogCapture log;
        click(raids->participantList->Btn_Close);
        EXPECT_THAT(log.lines(), testing::Contains(testing::HasSubstr("participantList closed False")));
    }
    const int64_t gold = mine().team.gold;
    click(raids->Btn_RankReward);
    EXPECT_GT(mine().team.gold, gold);
    // The reward has to reach both copies of his gold. Were the client to add it by itself, or the
    // server to keep silent, the two would differ.
    EXPECT_EQ(mine().team.gold, play.player.theirs().team.gold);
    // Asks past the window, which may simply hide its button: the server itself must refuse a
    // second payment for the same raid.
    ReceiveGuildRaidReward again;
    again.raidId = raid->Id;
    EXPECT_EQ(play.player.refused(again), "guilddungeon.noreward");

    // The window with the reward lies over the page and would take the taps on the tabs.
    WindowManager::get<OpenBoxResultWindow>(false)->Close();
    const GuildInfoWindow& info = *GuildWindow::instance()->info;
    // Going to another tab and back makes the raid page ask for its list again, which is how it
    // learns of the reward count changed on the server just below.
    const auto comeBack = [&] {
        click(info.Tab_Basic);
        click(info.Tab_Raid);
    };
    wanderers().GetGuildRaidParticipantsByTeam(Session::teamId()).front()->rewardCount = 1;
    comeBack();
    EXPECT_TRUE(isShown(raids->Btn_RankReward));
    // A null answer means that the server stays silent. Until a new list has come, the page must
    // not offer a reward on the strength of the old one.
    play.game.server.wire.answer<GetGuildRaidList>([](const GetGuildRaidList&) { return nullptr; });
    comeBack();
    EXPECT_FALSE(isShown(raids->Btn_RankReward)) << "he may have taken it in the history";
}

TEST_F(GuildFights, ShowWhoComesToARaidMeanwhile) {
    join(mate, "Wanderers");
    choose(&BattleMenu::Btn_GUILDRAID);
    const GuildRaidsWidget& raids = page<GuildRaidsWidget>();
    click(raids.Btn_Create);
    ASSERT_THAT(wanderers().raids, SizeIs(1));
    EnterGuildRaidBattle request;
    request.raidId = wanderers().raids[0]->Id;
    // The shown player has opened the raid but stays on its page and taps nothing more, so the
    // count can change only by what the server tells or by the page asking again by itself.
    mate.ask(request);
    EXPECT_TRUE(play.client.until([&] { return raids.tmp_participants->text.starts_with("1"); }, 15))
        << raids.tmp_participants->text;
}

// News of all kinds draw the page anew.
TEST_F(GuildFights, LetPlayersReadWhatARaidBrings) {
    choose(&BattleMenu::Btn_GUILDRAID);
    click(page<GuildRaidsWidget>().m_viewReward);
    const RewardInfoWidget& rewards = *page<GuildRaidsWidget>().objRewardInfo;
    click(rewards.rewardCategoryGrid->getFirst()->get<RewardCategoryRow>()->Btn_Category);
    EXPECT_TRUE(rewards.objRewardInfoItemList->active());
    // Makes the windows draw themselves again, as news would. The list he has unfolded must stay
    // open, or it would shut under his eyes whenever something happens in the guild.
    WindowManager::Invalidate();
    play.client.frames(3);
    EXPECT_TRUE(rewards.objRewardInfoItemList->active());
}

// Who has left a raid finds its boss as he was. One that nobody has beaten in time is lost for the guild.
TEST_F(GuildFights, InARaidHaveItsTime) {
    CreateGuildRaid creation;
    creation.fieldId = "GuildLair";
    EnterGuildRaidBattle request;
    request.raidId = play.player.ask(creation).info->Id;
    // The numbers are the share of life he should meet on entering: the full 1.0 first, then the
    // 0.5 at which the first round left the boss. Both rounds enter the same raid by its id, so
    // the second costs nothing.
    for (const float before : {1.0f, 0.5f}) {
        play.player.ask(request);
        play.arrive("GuildLair");
        ASSERT_TRUE(play.fights());
        Monster& boss = *play.player.there().battle->world().findBoss();
        EXPECT_NEAR(boss.getCurHpRatio(), before, 0.01f);
        boss.setCurHp(boss.getMaxHp() * 0.5f);
        GuildDungeons::countHit(play.game.server, wanderers(), request.raidId, Session::teamId(), 1);
        play.client.frames(3);
        play.leave();
    }
    choose(&BattleMenu::Btn_GUILDRAID);
    EXPECT_FALSE(isShown(page<GuildRaidsWidget>().Btn_ReceiveReward)) << "it still runs";
    // A raid that is neither won nor out of time blocks a new one, even with nobody inside.
    EXPECT_EQ(play.player.refused(creation), "guildexpdungeon.runs");
    // Kept to show that a lost raid brings the guild no experience.
    const int32_t exp = wanderers().Exp();
    pass(30);
    EXPECT_EQ(play.player.refused(request), "guilddungeon.over");
    EXPECT_TRUE(
        play.client.until([&] { return wanderers().news.back()->type == GuildNewsType::RaidFailed; }, 2));
    EXPECT_EQ(wanderers().Exp(), exp);
    // Time has run out after 30 minutes, but the rest that follows is counted apart, so the
    // refusal now has another reason than before.
    EXPECT_EQ(play.player.refused(creation), "guildraid.rests");
    // With these 120 minutes the rest is over too. The sky-light suffices for the second raid: 100
    // - 30 - 30 leaves 40.
    pass(120);
    play.player.ask(creation);
}

// Each opening of the day counts, also one that is over.
TEST_F(GuildFights, InTheirDungeonSomeTimesADay) {
    const auto open = [&] {
        choose(&BattleMenu::Btn_GUILDRAID);
        click(GuildWindow::instance()->info->Tab_ExpDungeon);
        return &page<GuildExpDungeonWidget>();
    };
    // Moves the opening of the newest dungeon 700 seconds into the past, so that its time is up at
    // once. Skipping the clock instead would move the day along with it, on which the number of
    // openings depends.
    const auto endLast = [&] {
        wanderers().expDungeons.back()->created -= 700;
        play.client.frames(10);
    };
    const int32_t exp = wanderers().Exp();
    auto* dungeons = open();
    const auto* const tile = dungeons->grid->getFirst()->get<GuildDungeonItemWidget>();
    EXPECT_EQ(tile->tmp_remainTime->text, "2 x");
    click(dungeons->Btn_Create);
    EXPECT_EQ(dungeons->tmp_remainCount->text, "1 x");
    click(dungeons->Btn_Enter);
    play.arrive("GuildCellar");
    ASSERT_TRUE(play.fights());
    // The time ends while he is fighting inside, so the result must open by itself, and the guild
    // gets 60 experience.
    endLast();
    ASSERT_TRUE(play.client.until([] { return WindowManager::isOpened<game::DungeonResult>(); }, 20));
    EXPECT_EQ(wanderers().Exp(), exp + 60);
    play.leave();

    dungeons = open();
    EXPECT_TRUE(dungeons->ready->active());
    // The second and last opening of the day. It runs out with nobody inside, so experience stays
    // at the 60 of the first one, yet the count goes down to 0.
    click(dungeons->Btn_Create);
    EXPECT_EQ(dungeons->tmp_remainCount->text, "0 x");
    EXPECT_TRUE(dungeons->battle->active());
    endLast();
    EXPECT_EQ(wanderers().Exp(), exp + 60) << "nobody has been there";
    click(GuildWindow::instance()->info->Tab_Raid);
    click(GuildWindow::instance()->info->Tab_ExpDungeon);
    EXPECT_TRUE(dungeons->inCooltime->active());
    // Clears the message still on screen, so that the next check reads the one this tap brings.
    Toast::SkipToast();
    click(dungeons->Btn_Create);
    EXPECT_TRUE(tells("guildexpdungeon.incooltime"));
    // The page speaks of resting, the server of the daily number. The request goes out directly to
    // see the server's own reason.
    CreateGuildExpDungeon request;
    request.fieldId = "GuildCellar";
    EXPECT_EQ(play.player.refused(request), "guildexpdungeon.nomore");
    pass(day);
    dungeons->InvalidateNow();
    EXPECT_EQ(dungeons->tmp_remainCount->text, "2 x") << "the page was open over midnight";
    // One day and then three more from the Thursday on which these tests start make it a Monday.
    // The button can still be tapped, so the refusal has to come from the server.
    pass(3 * day); // on Monday
    click(dungeons->Btn_Create);
    EXPECT_EQ(toast(), textOf("errormsgs", "dungeon.closed")) << "the server knows its hours";
    EXPECT_EQ(play.player.refused(request), "dungeon.closed");
}

TEST_F(GuildFights, AreOpenedByThoseWhoLead) {
    setRank(Rank::Member);
    choose(&BattleMenu::Btn_GUILDRAID);
    auto& raids = page<GuildRaidsWidget>();
    EXPECT_FALSE(isShown(raids.Btn_Create));
    // A plain member sees this button in place of the real one, and it just tells him why he
    // cannot open a raid.
    click(raids.Btn_Enter_Fake);
    EXPECT_TRUE(tells("createguildraid.notmaster"));

    join(mate, "Wanderers");
    makeElder(wanderers(), mate.team->Id());
    // The page is opened before the mate asks, so that it has to change while it is shown and not
    // merely be right when drawn first.
    click(GuildWindow::instance()->info->Tab_ExpDungeon);
    CreateGuildExpDungeon request;
    request.fieldId = "GuildCellar";
    mate.ask(request);
    play.client.frames(10);
    EXPECT_TRUE(page<GuildExpDungeonWidget>().battle->active()) << "he sees it at once";
}

// The answer may say no although the dungeon is open, as when the line goes before the first answer.
TEST_F(GuildFights, ShowADungeonThatIsOpenWhateverTheAnswer) {
    choose(&BattleMenu::Btn_GUILDRAID);
    click(GuildWindow::instance()->info->Tab_ExpDungeon);
    const auto& dungeons = page<GuildExpDungeonWidget>();
    // Opens the dungeon in earnest on the server and then answers with a refusal, so news of the
    // opening and a no both reach the page. The news must win.
    play.game.server.wire.answer<CreateGuildExpDungeon>([&](const CreateGuildExpDungeon& ask) {
        GuildDungeons::openExpDungeon(play.player.there(), *Data::FieldTable()->Get("GuildCellar"));
        return refusal(&ask, "guildexpdungeon.nomore");
    });
    click(dungeons.Btn_Create);
    EXPECT_TRUE(dungeons.battle->active());
}

TEST_F(GuildFights, ShowWhichRaidsAreOver) {
    // The table is shared with the tests that follow, so the added raid is taken out again in the
    // last line. The checks in between are EXPECTs, which go on after a failure and so still reach
    // it.
    auto& fields = changeable(*Data::FieldTable()).guildRaids.edit();
    const auto second = std::make_shared<GuildRaidData>();
    second->id = "GuildCellar";
    fields.push_back(second);
    play.game.server.wire.answer<GetGuildRaidList>([](const auto& ask) {
        const auto raid = std::make_shared<GuildRaidSchema>();
        raid->fieldId = "GuildCellar";
        // Three of the 600 seconds are left, and the wait below allows 5. The limit is 3600
        // seconds after the opening, so the raid is over but still rests, and with remainHp at 1
        // it does not count as won.
        raid->created = TimeUtil::GetCurrentUSec() - 597; // of 600 seconds
        raid->timeLimit = raid->created + 3600;
        raid->remainHp = 1;
        auto reply = std::make_shared<GetGuildRaidList::Result>(&ask);
        reply->list = {raid};
        return reply;
    });
    choose(&BattleMenu::Btn_GUILDRAID);
    // The second tile belongs to the raid added above, while the page has the first one selected.
    const auto* const tile = page<GuildRaidsWidget>().grid->Objs()[1]->get<GuildDungeonItemWidget>();
    EXPECT_TRUE(tile->activated->active());
    EXPECT_TRUE(play.client.until([&] { return !tile->activated->active(); }, 5))
        << "also while he looks at another one";
    fields.pop_back();
}

// Then the server sends it by mail, and would refuse it here.
TEST_F(GuildFights, OfferTheRewardOfARankWhileTheRaidRests) {
    play.game.server.wire.answer<GetGuildRaidList>([](const auto& ask) {
        const auto raid = std::make_shared<GuildRaidSchema>();
        raid->Id = 7;
        raid->fieldId = "GuildLair";
        raid->created = TimeUtil::GetCurrentUSec() - 600;
        // The fight of 600 seconds has just ended and the rest has 3 seconds to go. The button
        // must therefore be there at first and vanish within the 5 seconds waited, without a tap.
        raid->timeLimit = raid->created + 603;
        const auto part = std::make_shared<GuildRaidParticipant>(Session::teamId(), "", raid->Id);
        part->rewardCount = 1;
        auto reply = std::make_shared<GetGuildRaidList::Result>(&ask);
        reply->list = {raid};
        reply->myParticipants = {part};
        return reply;
    });
    choose(&BattleMenu::Btn_GUILDRAID);
    const GuildRaidsWidget& raids = page<GuildRaidsWidget>();
    EXPECT_TRUE(isShown(raids.Btn_RankReward));
    EXPECT_TRUE(play.client.until([&] { return !isShown(raids.Btn_RankReward); }, 5));
}

// Records may be absent in replies, and what is refused changes nothing.
TEST_F(GuildFights, BearEmptyRepliesAndRefusals) {
    auto& wire = play.game.server.wire;
    // Lists with null entries, a success without the new raid and a refusal are set up before the
    // window opens, so its first draw already has to cope with them.
    wire.answer<GetGuildRaidList>([](const auto& ask) {
        auto reply = std::make_shared<GetGuildRaidList::Result>(&ask);
        reply->list = {nullptr};
        reply->myParticipants = {nullptr};
        return reply;
    });
    wire.answer<CreateGuildRaid>(
        [](const auto& ask) { return std::make_shared<CreateGuildRaid::Result>(&ask); });
    wire.answer<GetGuildExpDungeonList>([](const auto& ask) {
        auto reply = std::make_shared<GetGuildExpDungeonList::Result>(&ask);
        reply->list = {nullptr};
        return reply;
    });
    wire.answer<CreateGuildExpDungeon>([](const auto& ask) { return refusal(&ask, "guild.noright"); });
    wire.answer<GetGuildPvPRanking>([](const auto& ask) {
        auto reply = std::make_shared<GetGuildPvPRanking::Result>(&ask);
        reply->rankings = {nullptr, std::make_shared<GuildPvPRankingInfo>()};
        return reply;
    });
    choose(&BattleMenu::Btn_GUILDRAID);
    click(page<GuildRaidsWidget>().Btn_Create);
    EXPECT_TRUE(page<GuildRaidsWidget>().ready->active());
    const GuildInfoWindow& info = *GuildWindow::instance()->info;
    click(info.Tab_ExpDungeon);
    auto& dungeons = page<GuildExpDungeonWidget>();
    // Remembered as text because the check is that a refused opening takes nothing from the number
    // shown; the 2 openings must stand as well.
    const std::string stones = dungeons.raidStone->item->num->text;
    click(dungeons.Btn_Create);
    EXPECT_EQ(dungeons.raidStone->item->num->text, stones);
    EXPECT_EQ(dungeons.tmp_remainCount->text, "2 x");
    click(info.Tab_GuildBattle);
    // Neither the absent entry nor the one without contents may turn into a row of the ranking.
    EXPECT_FALSE(page<GuildPvPWidget>().rankingList->getFirstActivated());
}

TEST_F(GuildFights, ForTheFlagMeetInARoom) {
    join(mate, "Night Watch");
    auto& rules = changeable(*Data::GameParameters()).guildPvP;
    // The parameters are shared by the program. This copy is written back in the last line, after
    // the day and the closing hour have been changed.
    const auto before = rules;
    BattleMenu::Open<GuildPvPWindow>();
    play.client.frames(10);
    auto* const window = WindowManager::get<GuildPvPWindow>(false);
    EXPECT_EQ(window->phaseTxt->text, "Off season");
    rules.dayOfWeek = DayOfWeek::Thursday; // today, and it is noon
    play.client.frames(10);
    EXPECT_NE(window->phaseTxt->text, "Off season") << "a new one has begun meanwhile";
    // Closes the window but keeps the pointer: the tap on the page must bring back this same
    // window, which is checked next.
    WindowManager::closeTop();
    play.client.frames(10);
    choose(&BattleMenu::Btn_GUILDBATTLE);
    click(page<GuildPvPWidget>().Btn_Start);
    ASSERT_TRUE(window->isActive());
    EXPECT_EQ(window->guildNameRanking->text, "Wanderers  No. -") << "has no rank yet";
    EXPECT_EQ(window->Btn_Create->object()->getInTree<Label>(true)->text, "Open a room");
    const auto hasRoom = [&] { return window->roomList->getFirstActivated() != nullptr; };
    EXPECT_FALSE(hasRoom());
    // The place of the join button before a room is listed, to be compared once one has appeared.
    const Vector2 join = Rect::of(*window->Btn_Join->object()).min();
    DungeonRoomCreate another;
    another.dungeonId = "FlagHill";
    mate.ask(another);
    EXPECT_TRUE(play.client.until(hasRoom, 7)) << "without opening the window again";
    play.client.frames(5);
    EXPECT_EQ(Rect::of(*window->Btn_Join->object()).min(), join) << "another button came under his finger";
    // The mate gives up his own room, so that he is free to come to the one opened next.
    mate.ask(DungeonQueue_Dequeue());
    click(window->Btn_Create);
    auto& room = *WindowManager::get<DungeonWaitingRoom>(true);
    ASSERT_TRUE(room.isActive());
    // A start with one guild in the room must leave him where he is. The same button is tapped
    // again after the mate has joined.
    click(room.Btn_Start);
    EXPECT_EQ(play.player.there().fieldId, "Village") << "there is nobody to fight";
    DungeonQueue_Enqueue request;
    request.dungeonId = "FlagHill";
    EXPECT_EQ(mate.ask(request).result, DungeonQueue_Enqueue::ResultCode::Success);
    click(room.Btn_Start);
    play.arrive("FlagHill");
    ASSERT_TRUE(play.fights());
    play.end(play.scene().myTeamFlag());
    play.client.frames(10 * 30);
    play.arrive("Village");
    room.Close();

    choose(&BattleMenu::Btn_GUILDBATTLE);
    auto& season = page<GuildPvPWidget>();
    const auto* const first = season.rankingList->getFirst()->get<GuildPvPRankingItem>();
    EXPECT_EQ(first->point->text, "10");
    EXPECT_EQ(season.myWinLoseStatus->text, "Won 1  Drawn 0  Lost 0");
    EXPECT_EQ(play.player.refused(ReceiveGuildPvPRankingReward()), "guildpvp.notover");
    // Raises the server's score to 20 points and 2 wins without telling the client. The page still
    // knows of 1 win, so it shows 2 only if the end of the season brings the final score.
    wanderers().info.SetGuildPvPScores(FlagSeason::now().number, 20, 2, 0, 0); // in their last battle
    // It is noon, so an end at 11 has already passed and the season closes on the spot.
    rules.endHour = 11;
    play.client.frames(10);
    EXPECT_TRUE(season.season_offseason->active()) << "the server has told it";
    EXPECT_EQ(season.myWinLoseStatus->text, "Won 2  Drawn 0  Lost 0");
    Toast::SkipToast();
    click(season.Btn_Start);
    EXPECT_TRUE(tells("guildpvp.notinbattlephase"));
    // A reference into the server's record, so that the subtraction below changes the member
    // himself. He joined today and gets nothing; moved back by one day, he was there in time.
    uint32_t& joined = wanderers().findMember(Session::teamId())->joined;
    EXPECT_EQ(play.player.refused(ReceiveGuildPvPRankingReward()), "guildpvp.joinedlater") << "after its end";
    joined -= TimeUtil::Const_SecPerDay;
    const int64_t gold = mine().team.gold;
    click(season.Btn_Receive);
    EXPECT_GT(mine().team.gold, gold);
    EXPECT_EQ(play.player.refused(ReceiveGuildPvPRankingReward()), "guildpvp.claimed");
    rules = before;
}

// Its rooms come while another window lies over it.
TEST_F(GuildFights, ForTheFlagAreFoundBehindAnotherWindow) {
    // The guild window is opened first and stays in the way. The flag window must ask for its
    // rooms all the same, which the record of messages on the wire shows.
    GuildWindow::open();
    play.client.frames(5);
    EXPECT_TRUE(BattleMenu::Open<GuildPvPWindow>());
    play.client.frames(10);
    EXPECT_FALSE(play.game.server.wire.all<DungeonRoomGetList>().empty());
}

TEST_F(GuildFights, ForTowersStandInLine) {
    join(mate, "Night Watch");
    choose(&BattleMenu::Btn_GuildBattleField);
    auto& window = *WindowManager::get<GuildBattleFieldWindow>(false);
    using State = GuildBattleFieldWindow::State;
    // The line moves on to Starting even before a second guild has come, and the countdown begins.
    click(window.Btn_Start);
    EXPECT_TRUE(play.client.until([&] { return window.lineState() == State::Starting; }, 3));
    EXPECT_NE(window.startCountImg->sign.picture, Sign().picture) << "ten seconds are too many for a number";
    // The first attempt to close is turned down and takes him out of the line instead. The state
    // is None a few frames later, and he can line up again.
    EXPECT_FALSE(window.Close()) << "he leaves the line first";
    play.client.frames(10);
    EXPECT_EQ(window.lineState(), State::None);
    click(window.Btn_Start);
    GuildBattleField_StartBattle request;
    request.dungeonId = "GuildField";
    mate.ask(request);
    ASSERT_TRUE(play.client.until([&] { return window.startTimeLabel->text == "3"; }, 12));
    // The pictures begin with the number 1, so the one for 3 stands at index 2.
    EXPECT_EQ(window.startCountImg->sign.picture, window.startCountSprites[2].picture);
    play.arrive("GuildField");
    ASSERT_TRUE(play.fights());
    EXPECT_EQ(mate.there().battle, play.player.there().battle);
}

// Whatever a client asks for.
TEST_F(GuildFights, AskWhoMayEnter) {
    CreateGuildRaid creation;
    creation.fieldId = "GuildLair";
    EnterGuildRaidBattle raid;
    // Opened by an elder who may do so, which gives the refusals below a raid that really runs. It
    // is the one thing paid for here: 100 - 30 = 70.
    raid.raidId = play.player.ask(creation).info->Id;
    EXPECT_EQ(mate.refused(raid), "guild.none");
    join(mate, "Night Watch");
    EXPECT_EQ(mate.refused(raid), "guilddungeon.over") << "it is not his guild's";
    EXPECT_EQ(mate.refused(creation), "guild.noright");
    CreateGuildExpDungeon dungeon;
    dungeon.fieldId = "GuildMound";
    EXPECT_EQ(play.player.refused(dungeon), "guild.toolow");
    EXPECT_EQ(wanderers().info.skylight, 70) << "what is refused costs nothing";
    CastleBattle_Enter castle;
    castle.castleId = "OldCastle";
    // A third player, made for this line alone, since the mate has joined a guild by now.
    EXPECT_EQ(OtherPlayer(play, "Lone", "Crusader", 20).refused(castle), "guild.none");
    QuestDungeon_StartBattle quest;
    quest.dungeonId = "LostFarm";
    EXPECT_EQ(mate.refused(quest), "quest.notavailable");
    GuildPvP_TestBattle flag;
    flag.dungeonId = "FlagHill";
    EXPECT_EQ(mate.refused(flag), "command.unknown");
    // The day of the season stays here as the table has it, whereas the test of the flag season
    // moves it to today before rooms can be opened.
    DungeonRoomCreate room;
    room.dungeonId = "FlagHill";
    EXPECT_EQ(mate.refused(room), "dungeon.closed") << "not on Saturdays";
}

} // namespace
} // namespace game
