/*
 * Loads small emote and sequence tables from CSV text held by a test registry and checks how rows
 * are sorted, overridden and written back. The emote test goes through Data::loadTable and then
 * finds the table globally. The sequence test drives its loader by hand and sends the rows through
 * the binary form before it looks at them.
 */
#include "data/characters/looks/EmotionTable.h"

#include <gmock/gmock.h>

#include "data/characters/looks/SeqTable.h"
#include "data/framework/Data.h"
#include "data/loading/CsvLoader.h"
#include "tests/support/RecordBytes.h"
#include "tests/support/TestRegistry.h"
#include "tests/support/data/CSVLines.h"

namespace game {
namespace {

using testing::ElementsAre;

TEST(EmotionTable, AnEmoteIsAnAnimationOrAPicture) {
    TestRegistry registry;
    registry.add<Data::CsvLoader<EmotionTable>>("EmotionTable");
    // The wave row leaves its type blank and counts as an animation, while for an Emoticon the
    // fourth cell is a picture path, followed by time, width and height. The last row has no id.
    registry.write("EmotionTable.csv",
                   "id,icon,type,ani,time,w,h\nwave,icon/wave,,wave1\nheart,,Emoticon,pic/heart,0.5,64,32\n"
                   "bow,,Ani,bow\n,,,x\n");
    Data::loadTable<EmotionTable>();
    const EmotionTable& table = *Data::GetTable<EmotionTable>();
    const EmotionData& heart = *table.Get("heart");
    EXPECT_THAT(table.anis, ElementsAre(table.Get("wave"), table.Get("bow")));
    EXPECT_THAT(table.emoticons, ElementsAre(&heart));
    EXPECT_EQ(table.Get("wave")->ani, "wave1");
    EXPECT_EQ(heart.path[0].path(), "pic/heart.png");
    EXPECT_EQ(csvOf(heart), "heart,,Emoticon,pic/heart.png,0.5,64,32");
    EXPECT_EQ(csvOf(*table.Get("wave")), "wave,icon/wave.png,Ani,wave1");
    EXPECT_EQ(roundTrip(heart)->w, 64);
}

TEST(SeqTable, TheLaterSequenceOfANameCounts) {
    TestRegistry registry;
    auto& loader = registry.add<Data::CsvMultiLineLoader<SeqTable>>("SeqTable");
    // A blank race continues the race above. Of Elf's four lines, the second "run" replaces the
    // first and the nameless one is dropped, so two sequences remain.
    registry.write("SeqTable.csv", "race,name,ani\nElf\n,run,old\n,idle,stand\n,run,new\n,,none\nOwl\n");
    const auto loaded = loader.loadBinary(loader.saveBinary(*loader.loadFromRawFiles()));
    const auto& table = dynamic_cast<const SeqTable&>(*loaded);
    const auto& elf = *table.GetSeqs(RaceType("Elf"));
    EXPECT_EQ(elf.size(), 2u);
    EXPECT_EQ(elf.find("run")->ani, "new");
    EXPECT_EQ(elf.find("run")->effPath, EffectPath::createSeq(RaceType("Elf"), "run"));
    // A race with a row but no sequences gives an empty list; a race without a row gives null.
    EXPECT_TRUE(table.GetSeqs(RaceType("Owl"))->empty());
    EXPECT_EQ(table.GetSeqs(RaceType("Wolf")), nullptr);
    EXPECT_THAT(csvOf(*table.Get(RaceType("Elf"))), testing::StartsWith("Elf\n,run,new,"));
}

} // namespace
} // namespace game
