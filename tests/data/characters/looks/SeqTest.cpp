/*
 * Checks that a sequence survives both of its stored forms, the binary record and the CSV line.
 * Both leave some sounds unset, because an empty slot has to stay empty and in its place. The last
 * test settles which cells a line may leave out.
 */
#include "data/characters/looks/Seq.h"

#include "core/values/RaceType.h"
#include "data/csv/CSVWriter.h"
#include "tests/support/RecordBytes.h"
#include "tests/support/data/CSVLines.h"

namespace game {
namespace {

TEST(Seq, KeepsWhichSoundsThereAre) {
    Seq seq;
    seq.name = "Attack";
    seq.aniType = AniType::Action;
    seq.playspeed = 1;
    // Only the second sound is set. If the binary form stored sounds without their slot, this one
    // would come back as sound1.
    seq.sound2 = SoundPath("sound/hit.wav");
    seq.volume2 = 0.5f;
    seq.soundDelay2 = 0.25f;
    seq.effPath = EffectPath::createSeq(RaceType("Saint"), "Attack");

    const std::shared_ptr<Seq> copy = roundTrip(seq);
    EXPECT_EQ(copy->name, "Attack");
    EXPECT_TRUE(copy->ani.absent());
    EXPECT_EQ(copy->aniType, AniType::Action);
    EXPECT_FALSE(copy->sound1);
    EXPECT_EQ(copy->sound2, seq.sound2);
    EXPECT_EQ(copy->sound2.bundle(), "sound");
    EXPECT_EQ(copy->volume2, 0.5f);
    EXPECT_EQ(copy->soundDelay2, 0.25f);
    EXPECT_EQ(copy->effPath, seq.effPath);
}

TEST(Seq, ReadsAndWritesALine) {
    // Each sound takes three cells: path, volume and delay. The line stops after the second sound,
    // so the third stays unset; "hit" gains .wav, while "shout.ogg" keeps its own ending.
    const std::string text = "Attack,atk01,smile,TRUE,Action,FALSE,TRUE,1.5,hit,0.5,0.25,shout.ogg,1,0";
    CSVLine line(text);
    Seq seq;
    ASSERT_TRUE(seq.Set(line.reader));
    EXPECT_EQ(seq.facialani, "smile");
    EXPECT_TRUE(seq.preload && !seq.loop && seq.clamp);
    EXPECT_EQ(seq.sound1.path(), "hit.wav");
    EXPECT_EQ(seq.soundDelay1, 0.25f);
    EXPECT_EQ(seq.sound2.path(), "shout.ogg");
    EXPECT_FALSE(seq.sound3);

    CSVWriter writer;
    seq.Write(writer);
    EXPECT_EQ(writer.Build(),
              "Attack,atk01,smile,TRUE,Action,FALSE,TRUE,1.5,hit.wav,0.5,0.25,shout.ogg,1,0,,0,0,,0,0");
}

TEST(Seq, NeedsAName) {
    CSVLine line(",atk01");
    EXPECT_FALSE(Seq().Set(line.reader));

    CSVLine idle("Idle");
    Seq seq;
    EXPECT_TRUE(seq.Set(idle.reader));
    // A missing speed cell reads as 1, not 0.
    EXPECT_EQ(seq.playspeed, 1);
}

} // namespace
} // namespace game
