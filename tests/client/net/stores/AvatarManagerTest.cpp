/*
 * Checks how cards of players are kept, shown and asked for again. The test stands in for the
 * server: it reads the client's requests, answers them by hand, and records the names that reach
 * the callbacks. Time is moved by hand too, because a card that has grown old is still shown at
 * once while a newer one is asked for. Later tests log in again to see what is kept, and which
 * questions are repeated, after a lost connection.
 */
#include "client/net/stores/AvatarManager.h"

#include "core/time/TimeUtil.h"
#include "messages/character/Profile.h"
#include "records/guild/AvatarGuildSchema.h"
#include "tests/support/TestClock.h"
#include "tests/support/client/ServedClient.h"

namespace game {
namespace {

using NetMsg::GetAvatarGuild;

TEST(AvatarManager, KeepsCardsAndAsksAgainOnceTheyAreOld) {
    ServedClient client;
    DateTimeOffset now = TestClock::utc(2026, 1, 1);
    TestClock clock(now);
    // 301 seconds are enough to make a card old.
    const auto wait = [&] { clock.set(now = now + 301 * DateTimeOffset::ticksPerSecond); };
    AvatarManager::StaticInit();
    std::string seen;
    // The result tells whether a card was at hand. If so, the callback has run already, and it may
    // run again when a newer card arrives.
    const auto get = [&](Object* owner) {
        return AvatarManager::Get(5, owner, [&](uint64_t, const std::shared_ptr<AvatarGuildSchema>& card) {
            seen += card ? std::string(card->teamName) + " " : "deleted ";
        });
    };
    // The count covers the requests since the start, so it also shows how many have been sent.
    // Without a name the reply has no card, which means a deleted player.
    const auto answer = [&](std::size_t count, const char* name) {
        GetAvatarGuild::Result result(client.asked<GetAvatarGuild>(count).back());
        result.teamId = 5;
        if (name) result.avatar = std::make_shared<AvatarGuildSchema>();
        if (name) result.avatar->teamName = name;
        client.tell(result);
    };

    SceneObject* gone = SceneObject::create("gone");
    EXPECT_FALSE(get(client.canvas()));
    EXPECT_FALSE(get(gone));
    // Its callback must not run when the answer comes. Of the two "Ann" below, one is from the
    // answer to the canvas and one from the later call; a third would be from this object.
    gone->destroyNow();
    answer(1, "Ann");
    EXPECT_TRUE(get(client.canvas()));
    EXPECT_EQ(seen, "Ann Ann ");

    wait();
    seen.clear();
    // The old card is given at once, then the new one when it comes.
    EXPECT_TRUE(get(client.canvas()));
    answer(2, "Anna");
    EXPECT_EQ(seen, "Ann Anna ");
    wait();
    get(client.canvas());
    answer(3, nullptr);
    wait();
    seen.clear();
    EXPECT_TRUE(get(client.canvas()));
    EXPECT_EQ(seen, "deleted ") << "it stays so";
}

struct AvatarManagerTest : testing::Test {
    ServedClient client;
    DateTimeOffset now = TestClock::utc(2026, 1, 1);
    TestClock clock{now};

    AvatarManagerTest() { AvatarManager::StaticInit(); }
    static AvatarManager::Card card(const char* name) {
        auto card = std::make_shared<AvatarGuildSchema>();
        card->teamId = 5;
        card->teamName = name;
        return card;
    }
    void answer(const GetAvatarGuild* request, const char* name) {
        GetAvatarGuild::Result result(request);
        result.teamId = 5;
        result.avatar = card(name);
        client.tell(result);
    }
};

TEST_F(AvatarManagerTest, AsksAgainWhatTheLastConnectionHasNotAnswered) {
    std::string seen;
    AvatarManager::withName(5, client.canvas(), [&](const Text& name) { seen = name; });
    client.asked<GetAvatarGuild>(1);
    // The first answer can no longer arrive, so logging in has to ask for the same card again, and
    // the callback that was waiting must survive that.
    client.client.setAuthKey(2); // forgets what is under way
    AvatarManager::OnLogIn();
    answer(client.asked<GetAvatarGuild>(2).back(), "Ann");
    EXPECT_EQ(seen, "Ann");
}

TEST_F(AvatarManagerTest, AsksAgainForACardThatNeverCame) {
    AvatarManager::Get(5, client.canvas(), {});
    client.asked<GetAvatarGuild>(1);
    // Until then an open request stands in for a second one. Afterwards it counts as lost.
    client.wait(11);
    AvatarManager::Get(5, client.canvas(), {});
    client.asked<GetAvatarGuild>(2);
}

TEST_F(AvatarManagerTest, AsksAgainAfterALostConnectionForCardsThatItKeepsMeanwhile) {
    AvatarManager::UpdateAvatar(card("Ann"));
    AvatarManager::OnLogIn();
    std::string seen;
    // Logging in has made the card old, not removed it: "Ann" is shown immediately and "Anna"
    // follows.
    AvatarManager::Get(5, client.canvas(), [&](uint64_t, const auto& card) { seen += *card->teamName; });
    answer(client.asked<GetAvatarGuild>(1).back(), "Anna");
    EXPECT_EQ(seen, "AnnAnna");
}

// In the chat between servers their names became "Deleted", as this server does not know them.
TEST_F(AvatarManagerTest, KeepsPlayersOfOtherServersAfterALostConnection) {
    AvatarManager::UpdateAvatar(card("Ann"), AvatarManager::forEver);
    AvatarManager::OnLogIn();
    // One request goes out for the two, and it is for 6. The card of 5 is kept for ever and not
    // asked for.
    for (const uint64_t teamId : {5, 6}) AvatarManager::Get(teamId, client.canvas(), {});
    EXPECT_EQ(client.asked<GetAvatarGuild>(1).front()->teamId, 6u);
}

TEST_F(AvatarManagerTest, WhatHappensBecauseOfACardHappensOnce) {
    // Kept for no time at all, the card is old from the start, so once() finds it and a request
    // goes out as well. The answer to that must not run the callback again.
    AvatarManager::UpdateAvatar(card("Ann"), 0);
    std::string seen;
    AvatarManager::once(5, client.canvas(), [&](uint64_t, const auto& card) { seen += *card->teamName; });
    answer(client.asked<GetAvatarGuild>(1).back(), "Anna");
    EXPECT_EQ(seen, "Ann") << "though a newer card came after it";
}

// Photos unsubscribe and subscribe when they are set.
TEST_F(AvatarManagerTest, AllWhoShowAPhotoHearOfANewOne) {
    // Set changes the list of subscribers while the news is being handed out. Walking over the
    // live list could pass over some views or come to others twice.
    struct View : Component, IPhotoView {
        uint64_t shown = 0;
        void Set(const AvatarGuildSchema* card) override {
            AvatarManager::unsubscribe(5, this);
            AvatarManager::subscribe(5, this);
            shown = card->photoUid;
        }
    };
    AvatarManager::UpdateAvatar(card("Ann"));
    std::vector<View*> views;
    for (int i = 0; i < 5; ++i) {
        views.push_back(client.canvas()->add<View>());
        AvatarManager::subscribe(5, views.back());
    }
    AvatarManager::OnUpdatePhotoUrl(5, 77);
    for (const View* view : views) EXPECT_EQ(view->shown, 77u);
}

} // namespace
} // namespace game
