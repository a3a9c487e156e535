/*
 * Ties each ability to the path of its icon texture, in a table keyed by ability.
 */
#pragma once

#include "core/assets/AssetPath.h"
#include "data/abilities/MonsterAbilityType.h"
#include "data/framework/DataTable.h"
#include "data/framework/SyncObjectData.h"

namespace game {

class AbilityIconData : public SyncObjectData<MonsterAbilityType> {
public:
    MonsterAbilityType id = MonsterAbilityType::None;
    TexturePath icon;

    MonsterAbilityType GetId() const override { return id; }
    void SetId(MonsterAbilityType value) override { id = value; }
    // A row that still has the default id belongs to no ability, so it does not count as valid.
    bool isValid() const override { return id != MonsterAbilityType::None; }
    void sync(ISynchronizer& s) override;
};

// The icons of abilities.
class AbilityIconTable : public DataTable<AbilityIconData, MonsterAbilityType> {};

} // namespace game
