// Events that stop and go on, as their operators wish.
#include <gtest/gtest.h>

#include "client/net/SyncedClock.h"
#include "core/tools/FileSystemDataProvider.h"
#include "messages/events/BattlePass.h"
#include "messages/events/EventRewards.h"
#include "records/mail/MailSchema.h"
#include "server/Player.h"
#include "server/subjects/Mailbox.h"
#include "server/subjects/events/Deeds.h"
#include "server/subjects/events/LiveEvents.h"
#include "tests/support/SkipTime.h"
#include "tests/support/TempFolder.h"
#include "tests/support/TestEngine.h"
#include "tests/support/TestPlayer.h"

namespace game {
namespace {

// Plays on that day of January, with the event as it is then: he has earned the first two rewards, and asks
// for so many. Gives how many he gets.
int32_t play(const TempFolder& accounts, int32_t day, const std::string& event, int32_t wanted) {
    const TempFolder folder;
    folder.write("LiveEvents/Hunt.json", event);
    TestGame game(accounts.path);
    FileSystemDataProvider::addAssetBundleFolder("cab_table", folder.path.string());
    skipDays(day - 1);
    TestPlayer player(game, "Hunter", "Crusader");
    Deed{AchievementTaskType::KillMonsterAny, {}, 60}.tell(player.there());
    Deed{AchievementTaskType::KillMonster, "Wolf", 20}.tell(player.there());
    auto rewards =
        static_cast<int32_t>(std::ranges::count_if(*mailboxes.of(player.there()).mails, [](const auto& mail) {
            return mail->type == static_cast<int32_t>(MailType::EventReward);
        }));
    for (const auto& each : LiveEvents::all(game.server)) {
        for (int32_t i = 0; i < wanted; ++i) {
            NetMsg::EventDataRewardRequest step;
            NetMsg::BattlePass_GetReward ofPass;
            step.eventId = ofPass.eventId = each->eventId;
            step.day = static_cast<uint8_t>(i + 1);
            ofPass.rewardIndex = i;
            const bool isPass = each->eventType == EventDataType::BattlePass;
            if ((isPass ? player.refused(ofPass) : player.refused(step)).empty()) ++rewards;
        }
    }
    return rewards;
}

// What he has had by mail counts, too.
TEST(ReopenedEvents, BringNothingTwice) {
    const TestEngine engine;
    const std::string steps = R"("type": "Achievement", "rewards": [
        {"a_day": "1", "a_type": "KillMonsterAny", "a_condition": "1", "a_accumulate": "true",
         "type": "material", "id": "HerbTea", "count": "2"},
        {"a_day": "2", "a_type": "KillMonsterAny", "a_condition": "2", "a_accumulate": "true",
         "type": "material", "id": "HerbTea", "count": "2"}])";
    for (const std::string& kind : {steps, std::string(R"("type": "BattlePass", "checkValue": 1)")}) {
        const auto runUntil = [&](const std::string& day) {
            return R"({"number": 1, "restrictType": "Character", "from": "2026-01-01", "until": ")" + day +
                   "\", " + kind + "}";
        };
        for (const std::string& stopped : {runUntil("2026-01-02"), std::string("{")}) {
            const TempFolder accounts;
            int32_t rewards = play(accounts, 2, runUntil("2026-01-02"), 1);
            play(accounts, 3, stopped, 0);
            rewards += play(accounts, 4, runUntil("2026-01-09"), 2);
            EXPECT_EQ(rewards, 2) << kind << "\n" << stopped;
            SyncedClock::instance()->ClearTestTick();
        }
    }
}

} // namespace
} // namespace game
