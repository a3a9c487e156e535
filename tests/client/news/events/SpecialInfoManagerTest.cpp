/*
 * Has the server push a list of events and waits until the client's SpecialInfoManager has taken
 * it in. Quest 7, opened beforehand, makes the change visible: it must vanish, since a pushed list
 * replaces the known quests and is not merged into them.
 */
#include "client/news/events/SpecialInfoManager.h"

#include "data/events/EventDataInfo.h"
#include "messages/events/EventNotices.h"
#include "server/Player.h"
#include "tests/support/client/TestQuests.h"

namespace game {
namespace {

TEST(SpecialInfoManager, HearsWhichChaptersAreOpen) {
    PlayedField play("Village");
    openSpecialQuests(7, "Before");
    const auto event = [](AchievementTaskType type, int32_t condition) {
        const auto made = std::make_shared<EventDataInfo>();
        made->eventType = EventDataType::Achievement;
        made->title = "Title " + toText(condition);
        const auto unit = std::make_shared<EventRewardItemUnit>();
        unit->achievementTaskType = type;
        unit->condition = condition;
        made->rewards.edit().push_back(unit);
        return made;
    };
    NetMsg::SpecialInfoList news;
    news.specialInfolist = {event(AchievementTaskType::SpecialCraft, 1),
                            event(AchievementTaskType::SpecialQuest, 2)};
    play.player.there().push(news);
    EXPECT_TRUE(play.client.until([] { return !SpecialInfoManager::getSpecialQuest(7); }, 3));
    // Only the SpecialQuest unit counts, not the SpecialCraft one. The number to look it up by is
    // the unit's condition, here 2.
    ASSERT_EQ(SpecialInfoManager::getSpecialQuestList().size(), 1u);
    EXPECT_EQ(SpecialInfoManager::getSpecialQuest(2)->title, "Title 2");
}

} // namespace
} // namespace game
