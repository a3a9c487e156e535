/*
 * Exercises one guild's state in memory: members, stores, raid ranks, donations and chat, and its
 * trip through the synchronizer. Rows are shared pointers, so a test can keep one and look at it
 * again after a later call. Materials and skylight do not fall below zero. Lookups of absent rows
 * answer with null, zero or an empty list, while a missing skill is created on being asked for.
 */
#include "state/guild/GuildInfo.h"

#include <gmock/gmock.h>

#include "data/characters/levels/LevelTable.h"
#include "records/guild/GuildChatItem.h"
#include "records/guild/GuildDonateHistory.h"
#include "records/guild/GuildExpDungeonSchema.h"
#include "records/guild/GuildItemSchema.h"
#include "records/guild/GuildJoinStateSchema.h"
#include "records/guild/GuildNewsSchema.h"
#include "records/guild/GuildRaidParticipant.h"
#include "records/guild/GuildRaidSchema.h"
#include "records/guild/GuildSkillSchema.h"
#include "state/guild/GuildSimpleInfo.h"
#include "tests/support/RecordBytes.h"
#include "tests/support/SampleData.h"
#include "tests/support/TestClock.h"

namespace game {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

constexpr int32_t most = std::numeric_limits<int32_t>::max();

class GuildInfoTest : public testing::Test {
protected:
    GuildInfoTest() {
        guild.info.Id = 5;
        guild.info.guildName = "Wolves";
    }

    void addMember(uint64_t teamId, GuildMemberType type) {
        guild.members.push_back(std::make_shared<GuildJoinStateSchema>(guild.info, teamId, type));
    }

