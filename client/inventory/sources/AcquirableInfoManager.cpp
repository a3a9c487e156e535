/*
 * Works out where items, pets and vehicles come from and caches the answers by key. For an item
 * the search goes through the store, the recipe table, the open fields with their monsters, bosses
 * and NPCs, and the rewards of two battle modes; for pets and vehicles a shared template looks at
 * combining and the store. Sources are collected without duplicates and sorted once by content
 * type and text. Locks and offers are therefore judged when a list is built, not when it is read.
 * The getters hand out references into the cache.
 */
#include "client/inventory/sources/AcquirableInfoManager.h"

#include <algorithm>
#include <unordered_set>

#include "client/news/events/SpecialInfoManager.h"
#include "client/store/StoreLockManager.h"
#include "client/ui/windows/Window.h"
#include "core/settings/BuildSetting.h"
#include "core/settings/RegionSetting.h"
#include "data/craft/CraftTable.h"
#include "data/field/FieldRewardTable.h"
#include "data/field/FieldTable.h"
#include "data/field/spawns/SpawnInfoData.h"
#include "data/items/ItemData.h"
#include "data/modes/InfTowerTable.h"
#include "data/parameters/GameParameters.h"
#include "data/pets/PetTable.h"
#include "data/pets/VehicleTable.h"
#include "data/store/StoreMenuTable.h"
#include "data/store/StoreTable.h"

namespace game {

namespace {

using Sources = AcquirableInfoManager::Sources;
using StoreMenuCategoryUtil::IsAcquireableGlobal;

// The getters return references, so an empty answer needs an object that outlives the call.
const Sources none;

// Compares with operator==, so of two equal sources the one found first stays.
void add(Sources& list, AcquirableData source) {
    const bool known = std::ranges::any_of(list, [&](const auto& each) { return *each == source; });
    if (!known) list.push_back(std::make_shared<const AcquirableData>(std::move(source)));
}

// Builds each key once, because sortKey() composes the whole text and a comparison function would
// repeat that work. The index breaks ties, so sources with the same key keep the order in which
// they were found. Keys "b", "a", "a" at 0, 1, 2 give the order 1, 2, 0.
Sources sorted(const Sources& list) {
    std::vector<std::pair<std::pair<ContentType, std::string>, std::size_t>> order;
    for (std::size_t i = 0; i < list.size(); ++i) order.emplace_back(list[i]->sortKey(), i);
    std::ranges::sort(order);
    Sources result;
    for (const auto& each : order) result.push_back(list[each.second]);
    return result;
}

// --- Items ---

class ItemSources {
public:
    // Keeps a reference, so the item row must outlive the search.
    explicit ItemSources(const ItemData& item) : item_(item) {}

    // Call it once for each object, since list_ is not emptied first. The final sort makes the
    // order of the steps matter only for sources with equal keys.
    Sources find() {
        addStore();
        addCraft();
        for (const FieldData* const field : Data::LoadedTable<FieldTable>().GetAll()) {
            if (isOpen(*field)) addField(*field);
        }
        addBattles();
        return sorted(list_);
    }

private:
    bool gives(std::string_view rewardId) {
        return RewardTable::IsItemIncludedInReward(rewardId, item_, rewards_);
    }
    // Goods count when they are the item itself or when their reward can contain it.
    bool gives(const StoreData& goods) { return goods.itemType == item_.id || gives(goods.rewardId1.get()); }
    bool gives(const SpawnPointData& point) {
        // A point without an id is sorted out before its row is asked for.
        const SpawnInfoData* const info = point.spawnInfoId.empty() ? nullptr : point.spawnInfoData();
        return info && RewardTable::IsItemIncludedInReward(*info, item_, rewards_);
    }

    void addStore() {
        // Taken once, so that all goods are judged by the same moment.
        const DateTimeOffset now = TimeUtil::Now().toLocal();
        for (const StoreData* goods :
             StoreLockManager::checkLocked(Data::LoadedTable<StoreTable>().GetAll())) {
            // One category that is open to all is enough. Goods without any category are left out,
            // because any_of is false for an empty menu.
            const bool isGlobal = std::ranges::any_of(goods->menu.get(), IsAcquireableGlobal);
            if (isGlobal && goods->IsActivated(now) && gives(*goods)) add(list_, AcquirableData(*goods));
        }
    }

