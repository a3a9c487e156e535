/*
 * Checks that loadItemTypes turns a list of names and numbers into the table behind
 * EnumUtil<ItemType>, and that a thread can read while the table is replaced.
 */
#include "data/items/ItemType.h"

#include <gtest/gtest.h>

#include <atomic>
#include <thread>

#include "core/generic/EnumUtil.h"
#include "core/generic/Exception.h"

namespace game {
namespace {

using Util = EnumUtil<ItemType>;

TEST(ItemType, NamesComeFromAList) {
    loadItemTypes("HPPotion_ALL,4397,\r\n,,\r\nMPPotion_ALL,4398"); // as spreadsheets write it
    EXPECT_EQ(Util::Parse("hppotion_all", true), ItemType{4397});
    EXPECT_EQ(Util::ToString(ItemType{4398}), "MPPotion_ALL");
    EXPECT_EQ(Util::Parse("Warppoint", true), ItemType::Warppoint);
    EXPECT_EQ(Util::ToString(ItemType{1}), "1");

    // A missing number, text for a number, a third cell, a negative number, and one number for two
    // names. A list that throws must leave the table as it was, which the last check confirms.
    for (const char* list : {"Sword,1\nShield", "Sword,x", "Sword,1,2", "Gold,-1", "Sword,1\nShield,1"}) {
        EXPECT_THROW(loadItemTypes(list), FormatException) << list;
    }
    EXPECT_EQ(Util::Parse("HPPotion_ALL", true), ItemType{4397});
}

TEST(ItemType, ParallelReadersKeepTheirTable) {
    loadItemTypes("Potion,1");
    // This reference has to stay valid through 48 reloads, so a replaced table must not be freed
    // while readers may hold it.
    const EnumTable& old = Util::table();
    std::atomic<bool> done = false;
    std::thread reader([&] {
        while (!done) {
            EXPECT_EQ(old.name(1), "Potion");
            EXPECT_NE(Util::Parse("Potion", true), ItemType::None);
        }
    });
    for (int number = 2; number < 50; ++number) loadItemTypes("Potion," + std::to_string(number));
    done = true;
    reader.join();
    EXPECT_EQ(Util::Parse("Potion", true), ItemType{49});
}

} // namespace
} // namespace game
