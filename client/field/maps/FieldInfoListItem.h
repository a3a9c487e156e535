#pragma once

#include <functional>
#include <memory>
#include <string>

#include "core/math/Vector3.h"
#include "core/values/RaceType.h"
#include "engine/ui/Button.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Label.h"

namespace game {

class BossMark;
class NpcPointData;
class SpawnInfoData;

// A boss who is in the field now, as its mark told.
struct FieldBossInfo {
    explicit FieldBossInfo(const BossMark& mark);

    RaceType bossType;
    std::string spawnInfoId;
    Vector3 pos;
    uint32_t despawnTime; // USec, 0 for never
};

// A row of FieldInfoWidget: a boss, monsters, a shop, or something to gather.
class FieldInfoListItem : public Component {
public:
    Ref<Label> tmp_name, tmp_level;
    Ref<Label> tmp_time; // how long a boss still stays
    Ref<Button> Btn_MoveTo;
    Ref<Image> imgDice; // its reward is for whom the dice choose
    Ref<Image> icon;
    Ref<SceneObject> bossIcon;
    Ref<SceneObject> selected;

    std::function<void(FieldInfoListItem&)> onMoveTo, onSelect, onInfo;

    void SetMonster(const std::string& fieldId, std::shared_ptr<const NpcPointData> newPoint);
    void SetBoss(std::shared_ptr<const FieldBossInfo> newBoss);

    bool isBoss() const { return boss_ != nullptr; }
    std::string spawnInfoId() const; // of the boss or the monsters, empty for others and while it is unknown
    Vector3 position() const;

    void OnClick(); // it is the selected one of all rows now
    void onCreate() override;
    COMPONENT

private:
    void showMonsters(const std::string& fieldId);
    void showResource();
    void showShop();

    inline static Ref<FieldInfoListItem> LastSelected;

    std::shared_ptr<const FieldBossInfo> boss_; // it shows one of them
    std::shared_ptr<const NpcPointData> point_;
    const SpawnInfoData* spawnInfoData_ = nullptr;
};

} // namespace game