    GuildInfo guild;
};

TEST_F(GuildInfoTest, TravelsWithoutAbsentRows) {
    const SampleData data;
    guild.AddExp(1000);
    EXPECT_GT(guild.Level, 1);
    addMember(1, GuildMemberType::Master);
    guild.members.push_back(nullptr);
    guild.raids.push_back(nullptr);
    guild.addMaterial(7, 3);
    // Called for its effect: the missing skill is created at level 1, which the copy has to carry.
    guild.findSkill(2);

    const std::vector<uint8_t> bytes = SynchronizerMem::Save(guild);
    SynchronizerMem s(bytes);
    GuildInfo copy;
    copy.sync(s);
    EXPECT_EQ(copy.Name(), "Wolves");
    EXPECT_EQ(copy.Level, guild.Level);
    EXPECT_EQ(copy.members.size(), 1u);
    EXPECT_THAT(copy.raids, IsEmpty());
    EXPECT_EQ(copy.getMaterial(7), 3);
    EXPECT_EQ(copy.skills.at(0)->level, 1);
}

TEST_F(GuildInfoTest, StoresMaterialsAndSkylight) {
    EXPECT_EQ(guild.addMaterial(7, 5)->guildId, 5u);
    EXPECT_EQ(guild.removeMaterial(7, -4)->num, 5); // makes nothing
    EXPECT_TRUE(guild.hasMaterial(7, 5));
    // Taking 9 of 5 leaves 0 and still returns the row, whereas material 8 has no row and so fails
    // even a demand for 0.
    EXPECT_EQ(guild.removeMaterial(7, 9)->num, 0);
    EXPECT_FALSE(guild.hasMaterial(7, 1));
    EXPECT_FALSE(guild.hasMaterial(8, 0));
    EXPECT_EQ(guild.removeMaterial(8, 1), nullptr);
    EXPECT_EQ(guild.getMaterial(8), 0);

    guild.addSkylight(most);
    // One more would overflow int32_t, so the sum stays at the limit. Then most - (most - 1)
    // leaves 1, and taking 2 from it stops at 0.
    guild.addSkylight(1);
    EXPECT_EQ(guild.info.skylight, most);
    guild.removeSkylight(most - 1);
    guild.removeSkylight(2);
    EXPECT_EQ(guild.info.skylight, 0);

    const auto skill = guild.findSkill(3);
    skill->level = 4;
    EXPECT_EQ(guild.findSkill(3), skill);
}

TEST_F(GuildInfoTest, WhoWaitsIsNoMember) {
    addMember(1, GuildMemberType::Waiting);
    addMember(2, GuildMemberType::Member);
    addMember(3, GuildMemberType::Master);
    // The waiting team has a row in members too, yet is counted apart: 2 members and 1 waiting.
    EXPECT_EQ(guild.GetSimpleInfo()->memberCount, 2);
    EXPECT_EQ(guild.getWaitingCount(), 1);
    guild.RemoveMember(2);
    EXPECT_EQ(guild.findMember(2), nullptr);
    EXPECT_EQ(guild.findMember(3)->memberType, static_cast<int32_t>(GuildMemberType::Master));
    EXPECT_EQ(guild.getMemberCount(), 1);
}

TEST_F(GuildInfoTest, RanksRaidersByDamage) {
    const auto raider = [](uint64_t teamId, uint64_t raidId, float dmg) {
        auto participant = std::make_shared<GuildRaidParticipant>(teamId, "", raidId);
        participant->dmg = dmg;
        return participant;
    };
    guild.SetParticipants({raider(1, 10, 500), raider(2, 10, 300), raider(3, 10, 500), raider(2, 11, 1)});
    const auto rankOf = [&](uint64_t raidId, uint64_t teamId) {
        // 0 is neither a rank nor the -1 for not found, so a rank left unset would show.
        int32_t rank = 0;
        const auto found = guild.GetGuildRaidParticipant(raidId, teamId, rank);
        EXPECT_EQ(found != nullptr, rank > 0);
        return rank;
    };
    EXPECT_EQ(rankOf(10, 1), 1);
    EXPECT_EQ(rankOf(10, 3), 1);
    // Two share the first place with 500, so the next one is third and not second.
    EXPECT_EQ(rankOf(10, 2), 3);
    EXPECT_EQ(rankOf(10, 4), -1);
    EXPECT_EQ(rankOf(12, 1), -1);
    EXPECT_EQ(guild.GetGuildRaidParticipantsByTeam(2).size(), 2u);
    guild.RemoveGuildRaidParticipants(10);
    EXPECT_EQ(guild.GetGuildRaidParticipantsByTeam(2).size(), 1u);
}

TEST_F(GuildInfoTest, KeepsTheDonationsOfThisGameWeek) {
    TestClock clock(TestClock::utc(2024, 5, 6));
    const auto donate = [&](uint64_t teamId, int32_t skylight) {
        const auto entry = std::make_shared<GuildDonateHistory>();
        entry->teamId = teamId;
        entry->skylight = skylight;
        entry->time = TimeUtil::GetCurrentUSec();
        guild.AddDonateHistory(entry);
    };
    const auto donated = [&](uint64_t teamId, int32_t count) {
        std::vector<int32_t> amounts;
        for (const auto& entry : guild.GetDonateHistory(teamId, count)) amounts.push_back(entry->skylight);
        return amounts;
    };
    donate(1, 10);
    // Dates a week apart fall in different game weeks, whatever weekday such a week begins on.
    clock.set(TestClock::utc(2024, 5, 13));
    for (const int32_t amount : {20, 30, 40}) donate(1, amount);
    donate(2, 50);
    EXPECT_THAT(donated(1, 2), ElementsAre(40, 30));
    // A count of 0 means no limit. The newest come first, and the 10 of the week before is left
    // out.
    EXPECT_THAT(donated(1, 0), ElementsAre(40, 30, 20));
    clock.set(TestClock::utc(2024, 5, 20));
    EXPECT_THAT(donated(2, 1), IsEmpty());
}

TEST_F(GuildInfoTest, HandsOverChatToBeSaved) {
    const auto line = [](const char* msg) {
        auto chat = std::make_shared<GuildChatItem>();
        chat->msg = msg;
        return chat;
    };
    // These lines come newest first and do not count towards the batch to be saved. So c and d
    // wait, and e completes a batch of three.
    guild.InitChat({line("b"), line("a")});
    EXPECT_EQ(guild.AddChat(line("c")), nullptr);
    EXPECT_EQ(guild.AddChat(line("d")), nullptr);
    auto* const toSave = guild.AddChat(line("e"));
    ASSERT_NE(toSave, nullptr);
    EXPECT_EQ(toSave->size(), 3u);
    // The caller empties the list it was given, and f then starts a new batch. The chat shown
    // below keeps its lines all the same.
    toSave->clear();
    EXPECT_EQ(guild.AddChat(line("f")), nullptr);

    std::string shown;
    int32_t count;
    for (const auto& chat : guild.GetOnHoldedChat(0, count)) shown += chat->msg.get();
    EXPECT_EQ(shown, "abcdef");
    EXPECT_EQ(count, 6);
}

} // namespace
} // namespace game
