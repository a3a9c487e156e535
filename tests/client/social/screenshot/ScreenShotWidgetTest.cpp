/*
 * Presses the buttons of the screenshot widget and checks which picture is saved, shown and
 * shared. Pictures of the screen are 8 x 4 and those of the camera 2 x 2, so a width tells where
 * one came from. A capture goes as an encoded file to the album, whose returned path is what the
 * share dialog gets later. Saving takes time, so tests wait for the album before they look
 * further. The last test needs no field and stamps a logo on a plain picture.
 */
#include "client/social/screenshot/ScreenShotWidget.h"

#include <gmock/gmock.h>

#include "client/hud/MainMenuWindow.h"
#include "client/social/screenshot/ScreenShotShareTextData.h"
#include "client/ui/windows/Window.h"
#include "core/tools/FileUtil.h"
#include "engine/device/PhotoKits.h"
#include "engine/device/Screen.h"
#include "engine/objects/Scenes.h"
#include "engine/scene/Camera.h"
#include "records/guild/GuildJoinStateSchema.h"
#include "tests/support/LogCapture.h"
#include "tests/support/PlayedField.h"
#include "tests/support/TempFolder.h"

namespace game {
namespace {

// An entry is added as soon as saving begins, before the wait. A test can therefore act while the
// bytes are handed over but the widget has no path yet.
struct Album : Gallery {
    std::vector<std::string> names;
    std::vector<uint8_t> last;
    float slowness = 0;           // in seconds
    std::filesystem::path folder; // where files are written; empty for nowhere
    Task<std::string> save(std::vector<uint8_t> file, std::string album, std::string fileName) override {
        last = std::move(file);
        names.push_back(album + "/" + fileName);
        std::string saved = names.back();
        if (!folder.empty()) {
            // With a folder the returned path leads to a real file. Without one it is only the
            // album and the name, joined by a slash.
            saved = (folder / fileName).string();
            FileUtil::writeText(saved, {reinterpret_cast<const char*>(last.data()), last.size()});
        }
        co_await seconds(slowness);
        co_return saved;
    }
};
// Keeps the content of the latest share and reports success without waiting.
struct Friends : ShareDialog {
    Content shared;
    Task<Result> share(Content content) override {
        shared = std::move(content);
        co_return {true, "letters"};
    }
};

class ScreenShotWidgetTest : public testing::Test {
protected:
    // Both photographers are static and outlive the fixture, so the destructor has to reset them
    // for later tests.
    ScreenShotWidgetTest() {
        Screen::photographer = [] { return Picture(8, 4); };
        Camera::photographer = [](Camera&, int32_t, int32_t) { return Picture(2, 2); };
    }
    ~ScreenShotWidgetTest() override {
        Screen::photographer = nullptr;
        Camera::photographer = nullptr;
    }
    ScreenShotWidget& widget() { return *play.ui().mainMenuWindow()->screenShotWidget.made(); }
    void click(Component* control) {
        play.client.frames(2);
        play.client.click(control);
    }
    // Waits until as many saves have begun, not until they have ended.
    bool saves(std::size_t count) {
        return play.client.until([&] { return album.names.size() == count; }, 5);
    }

