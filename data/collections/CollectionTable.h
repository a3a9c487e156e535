#pragma once

#include <cstdint>
#include <map>
#include <memory>
#include <vector>

#include "core/assets/AssetPath.h"
#include "data/collections/CollectionMaterial.h"
#include "data/collections/CollectionPeriod.h"
#include "data/collections/CollectionType.h"
#include "data/csv/CSVTableData.h"
#include "data/framework/DataTable.h"
#include "data/items/GradeType.h"
#include "data/items/options/OptionSlotNum.h"
#include "data/locks/ILockableData.h"
#include "data/states/SkillBuffUnit.h"

namespace game {

class CollectionSchema;
class ItemSchema;
class MonsterInfo;

// What characters collect for lasting buffs.
class CollectionData : public CSVTableData,
                       public IData<int32_t>,
                       public ILockableData,
                       public CollectionPeriod {
public:
    int32_t id = 0; // below those of stones
    CollectionType type = CollectionType::Item;
    TexturePath icon;
    int32_t collectCost = 0; // gold to complete it
    // What an item must have at least to be given to it.
    GradeType limitGrade = GradeType::None;
    int32_t limitTier = 0;
    OptionSlotNum limitSocket = OptionSlotNum::Num1;
    int32_t limitStrengthen = 0;
    std::vector<SkillBuffUnit> buffs;
    std::vector<CollectionMaterial> materials; // messages and stored counts name them by their places
    std::vector<uint64_t> buffListCache;       // a bit for each ability of the buffs; made by the table

    CollectionSourceType sourceType() const { return CollectionTypeUtil::GetSourceType(type); }
    bool AutoCompletable() const { return CollectionTypeUtil::IsAutoCompletable(type); }
    const CollectionMaterial* getMaterial(int32_t matIdx) const; // or null
    const SkillBuffUnit* getBuffByAbilType(MonsterAbilityType abilityType) const;

    // By the four limits, for an item whose type has a row.
    bool isGoodEnough(const ItemSchema& item) const;

    // The event's times are those of this device's clock.
    bool IsInEventTime(const DateTimeOffset& now) const;

    static std::vector<uint64_t> ConvertBuffsToBitmask(const CollectionData& data,
                                                       std::vector<uint64_t> start = {});
    static bool HasAbility(const CollectionData& data, MonsterAbilityType abilityType);
    // Any of them.
    static bool HasAbility(const CollectionData& data, const std::vector<MonsterAbilityType>& abilityTypes);

    int32_t GetId() const override { return id; }
    void SetId(int32_t value) override { id = value; }
    bool cells(CSVCells& c) override;
    void Write(CSVWriter&) const override {} // has no CSV form to write
    void sync(ISynchronizer& s) override;
};

class CollectionTable : public DataTable<CollectionData, int32_t> {
public:
    using Rows = std::vector<const CollectionData*>;

    // Without those that are locked now, and with those behind all others that were unlocked since the table
    // was loaded. The first goes by the kind under which a collection is listed.
    Rows get(CollectionType type) const;
    Rows getListBySourceType(CollectionSourceType sourceType) const;
    int32_t GetTotalCount() const;
    // Of all that the table does not switch off, also if the operators have locked them.
    std::vector<int32_t> getEnabledIds() const;
    // Events and collections that last some time are listed as such, all others under their type.
    static CollectionType ConvertCollectionType(const CollectionData& data);
    // All that collections give, each once.
    const std::vector<MonsterAbilityType>& GetUsingAbilityList() const { return usingAbilities_; }

    // Adds the buffs of a complete collection, if it is open. The value is not used.
    void ApplyStaticBuff(MonsterInfo& info, int32_t id, int32_t value, const DateTimeOffset& now) const;
    // Of all collections among the entries.
    void ApplyStaticBuffs(MonsterInfo& info,
                          const std::vector<std::shared_ptr<CollectionSchema>>& collections) const;

    void OnPostLoadData(bool loadFromTable) override;

private:
    template <class Kind>
    Rows openRows(const std::map<Kind, Rows>& rowsByKind, Kind kind) const;

    // Locked ones too.
    std::map<CollectionType, Rows> datasByType_;
    std::map<CollectionSourceType, Rows> datasBySource_;
    int64_t unlockingsBefore_ = 0;
    std::vector<MonsterAbilityType> usingAbilities_;
};

} // namespace game
