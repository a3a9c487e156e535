/*
 * Moves what a character owns but no table describes into two states, and back when data() finds
 * it again. Items and materials share one state; quests, pets and vehicles share the other.
 * setAside() and bringBack() are the two halves of this, and both reach the states through
 * States::get(), so what they change there is saved. The remaining functions adapt what the
 * character keeps to changed tables: stacks move to the list that fits them, and quests get a
 * step, or a successor, that exists.
 */
#include "server/accounts/UnknownThings.h"

#include <algorithm>
#include <functional>
#include <set>
#include <utility>

#include "core/log/Logger.h"
#include "data/framework/Data.h"
#include "data/quests/QuestTable.h"
#include "records/base/SyncRows.h"
#include "records/team/items/ItemSchema.h"
#include "records/team/items/MaterialSchema.h"
#include "records/team/pets/PetSchema.h"
#include "records/team/pets/VehicleSchema.h"
#include "server/accounts/States.h"
#include "state/TeamInfo.h"

namespace game {
namespace {

struct Things {
    List<std::shared_ptr<ItemSchema>> items;
    List<std::shared_ptr<MaterialSchema>> materials;
    void sync(ISynchronizer& s) {
        s.sync("items", items);
        s.sync("materials", materials);
    }
};
Things& in(States& states) {
    // The pointer comes back as void, so the cast must name the same type as formOf(). Each call
    // marks the state as asked for.
    return *static_cast<Things*>(states.get(UnknownThings::subject, States::formOf<Things>()));
}

// Takes the thing itself, so callers that walk lists of pointers pass *item.
constexpr auto isUnknown = [](const auto& thing) { return !thing.data(); };

struct Others {
    TeamInfo::Rows<QuestInfo> quests;
    TeamInfo::Rows<PetSchema> pets;
    TeamInfo::Rows<VehicleSchema> vehicles;
    void sync(ISynchronizer& s) {
        syncRows(s, "quests", quests);
        syncRows(s, "pets", pets);
        syncRows(s, "vehicles", vehicles);
    }
};
Others& othersIn(States& states) {
    return *static_cast<Others*>(states.get(UnknownThings::otherSubject, States::formOf<Others>()));
}

// Gives their names.
template <class Rows>
std::string moveUnknown(Rows& owned, Rows& aside, auto name) {
    // Returns the tail of those without data: of known, unknown, known, the unknown one goes last
    // and the other two keep their order.
    const auto unknown = std::ranges::stable_partition(owned, [](const auto& each) { return each->data(); });
    std::string names;
    for (const auto& each : unknown) names += format(" {0}", std::invoke(name, *each));
    // Must come before the erase, because the range still points into the owned rows.
    aside.insert(aside.end(), unknown.begin(), unknown.end());
    owned.erase(unknown.begin(), unknown.end());
    return names;
}

void setOthersAside(TeamInfo& team, States& states) {
    // Collected here first, so the saved state is neither made nor marked when there is nothing to
    // move.
    Others lost;
    const std::string names = moveUnknown(team.quest.quests, lost.quests, &QuestInfo::questId) +
                              moveUnknown(team.petList, lost.pets, &PetSchema::type) +
                              moveUnknown(team.vehicleList, lost.vehicles, &VehicleSchema::type);
    // Each row that was moved adds at least a space, so an empty text means that none was.
    if (names.empty()) return;
    Logger::Warning(
        format("{0} has quests, pets or mounts that their tables lack:{1}. They wait aside until "
               "these have them",
               team.Name(), names));
    Others& aside = othersIn(states);
    const auto add = [](auto& to, const auto& from) { to.insert(to.end(), from.begin(), from.end()); };
    add(aside.quests, lost.quests);
    add(aside.pets, lost.pets);
    add(aside.vehicles, lost.vehicles);
}

void bringOthersBack(TeamInfo& team, States& states) {
    Others& aside = othersIn(states);
    const auto take = [](auto& rows, const auto& add) {
        // The predicate is asked once for each row, so it can hand the row over and have it
        // removed in the same call. Rows still without data stay aside.
        std::erase_if(rows, [&](const auto& each) {
            if (each->data()) add(each);
            return each->data() != nullptr;
        });
    };
    take(aside.quests, [&](const auto& quest) { team.quest.setQuest(quest); });
    take(aside.pets, [&](const auto& pet) { team.petList.push_back(pet); });
    take(aside.vehicles, [&](const auto& vehicle) { team.vehicleList.push_back(vehicle); });
    // He has waited at an earlier quest of the story meanwhile.
    std::erase_if(team.quest.quests, [latest = team.quest.mainQuestId()](const auto& quest) {
        // The id was taken before the erasing began, so removing rows cannot change which quest of
        // the story stays. Quests of other categories are not touched.
        return quest->category() == QuestCategory::Main && quest->questId != latest;
    });
}

} // namespace

void UnknownThings::setAside(TeamInfo& team, States& states) {
    setOthersAside(team, states);
    // A set, so the log names each type once, in rising order, however many things have it.
    std::set<int32_t> types;
    const auto keep = [&](const auto& items, const auto& materials) {
        // Leaves before in(), which would make the state and mark it even with nothing to keep.
        if (items.empty() && materials.empty()) return;
        Things& things = in(states);
        things.items.edit().insert(things.items->end(), items.begin(), items.end());
        things.materials.edit().insert(things.materials->end(), materials.begin(), materials.end());
        for (const auto& item : items) types.insert(item->type);
        for (const auto& stack : materials) types.insert(stack->type());
    };
    const auto empty = [&](auto& bag, const auto& items, const auto& materials) {
        // The things get their new place before removeInvalidItems() clears the bag.
        keep(items, materials);
        if (!items.empty() || !materials.empty()) bag.removeInvalidItems();
    };
    Inventory& bag = team.inventory;
    WarehouseInfo& warehouse = team.warehouse;
    empty(bag, bag.FindAllItems(isUnknown, true), bag.FindAllMaterials(isUnknown));
    empty(warehouse, warehouse.FindAllItems(isUnknown), warehouse.FindAllMaterials(isUnknown));
    // What waits for room in the bag has a few hours, and could not be taken in them.
    const auto takeUnknown = [&](auto things) {
        // This is a copy of the list: what has data is struck from it, and remove() below can
        // change the original while the loop walks the copy.
        std::erase_if(things, [](const auto& thing) { return !isUnknown(*thing); });
        for (const auto& thing : things) {
            team.tempInventory.remove(*thing);
            thing->setBelong();
        }
        return things;
    };
    keep(takeUnknown(team.tempInventory.items), takeUnknown(team.tempInventory.materials));
    // keep() notes a type for each thing it takes, so an empty set means that nothing was set
    // aside here.
    if (types.empty()) return;
    std::string numbers;
    for (const int32_t type : types) numbers += format(" {0}", type);
    Logger::Error(
        format("{0} has things that ItemTable lacks, in ItemTypes.csv:{1}. They wait aside until it has them",
               team.Name(), numbers));
}

void UnknownThings::bringBack(TeamInfo& team, States& states) {
    bringOthersBack(team, states);
    Things& things = in(states);
    Inventory& bag = team.inventory;
    std::erase_if(things.items.edit(), [&](const auto& item) {
        if (isUnknown(*item)) return false;
        // Two items must not claim one slot, so the returning one gets the slot value of a new
        // ItemSchema. If the place is free, it is worn again.
        if (item->equiped() && bag.getEquipItem(ItemSlotType{item->equipedSlot})) // he wears another
            item->equipedSlot = ItemSchema().equipedSlot;
        // An item that addItem() refuses stays in the state, and the next call tries it again.
        return bag.addItem(item);
    });
    std::erase_if(things.materials.edit(), [&](const auto& stack) {
        if (isUnknown(*stack)) return false;
        // Unlike an item, a stack always leaves the state: only its type and number are handed
        // over.
        bag.addMaterial(stack->type(), stack->num);
        return true;
    });
}

void UnknownThings::sortStacks(TeamInfo& team) {
    Inventory& bag = team.inventory;
    Inventory::Materials misplaced;
    for (Inventory::Materials* const list : {&bag.stackables, &bag.craftMaterials}) {
        const auto moved = std::ranges::stable_partition(*list, [&](const auto& stack) {
            // Stays where both sides agree: false in stackables, true in craftMaterials. All
            // others go to the tail that is cut off below.
            return Inventory::isCraftMaterial(stack->type()) == (list == &bag.craftMaterials);
        });
        misplaced.insert(misplaced.end(), moved.begin(), moved.end());
        list->erase(moved.begin(), moved.end());
    }
    // Waits until both lists are done, since addMaterial() may change the very lists that the loop
    // above partitions.
    for (const auto& stack : misplaced) bag.addMaterial(stack);
}

void UnknownThings::continueTasks(QuestTotalInfo& log) {
    for (const auto& quest : log.quests) {
        if (!quest->data() || quest->data()->tasks.empty() || !quest->completed()) continue;
        // The step still exists, so progress drops to one short of what it asks: with reqValue 5
        // it becomes 4, and with 0 it stays 0 instead of -1.
        if (const QuestTask* const task = quest->task())
            quest->cur = std::max(0, task->reqValue - 1);
        else
            *quest = QuestInfo(*quest, static_cast<int32_t>(quest->data()->tasks.size()) - 1);
    }
}

void UnknownThings::continueStory(QuestTotalInfo& log) {
    if (log.mainQuest()) return;
    const QuestTable& table = *Data::QuestTable();
    const auto behind = [&](const QuestInfo& lost) {
        return table.Get(table.GetNextAviliableMainQuest(lost.questId));
    };
    const auto lost = std::ranges::find_if(log.quests, [&](const auto& quest) {
        return quest->category() == QuestCategory::NotUse && behind(*quest);
    });
    // The search has already found that behind() gives a quest for this one, so its result can be
    // dereferenced. The new quest takes the same place in the list.
    if (lost != log.quests.end()) {
        *lost = std::make_shared<QuestInfo>(*behind(**lost));
        return;
    }
    // Walks the story from its first quest until no next one follows, so the table's chain must
    // have an end. Without a first quest the log stays as it is.
    const QuestData* last = table.InitQuest_Main();
    while (const QuestData* const next = last ? table.getNextQuest(last->id) : nullptr) last = next;
    if (last) log.setQuest(std::make_shared<QuestInfo>(*last));
}

} // namespace game
