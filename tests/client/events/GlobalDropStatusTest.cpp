/*
 * Follows hot times from the server's events to the client's icon, labels and rates. The first
 * test lets the server begin its own events and moves the clock through an evening, while the
 * second pushes handmade lists and reads the sums. Both need GlobalDropManager running on the
 * canvas before news is pushed, as the client's rates are read from it.
 */
#include "client/events/GlobalDropStatusUI.h"

#include <set>

#include "client/app/modules/ModuleManager.h"
#include "client/hud/MainMenuWindow.h"
#include "client/news/events/GlobalDropManager.h"
#include "messages/events/EventNotices.h"
#include "server/Player.h"
#include "server/subjects/events/LiveEvents.h"
#include "tests/support/PlayedField.h"
#include "tests/support/SkipTime.h"

namespace game {
namespace {

// Each evening from 18 to 22 the forge is hot. The player comes at noon.
TEST(GlobalDropStatus, TellsOfHotTimes) {
    PlayedField play("Village");
    play.client.canvas()->add<Component>()->start(ModuleManager::AddModule<GlobalDropManager>());
    GlobalDropStatusUI& status = *play.ui().mainMenuWindow()->globalDropStatus.get();
    LiveEvents::begin(play.player.there());
    play.player.there().pushWaiting();
    const auto isShown = [&] { return status.mainIcon->object()->activeSelf(); };
    EXPECT_FALSE(play.client.until(isShown, 12));

    // From noon this leads to about 19:00, inside the hours from 18 to 22.
    skipSeconds(7 * 3600);
    ASSERT_TRUE(play.client.until(isShown, 12));
    play.client.click(status.mainIcon);
    ASSERT_TRUE(status.descPanel->active());
    std::string all;
    // None is put in beforehand so that it needs no label. A kind added to the enum without a
    // label makes the two sizes differ.
    std::set<HotTimeType> kinds{HotTimeType::None};
    for (GlobalDropStatusLabel* const each : status.labels) {
        kinds.insert(each->hotTimeType);
        if (each->object()->activeSelf()) all += toText(each->hotTimeType) + " " + each->label->text + " ";
    }
    EXPECT_EQ(kinds.size(), EnumUtil<HotTimeType>::GetValues().size()) << "any may be hot";
    EXPECT_EQ(all, "ItemStrengthen 20% ");
    EXPECT_FLOAT_EQ(GlobalDropManager::GetHotTimeStrengthenRate(false), 0.2f);
    EXPECT_FLOAT_EQ(LiveEvents::hotTimes(play.player.there()).ofStrengthening(true), 0.2f);

    // Stops three seconds before 22:00. At 19:00:10, for example, it skips 79200 - 68410 - 3 =
    // 10787 seconds. One second later the icon must still show, and within three more it must go.
    skipSeconds(22 * 3600 - TimeUtil::getSecsOfDay().first - 3);
    play.client.wait(1);
    EXPECT_TRUE(isShown());
    EXPECT_TRUE(play.client.until([&] { return !isShown(); }, 3)) << "he would pay for a chance that is over";
    EXPECT_FALSE(status.descPanel->activeSelf());
}

TEST(GlobalDropManagerTest, AddsUpHotTimesOfAKind) {
    PlayedField play("Village");
    play.client.canvas()->add<Component>()->start(ModuleManager::AddModule<GlobalDropManager>());
    // The rate sits in the first reward, and the largest possible end time keeps the event from
    // running out during the test.
    const auto hotTime = [](uint64_t id, float rate) {
        const auto event = std::make_shared<EventDataInfo>();
        event->eventId = id;
        event->eventType = EventDataType::Hottime;
        event->subType = static_cast<uint32_t>(HotTimeType::Exp);
        event->endTime = std::numeric_limits<uint32_t>::max();
        event->rewards = {std::make_shared<EventRewardItemUnit>()};
        event->rewards[0]->rate = rate;
        return event;
    };
    const auto exp = [&](std::vector<std::shared_ptr<EventDataInfo>> events) {
        NetMsg::GlobalDropEventList news;
        news.eventDataInfos = std::move(events);
        play.player.there().push(news);
        play.client.wait(0.3f);
        return GlobalDropManager::hotTimes().of(HotTimeType::Exp);
    };
    EXPECT_FLOAT_EQ(exp({hotTime(1, 0.5f), hotTime(2, 0.3f), nullptr}), 0.8f);
    // The ids 1 and 2 came with the list before, so their first rates hold: 0.5 + 0.3 stays 0.8
    // and does not become 4.
    EXPECT_FLOAT_EQ(exp({hotTime(1, 2), hotTime(2, 2)}), 0.8f) << "these are known";
    // A list replaces the one before: with only id 3 left the sum drops to 0, and a rate of 0 does
    // not count as a hot time.
    EXPECT_FLOAT_EQ(exp({hotTime(3, 0)}), 0);
    EXPECT_FALSE(GlobalDropManager::Instance->anyHottime());
}

} // namespace
} // namespace game
