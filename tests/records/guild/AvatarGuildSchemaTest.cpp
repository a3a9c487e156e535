/*
 * Checks the card that shows a character together with its guild, and the hash that tells whether
 * the card has changed. A card is built from a team row or a profile plus an optional membership,
 * and Set and SetGuild bring an existing one up to date. Code that writes a field directly has to
 * call RecalcHash afterwards.
 */
#include "records/guild/AvatarGuildSchema.h"

#include <gtest/gtest.h>

#include "data/characters/ChaoTable.h"
#include "records/guild/GuildJoinStateSchema.h"
#include "records/team/DetailTeamInfo.h"
#include "records/team/TeamTable.h"
#include "tests/support/TestRegistry.h"

namespace game {
namespace {

TEST(AvatarGuildSchema, ShowsACharacterAndItsGuild) {
    TestRegistry registry;
    auto& steps = registry.addTable<ChaoTable>();
    for (const int32_t grade : {1, 2}) {
        auto step = std::make_unique<ChaoData>();
        step->chaoGrade = grade;
        // The steps stand at 10 and 20 kills; the 15 of the team below lie between them and give
        // step 2.
        step->killCount = grade * 10;
        steps.Add(std::move(step));
    }
    steps.OnPostLoadData(true);

    TeamTable team;
    team.Id = 7;
    team.teamName = "Mira";
    team.raceType = "Archer";
    team.photoUid = 0x1234;
    team.level = 300;
    team.nation = 3;
    team.killedPlayerCount = 15;
    GuildJoinStateSchema guild(7);
    guild.guildId = 0x5678;
    guild.guildName = "Ravens";
    guild.mark = GuildSchema::CustomMarkIdx;
    guild.memberType = static_cast<int32_t>(GuildSchema::MemberType::Member);

    AvatarGuildSchema card(team, &guild);
    EXPECT_EQ(card.teamId, 7);
    EXPECT_EQ(card.raceType, RaceType::create("Archer"));
    EXPECT_EQ(card.guildName, "Ravens");
    EXPECT_EQ(card.chaoGrade, ChaoGrade::Step_2);
    EXPECT_TRUE(card.online);
    // A fixed number, so a change to the formula or to the fields it takes in shows up here.
    EXPECT_EQ(card.hash, 53234);

    // The same character from its profile, where it counts as offline.
    const DetailTeamInfo profile(team, {}, {}, {}, nullptr, {});
    AvatarGuildSchema fromProfile(profile, &guild);
    EXPECT_EQ(fromProfile.raceType, card.raceType);
    EXPECT_FALSE(fromProfile.online);
    // Being online counts in the hash, so the two cards have to match in it before they are
    // compared.
    fromProfile.online = true;
    fromProfile.RecalcHash();
    EXPECT_EQ(fromProfile.hash, card.hash);

    // Applicants show no guild. The rest is brought up to date.
    guild.memberType = static_cast<int32_t>(GuildSchema::MemberType::Waiting);
    team.level = 301;
    card.Set(team, &guild);
    EXPECT_EQ(card.level, 301);
    EXPECT_EQ(card.guildId, 0);
    EXPECT_TRUE(card.guildName.absent());
    const int32_t applicant = card.hash;
    card.SetGuild(nullptr);
    // Having no membership gives the same hash as having one that is still waiting.
    EXPECT_EQ(card.hash, applicant);
}

TEST(AvatarGuildSchema, TellsByItsHashWhetherWhatIsShownHasChanged) {
    AvatarGuildSchema card;
    card.teamName = "Mira";
    const auto hash = [&] {
        card.RecalcHash();
        return card.hash;
    };
    const int32_t before = hash();
    card.lastLoginTime = 5;
    // The login time is left out of the hash, so a new login alone does not make the card look
    // changed.
    EXPECT_EQ(hash(), before);
    card.online = true;
    EXPECT_NE(hash(), before);

    card.online = false;
    card.photoUid = 34;
    card.level = 56;
    // 1 is used in place of 0, which is kept for cards without a hash, such as the one from
    // CreateDeleted.
    EXPECT_EQ(hash(), 1) << "0 would mean that there is none";
    EXPECT_EQ(AvatarGuildSchema::CreateDeleted(9)->hash, 0);
}

} // namespace
} // namespace game
