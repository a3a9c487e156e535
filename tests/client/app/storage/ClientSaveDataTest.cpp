/*
 * Checks how the client's saved choices are turned into text, enciphered, stored in
 * preferences.json and read back. Typed fields sit on top of named strings, whose names and values
 * are hidden in the file, while LoginBgm is stored readably. Values that are missing or damaged
 * must give a usable result instead of an error. beginAgain() stands for a restart, so a test can
 * tell what reached the file from what was merely held in memory.
 */
#include "client/app/storage/ClientSaveData.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "client/app/storage/HeroDependency.h"
#include "client/app/storage/SaveDataCipher.h"
#include "core/tools/FileUtil.h"
#include "data/abilities/MonsterAbilityType.h"
#include "engine/device/Preferences.h"
#include "tests/support/LogCapture.h"
#include "tests/support/TestClock.h"
#include "tests/support/TestDevice.h"

namespace game {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::Not;

TEST(SaveDataCipher, ReadsWhatEveryVersionWrote) {
    const SaveDataCipher cipher("a phrase of 18 sig");
    // The pairs are fixed so that a change to the cipher which would make existing saves
    // unreadable fails here. Output comes in steps of eight bytes: the empty text gives 8, and the
    // last text, 21 bytes in UTF-8, gives 24.
    const std::pair<const char*, const char*> cases[] = {
        {"True", "iQT/SaO9uJo="},
        {"", "5AkJZ3Guyvo="},
        {"여덟 bytes and more", "u73A+JKIqaYTZ1epXgsz6Pwe1CfEz32J"},
    };
    for (const auto& [text, enciphered] : cases) {
        EXPECT_EQ(cipher.encipher(text), enciphered);
        EXPECT_EQ(cipher.decipher(enciphered), text);
    }
    // In turn: plain text that was never enciphered, a value cut to six bytes, one that lost its
    // last eight bytes, and one with a changed character. Each must give nothing, not a wrong
    // text.
    for (const char* damaged : {"True", "iQT/SaO9", "u73A+JKIqaYTZ1epXgsz6A==", "iQT/SaO9uJs="}) {
        EXPECT_EQ(cipher.decipher(damaged), std::nullopt) << damaged;
    }
    // Values are looked up under this derived key, so another derivation would lose what players
    // have saved.
    EXPECT_EQ(SaveDataCipher::keyOf("EULA"), "UwhMrT0R34AFAlmMEeLRCw==");
}

class ClientSaveDataTest : public testing::Test {
protected:
    // The folder is looked up at each call, so after beginAgain() this reads the new copy.
    std::string file() const { return FileUtil::readText(Folders::data / "preferences.json"); }
    // The client has ended and begins anew, with nothing but its files.
    void beginAgain() {
        // Must be read before the folders move, because file() follows Folders::data. Each run
        // gets a fresh folder, so nothing but this one file is carried over.
        const std::string saved = file();
        Folders::useBelow(device.folder.path / std::to_string(++runs));
        FileUtil::writeText(Folders::data / "preferences.json", saved);
    }
    void damage(const std::string& name, const std::string& stored) {
        // Goes past the cipher and writes straight under the derived key, so the field finds a
        // text that was never enciphered.
        Preferences::set(SaveDataCipher::keyOf(name), stored);
    }