    void addCraft() {
        const CraftData* const craft = Data::LoadedTable<CraftTable>().Get(item_.id);
        if (!craft || craft->IsContentLocked()) return;
        // Event recipes come and go, which is why DoInit() listens for their changes and drops the
        // cached list of the item.
        if (craft->job == JobType::Event && !SpecialInfoManager::isAbleSpecialCraft(item_.id)) return;
        add(list_, AcquirableData(*craft));
    }

    static bool isOpen(const FieldData& field) {
        if (!AcquirableInfoManager::IsAcquirableFieldType(field.type) && !field.fieldInfoData()) return false;
        ContentLocks& locks = ContentLocks::get();
        const ContentType content = field.GetContentType();
        // The content lock counts only for battle content; the lock of the field itself counts for
        // all. A field that opens later appears only in lists built after that.
        const bool isClosed = ContentTypeUtil::isBattleType(content) &&
                              locks.GetLock(content, false) != ContentLocks::LockType::None;
        return !isClosed && !locks.isLock_Field(field.id, false);
    }

    void addField(const FieldData& field) {
        // Quest dungeons add no rewards, monsters or bosses of their own, but what is gathered or
        // sold there still counts.
        if (!field.isQuestDungeon()) {
            const bool isReward =
                Data::LoadedTable<FieldRewardTable>().IsIncluded(field.id.get(), item_, rewards_);
            // Field rewards and monsters share one entry, as both lead to the same place. The
            // monsters are searched only if the reward did not already settle it.
            if (isReward || hasMonster(field)) add(list_, AcquirableData(field));
            // Only the first boss that gives the item is listed, as an entry beside that of the
            // field.
            const auto boss =
                std::ranges::find_if(field.fieldBosses.get(), [&](const auto& each) { return gives(*each); });
            if (boss != field.fieldBosses->end()) add(list_, AcquirableData(field, **boss));
        }
        // One gathering place for each field is enough, so the search for it ends with the first
        // hit. Shops are all checked, because each seller is a source of its own.
        bool isGathered = false;
        for (const auto& npc : field.npcs) {
            if (npc->isForQuest()) continue;
            if (!isGathered) isGathered = addResource(field, *npc);
            if (npc->npcType == NpcType::NpcShop) addShop(field, *npc);
        }
    }

    // Several points can share one spawn info. insert() reports a repeated id with false, and the
    // reward lookup is then skipped: the ids a, a, b cause at most two lookups. The views point
    // into the spawn rows, which stay in place meanwhile.
    bool hasMonster(const FieldData& field) {
        std::unordered_set<std::string_view> seen;
        return std::ranges::any_of(field.spawns.get(), [&](const auto& point) {
            return seen.insert(point->spawnInfoId.get()).second && gives(*point);
        });
    }

    // True means that a source was found, which tells addField() to stop looking for more.
    bool addResource(const FieldData& field, const NpcPointData& npc) {
        if (npc.npcType != NpcType::Resource && npc.npcType != NpcType::FishingPoint) return false;
        const ResourceData* const resource = Data::LoadedTable<ResourceTable>().Get(npc.resourceId.get());
        if (!resource || !gives(resource->reward.get())) return false;
        add(list_, AcquirableData(field, *resource));
        return true;
    }

    void addShop(const FieldData& field, const NpcPointData& npc) {
        const auto goods = Data::LoadedTable<StoreTable>().findByMenuCategory(
            npc.shopCategory, toText(BuildSetting::currentSetting().buildStage));
        for (const StoreData* each : StoreLockManager::checkLocked(goods)) {
            // The first matching goods end the search, so a seller is listed once, and the recipe
            // flag comes from those goods.
            if (gives(*each))
                return add(list_, AcquirableData(field, npc, each->category == StoreCategory::CraftRecipe));
        }
    }

