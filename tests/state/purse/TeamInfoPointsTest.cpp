/*
 * Checks how a TeamInfo holds, limits and spends its points, one balance for each kind of
 * RewardType. The tests change a new TeamInfo through its add, set and reduce calls and read the
 * balance back after each step, also after a call that was refused. Refusals are compared as text
 * through messageOf, and complaints about unsuitable kinds are read from a LogCapture. Crystals
 * are tested apart, since they are kept by platform and spent in a certain order.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <limits>

#include "data/rewards/CashPurchaseInfo.h"
#include "data/rewards/PointElem.h"
#include "data/store/BuyItemResultType.h"
#include "state/TeamInfo.h"
#include "tests/support/LogCapture.h"
#include "tests/support/MessageOf.h"

namespace game {
namespace {

using testing::ElementsAre;

using testing::FieldsAre;
using testing::HasSubstr;
using enum RewardType;

TEST(TeamInfoPoints, AreAddedAndSpentByKind) {
    TeamInfo hero;
    std::vector<PointElem> changes;
    for (const RewardType type : {Gold, Mileage, Topaz, WarpPoint, ArenaPoint, SkyLight}) {
        hero.setPoint(type, 10);
        hero.addPoint({type, 5}, &changes);
        // Only calls that are handed the list write to it, so this 1 is missing from changes while
        // 5 and -3 are there. The balance goes 10 + 5 - 1 - 3 = 11.
        hero.reducePoint(type, 1);
        EXPECT_TRUE(hero.reducePoint(type, 3, changes).absent());
        EXPECT_EQ(hero.getPoint(type), 11);
        EXPECT_EQ(messageOf([&] { hero.reducePoint(type, 12); }), format("insufficientpoint_{0}", type));
        EXPECT_EQ(hero.getPoint(type), 11);
        EXPECT_THAT(changes, ElementsAre(PointElem(type, 5), PointElem(type, -3)));
        changes.clear();
    }
}

TEST(TeamInfoPoints, StopAtTheEndsOfTheirRange) {
    using Small = std::numeric_limits<int32_t>;
    using Large = std::numeric_limits<int64_t>;
    // Topaz stops at the limits of 32 bits and gold at those of 64 bits. One more point at either
    // end leaves the balance there instead of wrapping round.
    const std::tuple<RewardType, int64_t, int64_t> cases[] = {{Topaz, Small::max(), Small::min()},
                                                              {Gold, Large::max(), Large::min()}};
    for (const auto& [type, most, least] : cases) {
        TeamInfo hero;
        hero.addPoint({type, most});
        hero.addPoint({type, 1});
        EXPECT_EQ(hero.getPoint(type), most);
        hero.setPoint(type, least);
        hero.addPoint({type, -1});
        EXPECT_EQ(hero.getPoint(type), least);
    }
}

TEST(TeamInfoPoints, TellWhatIsLacking) {
    TeamInfo hero;
    hero.team.gold = 5;
    BuyItemResultType err{};
    EXPECT_TRUE(hero.hasPoint(Gold, 5, err));
    EXPECT_EQ(err, BuyItemResultType::Ok);
    // Asking for 0 is refused when a reason is wanted, although the form without err accepts it
    // below. The reason is then the same as for too little gold.
    EXPECT_FALSE(hero.hasPoint(Gold, 0, err));
    EXPECT_EQ(err, BuyItemResultType::InsufficientGold);
    EXPECT_FALSE(hero.hasPoint(Topaz, 1, err));
    EXPECT_EQ(err, BuyItemResultType::InsufficientTopaz);
    EXPECT_TRUE(hero.hasPoint(Gold, 0));
    EXPECT_FALSE(hero.hasPoint({Gold, -1}));
    EXPECT_FALSE(hero.hasPoint(Gold, 6));
}

TEST(TeamInfoPoints, KindsWithoutABalanceAreLogged) {
    TeamInfo hero;
    const LogCapture log;
    EXPECT_EQ(hero.getPoint(Exp), 0);
    hero.setPoint(Exp, 5);
    // Crystals do not come in this way: the call logs twice, once for the attempt and once for the
    // refusal, and the total stays 0.
    hero.addPoint({Crystal, 3});
    EXPECT_EQ(hero.GetTotalCrystal(), 0);
    EXPECT_THAT(log.lines(), ElementsAre(HasSubstr("Invalid RewardType type:Exp\n"),
                                         HasSubstr("Invalid RewardType type:Exp val:5\n"),
                                         HasSubstr("addPoint Crystal 3\n"),
                                         HasSubstr("Invalid RewardType type:Crystal val:3\n")));
}

TEST(TeamInfoPoints, CrystalsGoThroughTheirBuckets) {
    TeamInfo hero;
    hero.platform = Platform::iOS;
    std::vector<std::tuple<RewardType, int64_t, int64_t>> heard;
    // Four additions follow but only two are heard: the 4 crystals of Character and one of the two
    // gold additions.
    hero.checkValidValue = [&](RewardType type, int64_t val, int64_t add) {
        heard.emplace_back(type, val, add);
    };
    hero.addCrystal({Platform::Character, "", 4});
    hero.addCrystal({Platform::iOS, "", 6});
    hero.addPoint({Gold, 2}, nullptr, true);
    hero.addPoint({Gold, 2});
    EXPECT_THAT(heard, ElementsAre(FieldsAre(Crystal, 4, 4), FieldsAre(Gold, 2, 2)));

    std::vector<PointElem> changes;
    // The 4 crystals of Character go first and the fifth comes from the 6 of iOS, hence
    // realCashUsed is 1. After one more, 10 - 5 - 1 = 4 are left, all of iOS, and both refusals
    // below leave them untouched.
    const Maybe<CashUseInfo> used = hero.reducePoint(Crystal, 5, changes);
    EXPECT_EQ(used->realCashUsed, 1);
    EXPECT_THAT(changes, ElementsAre(PointElem(Crystal, -5)));
    hero.reducePoint(Crystal, 1);
    EXPECT_EQ(messageOf([&] { hero.reducePoint(Crystal, 5); }), "insufficientpoint_Crystal");
    EXPECT_EQ(messageOf([&] { hero.reduceCrystal(5); }), "insufficientpoint_crystal");
    EXPECT_EQ(hero.getPoint(Crystal), 4);
    EXPECT_EQ(hero.GetCrystalOfPlatform(Platform::iOS), 4);
}

} // namespace
} // namespace game
