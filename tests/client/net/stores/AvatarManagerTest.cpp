#include "client/net/stores/AvatarManager.h"

#include "core/time/TimeUtil.h"
#include "messages/character/Profile.h"
#include "records/guild/AvatarGuildSchema.h"
#include "tests/support/ServedClient.h"
#include "tests/support/TestClock.h"

namespace game {
namespace {

using NetMsg::GetAvatarGuild;

TEST(AvatarManager, KeepsCardsAndAsksAgainOnceTheyAreOld) {
    ServedClient client;
    DateTimeOffset now = TestClock::utc(2026, 1, 1);
    TestClock clock(now);
    const auto wait = [&] { clock.set(now = now + 301 * DateTimeOffset::ticksPerSecond); };
    AvatarManager::StaticInit();
    std::string seen;
    const auto get = [&](Object* owner) {
        return AvatarManager::Get(5, owner, [&](uint64_t, const std::shared_ptr<AvatarGuildSchema>& card) {
            seen += card ? std::string(card->teamName) + " " : "deleted ";
        });
    };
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
    gone->destroyNow();
    answer(1, "Ann");
    EXPECT_TRUE(get(client.canvas()));
    EXPECT_EQ(seen, "Ann Ann ");

    wait();
    seen.clear();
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

} // namespace
} // namespace game
