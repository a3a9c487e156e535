/*
 * Holds the fields of all kinds, in one typed list per kind and in all_, which finds any of them
 * by id. FieldLists.inc names the lists once, and each include with another FIELDS macro turns it
 * into a count, a visitor or a switch. sync fills only the lists; OnPostLoadData then has to run
 * to build all_, sort the lists and check spawns and bosses. Fields that Add replaces or Remove
 * takes out move to removed_, so raw pointers handed out earlier stay valid.
 */
#include "data/field/FieldTable.h"

#include <algorithm>

#include "core/generic/Exception.h"
#include "core/generic/Type.h"
#include "core/ids/Uid.h"
#include "core/log/Logger.h"
#include "core/text/Format.h"
#include "core/text/TextUtil.h"
#include "data/characters/ChrTable.h"
#include "data/field/FieldInfoTable.h"
#include "data/field/kinds/ArenaFieldData.h"
#include "data/field/kinds/CastleBattleData.h"
#include "data/field/kinds/DungeonData.h"
#include "data/field/kinds/GlobalFieldData.h"
#include "data/field/kinds/GlobalMobaData.h"
#include "data/field/kinds/GuildFieldData.h"
#include "data/field/kinds/QuestDungeonData.h"
#include "data/field/kinds/ShowDownSingleData.h"
#include "data/field/kinds/WorldBossData.h"
#include "data/field/spawns/SpawnInfoTable.h"
#include "data/framework/Data.h"
#include "data/paths/FieldPathFinder.h"
#include "sync/ISynchronizer.h"

