/*
 * Packs a Seq and reads it back, to see that what was set returns and what was not set stays
 * absent.
 */
#include "data/characters/Seq.h"

#include "core/values/RaceType.h"
#include "tests/support/RecordBytes.h"

namespace game {
namespace {

TEST(Seq, KeepsWhichSoundsThereAre) {
    Seq seq;
    seq.name = "Attack";
    seq.aniType = AniType::Action;
    seq.playspeed = 1;
    seq.sound2 = SoundPath("sound/hit.wav");
    seq.volume2 = 0.5f;
    seq.soundDelay2 = 0.25f;
    seq.effPath = EffectPath::createSeq(RaceType("Saint"), "Attack");

    const std::shared_ptr<Seq> copy = roundTrip(seq);
    EXPECT_EQ(copy->name, "Attack");
    EXPECT_TRUE(copy->ani.absent());
    EXPECT_EQ(copy->aniType, AniType::Action);
    // Only the second sound is set; it must not slide into the first place, and its volume and
    // delay must stay with it.
    EXPECT_FALSE(copy->sound1);
    EXPECT_EQ(copy->sound2, seq.sound2);
    EXPECT_EQ(copy->sound2.bundle(), "sound");
    EXPECT_EQ(copy->volume2, 0.5f);
    EXPECT_EQ(copy->soundDelay2, 0.25f);
    EXPECT_EQ(copy->effPath, seq.effPath);
}

} // namespace
} // namespace game
