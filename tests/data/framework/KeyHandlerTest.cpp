/*
 * Tests which values the key handlers take for no key, and that SyncKey reads back what it wrote.
 * The same method serves both ways, and the synchronizer passed to it decides which.
 */
#include "data/framework/KeyHandler.h"

#include <gtest/gtest.h>

#include "core/generic/Enum.h"
#include "data/field/FieldIdWithDifficulty.h"
#include "sync/SynchronizerMem.h"

namespace game {
namespace {

GAME_ENUM(Season, None, Spring, Autumn)

TEST(KeyHandler, OnlyAnAbsentTextAndNoRaceAreNoKeys) {
    EXPECT_TRUE(KeyHandler_String::IsKeyNull(Text()));
    EXPECT_FALSE(KeyHandler_String::IsKeyNull(Text("")));
    EXPECT_TRUE(KeyHandler_RaceType::IsKeyNull(RaceType("")));
    EXPECT_FALSE(KeyHandler_Int::IsKeyNull(0));
    // The first enumerator is a key like any other, just as the number 0 is.
    EXPECT_FALSE(KeyHandler<Season>::IsKeyNull(Season::None));
}

TEST(KeyHandler, ReadsTheKeyThatItWrote) {
    SynchronizerMem writer(100);
    KeyHandler_String::SyncKey(writer, "cat");
    KeyHandler<Season>::SyncKey(writer, Season::Autumn);
    KeyHandler_FieldIdWithDifficulty::SyncKey(writer, FieldIdWithDifficulty::MakeKey("forest", 2));
    const std::vector<uint8_t> bytes = writer.getBuffer();

    SynchronizerMem reader(bytes);
    // When reading, the argument does not matter and the key is the return value. Keys have to be
    // read in the order in which they were written.
    EXPECT_EQ(KeyHandler_String::SyncKey(reader, ""), "cat");
    EXPECT_EQ(KeyHandler<Season>::SyncKey(reader, {}), Season::Autumn);
    EXPECT_EQ(KeyHandler_FieldIdWithDifficulty::SyncKey(reader, {}).ToString(), "forest:2");
}

} // namespace
} // namespace game