    PlayedField play{"Village"};
    Album album;
    Friends friends;
};

TEST_F(ScreenShotWidgetTest, TakesAndSharesPictures) {
    GuildSchema guild; // at whose page he has not looked
    guild.Id = 7;
    guild.guildName = "Owls";
    Session::instance()->guildJoinState =
        std::make_shared<GuildJoinStateSchema>(guild, play.player.team->Id(), GuildMemberType::Member);
    click(widget().btn_openCaptureUI);
    click(widget().btn_capture);
    widget().TakeScreenShot(); // a second tap spoils nothing
    ASSERT_TRUE(saves(1));
    play.client.frames(30);
    EXPECT_EQ(album.names.size(), 1u);
    EXPECT_TRUE(album.names[0].starts_with("storage/emulated/0/DCIM/Vexa/Vexa_ScreenShot_20"))
        << album.names[0];
    // A width of 8 means the screen was taken, not the camera.
    EXPECT_EQ(Picture::read(album.last).width(), 8);
    EXPECT_TRUE(widget().imageToShow->object()->active());
    const std::string& who = Scenes::all<ScreenShotCanvasManager>(true).at(0)->txt_PlayerInfo->text;
    EXPECT_NE(who.find(", Owls\n"), who.npos) << who;

    click(widget().btn_shareLatestScreenShot);
    EXPECT_EQ(friends.shared.file, album.names[0]);
    EXPECT_EQ(friends.shared.subject, "My adventure");

    click(widget().btn_captureWorld);
    ASSERT_TRUE(saves(2));
    EXPECT_EQ(Picture::read(album.last).width(), 2);
}

// Not the one before.
TEST_F(ScreenShotWidgetTest, SharesThePictureThatIsSeen) {
    const auto widthSeen = [&] { return widget().imageToShow->picture->width(); };
    click(widget().btn_openCaptureUI);
    click(widget().btn_capture);
    ASSERT_TRUE(saves(1));
    play.client.frames(30);
    // The second save now hands back its path three seconds after its bytes are recorded. Until
    // then the first picture, 8 wide, is still shown, so the first file is the one to share.
    album.slowness = 3;
    click(widget().btn_captureWorld);
    ASSERT_TRUE(saves(2));
    click(widget().btn_shareLatestScreenShot);
    EXPECT_EQ(friends.shared.file, album.names[0]);
    EXPECT_EQ(widthSeen(), 8);
    EXPECT_TRUE(play.client.until([&] { return widthSeen() == 2; }, 5));
}

// As the player's album has it now.
TEST_F(ScreenShotWidgetTest, ReadsAndSharesTheFile) {
    const LogCapture log{Logger::levelWarning};
    const TempFolder folder;
    album.folder = folder.path;
    widget().ReadScreenShotAndShow();
    widget().ShareLatestScreenShotFile();
    // Reading and sharing each warn once when nothing has been saved.
    EXPECT_EQ(log.lines().size(), 2u) << "there is none yet";
    click(widget().btn_openCaptureUI);
    click(widget().btn_capture);
    ASSERT_TRUE(saves(1));
    play.client.frames(30);
    const std::string file = widget().lastSavedPath();
    // A width of 3 comes from neither photographer, so it can only have been read from the changed
    // file.
    const std::vector<uint8_t> edited = Picture(3, 5).toPng();
    FileUtil::writeText(file, {reinterpret_cast<const char*>(edited.data()), edited.size()});
    widget().ReadScreenShotAndShow();
    EXPECT_TRUE(play.client.soon([&] { return widget().imageToShow->picture->width() == 3; }));
    widget().ShareLatestScreenShotFile();
    EXPECT_EQ(friends.shared.file, file);

    // Cleared so that an empty path below proves that nothing was shared after the file was
    // removed.
    friends.shared = {};
    std::filesystem::remove(file);
    widget().ShareLatestScreenShotFile();
    EXPECT_EQ(friends.shared.file, "");
    EXPECT_THAT(log.lines().back(), testing::HasSubstr(file + " file is not exist(share)"));
}

TEST_F(ScreenShotWidgetTest, SaysWhenThereIsNone) {
    Screen::photographer = nullptr;
    click(widget().btn_openCaptureUI);
    click(widget().btn_capture);
    play.client.frames(10);
    EXPECT_TRUE(album.names.empty());
    // A failed capture must still bring the background back and put the shutter away.
    EXPECT_TRUE(widget().bg_Img->active());
    EXPECT_FALSE(widget().shutter->activeSelf());
}

// A logo of two pixels, of which the right one is transparent, on pictures of 10 x 4.
TEST(ScreenShotLogo, LiesInACorner) {
    const Color black{0, 0, 0, 1}, red{1, 0, 0, 1};
    Picture base(10, 4), logo(2, 1);
    // Places count along the rows from the bottom left, so 38 is x 8 in row 3, the top one.
    for (int32_t i = 0; i < 40; ++i) base.setPixel(i % 10, i / 10, black);
    logo.setPixel(0, 0, red);
    ScreenShotWidget widget;
    const auto reds = [&](bool isRight, bool isTop, bool scaleSet) {
        const Picture stamped = widget.AddSpriteToTexture(base, logo, isRight, isTop, scaleSet);
        std::string places;
        for (int32_t i = 0; i < 40; ++i) {
            if (stamped.pixel(i % 10, i / 10) == red) places += toText(i) + " ";
        }
        return places;
    };
    EXPECT_EQ(reds(false, false, true), "0 ");
    // The logo is two wide and starts at x 8. Its transparent right pixel leaves place 39 black.
    EXPECT_EQ(reds(true, true, true), "38 ");
    widget.scalePercentage = 0.45f; // 4.5 pixels are 4
    // The logo becomes 4 x 2 and starts at x 6. Its red left half covers x 6 and 7 in the two
    // lowest rows.
    EXPECT_EQ(reds(true, false, true), "6 7 16 17 ");
    // Without the scale the logo is as wide as the picture, 10 x 5, so one of its five rows does
    // not fit. The red half is five wide.
    EXPECT_EQ(reds(false, true, false), "0 1 2 3 4 10 11 12 13 14 20 21 22 23 24 30 31 32 33 34 "); // cut off
}

} // namespace
} // namespace game
