#pragma once

#include <memory>

#include "client/widgets/popups/PopUpBase.h"
#include "core/generic/Enum.h"

namespace game {

class QuestInfo;

// What the player is asked about a quest: to take its reward, another one for the day, or to drop it.
class QuestPopUp : public PopUpBase {
public:
    GAME_NESTED_ENUM(PopUpType, ReceiveReward, DailyQuestAccept, DailyQuestDrop)

    // It comes in the next frame; not for a quest that the tables do not know.
    void Show(const std::shared_ptr<QuestInfo>& /*quest*/, PopUpType) {}
    void UpdateAll() {} // in each frame, also while it is not shown
    COMPONENT
};

} // namespace game
