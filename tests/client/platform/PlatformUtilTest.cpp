/*
 * Checks what the game remembers about a device and which shop it belongs to, against a test
 * device with folders and a browser of its own. The guest key and the device id come from stored
 * preferences, while market and pages follow from the edition's settings.
 */
#include "client/platform/PlatformUtil.h"

#include <gmock/gmock.h>

#include <filesystem>

#include "core/tools/FileUtil.h"
#include "engine/device/Preferences.h"
#include "tests/support/TestDevice.h"
#include "tests/support/login/TestEdition.h"

namespace game {
namespace {

namespace fs = std::filesystem;

TEST(PlatformUtil, OnlyThePlayerCanReadHisKey) {
    const TestDevice device;
    const std::string key = PlatformUtil::getGuestKey();
    EXPECT_THAT(key, testing::MatchesRegex("[0-9a-f]{8}(-[0-9a-f]{4}){3}-[0-9a-f]{12}"));
    EXPECT_EQ(PlatformUtil::getGuestKey(), key);
    // The key is found as plain text in the preferences, which is why the permissions of the files
    // below matter.
    EXPECT_NE(FileUtil::readText(Folders::data / "preferences.json").find(key), std::string::npos);
    for (const auto& file : fs::recursive_directory_iterator(Folders::data)) {
        if (!file.is_regular_file()) continue;
        EXPECT_EQ(fs::status(file).permissions(), fs::perms::owner_read | fs::perms::owner_write) << file;
    }
    // A guest withdraws with his key; a Google account gets "0" instead.
    EXPECT_EQ(PlatformUtil::getWithdrawalGuestKey(AccountType::Guest), key);
    EXPECT_EQ(PlatformUtil::getWithdrawalGuestKey(AccountType::Google), "0");
    PlatformUtil::clearGuestKey();
    EXPECT_NE(PlatformUtil::getGuestKey(), key);
}

// With a new system it has another id, and a guest would have lost his account.
TEST(PlatformUtil, ADeviceKeepsItsName) {
    GTEST_FLAG_SET(death_test_style, "threadsafe"); // the name is made once in a process
    const auto nameWith = [](const char* kept) {
        const TestDevice device;
        Preferences::set("DeviceId", kept);
        return PlatformUtil::deviceId();
    };
    // The threadsafe style runs this statement in a fresh process, where no name has been made
    // yet. The child's exit code brings the answer back: 0 if the stored id was used.
    EXPECT_EXIT(std::_Exit(nameWith("the former") == "the former" ? 0 : 1), testing::ExitedWithCode(0), "");
}

TEST(PlatformUtil, KnowsWhereItsEditionIsSold) {
    const TestDevice device;
    TestEdition edition;
    EXPECT_EQ(PlatformUtil::marketType(), Platform::Standalone);
    // That these settings exist is what makes it a OneStore edition; they are empty here.
    edition.settings.oneStoreSettings = std::make_shared<OneStoreSettings>();
    EXPECT_EQ(PlatformUtil::marketType(), Platform::OneStore);

    edition.settings = BuildSetting::getSetting(BuildStage::CEDARPC);
    PlatformUtil::OpenUpdatePage();
    const std::string page = edition.settings.GetUpdatePage();
    PlatformUtil::OpenReviewPage();
    const std::string review = edition.settings.GetReviewPage();
    EXPECT_THAT(device.browser.opened, testing::ElementsAre(page, page, review));
}

} // namespace
} // namespace game
