/*
 * Answers what the rules of a card picking event are and what its cards hold. The getters read the
 * loaded rules table on every call and keep no copy. The rewards come from the event's own info
 * instead and are cut to the table's card limit. The item ids are read from that cut list, so they
 * follow the same limit and order.
 */
#include "state/events/EventGameHandlerRandomPickBase.h"

#include <algorithm>

#include "core/log/Logger.h"
#include "core/text/Format.h"
#include "data/events/RandomPickTable.h"
#include "data/framework/Data.h"
#include "records/mail/MailRewardItem.h"

namespace game {

namespace {

const RandomPickTable& rules() {
    return Data::LoadedTable<RandomPickTable>();
}

} // namespace

int32_t EventGameHandlerRandomPickBase::GetTicketId() {
    return rules().GetTicketId();
}

int32_t EventGameHandlerRandomPickBase::GetMaxPlayCount() {
    return rules().GetMaxPlayCount();
}

int32_t EventGameHandlerRandomPickBase::GetMaxDoubleChances() {
    return rules().GetMaxDoubleChances();
}

int32_t EventGameHandlerRandomPickBase::Multiplier() {
    return rules().GetMultiplier();
}

int32_t EventGameHandlerRandomPickBase::GetMaxCardLimitCount() {
    return rules().GetMaxCardLimitCount();
}

int32_t EventGameHandlerRandomPickBase::cardsAtRisk(std::size_t all) {
    // The inner max keeps the upper bound at 1 or more, because clamp needs a lower bound that is
    // not above the upper one. With 5 in the table, an event of 3 cards gives 3, and one of 0
    // cards gives 1.
    return std::clamp(rules().GetCardCountWhenDoubleTry(), 1, std::max(static_cast<int32_t>(all), 1));
}

EventDataInfo::Units EventGameHandlerRandomPickBase::GetRewardItems(int32_t num) const {
    auto units = info->GetRewardItems(num, EventDataInfo::IncludeRewardType::None);
    // A negative limit would become a huge size_t and cut nothing; as 0 it leaves no cards.
    const auto limit = static_cast<std::size_t>(std::max(GetMaxCardLimitCount(), 0));
    if (units.size() > limit) units.resize(limit);
    return units;
}

bool EventGameHandlerRandomPickBase::TryGetItemIds(std::vector<int32_t>& itemIds) const {
    // Old contents go first, and ids read before a failing unit stay in the list, so it is
    // complete only when the result is true. Without units the result is true and the list empty.
    itemIds.clear();
    for (const auto& unit : GetRewardItems(0)) {
        if (!unit->rewardItem || unit->rewardItem->id.empty()) {
            Logger::Warning("id가 비어있습니다");
            return false;
        }
        int32_t id = 0;
        if (!tryParse(unit->rewardItem->id, id)) {
            Logger::Warning(format("{0} is no item id", unit->rewardItem->id));
            return false;
        }
        itemIds.push_back(id);
    }
    return true;
}

} // namespace game
