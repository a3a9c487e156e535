/*
 * Checks the counts on the badges for events. The event manager gets its list from a test server,
 * and the row of each event holds the day reached and the last day rewarded. The tests write to
 * these rows directly instead of letting days pass, then have the notifier count again. One count
 * covers all events, while a widget's Check covers the one event whose id it holds.
 */
#include "client/news/badges/EventNotifierWidgets.h"

#include <gtest/gtest.h>

#include "client/app/modules/ModuleManager.h"
#include "client/events/pages/EventClaims.h"
#include "client/news/events/EventDataManager.h"
#include "data/field/FieldData.h"
#include "tests/support/TestClient.h"
#include "tests/support/TestPlayer.h"

namespace game {
namespace {

class EventBadges : public testing::Test {
protected:
    TestClient client;
    TestGame game;
    TestPlayer player{game, "Guest", "Crusader"};

    EventBadges() {
        client.canvas()->add<Component>()->start(ModuleManager::AddModule<EventDataManager>());
        Session::instance()->eventUserInfo = std::make_shared<EventUserInfo>();
        EventDataManager::Instance->OnBattleStageInit({});
        client.wait(0.3f);
    }

    // Gives null when no ordinary event of the type is listed. rowOf and badgeOf use the result
    // unchecked, so they need a type that the list has.
    static std::shared_ptr<EventDataInfo> find(EventDataType type) {
        for (const auto& each : EventDataManager::Instance->getEventDataList()) {
            if (each->eventType == type && !each->isSpecialType()) return each;
        }
        return nullptr;
    }
    static EventDataSchema& rowOf(EventDataType type) {
        return *EventDataManager::Instance->getEventDataSchema(find(type)->eventId);
    }
    // Notifies first, because check by itself only returns what was last counted.
    static int32_t all() {
        NotifierManager::Notify(NotifyType::EventData);
        NotifierManager::Update();
        return NotifierManager::check({NotifyType::EventData});
    }
    template <class Badge>
    Badge& badgeOf(EventDataType type) {
        auto* const badge = SceneObject::create("badge", client.canvas())->add<Badge>();
        badge->eventId = find(type)->eventId;
        return *badge;
    }
};

TEST_F(EventBadges, CountTheDaysThatCanBeTaken) {
    using enum EventDataType;
    EventDataSchema &week = rowOf(Attendance_7), &fire = rowOf(Connect);
    // Reached and rewarded are equal, so this event adds nothing to the total.
    fire.day = fire.rewardedDay = 1;
    const int32_t others = all() - 1; // the first day of the week
    week.day = 5;
    week.rewardedDay = 3;
    find(Attendance_7)->useActiveTime = true; // only log-ins keep to their hours
    // Days 4 and 5 are open: 5 reached less 3 rewarded.
    EXPECT_EQ(all(), others + 2);
    EXPECT_EQ(badgeOf<EventDataNotifierWidget>(Attendance_7).Check(), 2);
    fire.rewardedDay = 0;
    EXPECT_EQ(all(), others + 3);
    // Three days look open here, but for this type only day 1 matters, and that one is taken.
    fire.day = 5;
    fire.rewardedDay = 2;
    EXPECT_EQ(all(), others + 2) << "only the first one counts";
    fire.rewardedDay = 0;
    find(Connect)->useActiveTime = true; // at no hour
    EXPECT_EQ(all(), others + 2);
    // More is rewarded than the 5 days reached. The difference of -2 must count as 0 and not lower
    // the total.
    week.rewardedDay = 7;
    EXPECT_EQ(all(), others);
}

TEST_F(EventBadges, CountTheStepsThatAreDone) {
    auto& badge = badgeOf<EventAchievementNotifierWidget>(EventDataType::Achievement);
    EXPECT_EQ(badge.Check(), 0);
    // Positions start at 0, so these are steps 1 and 2, which a rewardedDay of 2 covers below.
    for (const int step : {0, 1}) rowOf(EventDataType::Achievement).setProgressByPos(step, 20, false);
    EXPECT_EQ(badge.Check(), 2);
    rowOf(EventDataType::Achievement).rewardedDay = 2;
    EXPECT_EQ(badge.Check(), 0);
}

// Players take a gift and close the window at once.
TEST_F(EventBadges, GoOutWithoutAnOpenWindow) {
    const int32_t before = all();
    takeEventReward(find(EventDataType::Attendance_7)->eventId, 1);
    client.wait(0.3f);
    // No Notify here: taking the reward has to mark the type by itself, or the old count would
    // stay.
    NotifierManager::Update();
    EXPECT_EQ(NotifierManager::check({NotifyType::EventData}), before - 1);
}

} // namespace
} // namespace game
