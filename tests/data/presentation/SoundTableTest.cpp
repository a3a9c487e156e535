/*
 * Takes a sound row through CSV and bytes and back, then reads rows with cells left out.
 */
#include "data/presentation/SoundTable.h"

#include <gtest/gtest.h>

#include "tests/support/RecordBytes.h"
#include "tests/support/data/CSVLines.h"

namespace game {
namespace {

TEST(SoundTable, RowsOfTheFileAndOfThePack) {
    const std::string line = "theme,Bgm,Sound/theme.ogg,0.5,0.8,TRUE,3";
    EXPECT_EQ(csvOf(*roundTrip(*csvRoundTrip<SoundData>(line))), line);

    CSVLine bare("hit,,Sound/hit"), nameless(",Bgm,Sound/hit");
    SoundData sound;
    EXPECT_TRUE(sound.Set(bare.reader));
    // An empty category falls back to Sfx and a path without an ending gets .wav, but an empty
    // name makes Set refuse the row.
    EXPECT_EQ(sound.category, SoundCategory::Sfx);
    EXPECT_EQ(sound.path.path(), "Sound/hit.wav");
    EXPECT_FALSE(sound.Set(nameless.reader));
}

} // namespace
} // namespace game
