/*
 * Checks that equal texts lead to one shared value, so that loaded tables need not hold many
 * copies of a path. LiteralManager is a single instance for the whole process, and Init only
 * switches its sharing on or off. Its values therefore outlive a test, which is why each test
 * begins with Init(true). Values arrive by Get, by Add or by reading a record, and may be asked
 * for from several threads.
 */
#include "core/assets/LiteralManager.h"

#include <gtest/gtest.h>

#include <thread>

#include "core/text/Format.h"
#include "sync/SynchronizerMem.h"

namespace game {
namespace {

// Compares the addresses of the texts, not the texts: equal paths made apart are not the same
// here.
bool same(const AssetPath& a, const AssetPath& b) {
    return &a.path() == &b.path();
}

TEST(LiteralManager, EqualTextsShareOneValue) {
    LiteralManager& literals = *LiteralManager::Init(true);
    EXPECT_EQ(LiteralManager::Instance, &literals);
    const TexturePath coin = literals.GetTexturePath("Icon/Etc/coin.png");
    EXPECT_TRUE(same(coin, literals.GetTexturePath("Icon/Etc/coin.png")));
    EXPECT_FALSE(same(coin, literals.GetTexturePath("icon/Etc/coin.png")));

    // The instance stays, but with sharing off each request makes a value of its own that is
    // merely equal.
    EXPECT_EQ(LiteralManager::Init(false), &literals);
    EXPECT_FALSE(same(coin, literals.GetTexturePath("Icon/Etc/coin.png")));
    EXPECT_EQ(coin, literals.GetTexturePath("Icon/Etc/coin.png"));
}

TEST(LiteralManager, AddedValuesAreFoundByTheirText) {
    LiteralManager& literals = *LiteralManager::Init(true);
    const SoundPath gong("sound/gong.wav");
    EXPECT_EQ(literals.AddSoundPath(gong), "sound/gong.wav");
    // The value added first stays the shared one. That holds only for a text the manager has not
    // met before, so do not reuse this one in other tests.
    literals.AddSoundPath(SoundPath("sound/gong.wav"));
    EXPECT_TRUE(same(gong, literals.GetSoundPath("sound/gong.wav")));

    LiteralManager::Init(false);
    const SoundPath horn("sound/horn.wav");
    // Adding still works while sharing is off; the value is just not handed out until sharing is
    // on again.
    literals.AddSoundPath(horn);
    EXPECT_FALSE(same(horn, literals.GetSoundPath("sound/horn.wav")));
    LiteralManager::Init(true);
    EXPECT_TRUE(same(horn, literals.GetSoundPath("sound/horn.wav"))) << "kept meanwhile";

    EXPECT_EQ(literals.AddRaceType(RaceType()), "");
    EXPECT_EQ(literals.GetRaceType(""), RaceType::None);
    EXPECT_EQ(literals.GetRaceType("Saint"), "Saint");
}

TEST(LiteralManager, ParallelLoadersShareValues) {
    LiteralManager& literals = *LiteralManager::Init(true);
    // Sized before the threads start, so the references they hold stay valid. Each thread fills
    // its own row and needs no lock for it.
    std::vector<std::vector<ResourcePath>> rows(4);
    std::vector<std::thread> loaders;
    for (std::vector<ResourcePath>& paths : rows) {
        loaders.emplace_back([&] {
            for (int i = 0; i < 500; ++i)
                paths.push_back(literals.GetResourcePath(format("pet/p{0}/a.prefab", i)));
        });
    }
    for (std::thread& loader : loaders) loader.join();
    for (int i = 0; i < 500; ++i) {
        // All threads ask for the same 500 texts, so for each index the four rows must hold one
        // value, whichever thread came first.
        for (const std::vector<ResourcePath>& paths : rows) EXPECT_TRUE(same(paths[i], rows[0][i])) << i;
    }
}

TEST(LiteralManager, RecordsThatAreReadShareTheirPaths) {
    LiteralManager::Init(true);
    SynchronizerMem writer(100);
    ResourcePath model("chr/ogre.prefab");
    TexturePath icon("ui/ogre.png");
    writer.sync("model", model);
    writer.sync("icon", icon);
    const std::vector<uint8_t> bytes = writer.getBuffer();

    ResourcePath models[2];
    TexturePath icons[2];
    // Reads the same bytes twice. Without sharing, each reader would build paths of its own with
    // equal texts at different addresses.
    for (int i = 0; i < 2; ++i) {
        SynchronizerMem reader(bytes);
        reader.sync("model", models[i]);
        reader.sync("icon", icons[i]);
    }
    EXPECT_EQ(models[0], model);
    EXPECT_TRUE(same(models[0], models[1]));
    EXPECT_TRUE(same(icons[0], icons[1]));
}

TEST(LiteralManager, ValuesTravelAsBareTexts) {
    LiteralManager* literals = LiteralManager::Init(true);
    SynchronizerMem writer(100);
    SoundPath bell("sound/bell.wav");
    RaceType none;
    EXPECT_TRUE(LiteralManager::Sync("sound", bell, writer, literals));
    EXPECT_TRUE(LiteralManager::Sync("race", none, writer, literals));
    // Without a manager, Sync answers false and leaves the buffer alone, which the size below
    // confirms.
    EXPECT_FALSE(LiteralManager::Sync("race", none, writer, nullptr));
    const std::vector<uint8_t> bytes = writer.getBuffer();
    // The path takes one byte more than its 14 letters and the empty race a single byte, 16 in
    // all.
    EXPECT_EQ(bytes.size(), 1 + std::string_view("sound/bell.wav").size() + 1);

    SynchronizerMem reader(bytes);
    SoundPath sound;
    RaceType race("Saint");
    // The refused call must not move the reader, or the next one would miss the path. The race
    // starts as Saint to show that reading an empty text really overwrites it.
    EXPECT_FALSE(LiteralManager::Sync("sound", sound, reader, nullptr));
    EXPECT_TRUE(LiteralManager::Sync("sound", sound, reader, literals));
    EXPECT_TRUE(same(sound, literals->GetSoundPath("sound/bell.wav")));
    EXPECT_TRUE(LiteralManager::Sync("race", race, reader, literals));
    EXPECT_EQ(race, RaceType::None);
}

} // namespace
} // namespace game
