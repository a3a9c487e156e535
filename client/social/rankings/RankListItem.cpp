/*
 * Fills one row of a ranking with the character, the place and the value that the ranking goes by.
 * Set stores the record first, because showPoints reads it from data_, and showPoints switches on
 * the box of the given ranking and hides the others. In the level ranking the level goes to
 * AvatarManager and to the row's avatar as well.
 */
#include "client/social/rankings/RankListItem.h"

#include "client/modes/RankingWidget.h"
#include "client/net/stores/AvatarManager.h"
#include "client/ui/windows/Window.h"
#include "client/widgets/avatars/AvatarWidget.h"
#include "core/math/ToInteger.h"

namespace game {

using NetMsg::RankType;

AUTHORED(RankListItem, WidgetBase, bgMe, bgOther, avatar, rank, lvObj, jobLvObj, battlePowerObj, infTowerObj,
         arenaObj, exp, jobexp, battlePower, infTower, arena)

void RankListItem::Set(RankType rankType, std::shared_ptr<RankSchema> record, bool force) {
    // The same record is skipped unless force is set, so a caller that changed it in place or
    // shows it under another ranking has to force.
    if (!record || (record == data_ && !force)) return;
    data_ = std::move(record);
    const uint64_t teamId = data_->teamId;
    showPoints(rankType);
    avatar->Set(teamId);
    if (rankType == RankType::Level) avatar->SetLevel(toInteger<int32_t>(data_->rankPoint));
    rank->Set(data_->ranking);
    const bool isMe = teamId == Session::teamId();
    bgMe->setActive(isMe);
    bgOther->setActive(!isMe);
}

void RankListItem::showPoints(RankType rankType) {
    const auto value = toInteger<int32_t>(data_->rankPoint);
    const bool isDuel = rankType == RankType::Arena || rankType == RankType::ShowDownSingle;
    if (EngineHelper::setActive(lvObj, rankType == RankType::Level)) {
        AvatarManager::UpdateLevel(data_->teamId, value);
        // In the level ranking the fraction of rankPoint is the progress to the next level: 57.25
        // gives level 57 and leaves 0.25 for the percent label.
        GUIHelper::setPercent(exp, data_->rankPoint - static_cast<float>(value), -1, true);
    }
    if (EngineHelper::setActive(jobLvObj, rankType == RankType::JobLevel)) GUIHelper::setLevel(jobexp, value);
    if (EngineHelper::setActive(battlePowerObj, rankType == RankType::BattlePower))
        GUIHelper::setInt(battlePower, value, true);
    if (EngineHelper::setActive(infTowerObj, rankType == RankType::InfTower))
        GUIHelper::setFormat(infTower, value);
    if (EngineHelper::setActive(arenaObj, isDuel)) GUIHelper::setFormat(arena, value);
}

} // namespace game
