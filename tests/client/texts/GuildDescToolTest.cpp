/*
 * Checks the lines of a guild's news, from the record of an event to the finished sentence. The
 * static helper line makes a record and hands it to GuildDescTool, which reads the texts that are
 * loaded at that moment. That is why each test makes its own TestTexts, in the language it needs,
 * before it calls line.
 */
#include "client/texts/GuildDescTool.h"

#include <gtest/gtest.h>

#include "data/rewards/RewardType.h"
#include "records/guild/GuildNewsSchema.h"
#include "tests/support/SampleData.h"
#include "tests/support/TestEngine.h"
#include "tests/support/TestTexts.h"

namespace game {
namespace {

struct GuildDescToolTest : testing::Test {
    TestEngine engine;
    SampleData data;

    // What narg0, narg1 and idArg mean depends on the type. Shared-out taxes have the amount first
    // and the reward type second; a castle reward has them the other way round.
    static std::string line(GuildNewsType type, const std::string& name, int32_t narg0 = 0, int32_t narg1 = 0,
                            uint64_t idArg = 0) {
        return GuildDescTool::buildNewsMsg(*GuildNewsSchema::create(1, type, idArg, narg0, narg1, name));
    }
};

TEST_F(GuildDescToolTest, TellsTheGuildsNews) {
    const TestTexts texts;
    const auto gold = static_cast<int32_t>(RewardType::Gold);
    // Levels are written plainly but amounts with separators: 1200 against 5,000. Places count
    // from 0 in the record, so idArg 2 is place 3.
    const std::pair<std::string, const char*> cases[] = {
        {line(GuildNewsType::GuildLevelUp, "", 1200), "The guild has reached level 1200."},
        {line(GuildNewsType::ChangeJoinType, "", 2), "Ways to join: Closed"},
        {line(GuildNewsType::ChangeMemberType, "Annika", 9), "Annika is now: Deputy"},
        {line(GuildNewsType::RaidSuccess, "Village"), "Village is defeated."}, // no raid takes place there
        {line(GuildNewsType::ExpDungeonOpen, "OgreDen"), "Ogre Den is open."},
        {line(GuildNewsType::CastleTaxAcquired, "", 5000, 0), "Castle 1 has brought 5,000 gold in taxes."},
        {line(GuildNewsType::CastleTaxDistributedWithType, "Annika", 5000, gold),
         "Annika got 5,000 Gold from the taxes."},
        {line(GuildNewsType::CastleRewardAcquired, "", gold, 5000, 2), "The reward for place 3: 5,000 Gold"},
        {line(GuildNewsType::Union_Request, "Wolves"),
         "We have asked <color=#4479ff>Wolves</color> for a union."},
    };
    for (const auto& [text, expected] : cases) EXPECT_EQ(text, expected);
}

TEST_F(GuildDescToolTest, EveryKindOfNewsHasItsText) {
    for (const LanguageType language : {LanguageType::English, LanguageType::Korean}) {
        // Made anew in each round, so that one language is gone before the next is loaded.
        const TestTexts texts(language); // a missing one fails
        for (const GuildNewsType type : EnumUtil<GuildNewsType>::GetValues())
            if (type != GuildNewsType::None)
                EXPECT_EQ(line(type, "OgreDen", 2, 2).find('{'), std::string::npos);
    }
}

TEST_F(GuildDescToolTest, KoreanParticlesFollowTheName) {
    const TestTexts texts(LanguageType::Korean);
    // The name ends in a consonant, so the object particle has to be 을 and not 를.
    EXPECT_EQ(line(GuildNewsType::CastleAcquire, "OgreDen"), "오우거 굴을 차지했습니다.");
}

TEST_F(GuildDescToolTest, ANameWithBracesHarmsNothing) {
    TestTexts texts;
    // This text points to another one, by category and key, which is then filled in its place.
    texts.set("guildnews", "join", "welcome@newcomer");
    texts.set("welcome", "newcomer", "Welcome, {0}");
    // The name is put in last and not searched for places again, so its {9} stays as it is.
    EXPECT_EQ(line(GuildNewsType::Join, "{9}"), "Welcome, {9}");
}

} // namespace
} // namespace game
