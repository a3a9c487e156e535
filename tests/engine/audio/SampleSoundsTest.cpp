/*
 * Checks that the sample data has a sound for whatever asks for one, and that the generated sounds
 * are even in loudness and free of clicks. Names are gathered from client sources, templates,
 * field data and model animations into one set, then looked up in the sound table. After that the
 * files behind the table's rows and behind the characters' sequences are loaded. The second test
 * needs no engine, because it computes the samples directly.
 */
#include <gtest/gtest.h>

#include <cmath>
#include <regex>
#include <set>

#include "core/tools/FileUtil.h"
#include "data/characters/looks/SeqTable.h"
#include "data/field/FieldTable.h"
#include "data/framework/Data.h"
#include "data/presentation/SoundTable.h"
#include "engine/assets/Assets.h"
#include "engine/audio/AudioClip.h"
#include "tests/support/SampleData.h"
#include "tests/support/TestEngine.h"
#include "tools/SampleAssets/SampleModel.h"
#include "tools/SampleAssets/sounds/SampleSound.h"

namespace game {
namespace {

// What is written in the folder's files between such words and the end of a sound's name.
void collect(const std::string& folder, const std::regex& pattern, std::set<std::string>& ids) {
    // Searches all folders below, and throws if the folder itself does not exist.
    for (const auto& file : std::filesystem::recursive_directory_iterator(Folders::program / folder)) {
        if (!file.is_regular_file()) continue;
        const std::string text = FileUtil::readText(file.path());
        for (std::sregex_iterator each(text.begin(), text.end(), pattern), end; each != end; ++each) {
            // The first group is the bare name without the words around it. The set drops repeated
            // names.
            ids.insert((*each)[1]);
        }
    }
}

TEST(SampleSounds, AreThereForAllThatWantsOne) {
    const TestEngine engine;
    const SampleData data;
    // Both collect and the asset lookups start from this folder, so it has to be set before
    // either.
    Folders::program = sampleDataDir().parent_path();
    // Those that depend on what has happened are named here, the others where they are played.
    std::set<std::string> ids;
    for (const char* const each :
         {"eff_opencard", "eff_opencard_s", "eff_opencard_rs", "completequest", "reinforce_result_success",
          "reinforce_result_failure", "reinforce_result_damaged"})
        ids.insert(each);
    // Matches a lambda's end followed by a name as the last argument. The delimiter re is needed
    // because the pattern itself contains a bracket followed by a quote, which would end a plain
    // raw string.
    collect("client", std::regex(R"re(; \}, "(\w+)"\);)re"), ids); // of buttons
    collect("client", std::regex(R"re((?:PlaySfx\(|clicksound = )"(\w+)")re"), ids);
    collect("templates", std::regex(R"(soundid (\w+))"), ids);
    // Guards against patterns that no longer match the sources: with too few names collected, the
    // loop below would pass without checking much.
    EXPECT_TRUE(ids.contains("btn") && ids.contains("levelup"));
    for (const FieldData* field : Data::FieldTable()->GetAll()) ids.insert(field->bgmid.get());
    for (const SampleModel& model : SampleModel::all()) {
        for (const ModelContent::Clip& clip : model.make().clips) {
            for (const Motion::Event& event : clip.motion.events) {
                if (event.name != "footsound") continue;
                // The argument must hold exactly an int32_t, or any_cast throws. Step 0 asks for
                // "run", step 2 for "run2".
                const auto step = std::any_cast<int32_t>(event.argument);
                ids.insert(step == 0 ? "run" : "run" + std::to_string(step));
            }
        }
    }
    for (const std::string& id : ids) EXPECT_TRUE(Data::SoundTable()->Get(id)) << id;

    // Goes through the whole table, so a row that none of the names above refers to must have a
    // loadable file too.
    for (const SoundData* sound : Data::SoundTable()->GetAll()) {
        EXPECT_TRUE(Assets::load<AudioClip>(sound->path.path())) << sound->id;
    }
    for (const SeqData* race : Data::SeqTable()->GetAll()) {
        for (const auto& [name, sequence] : race->dic) {
            // A sequence may have no sound.
            if (!sequence.sound1) continue;
            EXPECT_TRUE(Assets::load<AudioClip>(sequence.sound1.path())) << name;
        }
    }
}

TEST(SampleSounds, AreEquallyLoudAndBeginAndEndWithoutAClick) {
    for (const SampleSound& sound : SampleSound::all()) {
        const Recording heard = Recording::play(sound.notes, sound.loopLength);
        // Has to end the test here, since front and back of an empty vector are undefined.
        ASSERT_FALSE(heard.samples.empty()) << sound.name;
        // Loops are meant to be half as loud as single sounds.
        EXPECT_NEAR(heard.loudness(), sound.loopLength > 0 ? 0.05f : 0.1f, 0.02f) << sound.name;
        const float first = heard.samples.front();
        const float last = heard.samples.back();
        if (sound.loopLength > 0) {
            // In a loop the last sample runs into the first, so the two must be close but need not
            // be near zero.
            EXPECT_NEAR(first, last, 0.03f) << sound.name;
        } else {
            EXPECT_LT(heard.length(), 2.5f) << sound.name;
            // A single sound starts from silence and ends in it, so both ends must be near zero; a
            // jump there is heard as a click.
            EXPECT_LT(std::abs(first) + std::abs(last), 0.01f) << sound.name;
        }
    }
}

} // namespace
} // namespace game
