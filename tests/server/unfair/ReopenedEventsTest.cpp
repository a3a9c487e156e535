// Events that stop and go on, as their operators wish.
#include <gtest/gtest.h>

#include "core/tools/FileSystemDataProvider.h"
#include "messages/events/BattlePass.h"
#include "messages/events/EventRewards.h"
#include "records/mail/MailSchema.h"
#include "server/Player.h"
#include "server/subjects/events/Deeds.h"
#include "server/subjects/events/LiveEvents.h"
#include "server/subjects/social/Mailbox.h"
#include "tests/support/SkipTime.h"
#include "tests/support/TempFolder.h"
#include "tests/support/TestEngine.h"
#include "tests/support/TestPlayer.h"

namespace game {
namespace {

// Plays on that day of January, with the event as it is then: he has earned the first two rewards, and asks
// for so many. Gives how many he gets.
int32_t play(const TempFolder& accounts, int32_t day, const std::string& event, int32_t wanted) {
    // The event's file lives only as long as this call, while the accounts stay with the caller.
    // That way each call is a new server with other event data and the same player.
    const TempFolder folder;
    folder.write("LiveEvents/Hunt.json", event);
    TestGame game(accounts.path);
    FileSystemDataProvider::addAssetBundleFolder("cab_table", folder.path.string());
    // Day 1 is the start, so day 2 skips one day.
    skipDays(day - 1);
    TestPlayer player(game, "Hunter", "Crusader");
    // Deeds are told on every call, also when the event has stopped, and are enough for both
    // rewards.
    Deed{AchievementTaskType::KillMonsterAny, {}, 60}.tell(player.there());
    Deed{AchievementTaskType::KillMonster, "Wolf", 20}.tell(player.there());
    // Rewards that came by mail are counted first, and those he asks for are added below.
    auto rewards =
        static_cast<int32_t>(std::ranges::count_if(*mailboxes.of(player.there()).mails, [](const auto& mail) {
            return mail->type == static_cast<int32_t>(MailType::EventReward);
        }));
    for (const auto& each : LiveEvents::all(game.server)) {
        for (int32_t i = 0; i < wanted; ++i) {
            NetMsg::EventDataRewardRequest step;
            NetMsg::BattlePass_GetReward ofPass;
            step.eventId = ofPass.eventId = each->eventId;
            // Steps count their days from 1 and the pass its rewards from 0: the first turn asks
            // for day 1 or for index 0.
            step.day = static_cast<uint8_t>(i + 1);
            ofPass.rewardIndex = i;
            const bool isPass = each->eventType == EventDataType::BattlePass;
            if ((isPass ? player.refused(ofPass) : player.refused(step)).empty()) ++rewards;
        }
    }
    return rewards;
}

// Two kinds of event, as the part of the file that run puts behind the dates. The steps ask for
// one and for two kills.
constexpr const char *steps = R"("type": "Achievement", "rewards": [
        {"a_day": "1", "a_type": "KillMonsterAny", "a_condition": "1", "a_accumulate": "true",
         "type": "material", "id": "HerbTea", "count": "2"},
        {"a_day": "2", "a_type": "KillMonsterAny", "a_condition": "2", "a_accumulate": "true",
         "type": "material", "id": "HerbTea", "count": "2"}])",
                     *pass = R"("type": "BattlePass", "checkValue": 1)";

// Builds the whole file. Only the days of January differ, so run("01", "09", kind) is the same
// event as run("01", "02", kind) with a later end.
std::string run(const std::string& from, const std::string& until, const std::string& kind) {
    return R"({"number": 1, "restrictType": "Character", "from": "2026-01-)" + from +
           R"(", "until": "2026-01-)" + until + "\", " + kind + "}";
}

// What he has had by mail counts, too.
TEST(ReopenedEvents, BringNothingTwice) {
    const TestEngine engine;
    for (const char* const kind : {steps, pass}) {
        // The event stops in two ways: its days are over, or its file cannot be read, as with a
        // lone brace.
        for (const std::string& stopped : {run("01", "02", kind), std::string("{")}) {
            const TempFolder accounts;
            int32_t rewards = play(accounts, 2, run("01", "02", kind), 1);
            play(accounts, 3, stopped, 0);
            // On day 4 the event is back with the same first day and he asks for both rewards.
            // Whatever he had on day 2 must be refused now, so that the sum stays at 2.
            rewards += play(accounts, 4, run("01", "09", kind), 2);
            EXPECT_EQ(rewards, 2) << kind << "\n" << stopped;
        }
    }
}

// The same file, with other days, is the event of another weekend.
TEST(ReopenedEvents, BeginAnewWithAnotherFirstDay) {
    const TestEngine engine;
    for (const char* const kind : {steps, pass}) {
        // He gets both rewards on day 2 and both again on day 8, whether or not a server ran in
        // between that already knew the new days.
        for (const bool comesBetween : {true, false}) {
            const TempFolder accounts;
            EXPECT_EQ(play(accounts, 2, run("01", "02", kind), 2), 2) << kind;
            if (comesBetween) play(accounts, 3, run("08", "09", kind), 0);
            EXPECT_EQ(play(accounts, 8, run("08", "09", kind), 2), 2) << kind << comesBetween;
        }
    }
}

} // namespace
} // namespace game
