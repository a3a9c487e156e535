#pragma once

#include <functional>

#include "client/ui/tabs/TabMenu.h"
#include "data/rewards/RewardType.h"
#include "engine/ui/Graphic.h"

namespace game {

// A tab for one kind of points, with its picture.
class TabMenuPointType : public TabMenu {
public:
    Ref<Image> icon;

    void Set(RewardType pointType, bool isSelected, std::function<void(RewardType)> onClickPointType);
    COMPONENT
};

} // namespace game
