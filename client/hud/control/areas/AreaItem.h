#pragma once

#include <functional>
#include <memory>

#include "client/ui/windows/Parts.h"
#include "data/field/points/NpcPointData.h"

namespace game {

// A row of AreaWindow: an area that the player ticks or not.
class AreaItem : public Component {
public:
    using OnSelect = std::function<bool(AreaItem& item)>; // gives whether it is ticked then

    std::shared_ptr<NpcPointData> point;
    int32_t index = 0; // of the row
    Ref<Image> m_itemIcon;
    Ref<Label> m_itemName;
    Ref<SceneObject> m_selected; // the tick

    void Set(int32_t newIndex, std::shared_ptr<NpcPointData> newPoint, bool selected, OnSelect onSelect);

    void onCreate() override;
    COMPONENT

protected:
    virtual void showPoint() = 0;

private:
    OnSelect m_onSelect;
};

// Where monsters live.
class AutoBattleItem : public AreaItem {
public:
    Ref<Label> m_itemLevel;
    std::string fieldId;

    COMPONENT

protected:
    void showPoint() override;
};

// Where something grows.
class AutoCollectItem : public AreaItem {
public:
    COMPONENT

protected:
    void showPoint() override;
};

} // namespace game
