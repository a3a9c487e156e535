// How guilds begin and end, who belongs to them, and what their members may do.
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <filesystem>

#include "core/time/TimeUtil.h"
#include "data/framework/Data.h"
#include "data/parameters/GuildParameters.h"
#include "data/quests/AchievementTable.h"
#include "data/rewards/CashPurchaseInfo.h"
#include "messages/guild/GuildManagement.h"
#include "messages/guild/GuildMembership.h"
#include "messages/guild/Guilds.h"
#include "messages/guildlife/GuildChat.h"
#include "messages/guildlife/GuildFunds.h"
#include "messages/guildlife/GuildMemberContributionNotify.h"
#include "messages/login/Teams.h"
#include "records/guild/GuildChatItem.h"
#include "records/guild/GuildJoinStateSchema.h"
#include "records/guild/GuildNewsSchema.h"
#include "records/mail/MailSchema.h"
#include "server/Chore.h"
#include "server/GameServer.h"
#include "server/Player.h"
#include "server/accounts/Accounts.h"
#include "server/accounts/Database.h"
#include "server/battle/ways/LastCondition.h"
#include "server/subjects/Pictures.h"
#include "server/subjects/guilds/Guilds.h"
#include "server/subjects/social/Mailbox.h"
#include "state/chat/ChatHistoryList.h"
#include "state/rewards/RewardInfo.h"
#include "tests/support/BothSides.h"
#include "tests/support/Changeable.h"
#include "tests/support/Heard.h"
#include "tests/support/LogCapture.h"
#include "tests/support/SkipTime.h"
#include "tests/support/TempFolder.h"
#include "tests/support/TestEngine.h"
#include "tests/support/TestPlayer.h"

namespace game {
namespace {

using namespace NetMsg;
using testing::SizeIs;

// Guilds of the sample game, each used for how it treats applicants: the Wanderers take Bob at
// once, the Night Watch lets him wait and then answers, Iron Hearth is full, and Silver Oak is
// private. Guild 3, used by its bare number below, wants a higher level than his 9.
constexpr uint64_t wanderers = 1, nightWatch = 2, ironHearth = 4, silverOak = 5;

// The default mark 7 is one that a founder may choose. 0 and 37 are refused below.
GuildCreate founding(const char* name, uint64_t mark = 7) {
    GuildCreate request;
    request.name = name;
    request.mark = mark;
    return request;
}
GuildRequestJoin joining(uint64_t guildId) {
    GuildRequestJoin request;
    request.guildId = guildId;
    return request;
}
uint64_t id(const TestPlayer& player) {
    return player.team->Id();
}

// Ann and Bob have the level and the gold to found a guild, and Cid with level 2 is too low for
// it. Until foundOwls() is called, the sample game's guilds are the only ones. Most tests act
// through ask(), where the request should succeed, or refused(), which returns the reason or an
// empty text, and then look at the server's own records.
class ServerGuilds : public testing::Test {
protected:
    ServerGuilds() {
        // Both the player's own copy and the server's get the gold, so that the two agree.
        for (TestPlayer* const each : {&ann, &bob}) each->team->team.gold = each->theirs().team.gold = 1000;
    }
    // Reads the server's record and not what the client believes. Whoever has applied has a record
    // as well, with the rank Waiting.
    GuildMemberType rankOf(const TestPlayer& player) const { // None without a guild
        const auto state = guilds.of(game.server).membershipOf(id(player));
        return state ? GuildMemberType{state->memberType} : GuildMemberType::None;
    }
    // Looks the guild up by its name at each call and does not check the result, so it may be used
    // only while the guild exists. Tests that end the guild use find() afterwards.
    Guild& owls() const { return *guilds.of(game.server).find("Owls"); }
    // Ann's.
    void foundOwls(GuildSchema::JoinType joinType = GuildSchema::JoinType::Open) {
        // Costs Ann 500 of her 1000 gold. The join type is set directly on the server, without a
        // request and thus without news about it.
        ann.ask(founding("Owls"));
        owls().info.joinType = joinType;
    }
    // Letting an applicant in is a change of rank to Member, so it is the same request that gives
    // ranks later.
    GuildChangeMemberClassType takingIn(const TestPlayer& whom) const {
        GuildChangeMemberClassType request;
        request.memberid = id(whom);
        request.type = GuildMemberType::Member;
        return request;
    }