    // These modes have no field, so each gets a single entry, however many stages or guild results
    // give the item.
    void addBattles() {
        const auto stages = Data::LoadedTable<InfTowerTable>().GetAll();
        if (std::ranges::any_of(stages, [&](const auto* stage) { return gives(stage->reward.get()); }))
            add(list_, AcquirableData(ContentType::Battle_InfTower));
        const GuildPvPParameters& guilds = Data::LoadedTable<GameParameters>().guildPvP;
        if (gives(guilds.winner_reward.get()) || gives(guilds.draw_reward.get()) ||
            gives(guilds.loser_reward.get()))
            add(list_, AcquirableData(ContentType::Battle_GuildPvP));
    }

    const ItemData& item_;
    RewardTable::Cache rewards_;
    Sources list_;
};

// An absent result means an unknown item. A known item without sources gives an empty list
// instead, and that one is cached.
Maybe<Sources> doBuildListItem(const ItemType& itemType) {
    const ItemData* const item = Data::GetItemData(itemType);
    if (!item) return {};
    return ItemSources(*item).find();
}

// --- Pets and vehicles ---

template <class Row>
Sources findCompanion(const Row& row, ContentType combine, const auto& isIncluded) {
    Sources list;
    // Grade C gets no entry for combining. For the others the grade is set by hand, as no
    // constructor takes it.
    if (row.grade != GradeType::C) {
        AcquirableData source(combine);
        source.grade = row.grade;
        add(list, std::move(source));
    }
    RewardTable::Cache rewards;
    for (const StoreData* goods : StoreLockManager::checkLocked(Data::LoadedTable<StoreTable>().GetAll())) {
        const bool isGlobal = std::ranges::all_of(goods->menu.get(), IsAcquireableGlobal);
        if (isGlobal && isIncluded(goods->rewardId1.get(), row, rewards)) add(list, AcquirableData(*goods));
    }
    return sorted(list);
}

Maybe<Sources> doBuildListPet(const std::string& petType) {
    const PetData* const pet = Data::LoadedTable<PetTable>().Get(petType);
    if (!pet) return {};
    // The pack passes the row and the reward cache on, so that pets and vehicles differ only in
    // the function that looks into a reward.
    return findCompanion(*pet, ContentType::PetCombine, [](const std::string& reward, auto&... rest) {
        return RewardTable::IsPetIncludedInReward(reward, rest...);
    });
}
Maybe<Sources> doBuildListVehicle(const std::string& vehicleType) {
    const VehicleData* const vehicle = Data::LoadedTable<VehicleTable>().Get(vehicleType);
    if (!vehicle) return {};
    return findCompanion(*vehicle, ContentType::VehicleCombine, [](const std::string& reward, auto&... rest) {
        return RewardTable::IsVehicleIncludedInReward(reward, rest...);
    });
}

// Builds the sources once for each key, and remembers them. Nothing is remembered for an unknown key.
template <class Key>
const Sources& answer(std::unordered_map<Key, Sources>& known, const Key& key,
                      Maybe<Sources> (*build)(const Key& key)) {
    // Adding other keys does not move the values of an unordered_map, so a returned reference
    // lasts until its own entry is erased or the map is cleared.
    if (const auto found = known.find(key); found != known.end()) return found->second;
    Maybe<Sources> sources = build(key);
    return sources.present() ? known[key] = std::move(sources.edit()) : none;
}

} // namespace

const Sources& AcquirableInfoManager::GetAcquirableDatasItem(ItemType itemType) {
    return Instance ? answer(Instance->cached_, itemType, doBuildListItem) : none;
}
const Sources& AcquirableInfoManager::GetAcquirableDatasPet(const std::string& petType) {
    return Instance ? answer(Instance->cachedPet_, petType, doBuildListPet) : none;
}
const Sources& AcquirableInfoManager::GetAcquirableDatasVehicle(const std::string& vehicleType) {
    return Instance ? answer(Instance->cachedVehicle_, vehicleType, doBuildListVehicle) : none;
}

Routine AcquirableInfoManager::DoInit(TaskToken) {
    listen(SpecialInfoManager::recipeChanged, invalideCache);
    co_return;
}

// Ends the references to this one list. Sources that somebody holds by shared_ptr live on.
void AcquirableInfoManager::invalideCache(ItemType itemType) {
    if (Instance) Instance->cached_.erase(itemType);
}

} // namespace game