namespace game {

namespace {

// Each entry of the include becomes +1, so three lists would give 0 +1 +1 +1 = 3. OnPostLoadData
// compares the result with the lists it collects.
#define FIELDS(list, Kind, type) +1
constexpr std::size_t listCount = 0
#include "data/field/FieldLists.inc"
    ;
#undef FIELDS

// Calls visit(type, list, name) for each list.
template <class Visit>
void eachList(FieldTable& table, Visit visit) {
// #list passes the member's own name, which sync uses as the key. Renaming a list therefore
// changes the synced form.
#define FIELDS(list, Kind, type) visit(BattleType::type, table.list, #list);
#include "data/field/FieldLists.inc"
#undef FIELDS
}

template <class Kind, class Check>
const Kind* findField(const List<std::shared_ptr<Kind>>& list, Check check) {
    // The first match in list order wins, so the sorting in OnPostLoadData can decide between
    // several.
    const auto found = std::ranges::find_if(list, [&](const auto& field) { return check(*field); });
    return found == list.end() ? nullptr : found->get();
}

template <class Kind>
const Kind* findField(const List<std::shared_ptr<Kind>>& list, std::string_view id) {
    return findField(list, [&](const Kind& field) { return field.id == id; });
}

std::pair<int32_t, std::string> displayOrder(const std::shared_ptr<FieldData>& field) {
    const FieldInfoTable* const infos = Data::FieldInfoTable();
    const FieldInfoData* const info = infos ? infos->Get(field->id) : nullptr;
    // A numbered field sorts by its number alone, and the stable sort keeps ties in their old
    // order. The rest share 0 and go by id without regard to case: "B", "a" and fields numbered 2
    // and 1 come out as a, B, 1, 2.
    if (info && info->sortOrder != 0) return {info->sortOrder, ""};
    return {0, toLower(field->id)};
}

const ChrData* findRace(const SpawnPointData& spawn) {
    const SpawnInfoData* const row = spawn.spawnInfoData();
    // Null when either the spawn row or its race is missing; checkSpawns tells the two apart for
    // its message.
    return row ? Data::GetChrData(row->race) : nullptr;
}

// A boss has to be recognised by its id.
void giveBossId(FieldBossPointData& boss, const FieldData& field) {
    // 0 is left as it is, and so is an id that already marks a boss. Only other ids are replaced.
    if (boss.monsterUid == 0 || Uid::IsBoss(boss.monsterUid)) return;
    boss.monsterUid = Uid::genMon(Uid::Boss | Uid::AI);
    Logger::Warning(format("fieldBoss.monsterUid changed {0} {1} {2}", field.id.get(), boss.spawnInfoId.get(),
                           boss.monsterUid));
}

} // namespace

std::type_index FieldTable::GetFieldType(BattleType battleType) {
    switch (battleType) {
#define FIELDS(list, Kind, type) \
    case BattleType::type:       \
        return typeid(Kind);
#include "data/field/FieldLists.inc"
#undef FIELDS
        // A battle type without a list of its own falls back to the base class.
        default:
            return typeid(FieldData);
    }
}

void FieldTable::Add(std::shared_ptr<FieldData> field) {
    eachList(*this, [&]<class Kind>(BattleType type, List<std::shared_ptr<Kind>>& list, const char*) {
        if (type != field->type) return;
        auto typed = std::dynamic_pointer_cast<Kind>(field);
        // The declared type and the actual class must agree. The exception leaves before all_ is
        // touched.
        if (!typed) throw InvalidCastException(field->id.get() + " is no " + Type::named(typeid(Kind)).name);
        // The size before the push is the index the new tower will get: 0 for the first.
        if constexpr (std::same_as<Kind, InfTowerDungeonData>) typed->idx = static_cast<int32_t>(list.size());
        list.edit().push_back(std::move(typed));
    });
    std::shared_ptr<FieldData>& place = all_[field->id];
    // Whoever got the old field from Get may still use it, so it is kept alive, not freed.
    if (place) removed_.push_back(place);
    place = std::move(field);
}

void FieldTable::Remove(std::string_view id) {
    // Every list is searched, since an id alone doesn't tell the kind. A field found both here and
    // in all_ goes into removed_ twice, which only adds another owner.
    eachList(*this, [&](BattleType, auto& list, const char*) {
        std::erase_if(list.edit(), [&](const auto& field) {
            if (field->id != id) return false;
            removed_.push_back(field);
            return true;
        });
    });
    if (const auto* const field = all_.find(id)) removed_.push_back(*field);
    all_.remove(id);
}

const FieldData* FieldTable::Get(std::string_view id) const {
    const auto* const field = all_.find(id);
    return field ? field->get() : nullptr;
}

std::vector<const FieldData*> FieldTable::GetAll() const {
    std::vector<const FieldData*> fields;
    for (const auto& [id, field] : all_) fields.push_back(field.get());
    return fields;
}

const InfTowerDungeonData* FieldTable::findInfTower(int32_t idx) const {
    return idx >= 0 && idx < std::ssize(infTowers) ? infTowers[idx].get() : nullptr;
}

const DailyDungeonData* FieldTable::findDailyDungeonByDay(DayOfWeek day) const {
    return findField(dailyDungeons, [&](const DailyDungeonData& dungeon) { return dungeon.day == day; });
}

const BossDungeonData* FieldTable::GetBossDungeonOfDayOfWeek(DayOfWeek curDayOfWeek) const {
    return findField(bossDungeons,
                     [&](const BossDungeonData& dungeon) { return dungeon.dayOfWeek == curDayOfWeek; });
}

const ChaosDungeonData* FieldTable::getChaosDungeonByItemType(ItemType ticketType) const {
    return findField(ChaosDungeonDatas,
                     [&](const ChaosDungeonData& dungeon) { return dungeon.ticketType == ticketType; });
}

const ArenaFieldData* FieldTable::findArena(std::string_view fieldId) const {
    return findField(arenaFields, fieldId);
}

const MobaData* FieldTable::findMoba(std::string_view fieldId) const {
    return findField(mobaDatas, fieldId);
}

bool FieldTable::IsValidRangeWorldBoss(int32_t dataIndex) const {
    return dataIndex >= 0 && dataIndex < std::ssize(worldBossDatas);
}

bool FieldTable::IsValidRangeGlobalField(int32_t dataIndex) const {
    return dataIndex >= 0 && dataIndex < std::ssize(globalFieldDatas);
}

const FieldData& FieldTable::FindMinimapFieldData(const FieldData& fieldData) const {
    // The argument's own minimap comes first, then the first entry of fields on the same map. If
    // there is none, the argument itself comes back, so the result always refers to a field.
    if (fieldData.minimap) return fieldData;
    const FieldData* const sameScene =
        findField(fields, [&](const FieldData& field) { return field.map == fieldData.map; });
    return sameScene ? *sameScene : fieldData;
}

std::pair<const FieldData*, const SpawnPointData*> FieldTable::FindSpawnPointForAutoBattleField(
    int32_t level) const {
    std::pair<const FieldData*, const SpawnPointData*> weakest;
    // The bound is exclusive, so levels from two below to two above qualify: for level 10 these
    // are 8 to 12. Each hit lowers the bound to its own level, and a later spawn must be strictly
    // weaker to replace it. Without a hit both pointers stay null.
    int32_t lowest = level + 3;
    for (const auto& field : fields) {
        for (const auto& spawn : field->spawns) {
            const SpawnInfoData* const row = spawn->spawnInfoData();
            if (!row || row->level < level - 2 || row->level >= lowest) continue;
            lowest = row->level;
            weakest = {field.get(), spawn.get()};
        }
    }
    return weakest;
}

std::vector<const FieldData*> FieldTable::FindFieldDatasByLevel(std::string_view level) const {
    std::vector<const FieldData*> found = GetAll();
    // The level here is the name of a map, not a number, and several fields may share one.
    std::erase_if(found, [&](const FieldData* field) { return field->map != level; });
    return found;
}

int32_t FieldTable::getWarpCost(const FieldData* start, const FieldData* end) const {
    // Staying in place still costs 1.
    if (start == end) return 1;
    FieldPath::FieldPathFinder finder([this](std::string_view id) { return Get(id); });
    const auto route = finder.FindPath(start, end);
    // The cost is the number of entries in the route. 100 stands for no route, whether the finder
    // gives none or an empty one.
    return route && !route->empty() ? static_cast<int32_t>(route->size()) : 100;
}

void FieldTable::OnPostLoadData(bool) {
    const auto collectFrom = [&](const auto& list) {
        // Assigning overwrites an earlier entry, so the order of the lists below decides which of
        // two equal ids is found.
        for (const auto& field : list) all_[field->id] = field;
    };
    const auto collect = [&](const auto&... lists) {
        static_assert(sizeof...(lists) == listCount, "a pack would lack the fields of the missing list");
        (collectFrom(lists), ...);
    };
    // Of two with the same id the later one counts.
    collect(fields, expDungeons, resourceDungeons, dailyDungeons, datingDungeons, infTowers, arenaFields,
            mobaDatas, globalMobaDatas, showDownSingleFields, bossDungeons, guildRaids, guildExpDungeons,
            normalDungeons, QuestDungeonDatas, QuestDungeonEscortDatas, QuestDungeonDefenseDatas,
            QuestDungeonSingleBossDatas, ChaosDungeonDatas, CastleBattleDatas, tutorialDungeons, guildPvPs,
            guildBattleFields, worldBossDatas, globalFieldDatas, showDownSingleBountyFields);
    eachList(*this, [](BattleType type, auto& list, const char*) {
        // The list of type Field keeps its loaded order; the others are put in display order. This
        // comes after collecting, so sorting cannot change which duplicate counts.
        if (type != BattleType::Field) std::ranges::stable_sort(list.edit(), {}, displayOrder);
    });

    // Forgets the messages of an earlier load, so problems that remain are logged again.
    errors = {};
    // Without both tables no spawn would find its race, and checkSpawns would disable them all.
    if (Data::SpawnInfoTable() && Data::ChrTable()) {
        for (const auto& [id, field] : all_) {
            checkSpawns(*field);
            checkBoss(*field);
            for (const auto& boss : field->fieldBosses) giveBossId(*boss, *field);
            // The result is dropped on purpose: the call makes the field load and keep its grid,
            // map and path finder now, not at the first request.
            if (LoadSharedCollisionData) field->GetSharedPathFinder();
        }
    }
    // errors also holds the messages that were not logged, so this gives the full number of
    // different ones.
    if (std::ssize(errors) >= maxErrorCount) {
        Logger::Error(format("There are {0} spawn errors", errors.size()));
    }
}

void FieldTable::checkSpawns(const FieldData& field) {
    for (const auto& spawn : field.spawns) {
        if (findRace(*spawn)) continue;
        // The field is const, but its spawns are reached through pointers and can be changed. The
        // spawn stays in the list and is only marked.
        spawn->disabled = true;
        Error(format("spawn is disabled({0}) {1} {2}", spawn->spawnInfoData() ? "No ChrData" : "No SpawnInfo",
                     spawn->spawnInfoId.get(), field.id.get()));
    }
}

void FieldTable::checkBoss(const FieldData& field) {
    // Only world bosses and guild raids must have a boss; other kinds pass unchecked.
    if (!dynamic_cast<const WorldBossData*>(&field) && !dynamic_cast<const GuildRaidData*>(&field)) return;
    const SpawnPointData* const boss = field.getBoss();
    if (!boss) return Error("data spawninfo is invalid " + field.id.get());
    const ChrData* const race = findRace(*boss);
    if (!race) return Error("bossData is invalid(No ChrData) " + field.id.get());
    // A pushable boss is only reported; nothing is changed.
    if (race->isPushable) {
        Logger::Warning(format("boss is pushable {0} {1}", field.id.get(), race->GetId()));
    }
}

// Logs each message once, and not too many of them.
void FieldTable::Error(std::string msg) {
    if (errors.contains(msg)) return;
    errors.add(msg);
    // With a limit of 3, the first two messages appear as they are, the third is replaced by this
    // notice, and later ones are only counted.
    if (std::ssize(errors) == maxErrorCount) msg = "too many spawn errors... ";
    if (std::ssize(errors) <= maxErrorCount) Logger::Error(msg);
}

void FieldTable::sync(ISynchronizer& s) {
    eachList(*this, [&](BattleType, auto& list, const char* name) {
        s.sync(name, list);
        // Loops and lookups dereference each field without a test, so nulls that were read must go
        // before anything else uses the list.
        if (s.reading() && list.present()) std::erase(list.edit(), nullptr);
    });
}

} // namespace game
