/*
 * Checks 64-bit ids packed from bit fields: the upper word holds a date and time to the second,
 * the lower one, in genUnique, the server number and a sequence. The generator keeps both in
 * static state shared by the tests, so a test that sets the server has to put it back.
 */
#include "core/ids/Uid.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <thread>
#include <vector>

#include "core/generic/Exception.h"

namespace game {
namespace {

TEST(Uid, CarriesTimeServerAndSequence) {
    Uid::Init(5);
    Uid::ResetSeq();
    const DateTimeOffset before = DateTimeOffset::deviceNow();
    const uint64_t id = Uid::genUnique();
    EXPECT_EQ(static_cast<uint32_t>(id), 5u << 25 | 1);
    // An id keeps whole seconds, so its time may lie up to a second before the clock reading taken
    // first.
    EXPECT_GT(Uid::GetTime(id), before + -DateTimeOffset::ticksPerSecond);
    EXPECT_LE(Uid::GetTime(id), DateTimeOffset::deviceNow());
    Uid::Init(0);

    // Years count from 1984, so 40 stands for 2024.
    const uint64_t upper = 40u << 26 | 3 << 22 | 15 << 17 | 14 << 12 | 7 << 6 | 9;
    EXPECT_EQ(Uid::GetTime(upper << 32 | 1).text("yyyy-MM-dd HH:mm:ss"), "2024-03-15 14:07:09");
    EXPECT_THROW(Uid::GetTime(Uid::ContentsIds::CastleState), ArgumentException);
}

TEST(Uid, TellsWhatItStandsFor) {
    const uint64_t boss = Uid::genMon(Uid::Boss | Uid::AI);
    EXPECT_TRUE(Uid::IsBoss(boss) && Uid::IsAI(boss));
    const uint64_t player = Uid::genMon(Uid::EntityIdFlag::PC);
    EXPECT_FALSE(Uid::IsBoss(player) || Uid::IsAI(player));
    const uint64_t spawn = Uid::genSpawn(Uid::AI);
    // Shifted by 23, the upper word starts at bit 9; its year 34 gives the fixed date 2018-01-01.
    EXPECT_EQ(spawn >> 23, uint64_t{34u << 26 | 1 << 22 | 1 << 17} << 9 | 2 << 2 | 1);
    EXPECT_FALSE(Uid::IsBoss(spawn));

    EXPECT_TRUE(Uid::IsPartyPublic(Uid::genPartyId(true)));
    EXPECT_FALSE(Uid::IsPartyPublic(Uid::genPartyId(false)));
    EXPECT_FALSE(Uid::IsPartyPublic(Uid::genDynamicContentsId(Uid::BattleState)));

    EXPECT_EQ(Uid::ContentsIds::CastleState, 0x5000000u);
    EXPECT_EQ(Uid::ContentsIds::GuildPvP, 0x9000000u);
    EXPECT_EQ(Uid::ContentsIds::FieldguideState, 0x11000000u);
    EXPECT_EQ(Uid::ContentsIds::ShowDownSingle, 0x21000000u);
}

TEST(Uid, NpcsHaveTheSameIdEverywhere) {
    struct Case {
        const char* text;
        int32_t hash;
        uint64_t id;
    };
    // The ids hold the hash's remainder by 2^23, and a negative one fills the bits above it by
    // sign extension: -320589142 leaves -1822038, which is 0xFFFFFFFFFFE432AA.
    for (const Case& c : {Case{"", 757602046, 0x8842000080A816FE},
                          {"npc_shop_1", 563323034, 0x884200008093A09A},
                          {"abc", -320589142, 0xFFFFFFFFFFE432AA},
                          {"한국😀", -128611828, 0xFFFFFFFFFFD58A0C}}) {
        EXPECT_EQ(Uid::GetDeterministicHashCode(c.text), c.hash) << c.text;
        EXPECT_EQ(Uid::genNpc(c.text), c.id) << c.text;
    }
}

TEST(Uid, FieldsReadFromTheTopDown) {
    int32_t bit = 64;
    EXPECT_EQ(Uid::GetMasked(0xABCD'0000'0000'0000, bit, 56), 0xAB);
    EXPECT_EQ(Uid::GetMasked(0xABCD'0000'0000'0000, bit, 52), 0xC);
    EXPECT_EQ(bit, 52);
    // bit has moved down to 52, so this field would have no width.
    EXPECT_THROW(Uid::GetMasked(1, bit, 52), ArgumentException);
}

TEST(Uid, ParallelIdsDiffer) {
    std::vector<std::vector<uint64_t>> made(4);
    std::vector<std::thread> threads;
    for (auto& ids : made) {
        threads.emplace_back([&ids] {
            for (int i = 0; i < 1000; ++i) ids.push_back(Uid::genSpawn(0));
        });
    }
    for (std::thread& thread : threads) thread.join();
    std::vector<uint64_t> all;
    for (const auto& ids : made) all.insert(all.end(), ids.begin(), ids.end());
    std::sort(all.begin(), all.end());
    // Equal ids would stand side by side after sorting.
    EXPECT_EQ(std::adjacent_find(all.begin(), all.end()), all.end());
}

} // namespace
} // namespace game
