#pragma once

#include <cstdint>
#include <memory>

#include "client/inventory/icons/ItemIconWidget.h"

namespace game {

class MonsterInfo;
class PointElem;

// One kind of points in a list of rewards.
class RewardWidget_Point : public Component {
public:
    Ref<Label> amount;
    Ref<Image> icon;           // may be absent where the template has the picture
    Ref<SceneObject> received; // a mark that the player has it already; may be absent

    void Set(RewardType type, int64_t amt) { Set(type, amt, amt); }
    void Set(RewardType type, int64_t min, int64_t max);
    void SetReceived(bool val);

    bool IsMergeable(RewardType type) const { return type == type_; }
    void AddPoint(int64_t num) { Set(type_, min_ + num, max_ + num); }
    COMPONENT

private:
    RewardType type_{-1};
    int64_t min_ = 0, max_ = 0;
};

// One thing in a list of rewards.
class RewardWidget_Item : public Component {
public:
    Ref<ItemIconWidget> icon;

    void Set(const std::shared_ptr<MaterialSchema>& mat);
    void Set(const std::shared_ptr<ItemSchema>& item, int32_t count); // from 2 on only its type, and how many
    void Set(const std::shared_ptr<PetSchema>& pet) { icon->Set(pet); }
    void Set(const std::shared_ptr<VehicleSchema>& veh) { icon->Set(veh); }
    void Set(const PointElem& point); // without the amount
    void Set(ItemType itemType, int32_t min, int32_t max);
    void Set(const RewardItem& item, bool noCount);

    bool IsMergeable(const RewardItem& item) const;
    void AddMaterialNum(int32_t num);
    COMPONENT
};

// A monster that a reward gives.
class RewardWidget_Monster : public Component {
public:
    Ref<Label> tmp_name;      // with its level
    Ref<Label> tmp_classType; // may be absent

    void Set(const MonsterInfo& monsterInfo);
    COMPONENT
};

} // namespace game
