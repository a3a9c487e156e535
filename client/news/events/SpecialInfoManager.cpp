/*
 * Turns the server's list of special events into two lists, one of quest chapters and one of
 * recipes, which the static queries search. The list comes by request at the start of each field
 * or unasked from the server, and each arrival replaces the former one entirely. Progress messages
 * are stored in the session, where isClearedQuest later finds them.
 */
#include "client/news/events/SpecialInfoManager.h"

#include <algorithm>

#include "client/net/NetMsgExtension.h"
#include "client/net/session/Session.h"
#include "client/news/events/EventGameManager.h"
#include "client/ui/windows/WindowManager.h"
#include "core/time/TimeUtil.h"
#include "data/craft/CraftTable.h"
#include "data/events/EventDataInfo.h"
#include "data/framework/Data.h"
#include "data/quests/QuestData.h"
#include "messages/achievements/Achievements.h"
#include "messages/events/EventNotices.h"
#include "records/events/EventDataSchema.h"

namespace game {

Routine SpecialInfoManager::DoInit(TaskToken) {
    if (GameClient* client = GameClient::Instance) {
        client->SubscribePacket(this, &SpecialInfoManager::onList, true);
        client->SubscribePacket(this, &SpecialInfoManager::processEventAchievementChangeNotify, true);
    }
    co_return;
}

void SpecialInfoManager::reqSpecialInfoList() {
    NetMsgExtension::Request(NetMsg::GetSpecialInfoList(),
                             [self = Ref(this)](const NetMsg::GetSpecialInfoList::Result& reply) {
                                 // The reply may come after this module is gone; the Ref is then
                                 // empty and the reply is dropped.
                                 if (self) self->updateAllspecialInfoList(reply.specialInfolist);
                             });
}

void SpecialInfoManager::onList(const NetMsg::SpecialInfoList& news) {
    // A list that comes before there is a character is ignored; the request made in each field
    // fetches it later.
    if (Session::getTeamInfo()) updateAllspecialInfoList(news.specialInfolist);
}

// Takes over the progress of special events. The same message may also concern events that are games.
void SpecialInfoManager::processEventAchievementChangeNotify(
    const NetMsg::EventAchievementChangeNotify& news) {
    Session* const session = Session::instance();
    if (!session || !session->IsReady()) return;
    for (const auto& row : news.eventList) {
        if (!row) continue;
        // Offered to the other manager first, which takes the row only if the event is in its own
        // list. The lookup below does the same for the special events.
        if (EventGameManager::Instance) EventGameManager::Instance->UpdateEventDataSchema(row);
        const auto event = getSpecialEventData(row->eventId());
        if (event && event->isSpecialType()) session->UpdateEventDataSchema(event->restrictType, row);
    }
}

std::shared_ptr<EventDataInfo> SpecialInfoManager::getSpecialEventData(uint64_t eventId) const {
    const auto found = std::ranges::find(specialInfoEventData_, eventId, &EventDataInfo::eventId);
    return found == specialInfoEventData_.end() ? nullptr : *found;
}

constinit Event<ItemType> SpecialInfoManager::recipeChanged;

static void tellChanges(const std::vector<SpecialInfoManager::SpecialInfoUnit>& crafts) {
    for (const auto& each : crafts) SpecialInfoManager::recipeChanged(each.linkItemType);
}

// One of the event's rewards names the chapter or the recipe.
std::optional<SpecialInfoManager::SpecialInfoUnit> SpecialInfoManager::SpecialInfoUnit::Coverter(
    const EventDataInfo& event) {
    // The first reward with one of the two task types decides, and its condition is read as the
    // link. A SpecialQuest reward with condition 12 gives linkId 12 and leaves linkItemType at
    // None; a SpecialCraft reward fills linkItemType and leaves linkId at 0.
    SpecialInfoUnit unit{.title = event.GetTitle(), .eventId = event.eventId};
    for (const auto& each : *event.rewards) {
        if (each->achievementTaskType == AchievementTaskType::SpecialQuest) {
            unit.linkId = each->condition;
            return unit;
        }
        if (each->achievementTaskType == AchievementTaskType::SpecialCraft) {
            unit.linkItemType = ItemType{each->condition};
            return unit;
        }
    }
    return {};
}

void SpecialInfoManager::updateAllspecialInfoList(const List<std::shared_ptr<EventDataInfo>>& events) {
    tellChanges(specialInfoList_Craft);
    specialInfoList_Quest.clear();
    specialInfoList_Craft.clear();
    specialInfoEventData_.clear();
    for (const auto& event : events) {
        const auto unit = event ? SpecialInfoUnit::Coverter(*event) : std::nullopt;
        // An event without such a reward is left out altogether, so getSpecialEventData does not
        // find it and its progress is not stored through this module.
        if (!unit) continue;
        if (event->isSpecialQuest()) {
            specialInfoList_Quest.push_back(*unit);
        } else if (event->isSpecialCraft()) {
            specialInfoList_Craft.push_back(*unit);
        }
        specialInfoEventData_.push_back(event);
    }
    tellChanges(specialInfoList_Craft);
    WindowManager::Invalidate(); // the way to such quests may be shown, or such a recipe
}

bool SpecialInfoManager::isAbleSpecialCraft(ItemType itemType) {
    return Instance &&
           std::ranges::count(Instance->specialInfoList_Craft, itemType, &SpecialInfoUnit::linkItemType) > 0;
}

std::string SpecialInfoManager::getSpecialCraftTitle(std::string_view category) {
    if (!Instance) return "";
    for (const SpecialInfoUnit& each : Instance->specialInfoList_Craft) {
        // The unit knows only the item, so the category comes from the item's recipe. Items
        // without a recipe in the table are passed over.
        const CraftData* const recipe = Data::LoadedTable<CraftTable>().Get(each.linkItemType);
        if (recipe && recipe->category.get() == category) return each.title;
    }
    return "";
}

const std::vector<SpecialInfoManager::SpecialInfoUnit>& SpecialInfoManager::getSpecialQuestList() {
    // Static, because the caller gets a reference that has to outlive the call.
    static const std::vector<SpecialInfoUnit> none;
    return Instance ? Instance->specialInfoList_Quest : none;
}

const SpecialInfoManager::SpecialInfoUnit* SpecialInfoManager::getSpecialQuest(int32_t chapterId) {
    const auto& all = getSpecialQuestList();
    const auto found = std::ranges::find(all, chapterId, &SpecialInfoUnit::linkId);
    // Points into the list itself, so it is valid only until updateAllspecialInfoList runs again;
    // use it at once and do not keep it.
    return found == all.end() ? nullptr : &*found;
}

bool SpecialInfoManager::isClearedQuest(const QuestData& quest) {
    const TeamInfo* const team = Session::getTeamInfo();
    const auto* const unit = getSpecialQuest(quest.chapter);
    if (quest.category != QuestCategory::Special || !unit || !team) return false;
    const auto record = team->findEventDataSchema(unit->eventId);
    // The row must be of today and its day already rewarded. On game day 120, day 120 with
    // rewardedDay 120 is cleared; with rewardedDay 119 it is not, and neither is a row left at day
    // 119.
    return record && record->day >= TimeUtil::getGameDay() && record->day == record->rewardedDay;
}

} // namespace game
