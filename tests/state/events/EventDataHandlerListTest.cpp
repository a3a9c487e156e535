/*
 * Feeds lists of events and times to a handler list and checks what the handlers hear. An update
 * matches events to handlers by id, asks the factory for those it lacks, and tells a handler when
 * its event begins, changes or ends. The handlers write into one shared list of strings, which the
 * fixture's update clears first, so a test sees the notices of a single call.
 */
#include "state/events/EventDataHandlerList.h"

#include <gmock/gmock.h>

#include "records/events/EventUserInfo.h"
#include "state/TeamInfo.h"
#include "state/events/BringBackEventHandlerBase.h"
#include "tests/support/LogCapture.h"
#include "tests/support/TestClock.h"

namespace game {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

// Keeps handlers of events of returning players, which write down what they are told.
class EventHandlers : public testing::Test {
protected:
    class Handler : public BringBackEventHandlerBase {
    public:
        explicit Handler(std::vector<std::string>& told) : told_(told) {}

    protected:
        void OnEventActivated() override { tell("begins"); }
        void OnEventDeactivated() override { tell("is over"); }
        void OnEventInfoChanged() override {
            if (info->title == "broken") throw Exception("broken event");
            tell("changed");
        }

    private:
        void tell(const std::string& what) { told_.push_back(toText(GetEventId()) + " " + what); }

        std::vector<std::string>& told_;
    };

    static std::shared_ptr<EventDataInfo> event(uint64_t id, EventDataType type = EventDataType::BringBack) {
        auto event = std::make_shared<EventDataInfo>();
        event->eventId = id;
        event->eventType = type;
        event->startTime = 100;
        event->endTime = 200;
        return event;
    }
    // What the handlers are told meanwhile.
    std::vector<std::string> update(std::vector<std::shared_ptr<EventDataInfo>> events, uint32_t time) {
        told.clear();
        handlers.Update(events, time);
        return told;
    }

    // told stands before handlers, so it is destroyed after the handlers that refer to it.
    std::vector<std::string> told;
    int32_t asked = 0;
    EventDataHandlerList<EventDataHandlerBase> handlers{[this](EventDataType type) {
        ++asked;
        return type == EventDataType::BringBack ? std::make_shared<Handler>(told) : nullptr;
    }};
};

TEST_F(EventHandlers, HearWhenTheirEventsBeginChangeAndEnd) {
    // A new handler hears "is over" at once when its event is not running. The null entry and the
    // kind without a handler are passed over.
    EXPECT_THAT(update({event(1), nullptr, event(2, EventDataType::Hottime)}, 99), ElementsAre("1 is over"));
    EXPECT_THAT(update({event(1)}, 100), ElementsAre("1 begins"));
    // event(1) is a new object with equal contents, and no "changed" follows, so contents are
    // compared and not pointers.
    EXPECT_THAT(update({event(1), event(3)}, 150), ElementsAre("3 begins"));
    EXPECT_EQ(handlers.GetAllActivated().size(), 2u);

    const auto longer = event(1);
    longer->endTime = 300;
    EXPECT_THAT(update({longer, event(3)}, 201), ElementsAre("1 changed", "3 is over"));
    ASSERT_EQ(handlers.GetAllActivated().size(), 1u);
    EXPECT_EQ(handlers.GetAllActivated()[0]->GetEndTime(), 300u);

    EXPECT_THAT(update({}, 201), ElementsAre("1 is over")); // and 3 was
    EXPECT_EQ(handlers.Get<EventDataHandlerBase>(1), nullptr);
    update({event(1)}, 150);
    told.clear();
    // Unlike the loss of an event from the list, Clear drops handlers without a word.
    handlers.Clear();
    EXPECT_THAT(told, IsEmpty());
    EXPECT_THAT(handlers.GetAllActivated(), IsEmpty());
}

TEST_F(EventHandlers, AreAskedForAgainWhenAKindHasNone) {
    update({event(2, EventDataType::Hottime)}, 150);
    update({event(2, EventDataType::Hottime)}, 150);
    // A kind that had no handler is asked for again at the next update, so the refusal is not
    // remembered.
    EXPECT_EQ(asked, 2);
}

TEST_F(EventHandlers, StayAwayAfterAFailure) {
    update({event(1), event(2)}, 150);
    const auto broken = event(1);
    broken->title = "broken";
    const LogCapture log;
    // The handler that threw is told the end and dropped, while event 2 goes on. Its id stays
    // barred: the sound event(1) that follows brings nothing back.
    EXPECT_THAT(update({broken, event(2)}, 150), ElementsAre("1 is over"));
    EXPECT_FALSE(log.lines().empty());
    EXPECT_THAT(update({event(1), event(2)}, 150), IsEmpty());
    EXPECT_EQ(handlers.Get<Handler>(1), nullptr);
    EXPECT_NE(handlers.Get<Handler>(2), nullptr);
}

TEST_F(EventHandlers, FollowTheHoursOfTheDay) {
    TestClock clock(TestClock::utc(2024, 5, 1, 21, 59));
    const auto nightly = event(1);
    nightly->useActiveTime = true;
    // A start later than the end means a span over midnight. The time passed in stays 150, inside
    // 100 to 200, so just the clock decides here, and 21:59 is a minute early.
    nightly->activeTimeStartHour = 22;
    nightly->activeTimeEndHour = 2;
    EXPECT_THAT(update({nightly}, 150), ElementsAre("1 is over"));
    clock.set(TestClock::utc(2024, 5, 1, 22));
    EXPECT_THAT(update({nightly}, 150), ElementsAre("1 begins"));
    EXPECT_THAT(update({nightly}, 150), IsEmpty());
}

TEST_F(EventHandlers, KeepNumbersOfTheAccountOrTheCharacter) {
    TeamInfo hero;
    hero.team.Id = 7;
    hero.team.userNid = 70;
    EventUserInfo account;
    const auto ofAccount = event(1);
    ofAccount->restrictType = EventRestrictType::User;
    ofAccount->serverIdx = 4;
    update({ofAccount, event(2)}, 150);

    for (const uint64_t id : {1, 2}) {
        const auto handler = handlers.Get<BringBackEventHandlerBase>(id);
        EXPECT_FALSE(handler->HasJoinedEvent(hero, account));
        EXPECT_EQ(handler->GetUsedCount(hero, account), 0);
        const auto row = handler->SetUsedCount(hero, account, 3);
        // Event 1 is restricted to User and kept in the account under userNid, while event 2, with
        // the default restriction, goes to the hero under his team id.
        EXPECT_EQ(row->teamId, id == 1 ? 70u : 7u);
        // The lower count 2 leaves 3 in place and reuses the row, so no second row appears.
        EXPECT_EQ(handler->SetUsedCount(hero, account, 2), row);
        EXPECT_EQ(handler->GetUsedCount(hero, account), 3);
    }
    ASSERT_EQ(account.eventList.size(), 1u);
    EXPECT_EQ(account.eventList[0]->serveridx, 4);
    ASSERT_EQ(hero.teamEvents.size(), 1u);
    EXPECT_EQ(hero.teamEvents[0]->eventId(), 2u);
}

} // namespace
} // namespace game
