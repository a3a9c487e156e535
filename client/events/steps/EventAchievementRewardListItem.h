#pragma once

#include "client/ui/windows/Parts.h"

namespace game {

class EventDataInfo;
class EventDataSchema;

// A step on the way through an event, with its rewards. Lines lead from one to the next, as far as he is.
class EventAchievementRewardListItem : public Component {
public:
    static constexpr int32_t MaxSlotCount = 4;

    Ref<SmartGrid> itemGrid;                    // at least so many ItemIconWidgets
    Ref<Button> objReward;                      // one of these three: it can be taken,
    Ref<SceneObject> objRewardNot, objComplete; // it can not yet, it was
    Ref<Graphic> imgRewardBoardBG, imgTargetBG;
    Ref<Graphic> imgLine_U, imgLine_D; // to the steps before and behind it
    Ref<SceneObject> objEffect;        // while it can be taken
    Ref<Label> tmpValTarget;           // what it takes
    Ref<Label> tmpTxtlevel;

    void show(EventDataInfo& event, const EventDataSchema& row, int32_t step);
    COMPONENT

private:
    void showThings(EventDataInfo& event, int32_t step);
};

} // namespace game
