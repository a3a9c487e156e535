/*
 * Plays the licence card through clicks, from the first registration to a paid change of photo and
 * the view others have of it. A picture from the gallery gets a number from the server, is
 * uploaded to the picture server and is then set for the team, and the tests step in between: they
 * deny the gallery, slow the line, hold back an answer or give no number. What was paid or stored
 * is checked on the server's copy of the team and often on the client's too. The last two tests
 * play in a field of their own instead of using the fixture.
 */
#include "client/social/cards/RegisterLicenseWindow.h"

#include "client/app/modules/ModuleManager.h"
#include "client/app/options/OptionManager.h"
#include "client/battle/control/quests/QuestManager.h"
#include "client/inventory/bag/CharacterInfoWindow.h"
#include "client/net/stores/AvatarManager.h"
#include "client/social/cards/RegisterLicense_Photo.h"
#include "client/social/people/OtherChrInfoWindow.h"
#include "client/ui/messages/MessageWindow.h"
#include "client/ui/messages/PriceLabel.h"
#include "client/ui/windows/Window.h"
#include "client/widgets/avatars/AvatarWidget.h"
#include "client/widgets/avatars/PhotoWidget.h"
#include "client/widgets/pictures/TextureUpDownLoader.h"
#include "core/tools/FileUtil.h"
#include "data/parameters/GameParameters.h"
#include "engine/device/Folders.h"
#include "engine/device/PhotoKits.h"
#include "engine/templates/Templates.h"
#include "messages/character/Photos.h"
#include "messages/character/Profile.h"
#include "messages/login/Teams.h"
#include "messages/quests/QuestLog.h"
#include "records/team/SimpleTeamInfo.h"
#include "server/GameServer.h"
#include "server/subjects/Pictures.h"
#include "server/web/PictureServer.h"
#include "tests/support/BothSides.h"
#include "tests/support/PlayedBag.h"
#include "tests/support/PlayedField.h"
#include "tests/support/client/Told.h"
#include "tests/support/web/TestWebFiles.h"

namespace game {
namespace {

// The player's pictures: he always takes the same one.
class OnePicture : public Gallery {
public:
    // What the next choice returns: a file on disk or, as one case below has it, a web address.
    std::string path;
    Permission permission = Permission::Granted;
    int32_t asked = 0; // for the permission

    // Makes a picture of a single colour.
    void draw(const char* name, int32_t width, int32_t height, const Color& color) {
        Picture picture(width, height);
        for (int32_t x = 0; x < width; ++x) {
            for (int32_t y = 0; y < height; ++y) picture.setPixel(x, y, color);
        }
        // The picture is encoded as a real PNG, so the client has to decode it as it would a
        // player's own file. The path is changed with it, so the next choice finds this picture.
        const std::vector<uint8_t> file = picture.toPng();
        path = (Folders::pictures / name).string();
        // The length is passed along because a PNG holds zero bytes, which would end a plain C
        // string.
        FileUtil::writeText(path, {reinterpret_cast<const char*>(file.data()), file.size()});
    }
    bool isThere() const override { return true; }
    // Answers at once and ignores its arguments. The path is returned even when the permission is
    // denied, so it is up to the caller to look at the permission first.
    Task<PickedFile> pick(std::string, std::string) override { co_return {permission, path}; }
    // Only counts. The permission stays as the test has set it.
    void askPermission() override { ++asked; }
};

// Holds one client, one server and two players; the second player looks at the card from outside.
// The client and the game are declared before the players and so outlive them.
class ProfileCard : public testing::Test {
protected:
    TestClient client;
    TestGame game;
    TestPlayer other{game, "Anna", "DarkWizard", 7}, player{game, "Hunter", "Crusader", 12};
    OnePicture gallery;

