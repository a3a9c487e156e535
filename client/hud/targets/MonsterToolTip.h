#pragma once

#include <memory>

#include "client/ui/windows/Parts.h"

namespace game {

class ChrData;
class Monster;
class MonsterAttributeDetailWidget;
class MonsterAttributeIcon;
class MonsterInfo;
class RaceType;
class RewardItemProvider;
class SpawnInfoData;

// Tells what a monster is, what it may leave and what it is good at, over all windows. The game has one:
//
//     MainUI::instance->monsterTooltip->Show(spawnInfoId, object());
//
// Linked is what it belongs to: it goes when that is no longer shown. Nothing happens for a monster that the
// tables lack.
class MonsterToolTip : public Component {
public:
    Ref<Image> icon;
    Ref<Label> tmp_name, lv, desc;
    Ref<SmartGrid> rewardGrid;
    Ref<SceneObject> rewardsObj;                    // with the list, hidden when there is nothing to win
    Ref<MonsterAttributeIcon> monsterAttributeIcon; // a click explains them
    Ref<MonsterAttributeDetailWidget> attributeDetail;
    Ref<Button> Btn_Info; // to all that is known of one that stands there

    MonsterToolTip();

    void Show(const Monster& monster, SceneObject* linked);
    void Show(const std::string& spawnInfoId, SceneObject* linked);
    void Show(const RaceType& race, SceneObject* linked); // as the first place has it where it appears
    // Describes a monster. Without a spawn nothing is known of what it leaves. A level below 0 is not shown.
    void Show(const ChrData& chrData, const SpawnInfoData* spawnInfoData, int32_t level, SceneObject* linked);

    void OnShowAttribute();
    void OnShowInfo();
    void onCreate() override;
    COMPONENT

private:
    void ShowSpawn(const SpawnInfoData* spawnInfoData, SceneObject* linked);
    void SetInfo(int32_t level);
    void SetRewards(const SpawnInfoData* spawnInfoData);

    const ChrData* chrData_ = nullptr;
    std::shared_ptr<MonsterInfo> info_; // null where it shows a kind
    const std::shared_ptr<RewardItemProvider> provider;
};

} // namespace game
