#pragma once

#include <memory>

#include "client/ui/windows/Parts.h"
#include "messages/character/Rankings.h"

namespace game {

class AvatarWidget;
class RankingWidget;

// A character in a ranking, with what it is ranked by.
class RankListItem : public WidgetBase {
public:
    Ref<SceneObject> bgMe, bgOther; // the player's own line, and all others
    Ref<AvatarWidget> avatar;
    Ref<RankingWidget> rank;
    // What belongs to the ranking is shown.
    Ref<SceneObject> lvObj, jobLvObj, battlePowerObj, infTowerObj, arenaObj;
    Ref<Label> exp, jobexp, battlePower, infTower, arena;

    void Set(NetMsg::RankType rankType, std::shared_ptr<RankSchema> record, bool force);
    const std::shared_ptr<RankSchema>& data() const { return data_; } // null before there is one
    COMPONENT

private:
    void showPoints(NetMsg::RankType rankType);

    std::shared_ptr<RankSchema> data_;
};

} // namespace game
