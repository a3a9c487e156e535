#pragma once

#include "core/assets/AssetPath.h"
#include "data/csv/CSVTableData.h"
#include "data/framework/DataTable.h"
#include "data/states/MonsterStateType.h"

namespace game {

// What a kind of state does to a fighting unit, and how it is shown.
class MonsterStateData : public CSVTableData, public IData<MonsterStateType> {
public:
    MonsterStateType type = MonsterStateType::None;
    bool abnormal = false; // as stun or sleep are
    bool stopAttack = false;
    bool stopSkill = false;
    bool stopMove = false;
    bool pauseAni = false;
    TexturePath icon;
    Text rendererEffect;
    bool removeOnDeath = false;

    MonsterStateType GetId() const override { return type; }
    void SetId(MonsterStateType value) override { type = value; }
    bool cells(CSVCells& c) override;
    void sync(ISynchronizer& s) override;
};

class MonsterStateTable : public DataTable<MonsterStateData, MonsterStateType> {};

} // namespace game
