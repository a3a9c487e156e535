// What members may do for their guild and with others: give to it, unite it, write to all and let people in.
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "core/ids/Uid.h"
#include "core/text/Format.h"
#include "core/time/TimeUtil.h"
#include "data/parameters/GuildParameters.h"
#include "messages/chat/Mailbox.h"
#include "messages/chat/SendMail.h"
#include "messages/guild/GuildManagement.h"
#include "messages/guild/GuildMembership.h"
#include "messages/guild/Guilds.h"
#include "messages/guildbattles/GuildRaids.h"
#include "messages/guildbattles/GuildUnions.h"
#include "messages/guildlife/GuildFunds.h"
#include "records/guild/GuildDonateHistory.h"
#include "records/guild/GuildJoinStateSchema.h"
#include "records/guild/GuildNewsSchema.h"
#include "records/mail/MailSchema.h"
#include "server/GameServer.h"
#include "server/Player.h"
#include "server/subjects/guilds/GuildUnions.h"
#include "server/subjects/guilds/Guilds.h"
#include "server/subjects/social/Mailbox.h"
#include "tests/server/guilds/TwoGuilds.h"
#include "tests/support/Heard.h"
#include "tests/support/LogCapture.h"
#include "tests/support/SkipTime.h"
#include "tests/support/TestEngine.h"
#include "tests/support/TestHero.h"
#include "tests/support/TestItems.h"

