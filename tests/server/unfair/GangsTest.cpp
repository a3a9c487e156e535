// Several who work together against one.
#include <gtest/gtest.h>

#include <algorithm>

#include "data/parameters/GuildParameters.h"
#include "messages/battle/EnterBattle.h"
#include "messages/chat/Chat.h"
#include "messages/chat/Mailbox.h"
#include "messages/chat/SendMail.h"
#include "messages/guild/GuildManagement.h"
#include "messages/guild/GuildMembership.h"
#include "messages/guildbattles/GuildRaids.h"
#include "messages/guildlife/GuildFunds.h"
#include "records/guild/GuildJoinStateSchema.h"
#include "records/mail/MailSchema.h"
#include "server/Player.h"
#include "server/subjects/guilds/FlagSeason.h"
#include "server/subjects/social/Mailbox.h"
#include "state/rewards/RewardInfo.h"
#include "tests/server/guilds/TwoGuilds.h"
#include "tests/support/Crowd.h"
#include "tests/support/Heard.h"
#include "tests/support/SkipTime.h"
#include "tests/support/TestItems.h"
#include "tests/support/TestPlayer.h"
#include "tests/support/steps/BuyOne.h"

namespace game {
namespace {

using namespace NetMsg;

class Gangs : public TwoGuilds {};

// Each says as much as he may, all the time.
TEST_F(Gangs, SilenceNoNewcomer) {
    TestPlayer newcomer(game, "Newcomer", "Crusader");
    newcomer.there().goTo("Village");
    newcomer.there().pushWaiting();
    newcomer.ask(EnterBattleState());
    ChatPublic line;
    line.msg = "Cheap gold!";
    const Crowd crowd(game, 20);
    crowd.ask(line);
    EXPECT_ANY_THROW(crowd.ask(line));
    EXPECT_EQ(newcomer.refused(line), "");
    EXPECT_EQ(newcomer.refused(line), "chat.crowded");
}

// They would hear no question but those of twenty who talk all the time.
TEST_F(Gangs, KeepNoNewcomerFromWhoCouldHelpHim) {
    TestPlayer newcomer(game, "Newcomer", "Crusader");
    for (TestPlayer* const each : {&newcomer, &ann}) {
        each->there().goTo("Village");
        each->there().pushWaiting();
        each->ask(EnterBattleState());
    }
    const Crowd crowd(game, 20);
    ChatPublic line;
    line.msg = "Cheap gold!";
    for (int i = 0; i < 2; ++i) {
        skipSeconds(11);
        crowd.ask(line);
    }
    const Heard<ChatPublic::Result> heard(ann.client);
    newcomer.ask(line);
    EXPECT_EQ(std::ranges::count(heard.all, Text("Newcomer"), &ChatPublic::Result::senderName), 1);
}

// Presents cost little, and guilds have coins to share. Who is away for a night would hear of no friend.
TEST_F(Gangs, FillNobodysMailbox) {
    auto cookies = buyOne("GiftCookies");
    cookies.targetId = cid.team->Id();
    bob.theirs().team.gold = 300 * 220;
    for (int i = 0; i < 300; ++i) ASSERT_EQ(bob.refused(cookies), "") << i;
    owls().info.gold = 300;
    GuildDistributeTax coin;
    coin.memberid = cid.team->Id();
    coin.pointType = RewardType::Gold;
    coin.distribution = 1;
    for (int i = 0; i < 300; ++i) {
        if (i % 10 == 0) skipSeconds(3600);
        ASSERT_EQ(ann.refused(coin), "") << i;
    }
    Mail_SendMsg letter;
    letter.receiverName = "Cid";
    letter.title = letter.msg = "Hello";
    EXPECT_EQ(ann.refused(letter), "");
    int64_t gold = 0, cookiesThere = 0;
    for (const auto& mail : mailboxes.of(cid.there()).mails) {
        const auto held = mail->ParseReward(cid.theirs());
        if (!held) continue;
        gold += held->points->Gold();
        for (const auto& stack : held->materials) cookiesThere += stack->num;
    }
    EXPECT_EQ(gold, 300);
    EXPECT_GE(cookiesThere, 3000);
}

// What comes again and again comes in one letter, of which he takes all or nothing.
TEST_F(Gangs, SendNoLetterThatFitsIntoNoBag) {
    RewardInfo gone, ring, crystal;
    gone.materials.edit().push_back(std::make_shared<MaterialSchema>(0, 999'999, 1)); // no table names it now
    ring.items.edit().push_back(makeItem("CopperRing"));
    crystal.SetCrystalReward(Platform::Character, 1, "guildtax");
    const uint64_t id = cid.team->Id();
    for (const auto& [things, times] :
         {std::pair(&ring, 400), std::pair(&gone, 1), std::pair(&crystal, 3000)}) {
        const char* const title = things == &ring ? "Bob" : "Ann";
        for (int i = 0; i < times; ++i) {
            Mailbox::send(game.server, Mailbox::write(id, MailType::Gift, title), *things);
            if (i % 100 == 0) cid.ask(Mail_GetStatus());
        }
        if (things == &gone) continue;
        EXPECT_TRUE(Mailbox::hasRoom(game.server, id));
        Mail_ReceiveReward taking;
        taking.mailUids.edit().push_back(mailboxes.of(cid.there()).mails->back()->Id);
        EXPECT_EQ(cid.ask(taking).results[0]->result, ApplyRewardResult::Success);
    }
}

// Members whose guild has won leave before the fights are over. Others would come for another prize each.
TEST_F(Gangs, HaveNoMorePrizesThanTheirGuildHasPlaces) {
    const auto areFighting = [] { return FlagSeason::now().phase == GuildPvPSeasonPhase::InBattle; };
    GuildRequestJoin joining;
    joining.guildId = owls().Id();
    const Crowd crowd(game, static_cast<uint64_t>(GuildLife::rules().GetMaxMemberNum(1)) - 2, 9);
    crowd.ask(joining);
    skipDays(1); // today they may have begun already
    while (!areFighting()) skipSeconds(600);
    TestPlayer eve(game, "Eve", "Crusader", 9);
    const auto comes = [&](TestPlayer& who) {
        if (!owls().findMember(who.team->Id())) who.ask(joining);
        GuildChangeMemberClassType letIn;
        letIn.memberid = who.team->Id();
        letIn.type = GuildMemberType::Member;
        return ann.refused(letIn);
    };
    GuildBanMember ban;
    ban.memberid = cid.team->Id();
    for (int i = 0; i < 2; ++i) {
        ann.ask(ban);
        EXPECT_EQ(comes(eve), "guild.keptplaces");
        if (i == 0) EXPECT_EQ(comes(cid), "") << "it is his own";
    }
    while (areFighting()) skipSeconds(600);
    EXPECT_EQ(comes(eve), "");
}

// Some have applied, and do not play any more.
TEST_F(Gangs, WaitBeforeNoGuildForEver) {
    owls().info.joinType = GuildSchema::JoinType::NeedAllow;
    const Crowd crowd(game, static_cast<uint64_t>(GuildLife::rules().maxWaitingCount), 9);
    GuildRequestJoin joining;
    joining.guildId = owls().Id();
    crowd.ask(joining);
    TestPlayer eve(game, "Eve", "Crusader", 9);
    EXPECT_EQ(eve.refused(joining), "guild.manywait");
    skipDays(3);
    TestPlayer guest(game, "Guest", "Crusader");
    EXPECT_EQ(guest.refused(joining), "guild.manywait") << "a program makes any number of them";
    EXPECT_EQ(eve.refused(joining), "");
}

// Newcomers without number apply to a guild whose leaders are away for some days.
TEST_F(Gangs, DriveNoApplicantFromAGuild) {
    owls().info.joinType = GuildSchema::JoinType::NeedAllow;
    GuildRequestJoin joining;
    joining.guildId = owls().Id();
    TestPlayer eve(game, "Eve", "Crusader", 9), guest(game, "Guest", "Crusader");
    eve.ask(joining);
    const Crowd crowd(game, static_cast<uint64_t>(GuildLife::rules().maxWaitingCount) - 1);
    crowd.ask(joining);
    skipDays(3);
    EXPECT_EQ(guest.refused(joining), "");
    EXPECT_TRUE(owls().findMember(eve.team->Id()));
}

// One raid stone makes anybody an elder in a guild of the sample game, and nobody there can take that from
// him.
class GangsInSampleGuilds : public Gangs {
protected:
    void join(TestPlayer& player, const char* guild) {
        GuildRequestJoin joining;
        joining.guildId = guilds.of(game.server).find(guild)->Id();
        player.ask(joining);
    }
    void give(TestPlayer& player, int32_t stones) {
        const auto stone = itemNumber("RaidStone");
        player.theirs().inventory.addMaterial(stone, stones);
        GuildDonate gift;
        gift.mat = {std::make_shared<MaterialSchema>(0, stone, stones)};
        player.ask(gift);
        TestEngine::wait(2);
    }
    TestPlayer dan{game, "Dan", "Crusader", 9}, eve{game, "Eve", "Crusader", 9};
};

// They could fill it with beginners.
TEST_F(GangsInSampleGuilds, TakeInNobody) {
    join(dan, "Night Watch");
    TestEngine::wait(30); // until its master has let him in
    give(dan, 1);
    join(eve, "Night Watch");
    GuildChangeMemberClassType consent;
    consent.memberid = eve.team->Id();
    consent.type = GuildMemberType::Member;
    EXPECT_EQ(dan.refused(consent), "guild.masterdecides");
}

TEST_F(GangsInSampleGuilds, WasteNoGifts) {
    for (TestPlayer* const each : {&dan, &eve}) join(*each, "Wanderers");
    give(dan, 1);
    give(eve, 5);
    CreateGuildRaid opening;
    opening.fieldId = "GuildLair";
    for (const char* const refusal : {"", "", "", "guild.ownskylight"}) {
        EXPECT_EQ(dan.refused(opening), refusal);
        skipSeconds(2 * 3600); // in which the boss rests
        TestEngine::frames(40);
    }
    EXPECT_EQ(eve.refused(opening), "");
}

} // namespace
} // namespace game
