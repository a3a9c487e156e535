#include "client/events/SpecialInfoManager.h"

#include <algorithm>

#include "client/net/NetMsgExtension.h"
#include "client/net/session/Session.h"
#include "core/time/TimeUtil.h"
#include "data/events/EventDataInfo.h"
#include "data/quests/QuestData.h"
#include "messages/events/EventNotices.h"
#include "records/events/EventDataSchema.h"

namespace game {

Routine SpecialInfoManager::DoInit(TaskToken) {
    if (GameClient* client = GameClient::Instance) {
        client->SubscribePacket(this, &SpecialInfoManager::onList, true);
    }
    co_return;
}

void SpecialInfoManager::OnBattleStageInit(const FieldData&) {
    NetMsgExtension::Request(NetMsg::GetSpecialInfoList(),
                             [self = Ref(this)](const NetMsg::GetSpecialInfoList::Result& reply) {
                                 if (self) self->updateAllspecialInfoList(reply.specialInfolist);
                             });
}

void SpecialInfoManager::onList(const NetMsg::SpecialInfoList& news) {
    updateAllspecialInfoList(news.specialInfolist);
}

void SpecialInfoManager::updateAllspecialInfoList(const List<std::shared_ptr<EventDataInfo>>& events) {
    specialInfoList_Quest.clear();
    for (const auto& event : events) {
        if (!event || !event->isSpecialQuest()) continue;
        const auto unit = std::ranges::find(*event->rewards, AchievementTaskType::SpecialQuest,
                                            [](const auto& each) { return each->achievementTaskType; });
        specialInfoList_Quest.push_back({(*unit)->condition, event->GetTitle(), event->eventId});
    }
}

const std::vector<SpecialInfoManager::SpecialInfoUnit>& SpecialInfoManager::getSpecialQuestList() {
    static const std::vector<SpecialInfoUnit> none;
    return Instance ? Instance->specialInfoList_Quest : none;
}

const SpecialInfoManager::SpecialInfoUnit* SpecialInfoManager::getSpecialQuest(int32_t chapterId) {
    const auto& all = getSpecialQuestList();
    const auto found = std::ranges::find(all, chapterId, &SpecialInfoUnit::linkId);
    return found == all.end() ? nullptr : &*found;
}

bool SpecialInfoManager::isClearedQuest(const QuestData& quest) {
    const TeamInfo* const team = Session::getTeamInfo();
    const auto* const unit = getSpecialQuest(quest.chapter);
    if (quest.category != QuestCategory::Special || !unit || !team) return false;
    const auto record = team->findEventDataSchema(unit->eventId);
    return record && record->day >= TimeUtil::getGameDay() && record->day == record->rewardedDay;
}

} // namespace game