namespace game {
namespace {

using namespace NetMsg;
using testing::SizeIs;

// Stacks of things, by their types and numbers.
GuildDonate gift(std::vector<std::pair<int32_t, int32_t>> stacks) {
    // An empty list gives a request without stacks, and a type that is named twice stays two
    // stacks. The refusals below use both.
    GuildDonate request;
    for (const auto& [type, num] : stacks)
        request.mat.edit().push_back(std::make_shared<MaterialSchema>(0, type, num));
    return request;
}

// Adds nothing of its own: players, game and guilds come from TwoGuilds. As the tests use them,
// Ann leads the Owls, Cid is a member there, and Bob acts for the Hawks.
class GuildDeals : public TwoGuilds {};

TEST_F(GuildDeals, TakeOnlyStonesThatAreThere) {
    const auto stone = itemNumber("RaidStone");
    const auto potion = itemNumber("HealingPotion");
    for (const int32_t type : {stone, potion}) cid.theirs().inventory.addMaterial(type, 5);
    // Cid has five of both kinds. In the fifth gift 3 stones would be there for either stack, but
    // 3 + 3 = 6 are not, so stacks of one type have to be added up before they are compared. In
    // the last one the potion spoils a gift whose stones are there.
    for (const GuildDonate& each : {gift({}), gift({{potion, 1}}), gift({{stone, 6}}), gift({{stone, -1}}),
                                    gift({{stone, 3}, {stone, 3}}), gift({{stone, 2}, {potion, 1}})}) {
        EXPECT_EQ(cid.refused(each), "guild.cannotdonate");
    }
    // Nothing may be taken before the whole gift is checked, or a refused one would cost stones
    // here.
    EXPECT_EQ(cid.theirs().inventory.countMaterial(stone), 5);
    const Heard<GuildDonate::Result> heard(ann.client);
    // Two stacks make one gift: 3 + 1 = 4 stones go and 5 - 4 = 1 stays. Ann hears of it once, and
    // it is one entry of the history.
    cid.ask(gift({{stone, 3}, {stone, 1}}));
    TestEngine::frames(5);
    EXPECT_THAT(heard.all, SizeIs(1));
    EXPECT_EQ(cid.theirs().inventory.countMaterial(stone), 1);
    EXPECT_EQ(owls().findMember(cid.team->Id())->totalSkylight, 400);
    EXPECT_THAT(owls().GetDonateHistory(cid.team->Id(), 0), SizeIs(1));
    EXPECT_EQ(owls().findMember(cid.team->Id())->totalContribution, 1);

    cid.theirs().inventory.addMaterial(stone, 300);
    // Sent without waiting for the answers. There are 1 + 300 = 301 stones now, so the count is
    // back at 1 when the last of the 300 gifts has been taken, and that is what the wait below
    // looks for.
    for (int i = 0; i < 300; ++i) NetMsgExtension::Request(gift({{stone, 1}}), cid.client);
    GuildGetDonateHistories look;
    look.teamId = cid.team->Id();
    TestPlayer::soon([&] { return cid.theirs().inventory.countMaterial(stone) == 1; });
    EXPECT_THAT(ann.ask(look).histories, SizeIs(1)) << "each would be saved each time";
    EXPECT_EQ(owls().findMember(cid.team->Id())->totalContribution, 1) << "a merit of one day";
    // A new day opens a new entry of the history and allows the next merit. The 301 gifts of the
    // day before share one entry and one merit.
    skipDays(1);
    cid.ask(gift({{stone, 1}}));
    EXPECT_EQ(owls().findMember(cid.team->Id())->totalContribution, 2);
    EXPECT_THAT(ann.ask(look).histories, SizeIs(2));
    for (int i = 0; i < 300; ++i) {
        // The entry is made without the member and gets Cid's id in the next line. With the two
        // from above he has 302, more than the 200 that an answer may hold.
        owls().AddDonateHistory(std::make_shared<GuildDonateHistory>(Uid::genUnique(), owls().Id()));
        owls().GetDonateHistory(0, 1)[0]->teamId = cid.team->Id();
    }
    EXPECT_THAT(ann.ask(look).histories, SizeIs(200)) << "all of them are too many for a packet";
}

// Nobody else would ever open one there.
TEST_F(GuildDeals, LetWhoeverGivesToAGuildOfTheSampleGameOpenItsRaids) {
    TestPlayer dan(game, "Dan", "Crusader", 8);
    GuildRequestJoin joining;
    joining.guildId = guilds.of(game.server).find("Wanderers")->Id();
    dan.ask(joining);
    // The same request is sent before and after the gift, so nothing but the stone can explain why
    // the second one is allowed.
    CreateGuildRaid opening;
    opening.fieldId = "GuildLair";
    TestEngine::frames(40);
    EXPECT_EQ(dan.refused(opening), "guild.noright");
    // Has to listen before the gift is made, since the new rank is told during the frames that
    // follow.
    const Heard<GuildChangeMemberClassType::Result> heard(dan.client);
    const auto stone = itemNumber("RaidStone");
    dan.theirs().inventory.addMaterial(stone, 1);
    dan.ask(gift({{stone, 1}}));
    TestEngine::frames(40);
    EXPECT_THAT(heard.all, SizeIs(1));
    // An empty reason means that the server has not refused.
    EXPECT_EQ(dan.refused(opening), "");
}

// One stone makes somebody an elder there, also somebody who would refuse all others.
TEST_F(GuildDeals, LetNobodyKeepOthersOutOfAGuildOfTheSampleGame) {
    TestPlayer dan(game, "Dan", "Crusader", 8), eve(game, "Eve", "Crusader", 8);
    GuildRequestJoin joining;
    joining.guildId = guilds.of(game.server).find("Night Watch")->Id();
    dan.ask(joining);
    // The guild answers applicants after some time, and it does so in the server's frames. The
    // clock has to move on first, then frames have to run.
    skipSeconds(30);
    TestEngine::frames(40);
    const auto stone = itemNumber("RaidStone");
    dan.theirs().inventory.addMaterial(stone, 1);
    dan.ask(gift({{stone, 1}}));
    TestEngine::frames(40);
    // Without this rank Dan would be refused below for want of a right, and the test would say
    // nothing about elders.
    ASSERT_TRUE(guilds.of(game.server).membershipOf(dan.team->Id())->isMember(GuildMemberType::Elder));
    eve.ask(joining);
    GuildBanMember refusal;
    refusal.memberid = eve.team->Id();
    EXPECT_EQ(dan.refused(refusal), "guild.masterdecides");
    skipSeconds(30);
    TestEngine::frames(40);
    // Eve has been taken in by the guild itself, although an elder tried to refuse her.
    EXPECT_TRUE(guilds.of(game.server).membershipOf(eve.team->Id())->isMember(GuildMemberType::Member));
}

TEST_F(GuildDeals, CountOnceADayUntilItsLastSecond) {
    const auto stone = itemNumber("RaidStone");
    cid.theirs().inventory.addMaterial(stone, 3);
    // Gives one stone and returns what it counts for. A second gift of the same day is still
    // taken, but its point is 0, while a second attendance is refused.
    const auto meritOfGift = [&] { return cid.ask(gift({{stone, 1}})).point; };
    // These times are used as seconds, whatever their names say. The clock now stands ten seconds
    // before the next game week, where a new day begins as well.
    skipSeconds(TimeUtil::getNextGameWeekUSec() - TimeUtil::GetCurrentUSec() - 10);
    EXPECT_GT(meritOfGift(), 0);
    EXPECT_EQ(meritOfGift(), 0);
    EXPECT_GT(cid.ask(GuildAttendance()).point, 0);
    EXPECT_EQ(cid.refused(GuildAttendance()), "guild.attended");
    // Now the new week has begun. Gift and attendance count again, though just ten seconds have
    // passed since the last ones.
    skipSeconds(10);
    EXPECT_GT(meritOfGift(), 0);
    EXPECT_GT(cid.ask(GuildAttendance()).point, 0);
}

TEST_F(GuildDeals, UniteGuildsOnce) {
    const auto request = [](uint64_t guild) {
        GuildUnionRequest request;
        request.targetGuildId = guild;
        return request;
    };
    EXPECT_EQ(cid.refused(request(hawks().Id())), "guild.noright");
    EXPECT_EQ(ann.refused(request(77)), "guild.notfound");
    // Asking one's own guild, or the same guild twice, is answered with an error code in the
    // result. The two cases before are refusals with a reason.
    EXPECT_EQ(ann.ask(request(owls().Id())).errorCode, 10502);
    ann.ask(request(hawks().Id()));
    EXPECT_EQ(ann.ask(request(hawks().Id())).errorCode, 10503);
    bob.ask(request(owls().Id())); // the other way, too

    const GuildUnions& unions = guildUnions.of(game.server);
    GuildUnionComplete agreement;
    // The first entry is Ann's request, so Bob is the one who may agree. His own request is the
    // reverse one, which has to go when this one is completed: two entries become one.
    agreement.unionUid = unions.all[0]->unionUid;
    const auto done = bob.ask(agreement);
    EXPECT_TRUE(done.deleteReversUnion);
    EXPECT_THAT(unions.all, SizeIs(1));
    EXPECT_TRUE(unions.areUnited(hawks().Id(), owls().Id()));
    EXPECT_EQ(bob.refused(agreement), "guildunion.gone");

    const Heard<GuildUnionDestroy::Result> ended(bob.client); // their members are no longer friends
    // Kept now, because the guild can no longer be asked for its id once it has ended.
    const uint64_t owlsId = owls().Id();
    // A guild can be ended by its master when nobody else is in it.
    owls().RemoveMember(cid.team->Id());
    ann.ask(GuildDestroy());
    ASSERT_TRUE(TestEngine::until([&] { return !ended.all.empty(); }, 2));
    EXPECT_EQ(ended.all[0].guildId, owlsId);
    EXPECT_THAT(unions.all, SizeIs(0));
}

TEST_F(GuildDeals, HaveRoomForThreeUnions) {
    for (uint64_t ally = 1; ally <= 3; ++ally) { // the guilds of the sample game
        GuildUnionSchema& made = *guildUnions.of(game.server).all.emplace_back(new GuildUnionSchema());
        // The Hawks are on the asked side of these three unions. They have to count there too,
        // since below both a request to the Hawks and one from them are refused.
        made.Id = made.unionUid = made.fromGuildId = ally;
        made.toGuildId = hawks().Id();
        made.UnionComplete(GuildUnionSchema::UnionType::Complete, 0);
    }
    GuildUnionRequest request;
    request.targetGuildId = hawks().Id();
    EXPECT_EQ(ann.refused(request), "guildunion.full");
    request.targetGuildId = owls().Id();
    EXPECT_EQ(bob.refused(request), "guildunion.full");
}

TEST_F(GuildDeals, SendTheirFundsToTheirMasterWhenTheyEnd) {
    // Empties the mailbox before the balance is taken. Otherwise the welcome gift would be added
    // to the funds at the end, and the sums would not fit.
    ann.ask(Mail_ReceiveReward()); // with which he was welcomed
    owls().RemoveMember(cid.team->Id());
    owls().info.crystal = 120;
    owls().info.gold = 300;
    const int64_t crystals = ann.theirs().GetTotalCrystal(), gold = ann.theirs().team.gold;
    ann.ask(GuildDestroy());
    // The funds come as a letter, so they are in the balance once its reward has been taken.
    ann.ask(Mail_ReceiveReward());
    EXPECT_EQ(ann.theirs().GetTotalCrystal(), crystals + 120);
    EXPECT_EQ(ann.theirs().team.gold, gold + 300);
}

// Whoever was sent away asks the operators what has become of his share.
TEST_F(GuildDeals, AreInTheLogWithThoseWhomTheyConcern) {
    owls().info.crystal = 120;
    const LogCapture log;
    GuildDistributeTax share;
    share.pointType = RewardType::Crystal;
    share.distribution = 100;
    GuildChangeMemberClassType rise;
    rise.type = GuildMemberType::Elder;
    GuildBanMember ban;
    share.memberid = rise.memberid = ban.memberid = cid.team->Id();
    // The order matters: Cid has to be a member for the share and the new rank, so he is sent away
    // last.
    ann.ask(share);
    ann.ask(rise);
    ann.ask(ban);
    using testing::HasSubstr;
    // Other lines may be in the log too, and the order is left open.
    EXPECT_THAT(log.lines(),
                testing::IsSupersetOf({HasSubstr("Cid is given 100 Crystal of the guild Owls, by Ann"),
                                       HasSubstr("Cid is now Elder in the guild Owls, by Ann"),
                                       HasSubstr("Cid is sent away from the guild Owls, by Ann")}));
}

// Requests wait until somebody answers, and the server looks after all of them.
TEST_F(GuildDeals, AskTenOthersAtATime) {
    GuildUnionRequest request;
    // The field of the request is the counter itself. The requests to 5001 up to 5010 are the ten
    // that may wait, and 5011 is one too many.
    for (request.targetGuildId = 5001; request.targetGuildId <= 5011; ++request.targetGuildId) {
        guilds.of(game.server).all.push_back(std::make_shared<Guild>());
        guilds.of(game.server).all.back()->info.Id = request.targetGuildId;
        EXPECT_EQ(ann.refused(request), request.targetGuildId <= 5010 ? "" : "family.toomany");
    }
}

// With hundreds of them the list would be too long for a packet, and nobody could answer any.
TEST_F(GuildDeals, AreAskedByFiftyOthersTheGreatestFirst) {
    GuildUnions& unions = guildUnions.of(game.server);
    for (uint64_t id = 5001; id <= 5050; ++id) {
        guilds.of(game.server).all.push_back(std::make_shared<Guild>());
        guilds.of(game.server).all.back()->info.Id = id;
        const auto asked = unions.all.emplace_back(std::make_shared<GuildUnionSchema>());
        asked->Id = asked->unionUid = id;
        asked->fromGuildId = id;
        asked->toGuildId = owls().Id();
        asked->UnionComplete(GuildUnionSchema::UnionType::Request, TimeUtil::GetCurrentUSec());
    }
    GuildUnionRequest request;
    request.targetGuildId = owls().Id();
    // With 0 the Hawks are not greater than the fifty who already wait, and are refused. With 1
    // they are, and get in, while the list that Ann sees stays at 50.
    hawks().info.exp = 0;
    EXPECT_EQ(bob.refused(request), "family.toomany");
    hawks().info.exp = 1;
    EXPECT_EQ(bob.refused(request), "");
    EXPECT_THAT(ann.ask(GuildUnionList()).unions, SizeIs(50));
}

TEST_F(GuildDeals, NobodyDrivesOutTheNewsOfOthers) {
    GuildUnionRequest request;
    request.targetGuildId = hawks().Id();
    for (int i = 0; i < 3; ++i) {
        GuildUnionRequestCancel cancel;
        // The request has to be taken back before the next round, because a second one to the same
        // guild would be answered with an error while the first waits.
        cancel.unionUids = {ann.ask(request).guildUnion->unionUid};
        ann.ask(cancel);
    }
    skipSeconds(300);
    EXPECT_EQ(ann.refused(request), "request.toooften") << "their chat has each of them";
    // The founding is still the oldest entry, and three requests have not added three more to it.
    // Five minutes are not enough for a fourth request.
    EXPECT_THAT(hawks().news, SizeIs(3));
    EXPECT_EQ(hawks().news.front()->type, GuildNewsType::Create);
}

// Letters to all, and looks at all, are work for each member. A program asks all the time.
TEST_F(GuildDeals, KeepTheServerFromNobody) {
    Mail_SendGuild letter;
    letter.title = letter.msg = "Tonight";
    for (int i = 0; i < 10; ++i) ann.ask(letter);
    EXPECT_EQ(ann.refused(letter), "request.toooften");
    GuildGetBasicInfo look;
    look.id = owls().Id();
    // The loop ends at the first refusal. The 1000 just keep it from running on if none comes.
    int answered = 0;
    while (answered < 1000 && ann.refused(look).empty()) ++answered;
    EXPECT_LT(answered, 200);
}

// The guild's leader writes each day, and not everybody clears his mailbox.
TEST_F(GuildDeals, ReadTheNewestLettersOfTheirLeader) {
    Mail_SendGuild letter;
    letter.msg = "Tonight";
    for (int day = 1; day <= 25; ++day) {
        letter.title = format("Day {0}", day);
        ann.ask(letter);
        // An hour stands for a day here. Without a pause the limit for letters in a short time
        // would refuse the eleventh.
        skipSeconds(3600);
    }
    const auto& mails = mailboxes.of(game.server, cid.team->Id()).mails.get();
    const auto isLetter = [](const auto& each) { return each->type == int32_t(MailType::GuildMessage); };
    // Of 25 letters the last 20 are kept, from Day 6 to Day 25, so Day 5 is the newest that had to
    // go.
    EXPECT_EQ(std::ranges::count_if(mails, isLetter), 20);
    EXPECT_EQ(std::ranges::count(mails, "Day 25", [](const auto& each) { return each->title.get(); }), 1);
    EXPECT_EQ(std::ranges::count(mails, "Day 5", [](const auto& each) { return each->title.get(); }), 0);
}

// Ten of them would fill a mailbox, and friends could not write.
TEST_F(GuildDeals, ReadTheNewestLettersOfAllTheirLeaders) {
    TestPlayer dan(game, "Dan", "Crusader", 9), eve(game, "Eve", "Crusader", 9);
    for (TestPlayer* const each : {&dan, &eve})
        GuildLife::enter(game.server, owls(), each->theirs(), GuildMemberType::SubMaster);
    Mail_SendGuild letter;
    letter.title = letter.msg = "Tonight";
    // Three leaders write 20 letters each, 60 together. No one of them has more than 20, yet 40 is
    // the most that stay from all of them.
    for (int i = 0; i < 20; ++i) {
        for (TestPlayer* const each : {&ann, &dan, &eve}) each->ask(letter);
        skipSeconds(60);
    }
    EXPECT_EQ(std::ranges::count(*mailboxes.of(game.server, cid.team->Id()).mails, Text("Tonight"),
                                 &MailSchema::title),
              40);
}

TEST_F(GuildDeals, ReadTheirLeaderAlsoWhenManyOthersHaveWritten) {
    for (int i = 0; i < 100; ++i) {
        // The number makes the text of each letter a different one.
        const std::string text = format("Hello;—;T/Stranger{0}", i);
        Mailbox::send(game.server, Mailbox::write(cid.team->Id(), MailType::Normal, "Hello", text));
    }
    Mail_SendGuild letter;
    letter.title = letter.msg = "Tonight";
    for (int i = 0; i < 3; ++i) ann.ask(letter);
    EXPECT_EQ(std::ranges::count(*mailboxes.of(game.server, cid.team->Id()).mails, Text("Tonight"),
                                 &MailSchema::title),
              3);
}

TEST_F(GuildDeals, GrowOnceADayByTheSameMember) {
    GuildRequestJoin joining;
    joining.guildId = owls().Id();
    const int64_t before = owls().info.exp;
    for (const int32_t days : {0, 1}) {
        skipDays(days);
        for (int i = 0; i < 2; ++i) {
            cid.ask(GuildLeave());
            // A little more than the time for which somebody who has left must wait before he can
            // join again.
            skipSeconds(301);
            cid.ask(joining);
        }
        // Cid has already joined on the first day, so coming back adds 0. On the next day he comes
        // back twice and adds the points for a new member once.
        EXPECT_EQ(owls().info.exp, before + days * GuildLife::rules().exp_newMember);
    }
}

// Two of them would do it all day, for letters that are kept for a month.
TEST_F(GuildDeals, RefuseSomebodyWithOneLetter) {
    TestPlayer dan(game, "Dan", "Crusader");
    hawks().info.joinType = GuildSchema::JoinType::NeedAllow;
    // A reference to the mailbox, so its size below is that after the twenty rounds.
    const auto& letters = mailboxes.of(dan.there()).mails;
    const std::size_t before = letters.size();
    GuildRequestJoin joining;
    joining.guildId = hawks().Id();
    GuildBanMember refusal;
    refusal.memberid = dan.team->Id();
    for (int i = 0; i < 20; ++i) {
        skipSeconds(6);
        dan.ask(joining);
        bob.ask(refusal);
    }
    // Twenty refusals within two minutes leave one letter.
    EXPECT_EQ(letters.size(), before + 1);
}

} // namespace
} // namespace game
