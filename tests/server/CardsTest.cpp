/*
 * Checks the cards that players write about themselves and the photos on them, from the request to
 * the stored picture. A photo begins with RegisterPhoto, which gives a number; then its bytes come
 * under that number, through the picture server or straight through Pictures::put; only then can
 * the player choose it with SetPhoto. The two players of the fixture share one server, so a test
 * can tell what belongs to one from what the other may see or use.
 */
#include <gtest/gtest.h>

#include <functional>

#include "data/quests/QuestTask.h"
#include "engine/assets/Picture.h"
#include "engine/web/Web.h"
#include "messages/character/Photos.h"
#include "messages/character/Profile.h"
#include "messages/quests/QuestLog.h"
#include "server/GameServer.h"
#include "server/Player.h"
#include "server/accounts/Account.h"
#include "server/accounts/Accounts.h"
#include "server/accounts/NewCharacter.h"
#include "server/subjects/Pictures.h"
#include "server/web/PictureServer.h"
#include "state/quests/QuestInfo.h"
#include "tests/support/Heard.h"
#include "tests/support/TestEngine.h"
#include "tests/support/TestPlayer.h"

namespace game {
namespace {

using namespace NetMsg;

// The address and the form are taken by value, because a coroutine keeps its own copies while it
// waits. The reply is a reference, so the caller's variable must live until the answer has come;
// it holds a value from then on.
Routine post(std::string address, WebForm form, std::optional<WebReply>& reply) {
    reply = co_await Web::post(address, form);
}

// Members are built from top to bottom and destroyed the other way round, so the engine and the
// game must stand above the players who use them.
struct Cards : testing::Test {
    TestEngine engine;
    TestGame game;
    TestPlayer other{game, "Anna", "DarkWizard"}, player{game, "Hunter", "Crusader"};
};

// He could not write a second one, and the errand would stand still.
TEST_F(Cards, CountForAnErrandThatBeginsLater) {
    RegisterLicense card;
    card.age = 9;
    card.nation = 1;
    card.address = "seoul";
    player.ask(card);
    player.theirs().team.level = 2;
    AcceptQuest errand;
    errand.questId = 132;
    const auto accepted = player.ask(errand).info;
    ASSERT_TRUE(accepted);
    // The card was there before the errand, so accepting it leads directly to the task for the
    // reward. The next check makes sure that the server's own quest stands at the same task as the
    // reply says.
    EXPECT_EQ(accepted->task()->type, QuestTaskType::Reward);
    EXPECT_EQ(player.theirs().quest.findQuest(132)->taskIdx, accepted->taskIdx);
}

TEST_F(Cards, SayNothingThatTheGameDoesNotKnow) {
    RegisterLicense good;
    good.gender = 1;
    good.age = 9;
    good.nation = 1;
    good.address = "seoul";
    good.prefs = {3, 1};
    // Each case spoils one field of a fresh copy of the good card, so a refusal can be laid to
    // that field. The last one asks for a real photo number, but on behalf of the other player.
    const std::pair<const char*, std::function<void(RegisterLicense&)>> cases[] = {
        {"gender", [](auto& card) { card.gender = 3; }},
        {"age", [](auto& card) { card.age = 0; }},
        {"nation", [](auto& card) { card.nation = 99; }},
        {"no place", [](auto& card) { card.address = ""; }},
        {"long place", [](auto& card) { card.address = std::string(41, 'a'); }},
        {"markup", [](auto& card) { card.address = "<b>seoul"; }},
        {"unknown likes", [](auto& card) { card.prefs = {200}; }},
        {"the same twice",
         [](auto& card) {
             card.prefs = {1, 1};
         }},
        {"six likes", [](auto& card) { card.prefs = {1, 2, 3, 4, 5, 6}; }},
        {"no such photo", [](auto& card) { card.photoUid = 12; }},
        {"another's photo", [&](auto& card) { card.photoUid = other.ask(RegisterPhoto()).uid; }},
    };
    for (const auto& [what, spoil] : cases) {
        RegisterLicense bad = good;
        spoil(bad);
        EXPECT_NE(player.refused(bad), "") << what;
        EXPECT_EQ(player.theirs().team.license, "") << what;
    }
    // The unspoiled card is taken at last, which shows that the refusals above came from the
    // spoiled fields. The same words from two players give two numbers, so a card's number does
    // not follow from its text.
    const std::string number = player.ask(good).license;
    EXPECT_NE(number, other.ask(good).license);
    EXPECT_NE(player.refused(good), "") << "there is one card for each";
}

// Their clients keep the cards that they know for some minutes.
TEST_F(Cards, OthersSeeThePhotoOfANewCardAtOnce) {
    const Heard<SetPhoto::Notify> heard(other.client);
    RegisterLicense card;
    card.age = 1;
    card.nation = 1;
    card.address = "seoul";
    // The number must be asked for first, and the picture put under it before the card names it.
    // Writing into Pictures directly spares this test the upload.
    card.photoUid = player.ask(RegisterPhoto()).uid;
    Pictures(game.server).put(card.photoUid, std::vector<uint8_t>{1});
    player.ask(card);
    ASSERT_TRUE(TestPlayer::soon([&] { return !heard.all.empty(); }));
    EXPECT_EQ(heard.all[0].photoUid, card.photoUid);
}

TEST_F(Cards, PhotosGoWithTheirCharacter) {
    const uint64_t uid = other.ask(RegisterPhoto()).uid;
    Pictures pictures(game.server);
    pictures.put(uid, std::vector<uint8_t>{1});
    // The character without a photo is removed first, and the picture must outlast that: only the
    // removal of its owner may take it away.
    game.server.accounts.remove(*player.there().account, player.team->Id());
    EXPECT_FALSE(pictures.get(uid).empty());
    game.server.accounts.remove(*other.there().account, other.team->Id());
    EXPECT_TRUE(pictures.get(uid).empty());
}

// Each guest has five characters, and costs nothing.
TEST_F(Cards, PhotosOfBeginnersTakeSoMuchRoom) {
    Pictures pictures(game.server);
    const auto add = [&](uint64_t owner) {
        const uint64_t uid = pictures.reserve(owner, 0);
        pictures.put(uid, std::vector<uint8_t>{1});
        return uid;
    };
    // At level 5 this character no longer counts among the beginners. Its photo is the oldest of
    // all here, so if it is still there at the end, that is due to the level and not to its age.
    other.theirs().team.level = 5;
    const uint64_t ofPlayer = add(other.team->Id()), first = add(player.team->Id());
    const auto addGuests = [&](int32_t count) {
        auto& guests = player.there().account->teams;
        for (; count > 0; --count) {
            // The list grows with each guest, so its size gives every one a name of its own.
            guests.push_back(createCharacter("Guest" + toText(guests.size()), RaceType("Crusader"), 1));
            add(guests.back()->Id());
        }
    };
    // With the player's first photo these make 1 + 999 = 1000 pictures of beginners, and all have
    // room. One more makes 1001, and the oldest of them goes.
    addGuests(999);
    EXPECT_FALSE(pictures.get(first).empty());
    addGuests(1);
    EXPECT_TRUE(pictures.get(first).empty());
    EXPECT_FALSE(pictures.get(ofPlayer).empty());
}

TEST_F(Cards, TakeSmallPicturesAlone) {
    auto& server = pictureServer.of(game.server);
    server.open(game.server);
    // The photo's number travels as the name of the file. The routine writes into the local reply,
    // so the lambda has to wait for the answer before it returns.
    const auto send = [&](uint64_t uid, const std::vector<uint8_t>& file) {
        WebForm form;
        form.addFile("file", toText(uid), "image/png", {file.begin(), file.end()});
        std::optional<WebReply> reply;
        auto* const owner = SceneObject::create("sender")->add<Component>();
        owner->start(post(server.address(), form, reply));
        EXPECT_TRUE(engine.soon([&] { return reply.has_value(); }));
        return reply->body;
    };
    const uint64_t uid = player.ask(RegisterPhoto()).uid;
    const std::vector<uint8_t> photo = Picture(96, 96).toPng();
    EXPECT_NE(send(uid, Picture(96, 97).toPng()), "OK");
    EXPECT_NE(send(uid, Picture(96, 96).toJpeg(80)), "OK");
    EXPECT_EQ(send(uid, Picture(1000, 1000).toPng()), "Its pixels are damaged or too many")
        << "a small file may take the server seconds to unpack";
    EXPECT_NE(send(uid, {1, 2, 3}), "OK");
    // 64 KB can hold so much else that the whole game would wait for a third of a second.
    constexpr std::ptrdiff_t header = 33; // bytes
    const uint8_t packedText[] = {0, 0, 0, 0, 'z', 'T', 'X', 't', 0, 0, 0, 0};
    std::vector<uint8_t> longer = Picture(96, 4000).toPng(), talking = photo;
    // The first 33 bytes come from the photo of 96 rows, the rest from a picture of 4000. The
    // header alone looks right, so the server has to notice the surplus while it unpacks.
    std::copy_n(photo.begin(), header, longer.begin());
    EXPECT_NE(send(uid, longer), "OK") << "it has more rows than it says";
    talking.insert(talking.begin() + header, std::begin(packedText), std::end(packedText));
    EXPECT_NE(send(uid, talking), "OK");
    EXPECT_NE(send(uid + 1, photo), "OK") << "nobody has asked for that number";
    SetPhoto choice;
    choice.photoUid = uid;
    EXPECT_NE(player.refused(choice), "") << "it has not come";
    // The same number was used for the refused files above, so a refused upload does not use it
    // up. The first good one does.
    EXPECT_EQ(send(uid, photo), "OK");
    EXPECT_NE(send(uid, photo), "OK") << "it has come already";
    EXPECT_NE(other.refused(choice), "") << "it is another's";
    EXPECT_EQ(player.ask(choice).photoUid, uid);
}

} // namespace
} // namespace game
