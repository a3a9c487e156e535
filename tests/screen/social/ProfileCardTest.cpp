/*
 * Fills in a profile card step by step, with a photo uploaded to a picture server of its own, and
 * looks at every step and at the finished card. Painted pictures are put into the folder first,
 * and the uploader is pointed at the local server before its module starts. The card's window then
 * leads through its steps, each confirmed with a click. The server's address is shared state and
 * is cleared at the end.
 */
#include "client/app/modules/ModuleManager.h"
#include "client/inventory/bag/CharacterInfoWindow.h"
#include "client/social/cards/RegisterLicenseWindow.h"
#include "client/social/cards/RegisterLicense_Photo.h"
#include "client/ui/windows/Window.h"
#include "client/widgets/pictures/PictureFolderWindow.h"
#include "client/widgets/pictures/TextureUpDownLoader.h"
#include "core/tools/FileUtil.h"
#include "engine/device/Folders.h"
#include "server/GameServer.h"
#include "server/web/PictureServer.h"
#include "tests/screen/TestWindow.h"
#include "tests/support/PlayedField.h"

namespace game {
namespace {

// Writes 0.png to 6.png, all 300 wide and from 200 to 380 high. The first four are wider than high
// (the fourth is 290) and the last three higher than wide (from 320), so both shapes occur in the
// folder.
void drawPhotos() {
    for (int32_t i = 0; i < 7; ++i) {
        Picture picture(300, 200 + i * 30);
        for (int32_t x = 0; x < picture.width(); ++x) {
            for (int32_t y = 0; y < picture.height(); ++y) {
                const float up = static_cast<float>(y) / static_cast<float>(picture.height());
                // Red tells the pictures apart, from 0.2 in the first to 0.8 in the last. Along y,
                // green rises from 0 and blue falls from 0.9 towards 0.4.
                picture.setPixel(x, y, {0.2f + 0.1f * static_cast<float>(i), up, 0.9f - 0.5f * up, 1});
            }
        }
        const std::vector<uint8_t> file = picture.toPng();
        // The size is passed with the pointer, because a PNG contains zero bytes at which a plain
        // C string would end.
        FileUtil::writeText(Folders::pictures / format("{0}.png", i),
                            {reinterpret_cast<const char*>(file.data()), file.size()});
    }
}

TEST(ProfileCardLook, IsWrittenStepByStep) {
    PlayedField play{"WolfMeadow", "Crusader", 12};
    TestWindow window{play.client};
    if (!window) GTEST_SKIP() << "no display";
    drawPhotos();
    auto& pictures = pictureServer.of(play.game.server);
    pictures.open(play.game.server);
    TextureUpDownLoader::ownServer = pictures.address();
    play.ui().start(ModuleManager::AddModule<TextureUpDownLoader>());
    play.client.wait(4); // the name of the field has been told
    const auto look = [&](const char* name) {
        play.client.wait(0.6f);
        window.lookUprightToo(name);
    };
    auto* const info = WindowManager::open<CharacterInfoWindow>();
    play.client.frames(2);
    play.client.click(info->Tab_License);
    look("card-none");
    play.client.click(info->license->btn_CreateLicense);
    auto* const card = WindowManager::get<RegisterLicenseWindow>(false);
    // The step is asked for anew each time, since Btn_Next moves the card on to another one.
    // AutoSelect() makes a choice so that the step can be left.
    for (const char* const name : {"card-gender", "card-age", "card-nation", "card-address"}) {
        card->GetCurrentStep()->AutoSelect();
        look(name);
        play.client.click(card->GetCurrentStep()->Btn_Next);
    }
    play.client.click(card->photo->Btn_SelectPicture);
    auto* const folder = WindowManager::get<PictureFolderWindow>(false);
    // The folder fills over several frames; without a first entry there would be nothing to click.
    ASSERT_TRUE(play.client.soon([&] { return folder->grid->getFirstActivated() != nullptr; }));
    look("card-pictures");
    play.client.click(folder->grid->getFirstActivated());
    // The uid stays 0 until the chosen photo has been taken over, and the card is pictured only
    // then.
    ASSERT_TRUE(play.client.soon([&] { return card->photo->photoUid != 0; }));
    look("card-photo");
    play.client.click(card->GetCurrentStep()->Btn_Next);
    card->GetCurrentStep()->AutoSelect();
    look("card-likes");
    play.client.click(card->GetCurrentStep()->Btn_Next);
    look("card-check");
    play.client.click(card->GetCurrentStep()->Btn_Confirm);
    play.client.soon([&] { return info->isOpened(); });
    look("card-own");
    info->license->registPhoto->Show({});
    look("card-newphoto");
    info->Close();
    // Opens the window meant for other players with the player's own id, which shows his card as
    // others see it.
    play.ui().showOtherChrInfo(play.player.team->Id());
    look("card-other");
    // The address is static, so a later test would otherwise still be sent to this server.
    TextureUpDownLoader::ownServer.clear();
}

} // namespace
} // namespace game
