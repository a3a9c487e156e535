#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <typeindex>
#include <utility>
#include <vector>

#include "core/containers/Dictionary.h"
#include "core/containers/HashSet.h"
#include "core/time/DayOfWeek.h"
#include "data/field/FieldData.h"
#include "data/framework/ITableBase.h"

namespace game {

enum class ItemType : int32_t;
#define FIELDS(list, Kind, type) class Kind;
#include "data/field/FieldLists.inc"
#undef FIELDS

// All fields, each from a file of its own, and those of each kind in the order in which they are shown: by
// the sort order of their FieldInfoTable rows, or else by id. The open fields stay in the order of their
// files. Lookups give null for none.
class FieldTable : public ITableBase {
public:
    using Row = FieldData;

#define FIELDS(list, Kind, type) List<std::shared_ptr<Kind>> list = std::vector<std::shared_ptr<Kind>>();
#include "data/field/FieldLists.inc"
#undef FIELDS

    // Whether loading the table also loads the ground of all fields. For servers.
    static inline bool LoadSharedCollisionData = false;

    // What spawn points lack, as the last load found it. From this many on it is no longer logged one by one.
    static constexpr int32_t maxErrorCount = 50;
    HashSet<std::string> errors;

    // The class of the fields of a type.
    static std::type_index GetFieldType(BattleType battleType);

    // Replaces the field of that id. Throws when it is not of the class that its type demands.
    void Add(std::shared_ptr<FieldData> field);
    void Remove(std::string_view id);

    const FieldData* Get(std::string_view id) const;
    std::vector<const FieldData*> GetAll() const;
    const Dictionary<std::string, std::shared_ptr<FieldData>>& GetAllDatas() const {
        return all_;
    }

    const InfTowerDungeonData* findInfTower(int32_t idx) const; // the floor, from 0
    const DailyDungeonData* findDailyDungeonByDay(DayOfWeek day) const;
    const BossDungeonData* GetBossDungeonOfDayOfWeek(DayOfWeek curDayOfWeek) const;
    const ChaosDungeonData* getChaosDungeonByItemType(ItemType ticketType) const;
    const ArenaFieldData* findArena(std::string_view fieldId) const;
    const MobaData* findMoba(std::string_view fieldId) const;
    bool IsValidRangeWorldBoss(int32_t dataIndex) const;
    bool IsValidRangeGlobalField(int32_t dataIndex) const;

    // The field whose minimap shows this one: itself, or an open field of the same scene.
    const FieldData& FindMinimapFieldData(const FieldData& fieldData) const;
    // Where a character of that level fights by itself: the weakest monsters of the open fields that are at
    // most 2 levels away. Nulls for none.
    std::pair<const FieldData*, const SpawnPointData*> FindSpawnPointForAutoBattleField(int32_t level) const;
    // Those that a scene shows.
    std::vector<const FieldData*> FindFieldDatasByLevel(std::string_view level) const;
    // The price of a journey in warps, at least 1; 100 when no warps lead there.
    int32_t getWarpCost(const FieldData* start, const FieldData* end) const;

    void OnPostLoadData(bool loadFromTable) override;
    std::type_index GetDataType() const override {
        return typeid(FieldData);
    }
    void sync(ISynchronizer& s) override;

private:
    void checkSpawns(const FieldData& field);
    void checkBoss(const FieldData& field);
    void Error(std::string msg);

    Dictionary<std::string, std::shared_ptr<FieldData>> all_;
    std::vector<std::shared_ptr<FieldData>> removed_; // battles may still be held there
};

} // namespace game
