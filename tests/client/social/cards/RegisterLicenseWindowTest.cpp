#include "client/social/cards/RegisterLicenseWindow.h"

#include "client/app/modules/ModuleManager.h"
#include "client/inventory/bag/CharacterInfoWindow.h"
#include "client/net/stores/AvatarManager.h"
#include "client/social/cards/RegisterLicense_Photo.h"
#include "client/ui/messages/MessageWindow.h"
#include "client/ui/windows/Window.h"
#include "client/widgets/avatars/AvatarWidget.h"
#include "client/widgets/avatars/PhotoWidget.h"
#include "client/widgets/pictures/TextureUpDownLoader.h"
#include "core/tools/FileUtil.h"
#include "engine/device/Folders.h"
#include "engine/templates/Templates.h"
#include "messages/character/Photos.h"
#include "messages/character/Profile.h"
#include "server/GameServer.h"
#include "server/PictureServer.h"
#include "tests/support/PlayedBag.h"

namespace game {
namespace {

// The player's pictures: he always takes the same one.
class OnePicture : public Gallery {
public:
    std::string path;

    // All of one colour.
    void draw(const char* name, int32_t width, int32_t height, const Color& color) {
        Picture picture(width, height);
        for (int32_t x = 0; x < width; ++x) {
            for (int32_t y = 0; y < height; ++y) picture.setPixel(x, y, color);
        }
        const std::vector<uint8_t> file = picture.toPng();
        path = (Folders::pictures / name).string();
        FileUtil::writeText(path, {reinterpret_cast<const char*>(file.data()), file.size()});
    }
    bool isThere() const override { return true; }
    Task<PickedFile> pick(std::string, std::string) override { co_return {Permission::Granted, path}; }
};

class ProfileCard : public testing::Test {
protected:
    TestClient client;
    TestGame game;
    TestPlayer other{game, "Anna", "DarkWizard", 7}, player{game, "Hunter", "Crusader", 12};
    OnePicture gallery;

    void SetUp() override {
        AvatarManager::StaticInit();
        auto& pictures = pictureServer.of(game.server);
        pictures.open(game.server);
        TextureUpDownLoader::ownServer = pictures.address();
        client.canvas()->add<Component>()->start(ModuleManager::AddModule<TextureUpDownLoader>());
    }
    void TearDown() override {
        TextureUpDownLoader::ownServer.clear();
        ModuleManager::Release();
    }
    void click(Component* control) {
        client.frames(2);
        client.click(control);
        client.frames(2);
    }
    RegisterLicenseWindow* openRegistration() {
        auto* const window = WindowManager::open<CharacterInfoWindow>();
        click(window->Tab_License);
        click(window->license->btn_CreateLicense);
        return WindowManager::get<RegisterLicenseWindow>(false);
    }
    static Color colorOf(const PhotoWidget& photo) {
        return photo.img->picture ? photo.img->picture->picture().pixel(0, 0) : Color();
    }
};

TEST_F(ProfileCard, IsWrittenWithAPhotoAndSeenByOthers) {
    RegisterLicenseWindow* const window = openRegistration();
    ASSERT_TRUE(window && window->isOpened());
    const auto next = [&] { click(window->GetCurrentStep()->Btn_Next); };
    next();
    EXPECT_EQ(window->GetCurrentStep(), window->gender) << "it is not answered yet";
    click(window->gender->female);
    next();
    click(window->age->grid->Objs()[3]->get<TabMenu>());
    next();
    client.click(window->nation->grid->Objs()[1]);
    next();
    click(window->address->grid->Objs()[4]->get<TabMenu>());
    next();
    gallery.draw("me.png", 400, 300, {1, 0, 0, 1});
    click(window->photo->Btn_SelectPicture);
    ASSERT_TRUE(client.soon([&] { return window->photo->photoUid != 0; }));
    next();
    for (const std::size_t i : {6, 1, 8}) click(window->prefs->grid->Objs()[i]->get<TabMenu>());
    next();
    EXPECT_EQ(colorOf(*window->check->license->avatar->Photo), Color(1, 0, 0, 1));
    click(window->GetCurrentStep()->Btn_Confirm);
    ASSERT_TRUE(client.soon([&] { return !window->isOpened(); }));

    EXPECT_EQ(bytesOf(LicenseInfo(player.team->team)), bytesOf(LicenseInfo(player.theirs().team)));
    client.frames(2);
    auto* const info = WindowManager::get<CharacterInfoWindow>(false);
    EXPECT_TRUE(info->isOpened()) << "the card comes back";
    EXPECT_FALSE(info->license->tmp_uniqueId->text.empty());
    EXPECT_FALSE(info->license->btn_CreateLicense->object()->activeSelf());

    NetMsg::GetDetailTeamInfo look;
    look.name = "Hunter";
    const auto seen = other.ask(look).teamInfo->license;
    EXPECT_EQ(seen->nation, static_cast<int8_t>(Nationality::German));
    EXPECT_EQ(seen->address, "bavaria");
    EXPECT_EQ(seen->age, 4);
    EXPECT_EQ(seen->gender, 1);
    EXPECT_EQ(*seen->prefs, (std::vector<uint8_t>{7, 2, 9, 0, 0}));
    EXPECT_EQ(seen->photoUid, window->photo->photoUid);
}

} // namespace
} // namespace game