    void SetUp() override {
        AvatarManager::StaticInit();
        auto& pictures = pictureServer.of(game.server);
        // The picture server is opened before its address is read, and the loader starts last,
        // when it already knows where to go.
        pictures.open(game.server);
        TextureUpDownLoader::ownServer = pictures.address();
        client.canvas()->add<Component>()->start(ModuleManager::AddModule<TextureUpDownLoader>());
    }
    // The address is static and would otherwise lead later tests to a server that is gone.
    void TearDown() override { TextureUpDownLoader::ownServer.clear(); }
    // The frames before let a window that has just opened settle, and those after let the click
    // take effect before the test goes on.
    void click(Component* control) {
        client.frames(2);
        client.click(control);
        client.frames(2);
    }
    // Opens the character window on its licence tab and starts the registration from there. The
    // result may be null, so the caller has to check it.
    RegisterLicenseWindow* openRegistration() {
        auto* const window = WindowManager::open<CharacterInfoWindow>();
        click(window->Tab_License);
        EXPECT_EQ(window->license->tmp_uniqueId->text, "") << "the server gives a number later";
        click(window->license->btn_CreateLicense);
        return WindowManager::get<RegisterLicenseWindow>(false);
    }
    // One pixel is enough, because the drawn pictures have a single colour. Without a picture this
    // gives the default colour instead of failing.
    static Color colorOf(const PhotoWidget& photo) {
        return photo.img->picture ? photo.img->picture->picture().pixel(0, 0) : Color();
    }
};

TEST_F(ProfileCard, IsWrittenWithAPhotoAndSeenByOthers) {
    RegisterLicenseWindow* const window = openRegistration();
    ASSERT_TRUE(window && window->isOpened());
    // The current step is asked for at each click, since it changes as the registration moves on.
    const auto next = [&] { click(window->GetCurrentStep()->Btn_Next); };
    // Nothing has been chosen yet, so this click must not leave the first step.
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
    // The number arrives some frames after the click. Going on before that would leave the card
    // without its photo.
    ASSERT_TRUE(client.soon([&] { return window->photo->photoUid != 0; }));
    next();
    for (const std::size_t i : {6, 1, 8}) click(window->prefs->grid->Objs()[i]->get<TabMenu>());
    next();
    EXPECT_EQ(colorOf(*window->check->license->avatar->Photo), Color(1, 0, 0, 1));
    click(window->GetCurrentStep()->Btn_Confirm);
    // The window closes some time after the click, so the two sides are compared only after that.
    ASSERT_TRUE(client.soon([&] { return !window->isOpened(); }));

    // Comparing the packed bytes covers the whole card, including fields that are not named below.
    EXPECT_EQ(bytesOf(LicenseInfo(player.team->team)), bytesOf(LicenseInfo(player.theirs().team)));
    client.frames(2);
    auto* const info = WindowManager::get<CharacterInfoWindow>(false);
    EXPECT_TRUE(info->isOpened()) << "the card comes back";
    EXPECT_FALSE(info->license->tmp_uniqueId->text.empty());
    EXPECT_FALSE(info->license->btn_CreateLicense->object()->activeSelf());

    // Anna asks the server, so the values below have made the whole way and do not come from the
    // window.
    NetMsg::GetDetailTeamInfo look;
    look.name = "Hunter";
    const auto seen = other.ask(look).teamInfo->license;
    EXPECT_EQ(seen->nation, static_cast<int8_t>(Nationality::German));
    EXPECT_EQ(seen->address, "bavaria");
    // The fourth entry was clicked, at index 3, and the stored age counts from one.
    EXPECT_EQ(seen->age, 4);
    EXPECT_EQ(seen->gender, 1);
    // The entries at 6, 1 and 8 are stored as 7, 2 and 9, in the order of the clicks. The two
    // places not used stay zero.
    EXPECT_EQ(*seen->prefs, (std::vector<uint8_t>{7, 2, 9, 0, 0}));
    EXPECT_EQ(seen->photoUid, window->photo->photoUid);
}

// Goes through the ways to change a photo: the free first one, one he cannot pay for, one he
// declines, one he pays for after choosing the picture and one he pays for before. Points are
// handed out one price at a time, so a payment too many or too few shows at once.
TEST_F(ProfileCard, ShowsAnotherPhotoForItsPrice) {
    const auto price = Data::LoadedTable<GameParameters>().licenseChangeCost;
    auto* const info = WindowManager::open<CharacterInfoWindow>();
    click(info->Tab_License);
    RegisterLicense_Photo& panel = *info->license->registPhoto;
    const auto choose = [&](const char* name, const Color& color) {
        gallery.draw(name, 50, 80, color);
        click(panel.Btn_SelectPicture);
    };
    uint64_t last = 0;
    // Waits for a number other than the last one seen and then remembers it, so each call stands
    // for one more change. It starts from 0, which means no photo yet.
    const auto isChanged = [&] {
        const bool changed = client.soon([&] { return player.team->team.photoUid != last; });
        last = player.team->team.photoUid;
        return changed;
    };
    // Client and server get the price together. If only one of them had it, the two would judge
    // differently whether he can pay.
    const auto addPrice = [&] {
        for (TeamInfo* const each : bothSides(player)) each->addPoint({price.paymentType, price.price});
    };
    const auto isAsked = [&] { return client.soon([] { return Scenes::find<MessageWindow>() != nullptr; }); };
    const Color red(1, 0, 0, 1), green(0, 1, 0, 1), blue(0, 0, 1, 1);
    click(info->license->btn_ChangePhoto);
    choose("red.png", red);
    ASSERT_TRUE(isChanged());
    EXPECT_TRUE(info->license->changePhotoPrice->object()->activeSelf()) << "only the first one is free";
    ASSERT_TRUE(panel.object()->activeSelf());
    // Clears what the first change may have said, so that the text found next belongs to the
    // refusal.
    Toast::SkipToast();
    choose("green.png", green);
    EXPECT_TRUE(client.soon([] { return toast().starts_with("You do not have enough"); })) << toast();
    EXPECT_TRUE(client.soon([&] { return colorOf(*panel.photo) == red; })) << "he cannot pay";

    addPrice();
    choose("green.png", green);
    ASSERT_TRUE(isAsked());
    // Declining brings the old photo back into the panel and leaves the server's points as they
    // were.
    click(Scenes::find<MessageWindow>()->Btn_No);
    EXPECT_TRUE(client.soon([&] { return colorOf(*panel.photo) == red; }));
    EXPECT_EQ(player.theirs().getPoint(price.paymentType), price.price);
    choose("green.png", green);
    ASSERT_TRUE(isAsked());
    click(Scenes::find<MessageWindow>()->Btn_Yes);
    ASSERT_TRUE(isChanged());
    // He had exactly one price, so one payment leaves nothing.
    EXPECT_EQ(player.theirs().getPoint(price.paymentType), 0);

    // The panel has been open since the free photo. Once it is closed, the button that opens it
    // asks for the price first, and without points it stays shut.
    click(panel.Btn_Close);
    click(info->license->btn_ChangePhoto);
    EXPECT_FALSE(panel.object()->activeSelf()) << "he cannot pay";
    addPrice();
    // This time the question comes before the panel opens. His yes holds for the picture he
    // chooses next, so no second question is awaited below.
    click(info->license->btn_ChangePhoto);
    click(Scenes::find<MessageWindow>()->Btn_Yes);
    choose("blue.png", blue);
    ASSERT_TRUE(isChanged()) << "he has agreed already";
    EXPECT_EQ(player.team->getPoint(price.paymentType), 0);
    EXPECT_EQ(player.theirs().getPoint(price.paymentType), 0);
    // The card itself has to show the new photo too, not just the panel in which it was chosen.
    EXPECT_TRUE(client.soon([&] { return colorOf(*info->license->avatar->Photo) == blue; }));
}

TEST_F(ProfileCard, APhotoThatIsAnsweredLateHasBeenPaidForAndCounts) {
    auto* const info = WindowManager::open<CharacterInfoWindow>();
    click(info->Tab_License);
    click(info->license->btn_ChangePhoto);
    gallery.draw("red.png", 96, 96, {1, 0, 0, 1});
    bool isAsked = false;
    // Takes the place of the server's answer. Null means that nothing is sent back, so the client
    // is left waiting until the test sends the answer itself.
    game.server.wire.answer<NetMsg::SetPhoto>([&](const NetMsg::SetPhoto&) {
        isAsked = true;
        return nullptr;
    });
    click(info->license->registPhoto->Btn_SelectPicture);
    ASSERT_TRUE(client.soon([&] { return isAsked; }));
    // The panel gives up waiting and closes by itself, while the request is still open.
    EXPECT_TRUE(client.until([&] { return !info->license->registPhoto->object()->activeSelf(); }, 4));
    const auto& asked = *game.server.wire.all<NetMsg::SetPhoto>().back();
    // The late answer is built from the recorded request and carries its photo number, so the
    // client can take it for the photo it asked for.
    NetMsg::SetPhoto::Notify late(&asked);
    late.teamId = player.team->Id();
    late.photoUid = asked.photoUid;
    late.points.edit().push_back({RewardType::Gold, 5});
    // Read before the answer is sent. The five gold that come with it must be added exactly once,
    // although the panel no longer waits.
    const int64_t gold = player.team->getPoint(RewardType::Gold);
    game.server.wire.send(late);
    EXPECT_TRUE(client.soon([&] { return player.team->team.photoUid == asked.photoUid; }));
    EXPECT_EQ(player.team->getPoint(RewardType::Gold), gold + 5);
}

// The server has stood still for some seconds, and he tries again.
TEST_F(ProfileCard, NobodyPaysUnaskedSinceHisFirstPhotoWasAnsweredLate) {
    const auto price = Data::LoadedTable<GameParameters>().licenseChangeCost;
    // He could pay, so a photo taken without asking would show as missing points at the end.
    for (TeamInfo* const each : bothSides(player)) each->addPoint({price.paymentType, price.price});
    auto* const info = WindowManager::open<CharacterInfoWindow>();
    click(info->Tab_License);
    const RegisterLicense_Photo& panel = *info->license->registPhoto;
    gallery.draw("red.png", 96, 96, {1, 0, 0, 1});
    game.server.wire.lag = 110; // frames, so the panel closes before the answer comes
    click(info->license->btn_ChangePhoto);
    click(panel.Btn_SelectPicture);
    ASSERT_TRUE(client.until([&] { return !panel.object()->activeSelf(); }, 10));
    // He opens the panel again while his client still knows of no photo, so this opening is free.
    click(info->license->btn_ChangePhoto);
    // Now the first photo arrives with the panel already open. From here on another one costs
    // something.
    ASSERT_TRUE(client.until([&] { return player.team->team.photoUid != 0; }, 2));
    game.server.wire.lag = 0;
    // The price has to be looked at again when the picture is chosen, not just when the panel
    // opened. A question must come up, and the server must not have taken anything before he
    // answers it.
    click(panel.Btn_SelectPicture);
    EXPECT_TRUE(client.soon([] { return Scenes::find<MessageWindow>() != nullptr; }));
    EXPECT_EQ(player.theirs().getPoint(price.paymentType), price.price);
}

// Its panel has closed by then, as if nothing had come of it.
TEST_F(ProfileCard, APhotoUnderWayIsNotPaidForOnceMore) {
    const auto price = Data::LoadedTable<GameParameters>().licenseChangeCost;
    // A photo number other than 0 makes the next photo a paid one. Points for two are there, so a
    // second payment would be possible and would be noticed.
    for (TeamInfo* const each : bothSides(player)) {
        each->addPoint({price.paymentType, 2 * price.price});
        each->team.photoUid = 1;
    }
    auto* const info = WindowManager::open<CharacterInfoWindow>();
    click(info->Tab_License);
    click(info->license->btn_ChangePhoto);
    client.click(Scenes::find<MessageWindow>()->Btn_Yes);
    gallery.draw("red.png", 96, 96, {1, 0, 0, 1});
    game.server.wire.lag = 110; // frames
    click(info->license->registPhoto->Btn_SelectPicture);
    // The panel closes while the paid photo is still on its way.
    ASSERT_TRUE(client.until([&] { return !info->license->registPhoto->object()->activeSelf(); }, 10));
    // Trying again during that time must not bring up another question about the price.
    click(info->license->btn_ChangePhoto);
    EXPECT_FALSE(MessageWindow::isMessageWindowActive());
    // Two prices less one leaves one, so the photo was paid for a single time.
    EXPECT_TRUE(client.until([&] { return player.team->getPoint(price.paymentType) == price.price; }, 5));
    // With the first photo settled, the same button asks again.
    click(info->license->btn_ChangePhoto);
    EXPECT_TRUE(MessageWindow::isMessageWindowActive()) << "for another one";
}

TEST_F(ProfileCard, SaysWhyThereIsNoPhoto) {
    auto* const info = WindowManager::open<CharacterInfoWindow>();
    click(info->Tab_License);
    click(info->license->btn_ChangePhoto);
    FileUtil::writeText(Folders::pictures / "text.png", "no picture");
    TestWebFiles web;
    // A file that is missing or is no picture gives one message, and a web address that yields
    // nothing gives another. Where the permission still has to be asked for there is no message,
    // but a question to the player.
    const std::tuple<Permission, std::string, const char*> cases[] = {
        {Permission::Granted, "nowhere.png", "license.imagefail"},
        {Permission::Granted, (Folders::pictures / "text.png").string(), "license.imagefail"},
        {Permission::Granted, web.address() + "/missing.png", "license.imagefail2"},
        {Permission::Denied, "", "license.gallerypermission"},
        {Permission::ShouldAsk, "", ""},
    };
    for (const auto& [permission, path, key] : cases) {
        gallery.permission = permission;
        gallery.path = path;
        Toast::SkipToast();
        client.frames(20);
        click(info->license->registPhoto->Btn_SelectPicture);
        // An empty key means that no message is expected, and the wait below then ends at once.
        const std::string expected = *key ? textOf("toasts", key) : "";
        EXPECT_TRUE(client.soon([&] { return expected.empty() || toast() == expected; })) << path << key;
        // Closes the question about the permission. Its Ok is what makes the client ask the
        // device.
        if (auto* const question = Scenes::find<MessageWindow>()) click(question->Btn_Ok);
    }
    // A permission that is denied outright is not asked for again, so the count comes from the one
    // case that should ask.
    EXPECT_EQ(gallery.asked, 1);

    gallery.permission = Permission::Granted;
    gallery.draw("good.png", 96, 96, {1, 0, 0, 1});
    game.server.wire.answer<NetMsg::RegisterPhoto>([](const NetMsg::RegisterPhoto& ask) {
        return std::make_shared<NetMsg::RegisterPhoto::Result>(&ask); // without a number
    });
    // From now on uploads would go to the watched web server, where they can be counted.
    TextureUpDownLoader::ownServer = web.address();
    // The missing picture above has already made requests there, so the count is compared with
    // this one and not with zero.
    const std::size_t requests = web.requests().size();
    click(info->license->registPhoto->Btn_SelectPicture);
    EXPECT_TRUE(client.soon([] { return toast() == textOf("toasts", "uploadphoto.failed"); }));
    EXPECT_EQ(web.requests().size(), requests) << "nothing is sent";
    // The sign for an upload under way must go away after the failure as well, or the panel would
    // seem busy for good.
    EXPECT_FALSE(info->license->registPhoto->uploading->activeSelf());
    EXPECT_EQ(player.theirs().team.photoUid, 0u);
}

// The server's picture of one who plays elsewhere.
TEST_F(ProfileCard, OthersPhotosLandWhereTheyAreStillWanted) {
    const uint64_t uid = other.ask(NetMsg::RegisterPhoto()).uid;
    // Puts the picture straight into the server's store under the registered number, without an
    // upload by a client.
    Pictures(game.server).put(uid, Picture(96, 96).toPng());
    const auto card = [](const TestPlayer& of, uint64_t photo) {
        const auto card = of.team->getAvatar();
        card->photoUid = photo;
        return card;
    };
    const auto make = [&] { return Templates::make<PhotoWidget>("Ui/Widgets/PhotoWidget", client.canvas()); };
    PhotoWidget *const first = make(), *const second = make(), *const left = make();
    // Three views want the same photo at once. The middle one is given another card right after,
    // while the photo is still being fetched.
    for (PhotoWidget* const each : {first, left, second}) each->Set(card(other, uid).get());
    left->Set(card(player, 0).get());
    // The picture of the card without a photo. When the fetched photo arrives, it must not replace
    // this one.
    Texture* const hero = left->img->picture;
    // The stored picture is 96 wide and was never painted, so its corner is transparent. That
    // tells it from the picture of the hero.
    const auto hasPhoto = [](const PhotoWidget* view) {
        return view->img->picture && view->img->picture->width() == 96 &&
               view->img->picture->picture().pixel(0, 0).a == 0;
    };
    EXPECT_TRUE(client.soon([&] { return hasPhoto(first) && hasPhoto(second); }));
    EXPECT_EQ(left->img->picture, hero);
    // Choosing a race puts the hero's picture in place of the photo.
    first->SetRaceType(RaceType("Crusader"));
    EXPECT_FALSE(hasPhoto(first));
    // The same card as before must bring the photo back. No frames pass before the check, so it
    // has to come from what is already loaded.
    first->Set(card(other, uid).get());
    EXPECT_TRUE(hasPhoto(first)) << "it is taken for new again";
}

// The hero goes there by himself, and the player answers.
TEST(ProfileCardQuest, PaysForTheCard) {
    PlayedField play("Village", "Crusader", 10);
    // With this option the hero follows the quest by himself and opens the registration without a
    // click.
    OptionManager::options.autoQuestProgress.set(1);
    TeamInfo& mine = *play.player.team;
    const int64_t gold = mine.getPoint(RewardType::Gold);
    NetMsg::AcceptQuest request;
    request.questId = 132;
    const auto quest = play.player.ask(request).info;
    // The answer goes to the test, so the quest is put into the client's log by hand before it is
    // activated.
    mine.quest.setQuest(quest);
    QuestManager::instance().activateQuest(quest, false);
    RegisterLicenseWindow* window = nullptr;
    ASSERT_TRUE(play.client.until(
        [&] {
            // Looked up anew in each round, because the window does not exist until the quest has
            // led him to it.
            window = WindowManager::get<RegisterLicenseWindow>(false);
            return window && window->isOpened();
        },
        20));
    // Each step chooses something by itself and then lets him go on. The loop ends at the checking
    // step, so a step that refused its own choice would keep it running.
    while (window->GetCurrentStep() != window->check) {
        window->GetCurrentStep()->AutoSelect();
        play.client.frames(2);
        play.client.click(window->GetCurrentStep()->Btn_Next);
    }
    play.client.frames(2);
    play.client.click(window->check->Btn_Confirm);
    // The quest leaves the log when it is done, and after that the 200 gold of its reward must be
    // there.
    EXPECT_TRUE(play.client.until([&] { return !mine.quest.findQuest(132); }, 20));
    EXPECT_EQ(mine.getPoint(RewardType::Gold), gold + 200);
    EXPECT_EQ(mine.team.license, play.player.theirs().team.license);
}

TEST(OtherChrInfoWindow, OpensWithATapOnAPhoto) {
    PlayedField play("Village");
    // Anna is a second team made over the player's own connection. She is not in the field, so
    // what is shown of her has to come from the server.
    NetMsg::CreateTeam create;
    create.teamname = "Anna";
    create.raceType = RaceType("DarkWizard");
    const auto teams = play.player.ask(create).teamlist;
    const auto anna = std::ranges::find(teams, "Anna", [](const auto& each) { return *each->teamName; });
    // The view is put into the overlay, so it can be clicked without a window of its own.
    auto* const view = Templates::make<AvatarWidget>("Ui/Widgets/AvatarWidget",
                                                     WindowManager::instance()->overlayRoot->object());
    // The view gets nothing but the id. Her name appears once the server has answered, and the tap
    // waits for that.
    view->Set((*anna)->teamId);
    ASSERT_TRUE(play.client.soon([&] { return view->tmp_name->text == "Anna"; }));
    play.client.frames(2);
    play.client.click(view->Photo);
    const OtherChrInfoWindow* window = nullptr;
    ASSERT_TRUE(play.client.soon([&] {
        // The window opens as an overlay, so it is looked for there and not among the ordinary
        // windows.
        window = WindowManager::getOverlay<OtherChrInfoWindow>(false);
        return window && window->isActive();
    }));
    EXPECT_EQ(window->Panel_license->license->avatar->tmp_name->text, "Anna");
}

} // namespace
} // namespace game
