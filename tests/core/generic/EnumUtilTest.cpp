/*
 * Checks how enums are read from the text of their declaration and how names and numbers are
 * turned into each other. EnumUtil works on an enum type, EnumTable directly on a list of members.
 * Small tables also accept numbers and lists of names; large ones know only names. The last test
 * covers first use from several threads.
 */
#include "core/generic/EnumUtil.h"

#include <gtest/gtest.h>

#include <thread>

#include "core/generic/Enum.h"
#include "core/generic/Exception.h"

namespace game {
namespace {

// The values are None 0, C 3, B and Best 4, Hidden -2, Low -16, Flag1 64 and Both 64 | 3 = 67.
GAME_ENUM(Grade, None, C = 3, B, Best = B, Hidden = -2, Low = -0x10, Flag1 = 1 << 6, Both = Flag1 | C)

class Holder {
public:
    GAME_NESTED_ENUM(Kind, Sword, Shield)
};

TEST(EnumUtil, ReadsNamesAndValuesFromTheDeclaration) {
    // Sorted as if unsigned, so the negatives follow 67, with -16 before -2. B appears twice
    // because Best has the same value.
    EXPECT_EQ(EnumUtil<Grade>::GetValues(),
              (std::vector{Grade::None, Grade::C, Grade::B, Grade::B, Grade::Flag1, Grade::Both, Grade::Low,
                           Grade::Hidden}));
    EXPECT_EQ(EnumUtil<Grade>::ToString(Grade::Both), "Both");
    EXPECT_EQ(EnumUtil<Grade>::ToString(Grade{77}), "77");
    EXPECT_EQ(EnumUtil<Holder::Kind>::Parse("Shield", false), Holder::Kind::Shield);
    EXPECT_FALSE(EnumUtil<Grade>::IsValid(1));
    // Only the low 32 bits count: 2^32 + 3 becomes 3, which is C.
    EXPECT_EQ(EnumConverter<Grade>::Convert((int64_t{1} << 32) + 3), Grade::C);
}

TEST(EnumUtil, SmallOnesAlsoTakeNumbersAndLists) {
    EXPECT_EQ(EnumUtil<Grade>::Parse(" best ", true), Grade::B);
    EXPECT_EQ(EnumUtil<Grade>::Parse("12", true), Grade{12});
    // The values of a list are combined by OR: 3 | 64 = 67.
    EXPECT_EQ(EnumUtil<Grade>::Parse("C, Flag1", false), Grade::Both);
    // Starts as C so that the reset to None by a failed TryParse can be seen.
    Grade grade = Grade::C;
    for (const char* text : {"", " ", "best", "C,,B", "C;B"}) {
        EXPECT_THROW(EnumUtil<Grade>::Parse(text, false), ArgumentException) << text;
        EXPECT_FALSE(EnumUtil<Grade>::TryParse(text, false, grade)) << text;
        EXPECT_EQ(grade, Grade::None);
    }
}

TEST(EnumTable, NamesThatAreDataAreOnlyNames) {
    std::vector<EnumMember> members;
    for (int i = 0; i < 22'000; ++i) members.push_back({"Item_" + std::to_string(i), i});
    const EnumTable table(members);
    int32_t value = 1;
    // A large table finds the name in another case although the flag is false. "3" is not a name
    // here, so parse gives 0 even though a member has the value 3.
    EXPECT_EQ(table.parse("iTEM_21999", false), 21'999);
    EXPECT_EQ(table.parse("3", true), 0);
    EXPECT_FALSE(table.tryParse("3", true, value));
    EXPECT_EQ(value, 0);
    EXPECT_EQ(table.name(4711), "Item_4711");
}

TEST(EnumTable, TurnsLargeAbove100Names) {
    std::string list = "n0";
    for (int i = 1; i < 100; ++i) list += ", n" + std::to_string(i);
    // 100 names are still small and the 101st makes the table large. "N7 = 7" does not, as it
    // repeats n7 in name, apart from case, and in value.
    EXPECT_FALSE(EnumTable(list.c_str()).large());
    EXPECT_TRUE(EnumTable((list + ", last").c_str()).large());
    EXPECT_FALSE(EnumTable((list + ", N7 = 7").c_str()).large());
}

enum class Shared : int32_t {};
std::atomic<int> built = 0;
const EnumTable& enumTable(Shared) {
    // C++ runs the initializer of a local static once while other threads wait, and `built` counts
    // how often that happens.
    static const EnumTable table = (++built, EnumTable(std::vector<EnumMember>{{"One", 1}}));
    return table;
}

TEST(EnumUtil, ParallelFirstUseBuildsOnce) {
    std::vector<std::thread> threads;
    for (int i = 0; i < 8; ++i) {
        threads.emplace_back([] {
            EXPECT_EQ(EnumUtil<Shared>::Parse("one", true), Shared{1});
            EXPECT_EQ(EnumUtil<Grade>::Parse("B", false), Grade::B);
        });
    }
    // All threads have to end before the count is read.
    for (std::thread& thread : threads) thread.join();
    EXPECT_EQ(built, 1);
}

} // namespace
} // namespace game