    // The order counts: the players need the game and are destroyed before it, and the engine
    // outlives both.
    TestEngine engine;
    TestGame game;
    TestPlayer ann{game, "Ann", "Crusader", 9}, bob{game, "Bob", "Crusader", 9},
        cid{game, "Cid", "Crusader", 2};
};

TEST_F(ServerGuilds, AreFoundedByWhoeverMayAndPays) {
    // Ann could found a guild, so name or mark must be the reason here. "wanderers" is taken
    // although the guild is written with a capital, so case makes no difference.
    const std::pair<GuildCreate, const char*> cases[] = {
        {founding(""), "guild.badname"},        {founding("A much too long name"), "guild.badname"},
        {founding("<b>Owls"), "guild.badname"}, {founding("wanderers"), "guild.nametaken"},
        {founding("Owls", 0), "guild.badmark"}, {founding("Owls", 37), "guild.badmark"}};
    for (const auto& [request, why] : cases) EXPECT_EQ(ann.refused(request), why) << *request.name;
    EXPECT_EQ(cid.refused(founding("Owls")), "guild.lowlevel");
    // One coin less than the price of 500, which the balance after the founding shows: 1000 - 500.
    bob.theirs().team.gold = 499;
    EXPECT_EQ(bob.refused(founding("Owls")), "guild.cannotpay");

    const auto state = ann.ask(founding("Owls")).guildJoinState;
    ASSERT_TRUE(state);
    EXPECT_TRUE(state->isMember(GuildMemberType::Master));
    EXPECT_EQ(ann.theirs().team.gold, 500);
    // She could still pay for a second one, so it is her membership that stands against it.
    EXPECT_EQ(ann.refused(founding("Hawks")), "guild.alreadyjoined");

    GuildGetList search;
    search.filter = "OWL "; // phones add the blank
    const auto found = ann.ask(search);
    ASSERT_THAT(found.guilds, SizeIs(1));
    EXPECT_EQ(found.guilds[0]->masterName, "Ann");
    EXPECT_EQ(found.guildMemberNums[0], 1);
}

// Clients put the list in order by these points, as they are.
TEST_F(ServerGuilds, AreShownAsActiveAsTheyAreToday) {
    foundOwls();
    owls().info.activePoint = 100;
    // 100 points that were earned up to three days ago are shown as 70. The stored number stays,
    // and the answer carries the lower one.
    owls().info.activePointDay -= 3;
    GuildGetList search;
    search.filter = "Owls";
    EXPECT_EQ(ann.ask(search).guilds[0]->activePoint, 70);
}

TEST_F(ServerGuilds, OfOneNameAreFoundedOnceByTwoAtATime) {
    // Both requests are sent before a frame runs, so the server finds them together. One founder
    // pays, 2000 - 500 = 1500, and the other keeps his gold.
    for (TestPlayer* const each : {&ann, &bob}) NetMsgExtension::Request(founding("Owls"), each->client);
    TestEngine::frames(10);
    EXPECT_EQ(ann.theirs().team.gold + bob.theirs().team.gold, 1500);
    EXPECT_EQ(std::ranges::count(guilds.of(game.server).all, "Owls", &Guild::Name), 1);
}

// A program makes them without end, so they keep nobody else out.
TEST_F(ServerGuilds, BeginnersFillNoList) {
    foundOwls(GuildSchema::JoinType::NeedAllow);
    const int32_t places = GuildLife::rules().maxWaitingCount;
    std::vector<std::unique_ptr<TestPlayer>> guests;
    for (int32_t i = 0; i < places + 2; ++i) {
        // The first guest has level 9 and the others level 1. There are two more than there are
        // places, and still each of them may apply.
        auto& guest = guests.emplace_back(
            std::make_unique<TestPlayer>(game, "Guest " + std::to_string(i), "Crusader", i == 0 ? 9 : 1));
        EXPECT_EQ(guest->refused(joining(owls().Id())), "");
    }
    EXPECT_EQ(owls().getWaitingCount(), places);
    // The guests' clients were made after Bob's, so his has to be made the current one again
    // before he asks.
    GameClient::Instance = &bob.client;
    EXPECT_EQ(bob.refused(joining(owls().Id())), "");
    EXPECT_EQ(owls().getWaitingCount(), places);
    // Places + 3 have applied, so three had to go. They are beginners, the oldest first: the first
    // guest stays for his level although he came before them, and the last beginner stays because
    // he is the newest.
    for (const TestPlayer* const each : {&bob, guests[0].get(), guests.back().get()})
        EXPECT_EQ(rankOf(*each), GuildMemberType::Waiting);
    EXPECT_EQ(rankOf(*guests[1]), GuildMemberType::None) << "the oldest of them";
}

// Its leaders may have left the game, and he could join no other one.
TEST_F(ServerGuilds, LetNobodyWaitForEver) {
    foundOwls(GuildSchema::JoinType::NeedAllow);
    bob.ask(joining(owls().Id()));
    // Six days are still short enough and eight are too long. The limit lies between them, so the
    // exact number may change a little without breaking this.
    skipDays(6);
    // Enough frames for work that the server does once in a second. Skipping time alone would
    // remove nobody.
    TestEngine::frames(Chore::onceInSecond);
    EXPECT_EQ(rankOf(bob), GuildMemberType::Waiting);
    skipDays(2);
    TestEngine::frames(Chore::onceInSecond);
    EXPECT_EQ(rankOf(bob), GuildMemberType::None);
    EXPECT_EQ(mailboxes.of(game.server, id(bob)).mails->back()->type,
              static_cast<int32_t>(MailType::GuildJoinRejected));
}

// Friends may have a server that runs on one evening a week.
TEST_F(ServerGuilds, AnswerWhoHasWaitedWhileTheServerWasOff) {
    foundOwls(GuildSchema::JoinType::NeedAllow);
    bob.ask(joining(owls().Id()));
    // Bob's application is made older instead of moving the clock on, so for the server these
    // eight days have not passed while it ran.
    guilds.of(game.server).membershipOf(id(bob))->joined -= 8 * TimeUtil::Const_SecPerDay;
    TestEngine::frames(Chore::onceInSecond);
    // Eight days would be too long otherwise, but the leaders get some time with the server on
    // first. An hour later it is over.
    EXPECT_EQ(rankOf(bob), GuildMemberType::Waiting);
    skipSeconds(3600);
    TestEngine::frames(Chore::onceInSecond);
    EXPECT_EQ(rankOf(bob), GuildMemberType::None);
}

// Who plays with many accounts could have them all wait again, also when the server has restarted.
TEST(RestartedGuilds, RefuseThoseWhoKeepOutOthersOnce) {
    // Not a test of ServerGuilds, because two games have to use one folder, one after the other.
    // The inner block ends the first before the second opens it.
    const TestEngine engine;
    const TempFolder folder;
    uint64_t owls = 0;
    {
        TestGame game(folder.path);
        TestPlayer ann(game, "Ann", "Crusader", 9, 1), guest(game, "Guest", "Crusader", 9, 2);
        ann.theirs().team.gold = 600;
        ann.ask(founding("Owls"));
        const auto guild = guilds.of(game.server).find("Owls");
        guild->info.joinType = GuildSchema::JoinType::NeedAllow;
        owls = guild->Id();
        GuildBanMember refusal;
        refusal.memberid = id(guest);
        guest.ask(joining(owls));
        ann.ask(refusal);
        // He was refused once and applies again. So he is waiting when the server stops, and the
        // second game has to know of the refusal.
        EXPECT_EQ(guest.refused(joining(owls)), "") << "there is room";
    }
    TestGame game(folder.path);
    // The guest is made with the same name and number, so he is the one whom Ann has refused.
    TestPlayer guest(game, "Guest", "Crusader", 9, 2), bob(game, "Bob", "Crusader", 9, 3);
    Guild& guild = *guilds.of(game.server).find(owls);
    constexpr uint64_t wanderer = 100; // one of their people
    // One record is put into the list again and again. That is enough to fill the places, since
    // they are simply counted.
    const auto waiting =
        std::make_shared<GuildJoinStateSchema>(guild.info, wanderer, GuildMemberType::Waiting);
    while (guild.getWaitingCount() < GuildLife::rules().maxWaitingCount) guild.members.push_back(waiting);
    EXPECT_EQ(bob.refused(joining(owls)), "");
    // Bob finds the list full and gets the place of the guest, who was refused before. When the
    // guest asks once more, he takes no place from anybody.
    EXPECT_FALSE(guilds.of(game.server).membershipOf(id(guest)));
    EXPECT_EQ(guest.refused(joining(owls)), "guild.manywait");
}

TEST_F(ServerGuilds, LetInWhoAppliesAndTheirMembersTalk) {
    foundOwls(GuildSchema::JoinType::NeedAllow);
    const Heard<GuildRequestJoin::Notify> applicants(ann.client);
    bob.ask(joining(owls().Id()));
    EXPECT_EQ(rankOf(bob), GuildMemberType::Waiting);
    // Whoever waits at one guild already belongs to it in this respect, and cannot apply at
    // another.
    EXPECT_EQ(bob.refused(joining(wanderers)), "guild.alreadyjoined");
    EXPECT_EQ(bob.refused(takingIn(bob)), "guild.none") << "he would let in himself";
    TestEngine::frames(5);
    ASSERT_THAT(applicants.all, SizeIs(1));
    EXPECT_EQ(applicants.all[0].memberInfo->GetName(), "Bob");

    // Both have to listen before Ann takes him in, as her greeting follows at once and must
    // already reach him as a member.
    const Heard<GuildInfoChangedNotify> changes(bob.client);
    const Heard<GuildChat::Result> lines(bob.client);
    ann.ask(takingIn(bob));
    GuildChat greeting;
    greeting.msg = "Welcome!";
    ann.ask(greeting);
    TestEngine::frames(5);
    ASSERT_THAT(changes.all, SizeIs(1));
    EXPECT_TRUE(changes.all[0].joinState->isMember(GuildMemberType::Member));
    EXPECT_THAT(lines.all, SizeIs(1));
    EXPECT_EQ(bob.refused(takingIn(cid)), "guild.noright");
    // Cid has not applied, so even the master cannot make him a member.
    EXPECT_EQ(ann.refused(takingIn(cid)), "guild.nomember");
}

// He presses "Withdraw", and hears only then that he is a member.
TEST_F(ServerGuilds, KeepNobodyWaitingWhoWithdrewWhileTheyTookHimIn) {
    foundOwls(GuildSchema::JoinType::NeedAllow);
    // With 0 seconds his leaving still counts as withdrawing, and he may apply again at once. Ten
    // seconds later it is an ordinary leaving, after which he has to wait.
    for (const int waits : {0, 10}) {
        bob.ask(joining(owls().Id()));
        ann.ask(takingIn(bob));
        skipSeconds(waits);
        bob.ask(GuildLeave());
        EXPECT_EQ(bob.refused(joining(owls().Id())), waits == 0 ? "" : "guild.wait");
        // He has just applied again. This takes it back, so that the second round begins without a
        // guild.
        if (waits == 0) bob.ask(GuildLeave());
    }
}

// Each has the last line on top of those that he sees.
TEST_F(ServerGuilds, TellAgainWhoComesBackWithinAnHour) {
    foundOwls();
    const Heard<GuildNewsNotify> news(ann.client);
    for (int i = 0; i < 2; ++i) {
        bob.ask(joining(owls().Id()));
        bob.ask(GuildLeave());
        // Without this pause he would be refused as somebody who has just left.
        skipSeconds(GuildLife::rules().cooltime_leave_join);
    }
    // Two times in and two times out make four lines, so the second pair is told anew although it
    // repeats the first. Notices without a line are not counted.
    EXPECT_EQ(std::ranges::count_if(news.all, [](const auto& each) { return each.news != nullptr; }), 4);
}

TEST_F(ServerGuilds, RefuseWithALetter) {
    foundOwls(GuildSchema::JoinType::NeedAllow);
    bob.ask(joining(owls().Id()));
    // Counted before, because the mailbox may already hold other letters.
    const auto mails = mailboxes.of(bob.there()).mails.size();
    GuildBanMember refusal;
    refusal.memberid = id(bob);
    ann.ask(refusal);
    EXPECT_EQ(rankOf(bob), GuildMemberType::None);
    EXPECT_EQ(mailboxes.of(bob.there()).mails.size(), mails + 1);
}

TEST_F(ServerGuilds, TakeNobodyAgainstTheirRules) {
    const std::pair<uint64_t, const char*> cases[] = {{99, "guild.notfound"},
                                                      {silverOak, "guild.private"},
                                                      {ironHearth, "guild.full"},
                                                      {3, "guild.lowlevel"}};
    // Bob may ask one after the other because a refused application leaves him without a guild.
    for (const auto& [guild, why] : cases) EXPECT_EQ(bob.refused(joining(guild)), why);
    bob.ask(joining(wanderers));
    EXPECT_EQ(rankOf(bob), GuildMemberType::Member);
    bob.ask(GuildLeave());
    EXPECT_EQ(bob.refused(joining(wanderers)), "guild.wait");
    // Ann has only applied to the Night Watch and leaves while she waits. Bob was a member before
    // he left, and that is what makes him wait.
    ann.ask(joining(nightWatch));
    ann.ask(GuildLeave()); // an application is taken back without that
    EXPECT_EQ(ann.refused(joining(wanderers)), "");
}

TEST_F(ServerGuilds, OfTheSampleGameAnswerByThemselves) {
    const Heard<GuildRequestJoin::Notify> news(ann.client);
    for (TestPlayer* const each : {&ann, &bob}) each->ask(joining(nightWatch));
    // No time is skipped here: the guild answers within the frames that run.
    TestEngine::frames(25 * 30);
    EXPECT_EQ(rankOf(bob), GuildMemberType::Member);
    ASSERT_THAT(news.all, SizeIs(2)) << "she sees him as one, too";
    EXPECT_EQ(news.all[1].memberInfo->GetName(), "Bob");
}

TEST_F(ServerGuilds, ThankTheirMembersOnceADay) {
    foundOwls();
    bob.ask(joining(owls().Id()));
    const Heard<GuildMemberContributionNotify> merits(bob.client);
    ann.ask(GuildAttendance());
    EXPECT_EQ(ann.refused(GuildAttendance()), "guild.attended");
    ASSERT_THAT(merits.all, SizeIs(1));
    EXPECT_EQ(merits.all[0].list[0]->memberId, id(ann));
    // Just this one attendance is in the sum of the week. The refused second one has added
    // nothing.
    EXPECT_EQ(merits.all[0].list[0]->contributionOfWeek, GuildLife::rules().contribution_attendance);
    EXPECT_GT(bob.ask(GuildAttendance()).point, 0);
    bob.ask(GuildLeave());
    skipSeconds(GuildLife::rules().cooltime_leave_join);
    bob.ask(joining(wanderers));
    // The first attendance in the new guild is accepted on the same day but is worth 0, since the
    // merit of the day was earned with the Owls. After that it is refused as usual.
    EXPECT_EQ(bob.ask(GuildAttendance()).point, 0) << "nor one after the other";
    EXPECT_EQ(bob.refused(GuildAttendance()), "guild.attended");
}

TEST_F(ServerGuilds, EndWithTheirLastMember) {
    foundOwls();
    bob.ask(joining(owls().Id()));
    // The master can neither leave nor end the guild while Bob is in it, and a member cannot end
    // it at all.
    EXPECT_EQ(ann.refused(GuildLeave()), "guild.masterstays");
    EXPECT_EQ(bob.refused(GuildDestroy()), "guild.noright");
    EXPECT_EQ(ann.refused(GuildDestroy()), "guild.notalone");
    bob.ask(GuildLeave());
    // Now Cid waits instead of becoming a member. An applicant does not keep Ann from being alone,
    // so the guild can end, but he has to hear of it.
    owls().info.joinType = GuildSchema::JoinType::NeedAllow;
    cid.ask(joining(owls().Id()));
    const Heard<GuildDestroy::Result> ends(cid.client);
    ann.ask(GuildDestroy());
    TestEngine::frames(5);
    EXPECT_THAT(ends.all, SizeIs(1)) << "he waited there";
    EXPECT_FALSE(guilds.of(game.server).find("Owls"));
    EXPECT_EQ(rankOf(ann), GuildMemberType::None);
    // Ending a guild costs its master the same wait as leaving one.
    EXPECT_EQ(ann.refused(joining(wanderers)), "guild.wait");
}

// Nobody would ever answer who has applied.
TEST_F(ServerGuilds, EndWhenTheirOnlyMemberDeletesHisCharacter) {
    foundOwls(GuildSchema::JoinType::NeedAllow);
    for (TestPlayer* const each : {&bob, &cid}) each->ask(joining(owls().Id()));
    // Bob is away when the guild ends and has to find a letter, while Cid is still there. Both
    // kinds of applicants have to be set free.
    bob.there().leaveCharacter();
    ann.theirs().team.level = 30;
    DeleteTeam gone;
    gone.teamId = id(ann);
    ann.ask(gone);
    EXPECT_FALSE(guilds.of(game.server).find("Owls"));
    EXPECT_EQ(cid.refused(joining(wanderers)), "") << "he waits there no longer";
    const auto& letters = *mailboxes.of(game.server, id(bob)).mails;
    EXPECT_EQ(letters.back()->type, static_cast<int32_t>(MailType::GuildJoinRejected));
}

// Else whoever founds one after the other fills the memory with what they have said.
TEST_F(ServerGuilds, TakeTheirTalkAlong) {
    // The server's own talks of the guilds, taken by their name, so that the test can count them.
    const SharedState<std::map<uint64_t, ChatHistoryList<GuildChatItem>>> talks("guildchat");
    GuildChat line;
    line.msg = "Hello";
    for (const char* const name : {"Owls", "Foxes", "Cats"}) {
        // A founding costs 500, so 1000 would last for two guilds and not for the third.
        ann.team->team.gold = ann.theirs().team.gold = 1000;
        ann.ask(founding(name));
        ann.ask(line);
        ann.ask(GuildDestroy());
        skipSeconds(GuildLife::rules().cooltime_destroy_join);
    }
    // Three guilds have talked and ended, but the talk of just one is left.
    EXPECT_THAT(talks.of(game.server), SizeIs(1));
}

TEST_F(ServerGuilds, ShowOnlyPicturesThatTheirLeaderHasSent) {
    foundOwls();
    const auto changing = [](uint64_t mark) {
        GuildChangeMark request;
        request.idx = mark;
        return request;
    };
    Pictures all(game.server);
    // A reserved number belongs to whoever reserved it, and has no picture until put() brings one.
    // The cases below depend on both.
    const uint64_t hers = all.reserve(id(ann), 0), his = all.reserve(id(bob), 0);
    for (const uint64_t uid : {hers, his}) all.put(uid, std::vector<uint8_t>{1});
    // Both sides get the crystals, as with the gold above, so that client and server agree on what
    // Ann has.
    for (TeamInfo* const each : bothSides(ann))
        each->addCrystal({.platform = Platform::Character, .crystal = 100});
    // Neither no mark at all, nor an unknown number, nor a picture of somebody else, nor a number
    // next to it is accepted.
    for (const uint64_t mark : {uint64_t{0}, uint64_t{10'000}, his, his + 1})
        EXPECT_EQ(ann.refused(changing(mark)), "guild.badmark");
    EXPECT_EQ(bob.refused(changing(3)), "guild.none");
    ann.ask(changing(hers));
    EXPECT_EQ(owls().info.mark, hers);
    EXPECT_EQ(ann.refused(changing(all.reserve(id(ann), 0))), "guild.badmark") << "it has not come";
    // She reserves once more. The picture that the guild shows has to survive this, and goes when
    // the guild has taken another mark.
    all.reserve(id(ann), 0);
    EXPECT_FALSE(all.get(hers).empty()) << "it belongs to the guild";
    ann.ask(changing(3));
    EXPECT_TRUE(all.get(hers).empty());
    ann.ask(changing(3)); // as another leader has done meanwhile: free
    // The founding took 500 of 1000 and the changes 300, which leaves 200. Setting the mark that
    // is already there has cost nothing.
    EXPECT_EQ(ann.theirs().team.gold, 200);
}

// Otherwise players who wait long enough could take over the sample game's guilds, their castle, and all that
// it has earned.
TEST_F(ServerGuilds, KeepThoseWhoLeadThemFromTheBeginning) {
    ann.ask(joining(wanderers));
    skipDays(40);
    GuildChangeMemberClassType claim;
    claim.memberid = id(ann);
    claim.type = GuildMemberType::Master;
    // With this flag the request is a claim against leaders who have stayed away. In a guild that
    // was founded by a player it can succeed after such a time, as the tests of ServerGuildRanks
    // show.
    claim.degrade = true;
    EXPECT_EQ(ann.refused(claim), "guild.masterdecides");
}

// Ann leads, Bob is her deputy, Cid a member.
class ServerGuildRanks : public ServerGuilds {
protected:
    ServerGuildRanks() {
        foundOwls();
        for (TestPlayer* const each : {&bob, &cid}) each->ask(joining(owls().Id()));
        // Follows the joining, because a rank can be given only to somebody who is already in the
        // guild.
        ann.ask(giving(bob, GuildMemberType::SubMaster));
    }
    // With degrade the request takes a rank from leaders who are away. Without it, it is an
    // ordinary change by somebody above.
    GuildChangeMemberClassType giving(const TestPlayer& whom, GuildMemberType rank, bool degrade = false) {
        GuildChangeMemberClassType request = takingIn(whom);
        request.type = rank;
        request.degrade = degrade;
        return request;
    }
    // As if he had signed in and left 30 days ago.
    void stayAway(const TestPlayer& who) const {
        const uint64_t teamId = id(who);
        const uint32_t then = TimeUtil::GetCurrentUSec() - 30 * TimeUtil::Const_SecPerDay;
        // Has to happen while he is still signed in, since theirs() is his character on the
        // server.
        who.theirs().team.lastLoginTime = then;
        who.there().leaveCharacter();
        // Has to come after he has left: leaving counts as having been there just now, and would
        // put the present time in place of this one.
        lastConditions.of(game.server, teamId).at = then;
    }
    static GuildBanMember removing(const TestPlayer& whom) {
        GuildBanMember request;
        request.memberid = id(whom);
        return request;
    }
};

TEST_F(ServerGuildRanks, ComeFromThoseAbove) {
    using enum GuildMemberType;
    struct Case {
        TestPlayer& asks;
        GuildChangeMemberClassType request;
        const char* why;
    };
    // A deputy can give neither his own rank nor a higher one, and cannot touch the master. Nobody
    // gives himself a rank, the master included, and Waiting and Rejected are not ranks to give.
    // Cid's claim fails for want of a right because he has just joined: after 30 days the answer
    // is a different one, as a test below shows.
    const Case cases[] = {
        {cid, giving(cid, Elder), "guild.noright"},       {bob, giving(bob, Master), "guild.noright"},
        {bob, giving(cid, Master), "guild.noright"},      {bob, giving(cid, SubMaster), "guild.noright"},
        {bob, giving(ann, Member), "guild.noright"},      {ann, giving(ann, Member), "guild.noright"},
        {ann, giving(cid, Waiting), "guild.noright"},     {ann, giving(cid, Rejected), "guild.noright"},
        {ann, giving(cid, Member), "guild.samerank"},     {cid, giving(cid, Master, true), "guild.noright"},
        {ann, giving(bob, Member, true), "guild.noright"}};
    for (const auto& [asks, request, why] : cases)
        EXPECT_EQ(asks.refused(request), why) << asks.team->Name().get() << toText(request.type);
    EXPECT_EQ(cid.refused(removing(ann)), "guild.noright");
    EXPECT_EQ(bob.refused(removing(ann)), "guild.noright");
    EXPECT_EQ(bob.refused(removing(bob)), "guild.noright");

    // Elder is below Bob's own rank, so he may give it.
    EXPECT_EQ(bob.refused(giving(cid, Elder)), "");
    // There is one master, so giving this rank away is an exchange: Ann becomes the deputy, and
    // the guild's record has to name Bob. She can still send Cid away afterwards, though he is an
    // elder by now.
    ann.ask(giving(bob, Master));
    EXPECT_EQ(rankOf(bob), Master);
    EXPECT_EQ(rankOf(ann), SubMaster);
    EXPECT_EQ(owls().info.masterName, "Bob");
    ann.ask(removing(cid));
    EXPECT_EQ(rankOf(cid), None);
}

// Otherwise a leader could take newcomers in and send them away, and no other guild could have them for a
// day.
TEST_F(ServerGuildRanks, KeepNobodyAwayFromOthersWhomTheyHaveJustTakenIn) {
    // Attendance right after joining must not make him count as somebody who has been there for
    // long.
    cid.ask(GuildAttendance()); // his client does it when he looks at the guild
    ann.ask(removing(cid));
    EXPECT_EQ(cid.refused(joining(wanderers)), "");
    // Bob has been a member for an hour now, so being sent away costs him a day at other guilds.
    // Cid, who was sent away at once, is free.
    skipSeconds(3600);
    ann.ask(removing(bob));
    EXPECT_EQ(bob.refused(joining(wanderers)), "guild.waitaday");
}

// A leader could send away all others just before a siege: they would have to wait for a day.
TEST_F(ServerGuildRanks, TakeBackAtOnceWhomOneOfThemHasSentAway) {
    // Otherwise he would count as just taken in, being sent away would cost him nothing, and there
    // would be no wait to lift.
    skipSeconds(3600);
    bob.ask(removing(cid));
    EXPECT_TRUE(GuildLife::mustWaitToTakePart(cid.there()));
    for (int i = 0; i < 2; ++i) { // that leader does it again
        EXPECT_EQ(cid.refused(joining(wanderers)), "guild.waitaday");
        EXPECT_EQ(cid.refused(joining(owls().Id())), "");
        // He may apply at the guild that sent him away, but somebody has to let him in. That lifts
        // the wait of a day, the second time as well.
        ann.ask(takingIn(cid));
        EXPECT_FALSE(GuildLife::mustWaitToTakePart(cid.there()));
        if (i == 0) bob.ask(removing(cid));
    }
    // Long enough after he was taken in that his leaving is not a mere withdrawal. Now his own
    // guild makes him wait too.
    skipSeconds(10);
    cid.ask(GuildLeave());
    EXPECT_EQ(cid.refused(joining(owls().Id())), "guild.wait") << "he has gone himself";
}

// In a guild that is open to all he would be back at once.
TEST_F(ServerGuildRanks, DecideAnewOnWhomTheyHaveSentAway) {
    ann.ask(removing(cid));
    cid.ask(joining(owls().Id()));
    // The Owls are open to all, yet he has to wait for a decision because he was sent away.
    EXPECT_EQ(rankOf(cid), GuildMemberType::Waiting);
    ann.ask(takingIn(cid));
    cid.ask(GuildLeave());
    skipDays(1);
    // Ann has taken him back in the meantime, so the old dismissal no longer counts and he gets in
    // without anybody's help.
    cid.ask(joining(owls().Id()));
    EXPECT_EQ(rankOf(cid), GuildMemberType::Member) << "by himself";
}

TEST_F(ServerGuildRanks, WriteToWhomTheySendAwayWhileHeIsGone) {
    const GuildBanMember ban = removing(cid);
    cid.there().leaveCharacter();
    ann.ask(ban);
    // The letter carries the name of the guild, so he learns which one it was.
    EXPECT_EQ(mailboxes.of(game.server, ban.memberid).mails->back()->msg, "Owls");
}

TEST_F(ServerGuildRanks, WriteToWhomTheyTakeInOrPutFirstWhileHeIsGone) {
    const auto lastMail = [&](uint64_t teamId) { return mailboxes.of(game.server, teamId).mails->back(); };
    const auto leading = giving(bob, GuildMemberType::Master), takingBack = takingIn(cid);
    // Cid is sent away first so that he can apply again, and then be taken in while he is gone.
    ann.ask(removing(cid));
    owls().info.joinType = GuildSchema::JoinType::NeedAllow;
    cid.ask(joining(owls().Id()));
    for (TestPlayer* const each : {&bob, &cid}) each->there().leaveCharacter();
    ann.ask(takingBack);
    EXPECT_EQ(lastMail(takingBack.memberid)->msg, "Owls");
    ann.ask(leading);
    // The letter about a new master names him, while that about being taken in names the guild.
    EXPECT_EQ(lastMail(leading.memberid)->msg, "Bob");
    const uint64_t former = id(ann);
    ann.there().leaveCharacter();
    // Time for letters that the server would write in its regular work. Ann gave the rank away
    // herself and must not be told by a letter.
    TestEngine::frames(2 * Chore::onceInSecond);
    EXPECT_EQ(std::ranges::count(mailboxes.of(game.server, former).mails, "Bob", &MailSchema::msg), 0)
        << "it was her wish";
}

TEST_F(ServerGuilds, CountForWhomTheyTakeInWhileHeIsGone) {
    // Turns the first achievement into one for joining a guild, so the test does not depend on
    // what the data hold.
    auto& row = changeable(*Data::AchievementTable()->Get(1));
    row.taskType = AchievementTaskType::GuildJoin;
    foundOwls(GuildSchema::JoinType::NeedAllow);
    bob.ask(joining(owls().Id()));
    const auto accepting = takingIn(bob);
    bob.there().leaveCharacter();
    ann.ask(accepting);
    // He signs in twice. The first time has to count what happened while he was gone, and the
    // second must not count it again.
    for (int i = 0; i < 2; ++i) {
        bob.select(accepting.memberid);
        EXPECT_EQ(bob.team->achievement.getProgress(row.id), 1);
    }
}

TEST_F(ServerGuildRanks, KeepTheMasterWhoIsStillThere) {
    const uint32_t then = TimeUtil::GetCurrentUSec() - 30 * TimeUtil::Const_SecPerDay;
    // A claim needs a member of long standing. Without this line Cid would be refused for his own
    // sake, and nothing would be learned about the master.
    owls().findMember(id(cid))->joined = then;
    const auto claim = giving(cid, GuildMemberType::Master, true);
    EXPECT_EQ(cid.refused(claim), "guild.stillthere");
    EXPECT_EQ(cid.refused(giving(bob, GuildMemberType::Member, true)), "guild.stillthere");
    // An old sign-in says nothing about somebody who is still playing.
    for (TestPlayer* const each : {&ann, &bob}) each->theirs().team.lastLoginTime = then;
    EXPECT_EQ(cid.refused(claim), "guild.stillthere") << "she plays on since then";
    const uint64_t master = id(ann);
    const auto relief = giving(ann, GuildMemberType::Member, true);
    ann.there().leaveCharacter();
    EXPECT_EQ(cid.refused(claim), "guild.stillthere") << "she has just lost her line";
    // From here on Ann counts as away for 30 days. Bob has not left yet, and he goes before Cid.
    lastConditions.of(game.server, master).at = then;
    // Lowering the master without naming another would leave the guild without one, so it is
    // refused even now.
    EXPECT_EQ(cid.refused(relief), "guild.noright") << "nobody would lead";
    EXPECT_EQ(cid.refused(claim), "guild.leadersfirst") << "her deputy is still there";
    stayAway(bob);
    cid.ask(claim);
    EXPECT_EQ(rankOf(cid), GuildMemberType::Master);
    // A master who was away becomes a plain member, and not the deputy as after handing the rank
    // over.
    EXPECT_EQ(rankOf(ann), GuildMemberType::Member);
}

// A damaged page has taken it along, and left her character.
TEST_F(ServerGuildRanks, GoOnWhenTheAccountOfTheMasterIsLost) {
    const LogCapture log;
    const uint64_t master = id(ann);
    owls().findMember(id(cid))->joined -= 30 * TimeUtil::Const_SecPerDay;
    // Takes the account from her connection, so that nothing there holds on to it when it is saved
    // and put away next.
    ann.there().setAccount(nullptr);
    // Writes everything and lets go of what is loaded. Otherwise the deletion below would change
    // the database, while the server still worked with its copy.
    game.server.accounts.saveAndRest();
    game.server.accounts.database().run(
        "DELETE FROM accounts WHERE id = (SELECT account FROM characters WHERE id = ?)", master);
    // Makes sure that the account is really lost. Otherwise the claim below would say something
    // about a master who is just away.
    ASSERT_FALSE(game.server.accounts.isThere(master));
    // The deputy has to be away too, or he would come before Cid.
    stayAway(bob);
    EXPECT_EQ(cid.refused(giving(cid, GuildMemberType::Master, true)), "");
    EXPECT_EQ(rankOf(cid), GuildMemberType::Master);
}

// Friends come back from their holidays, and the first of them would take the guild from its master.
TEST_F(ServerGuildRanks, KeepTheMasterWhoCouldNotCome) {
    owls().findMember(id(cid))->joined -= 30 * TimeUtil::Const_SecPerDay;
    const auto claim = giving(cid, GuildMemberType::Master, true);
    for (TestPlayer* const each : {&ann, &bob}) each->there().leaveCharacter();
    // One leap without a frame between, so the server has not seen these days and does not hold
    // them against Ann.
    skipDays(25); // the server was off
    TestEngine::frames(2);
    EXPECT_EQ(cid.refused(claim), "guild.stillthere");
    // Now frames run after each single day, so the server was on and she could have come. After 21
    // such days the claim is granted.
    for (int day = 0; day < 21; ++day) {
        skipDays(1);
        TestEngine::frames(2);
    }
    EXPECT_EQ(cid.refused(claim), "");
}

TEST_F(ServerGuildRanks, WriteToLeadersWhoLoseTheirRankWhileTheyAreAway) {
    owls().findMember(id(cid))->joined -= 30 * TimeUtil::Const_SecPerDay;
    const auto relief = giving(bob, GuildMemberType::Member, true);
    stayAway(bob);
    // Cid is a plain member, and may do this because Bob has been away for so long.
    cid.ask(relief);
    EXPECT_EQ(mailboxes.of(game.server, relief.memberid).mails->back()->msg, "Owls");
    EXPECT_EQ(owls().news.back()->type, GuildNewsType::ChangeMemberType);
}

TEST_F(ServerGuildRanks, GoOnWithTheHighestWhenTheMasterDeletesHisCharacter) {
    ann.theirs().team.level = 30;
    DeleteTeam gone;
    gone.teamId = id(ann);
    ann.ask(gone);
    EXPECT_EQ(rankOf(bob), GuildMemberType::Master);
    EXPECT_EQ(rankOf(ann), GuildMemberType::None);
    // The name in the guild's record has to follow the new master, as when the rank is handed
    // over.
    EXPECT_EQ(owls().info.masterName, "Bob");
}

// A deputy may have left the game half a year ago.
TEST_F(ServerGuildRanks, GoOnWithSomebodyWhoStillComes) {
    stayAway(bob);
    ann.theirs().team.level = 30;
    DeleteTeam gone;
    gone.teamId = id(ann);
    ann.ask(gone);
    // Bob has the higher rank but has been away for 30 days, so he is passed over for Cid, who is
    // there.
    EXPECT_EQ(rankOf(cid), GuildMemberType::Master);
}

TEST_F(ServerGuildRanks, ForgetCharactersThatAreGone) {
    constexpr uint64_t gone = 987'654;
    for (const auto rank : {GuildMemberType::Member, GuildMemberType::Waiting}) {
        // The record belongs to a character that does not exist, so there is nobody to write to or
        // to look up. Removing it has to work all the same, for a member and for an applicant, and
        // leaves the three real members.
        owls().members.push_back(std::make_shared<GuildJoinStateSchema>(owls().info, gone, rank));
        GuildBanMember request;
        request.memberid = gone;
        EXPECT_EQ(ann.refused(request), "");
        EXPECT_THAT(owls().members, SizeIs(3));
    }
}

TEST_F(ServerGuildRanks, ShareOnlyWhatIsThere) {
    // More than 32 bits can hold, while a single share is a 32-bit number. The sum below is right
    // only if the funds are counted with 64 bits: 5 - 2 = 3 thousand millions.
    owls().info.gold = 5'000'000'000;
    const auto sharing = [](const TestPlayer& whom, RewardType type, int32_t amount) {
        GuildDistributeTax request;
        request.memberid = id(whom);
        request.pointType = type;
        request.distribution = amount;
        return request;
    };
    EXPECT_EQ(cid.refused(sharing(cid, RewardType::Gold, 1)), "guild.noright");
    EXPECT_EQ(bob.refused(sharing(bob, RewardType::Gold, -5)), "guild.badshare");
    EXPECT_EQ(bob.refused(sharing(bob, RewardType::SkyLight, 5)), "guild.badshare");
    // Crystals may be shared, but the guild has none. The two cases before fail for what they ask:
    // a negative amount, and a kind that is not shared at all.
    EXPECT_EQ(bob.refused(sharing(bob, RewardType::Crystal, 5)), "guild.poor");
    const auto reply = bob.ask(sharing(cid, RewardType::Gold, 2'000'000'000));
    EXPECT_EQ(reply.memberName, "Cid");
    EXPECT_EQ(owls().info.gold, 3'000'000'000);
    const auto& mails = mailboxes.of(cid.there()).mails;
    // Looks for the letter by the id in the reply, since Cid may have others.
    const auto mail = std::ranges::find(mails, reply.mailId, &MailSchema::Id);
    ASSERT_NE(mail, mails.end());
    EXPECT_EQ((*mail)->ParseReward(cid.theirs())->points->Gold(), 2'000'000'000);
}

// A coin each, to keep him from his share.
TEST_F(ServerGuildRanks, KeepNobodyFromWhatOthersShare) {
    owls().info.gold = 100;
    GuildDistributeTax coin;
    coin.memberid = id(cid);
    coin.pointType = RewardType::Gold;
    coin.distribution = 1;
    // The funds of 100 last for all the coins here, so the eleventh is refused for its number and
    // not for want of gold.
    for (int i = 0; i < 10; ++i) EXPECT_EQ(bob.refused(coin), "");
    EXPECT_EQ(bob.refused(coin), "request.toooften");
    // The limit holds for one giver and one receiver together: Ann may still give to Cid, and Bob
    // to Ann.
    EXPECT_EQ(ann.refused(coin), "");
    coin.memberid = id(ann);
    EXPECT_EQ(bob.refused(coin), "") << "all others have their share";
}

// However he divides it, and whatever he does afterwards.
TEST_F(ServerGuildRanks, ReadWhatTheirLeaderHasTaken) {
    owls().info.gold = 1000;
    GuildDistributeTax share;
    share.memberid = id(bob);
    share.pointType = RewardType::Gold;
    share.distribution = 100;
    // Three shares of 100 to the same member become one entry of the news with the sum of 300, so
    // dividing it does not fill the list.
    for (int i = 0; i < 3; ++i) bob.ask(share);
    // 79 changes of the level are more than the 50 entries that a guild shows. The entry about the
    // gold has to be among them nevertheless, although it is older than all of these.
    for (int32_t level = 1; level < 80; ++level) {
        GuildChangeOption change;
        change.limitLevel = level;
        NetMsgExtension::Request(change, bob.client);
        TestEngine::wait(0.1f);
    }
    GuildGetBasicInfo look;
    look.id = owls().Id();
    const auto news = cid.ask(look).news;
    EXPECT_THAT(news, SizeIs(50));
    const auto taken =
        std::ranges::find(news, GuildNewsType::CastleTaxDistributedWithType, &GuildNewsSchema::type);
    ASSERT_NE(taken, news.end());
    EXPECT_EQ((*taken)->narg0, 300);
}

TEST_F(ServerGuildRanks, WriteNoticesThatFit) {
    GuildChangeOption request;
    EXPECT_EQ(cid.refused(request), "guild.noright");
    request.limitLevel = -1;
    EXPECT_EQ(bob.refused(request), "guild.badoption");
    // Valid again, so that the next refusal is for the notice alone. Its 71 letters are too many.
    request.limitLevel = 0;
    request.chatNotice = std::string(71, 'a');
    EXPECT_EQ(bob.refused(request), "guild.badnotice");
    // Tags are taken out, also one that is never closed, while the text and the line break stay.
    request.notice = "<size=900>Owls</size>\nmeet <#ff0000>here";
    request.chatNotice = "<sprite=coin>Hello";
    // The level of 0 changes nothing about who may join, so this request must not add to the news.
    const std::size_t news = owls().news.size();
    bob.ask(request);
    EXPECT_EQ(owls().info.notice, "Owls\nmeet here");
    EXPECT_THAT(owls().news, SizeIs(news)) << "it is open to the same as before";
    GuildGetBasicInfo look;
    look.id = owls().Id();
    EXPECT_EQ(cid.ask(look).chatNotice, "Hello");
}

// A battle needs two of the sample game's guilds, so there are always two.
TEST_F(ServerGuilds, MeetAlsoWhenTheFirstOnesHaveEnded) {
    // Takes away the guilds 1 and 2. The two opponents then have to come from those that are left.
    std::erase_if(guilds.of(game.server).all, [](const auto& each) { return each->Id() <= nightWatch; });
    EXPECT_THAT(GuildLife::opponents({&ann.there()}), SizeIs(2));
}

// There may be thousands of guilds, and all players would wait in each frame in which anybody asks for his
// own.
TEST_F(ServerGuilds, AreOnlyComparedWithWhatIsSavedOnceSomebodyHasFoundThem) {
    // Stands in the server's list like any other guild and counts how often it is compared with
    // what is saved, which is when sync() runs.
    struct Watched : Guild {
        int looks = 0;
        void sync(ISynchronizer& s) override {
            ++looks;
            Guild::sync(s);
        }
    };
    const auto other = std::make_shared<Watched>();
    other->info.Id = 77;
    guilds.of(game.server).all.push_back(other);
    // Each round has one find() for this guild, and that is the one look that is added. The
    // frames, the founding and the list go past it without a look. In the second round the
    // founding is refused, as Ann has her guild by then.
    for (const int looks : {1, 2}) {
        EXPECT_TRUE(guilds.of(game.server).find(77));
        TestEngine::frames(2);
        ann.refused(founding("Owls"));
        ann.refused(GuildGetList());
        EXPECT_EQ(other->looks, looks);
    }
}

// Whenever the machine fails after that, the guild is there and the gold is not.
TEST(SavedGuilds, AreThereOnceTheirFoundersHearOfThem) {
    TestEngine engine;
    const TempFolder folder, left;
    uint64_t ann = 0;
    {
        TestGame game(folder.path);
        TestPlayer player(game, "Ann", "Crusader", 9);
        ann = id(player);
        player.theirs().team.gold = 600;
        player.ask(founding("Owls"));
        // Copies the folder right after the answer, while the game still runs and has not been
        // closed properly. The copy holds what a failing machine would leave.
        std::filesystem::copy(folder.path, left.path, std::filesystem::copy_options::recursive);
    }
    TestGame game(left.path);
    EXPECT_TRUE(guilds.of(game.server).of(ann));
    // 600 - 500 = 100: the guild and its price have to be saved together, before the founder hears
    // of it.
    EXPECT_EQ(game.server.accounts.character(ann)->team.gold, 100);
}

} // namespace
} // namespace game