    TestDevice device;
    int runs = 0;
};

TEST_F(ClientSaveDataTest, KeepsChoicesWhereNobodyReadsThem) {
    EXPECT_FALSE(ClientSaveData::EULA.get());
    EXPECT_TRUE(ClientSaveData::LoginBgm.get());
    EXPECT_EQ(ClientSaveData::PlatformLoginType.get(), -1);
    // Reading a default must not save it.
    EXPECT_FALSE(std::filesystem::exists(Folders::data / "preferences.json"));

    ClientSaveData::EULA.set(true);
    ClientSaveData::LoginBgm.set(false);
    // Zero differs from the default of -1, so a saved zero must not be mistaken for a missing
    // value.
    ClientSaveData::PlatformLoginType.set(0);
    // Larger than 2,147,483,647, so it would not survive a signed 32-bit field.
    ClientSaveData::ReadMailTime.set(4'000'000'000);
    ClientSaveData::PlatformIdToken.set("secret");
    // 0.1f has no exact binary form, so the text must keep enough digits to give back the very
    // same float.
    ClientSaveData::SaveDataField<float>("size").set(0.1f);
    EXPECT_THAT(file(), HasSubstr(R"("loginbgm": "False")"));
    for (const char* hidden : {"secret", "PlatformIdToken", "EULA"}) {
        EXPECT_THAT(file(), Not(HasSubstr(hidden)));
    }
    // The first pass reads in the running client, the second after a restart, from the file alone.
    for (const bool again : {false, true}) {
        if (again) beginAgain();
        EXPECT_TRUE(ClientSaveData::EULA.get());
        EXPECT_FALSE(ClientSaveData::LoginBgm.get());
        EXPECT_EQ(ClientSaveData::PlatformLoginType.get(), 0);
        EXPECT_EQ(ClientSaveData::ReadMailTime.get(), 4'000'000'000);
        EXPECT_EQ(ClientSaveData::PlatformIdToken.get(), "secret");
        EXPECT_EQ(ClientSaveData::SaveDataField<float>("size").get(), 0.1f);
    }
}

TEST_F(ClientSaveDataTest, TakesADamagedValueForNone) {
    damage("PlatformLoginType", "c2VjcmV0");
    // This one is enciphered properly and fails only later, when the text is found where petId
    // needs a number.
    ClientSaveData::SetString("AutoFeedSetting", R"({"petId": "secret"})");
    LogCapture log;
    // Read twice, while the log below expects a single line: the warning is not repeated. The
    // complaint about the auto-feed setting must not quote the saved text.
    for (int i = 0; i < 2; ++i) EXPECT_EQ(ClientSaveData::PlatformLoginType.get(), -1);
    EXPECT_EQ(ClientSaveData::AutoFeed.get(), AutoFeedSetting());
    EXPECT_THAT(log.lines(), ElementsAre("The saved value PlatformLoginType is damaged and counts as none",
                                         AllOf(HasSubstr("auto-feed setting"), Not(HasSubstr("secret")))));

    ClientSaveData::SetString("SelectedGameServerIdx", "first");
    EXPECT_EQ(ClientSaveData::SelectedGameServerIdx.get(), 0) << "it is no number";
    Preferences::set("loginbgm", "on");
    // A readable value that is not "True" counts as false, and not as the default, which is true.
    EXPECT_FALSE(ClientSaveData::LoginBgm.get());
}

TEST_F(ClientSaveDataTest, KeepsListsAndRecords) {
    ClientSaveData::ConsoleHistory.set({"level 3", "quit"});
    EXPECT_EQ(ClientSaveData::GetString("ConsoleHistory"), "level 3;;;quit");
    // Entries are parted by three semicolons and empty ones are dropped. This text splits into "",
    // "a", "" and "b;c", where the single semicolon belongs to the entry.
    ClientSaveData::SetString("ConsoleHistory", ";;;a;;;;;;b;c");
    EXPECT_THAT(ClientSaveData::ConsoleHistory.get(), ElementsAre("a", "b;c"));

    ClientSaveData::SetSkillPresetSelected("7", {3, -5});
    EXPECT_EQ(ClientSaveData::GetString("SkillPresetSelected_7"), "3;-5");
    // Presets are parted by one semicolon; the empty part and the "x" are skipped, which leaves 3
    // and 5.
    ClientSaveData::SetString("SkillPresetSelected_7", "3;;x;5");
    EXPECT_THAT(ClientSaveData::GetSkillPresetSelected("7").get(), ElementsAre(3, 5));
    // An id with nothing saved still gives a present result, whereas an empty id gives an absent
    // one.
    EXPECT_TRUE(ClientSaveData::GetSkillPresetSelected("8").present());
    EXPECT_TRUE(ClientSaveData::GetSkillPresetSelected("").absent());

    const AutoFeedSetting setting{.petId = 9, .tier = true};
    ClientSaveData::AutoFeed.set(setting);
    EXPECT_EQ(ClientSaveData::AutoFeed.get(), setting);
    // Members left at their defaults are written too, so the stored text has the same members
    // whatever was set.
    EXPECT_EQ(ClientSaveData::GetString("AutoFeedSetting"),
              R"({"petId":9,"vehicleId":0,"strengthen":false,"tier":true})");
}

TEST_F(ClientSaveDataTest, KeepsOneChoiceForEachKind) {
    EXPECT_TRUE(ClientSaveData::GetTargetSelectOption(TargetSelectOption::FieldBoss));
    ClientSaveData::SetTargetSelectOption(TargetSelectOption::FieldBoss, false);
    EXPECT_EQ(ClientSaveData::GetString("TargetSelectOption_FieldBoss"), "False");
    // The kind is part of the stored name, so turning FieldBoss off leaves Monster at its default
    // of true.
    EXPECT_TRUE(ClientSaveData::GetTargetSelectOption(TargetSelectOption::Monster));

    ClientSaveData::SetCollectionStatFilterSelected(MonsterAbilityType::Stamina, true);
    EXPECT_TRUE(ClientSaveData::GetCollectionStatFilterSelected(MonsterAbilityType::Stamina));
    EXPECT_FALSE(ClientSaveData::GetBrekStoneStatFilterSelected(MonsterAbilityType::Stamina));
    ClientSaveData::SetBrekStoneStatFilterSelected(MonsterAbilityType::Stamina, true);
    EXPECT_EQ(ClientSaveData::GetString("BrekStoneStatFilterSelected_Stamina"), "True");
}

TEST_F(ClientSaveDataTest, HidesEventImagesForADay) {
    // At 1:00 in this zone, nine hours ahead of UTC, it is still 4 March in UTC, while at 23:00 it
    // is the fifth in both. Hiding for the whole day therefore works only with the local date.
    TestClock clock(TestClock::local(2024, 3, 5, 1), "KST-9");
    EXPECT_FALSE(ClientSaveData::GetDontShowEventImagesToday());
    ClientSaveData::SetDontShowEventImagesToday(true);
    clock.set(TestClock::local(2024, 3, 5, 23));
    EXPECT_TRUE(ClientSaveData::GetDontShowEventImagesToday());
    clock.set(TestClock::local(2024, 3, 6));
    EXPECT_FALSE(ClientSaveData::GetDontShowEventImagesToday());
    // Back on the fifth, so that the false below comes from taking the choice back and not from
    // the date.
    clock.set(TestClock::local(2024, 3, 5));
    EXPECT_EQ(ClientSaveData::GetString("DontShowEventImagesToday"), "5");
    ClientSaveData::SetDontShowEventImagesToday(false);
    EXPECT_FALSE(ClientSaveData::GetDontShowEventImagesToday());
    EXPECT_EQ(ClientSaveData::GetString("DontShowEventImagesToday"), "");
}

// The name of this type becomes part of the stored name, "HD1.WhisperManager", so renaming it
// changes where its text is kept.
struct WhisperManager : ClientSaveData::IHandle {
    std::string serialize() const override { return partners; }
    void deserialize(std::string_view text) override { partners = text; }
    std::string partners;
};

TEST_F(ClientSaveDataTest, ForgetsADeletedCharacter) {
    namespace HeroDependency = ClientSaveData::HeroDependency;
    WhisperManager whispers;
    whispers.partners = "Ann";
    // Two characters get the same data, so that removing the first can be seen to spare the
    // second.
    for (const uint64_t teamId : {1, 2}) {
        HeroDependency::Set<WhisperManager>(teamId, whispers);
        HeroDependency::Set(teamId, "MacroChatWidget", "Hello", "Korean");
        HeroDependency::Set(teamId, "LatestPet", "7");
        ClientSaveData::SetString("LSN." + std::to_string(teamId) + ".ItemSchema", "5");
    }
    EXPECT_EQ(ClientSaveData::GetString("HD1.WhisperManager"), "Ann");
    EXPECT_EQ(ClientSaveData::GetString("HD1.MacroChatWidget.Korean"), "Hello");

    ClientSaveData::RemoveHeroDependency(1);
    // The removal has to reach the file; otherwise the data would be back after a restart.
    beginAgain();
    EXPECT_EQ(HeroDependency::Get<WhisperManager>(1), "");
    EXPECT_EQ(HeroDependency::Get(1, "MacroChatWidget", "Korean"), "");
    EXPECT_EQ(ClientSaveData::GetString("LSN.1.ItemSchema"), "");
    // Not everything stored for a character is removed: the latest pet stays.
    EXPECT_EQ(HeroDependency::Get(1, "LatestPet"), "7");
    EXPECT_EQ(HeroDependency::Get<WhisperManager>(2), "Ann");
    EXPECT_EQ(ClientSaveData::GetString("LSN.2.ItemSchema"), "5");
}

} // namespace
} // namespace game
