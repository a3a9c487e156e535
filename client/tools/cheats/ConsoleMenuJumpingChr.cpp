/*
 * Brings the signed-in character to the end of the game: level, points, equipment, pet, vehicle,
 * collections and supplies. Cheat_CustomItemGroup chooses the item types and starts GetEndItems,
 * which does the rest as a routine. Points and items are requested through ask, which waits for
 * each answer; later grants are sent without waiting, and a pause comes before the character puts
 * things on. Amounts are topped up to a target, so a second run asks for less. The player can
 * leave during a wait, so the team is looked up anew after each one.
 */
#include "client/tools/cheats/ConsoleMenuJumpingChr.h"

#include <algorithm>

#include "client/net/session/Session.h"
#include "client/net/shortcuts/ShortcutSlotDataMgr.h"
#include "client/tools/console/Console.h"
#include "client/ui/routines/GlobalRoutine.h"
#include "client/ui/windows/WindowManager.h"
#include "core/generic/EnumUtil.h"
#include "core/log/Logger.h"
#include "data/characters/levels/LevelTable.h"
#include "data/collections/CollectionTable.h"
#include "data/framework/Data.h"
#include "data/items/ItemData.h"
#include "data/items/ItemTable.h"
#include "data/items/models/ItemModelTable.h"
#include "data/items/options/ItemOptionListTable.h"
#include "data/pets/PetTable.h"
#include "data/pets/VehicleTable.h"
#include "messages/inventory/Equipment.h"
#include "messages/inventory/ItemCheats.h"
#include "messages/pets/Pets.h"
#include "messages/pets/Vehicles.h"
#include "records/team/items/ItemSchema.h"
#include "records/team/items/MaterialSchema.h"
#include "records/team/pets/PetSchema.h"
#include "records/team/pets/VehicleSchema.h"
#include "state/TeamInfo.h"

namespace game {
namespace {

// The level curve whose highest level is both the character's target and the limit for the items
// chosen.
constexpr auto curve = "monsterV2";
constexpr auto costumeSet = ItemType{603}; // CostumeSet_Angel

// The wanted pet or mount or, where a game lacks that, one of its best.
template <class Table>
std::string companion(const std::string& wanted) {
    // The wanted id also comes back when there is nothing to replace it with, so a result is no
    // proof that the table has such a row.
    const Table& table = Data::LoadedTable<Table>();
    if (table.Get(wanted) || table.Grades.empty()) return wanted;
    const auto best = table.getListByGrade(table.Grades.back(), false, nullptr);
    return best.empty() ? wanted : best.front()->id;
}
// Asking and equipping both go through this function and so agree on the same pet, even when it is
// a substitute.
std::string petType() {
    return companion<PetTable>("Pet_Caisa");
}
std::string vehicleType() {
    return companion<VehicleTable>("TermiTrain");
}

template <class List, class Type>
auto ofType(const List& list, const Type& type) {
    // Gives an empty pointer when nothing matches, which the callers test for.
    const auto found = std::ranges::find_if(list, [&](const auto& each) { return each->type == type; });
    return found == list.end() ? typename List::value_type() : *found;
}
template <class List>
bool has(const List& items, ItemType type) {
    // The records keep the type as a plain number, hence the cast.
    return std::ranges::any_of(items,
                               [&](const auto& each) { return each->type == static_cast<int32_t>(type); });
}

// Ends with the answer, whatever it is.
template <class Message>
Routine ask(Message request, std::function<void()> answered = {}) {
    constexpr int32_t patience = 10'000;
    // Shared with both callbacks, which may still run after the routine has ended.
    const auto done = std::make_shared<bool>(false);
    const auto onResult = [=](const typename Message::Result&) {
        *done = true;
        if (answered) answered();
    };
    // A refusal is logged and counts as an answer, so one failed request doesn't hold up the steps
    // behind it. answered isn't called then.
    const auto onError = [=](const ReqError& error) {
        *done = true;
        Logger::Warning(format("{0} was passed over: {1}", typeOf<Message>().name, error.errType));
    };
    NetMsgExtension::Request(std::move(request), NetMsgExtension::OnResult<Message>(onResult), onError,
                             patience);
    // Also ends when the client is gone, since no answer might come after that.
    co_await until([=] { return *done || !GameClient::Instance; });
}

} // namespace

// --- The choice of items ---

void ConsoleMenuJumpingChr::Cheat_CustomItemGroup() {
    const TeamInfo* const mine = Session::getTeamInfo();
    if (!mine) return;
    std::vector<ItemType> types = chooseItems();
    const Inventory& bag = mine->inventory;
    // The costume is added when it is neither in the bag, nor worn, nor among the costumes.
    if (!has(bag.items, costumeSet) && !has(*bag.equips, costumeSet) && !has(bag.costumes, costumeSet))
        types.push_back(costumeSet);
    if (types.empty()) return;
    GlobalRoutine::Get(GetEndItems(std::move(types)));
}

std::vector<ItemType> ConsoleMenuJumpingChr::chooseItems() {
    constexpr int32_t highestRank = 31;
    const int32_t maxLv = Data::LoadedTable<LevelTable>().GetMaxLevel(curve);
    std::vector<const ItemData*> candidates = Data::GetItemDataAll();
    // What remains can be worn at the highest level of the curve and lies within the limits of
    // rank and grade. The picks below come from this list alone.
    std::erase_if(candidates, [&](const ItemData* each) {
        return each->disabled || !each->isEquip() || each->level > maxLv || each->rank > highestRank ||
               each->grade > GradeType::URS;
    });
    std::vector<const ItemData*> equips = candidates;
    // Accessories and costumes have no say in what the highest grade and rank are. They can still
    // be picked, because the picks are taken from candidates.
    std::erase_if(equips, [](const ItemData* each) { return each->kindType != ItemKindType::Equip; });
    // Looking for the maximum of an empty list is undefined, so this has to come first.
    if (equips.empty()) throw InvalidOperationException("There is no equipment");
    const GradeType maxGrade = std::ranges::max(equips, {}, &ItemData::grade)->grade;
    const int32_t maxRank = std::ranges::max(equips, {}, &ItemData::rank)->rank;

    std::vector<const ItemData*> picks;
    std::ranges::copy_if(candidates, std::back_inserter(picks), [&](const ItemData* each) {
        return each->grade == maxGrade && each->rank == maxRank;
    });
    const auto isCrafted = [](const ItemData* each) {
        return each->strId->find("craft") != std::string::npos;
    };
    // If one pick is crafted, the others are dropped. This must happen before the cash items are
    // added, or it would throw them out as well.
    if (std::ranges::any_of(picks, isCrafted)) std::erase_if(picks, std::not_fn(isCrafted));
    // Cash items are taken for their buffs, whatever their grade and rank.
    std::ranges::copy_if(candidates, std::back_inserter(picks), [](const ItemData* each) {
        return toText(each->id).find("_cash") != std::string::npos && !each->buffs.empty();
    });

    std::vector<ItemType> types;
    for (const ItemData* const each : picks) {
        if (isWearable(*each)) types.push_back(each->id);
    }
    return types;
}

bool ConsoleMenuJumpingChr::isWearable(const ItemData& item) {
    // Without a model, or without details on how it is worn, an item is left out. Accessories need
    // no more than that; for the rest, one entry that fits the character's race is enough.
    const ItemModelData* const model = Data::LoadedTable<ItemModelTable>().Get(item.id);
    if (!model || !model->equipInfos.present()) return false;
    if (item.kindType == ItemKindType::Accessory) return true;
    return std::ranges::any_of(*model->equipInfos,
                               [](const ItemEquipInfo& each) { return each.isWornBy(Session::raceType()); });
}

// --- One step after the other ---

Routine ConsoleMenuJumpingChr::GetEndItems(std::vector<ItemType> itemTypes) {
    // itemTypes is taken by value, because the routine goes on after its caller has returned.
    const int32_t maxLv = Data::LoadedTable<LevelTable>().GetMaxLevel(curve);
    // These are targets and not gifts. The level stands here twice: if the first request has
    // reached it, CheatPoint returns from the second without asking, and otherwise it asks again.
    const std::pair<RewardType, int32_t> points[] = {
        {RewardType::Level, maxLv},     {RewardType::Level, maxLv},        {RewardType::Gold, 50'000'000},
        {RewardType::Crystal, 500'000}, {RewardType::WarpPoint, 5'000},    {RewardType::Mileage, 50'000},
        {RewardType::Topaz, 50'000},    {RewardType::ArenaPoint, 500'000}, {RewardType::SkyLight, 50'000}};
    for (const auto& [type, count] : points) co_await CheatPoint(type, count);

    if (!Session::getTeamInfo()) co_return; // the player has left meanwhile
    NetMsg::CheatItemList items;
    for (const ItemType type : itemTypes) {
        const ItemData* const data = Data::GetItemData(type);
        if (!data) continue;
        const NetMsg::CheatItem item = requestFor(*data);
        // An item counts as owned just when it also has the same strengthening, tier, flag and
        // options. The same sword at a lower strengthening is asked for again.
        if (!FindItem(item)) items.cheatItemList.edit().push_back(std::make_shared<NetMsg::CheatItem>(item));
    }
    co_await ask(items, ShortcutSlotDataMgr::refreshSlotUI);

    // The methods from here on use the team without a test for null. One check covers them, since
    // nothing waits until the pause below.
    if (!Session::getTeamInfo()) co_return;
    CheatPet(petType(), 1);
    CheatVehicle(vehicleType(), 1);
    CheatAllCollection();
    CheatMaterial(ItemType{16249}, 500, ShortcutSlotIdx::QuickSlotStartIdx, true); // CooltimeReduce_5
    CheatMaterial(ItemType{5666}, 500, ShortcutSlotIdx::QuickSlot1, true);         // Mix_Buff_4
    CheatMaterial(ItemType{4284}, 500, ShortcutSlotIdx::QuickSlot2, true);         // ElnaroPotion
    CheatMaterial(ItemType{5656}, 5'000, ShortcutSlotIdx::QuickSlot3, true);       // Pack_AttackSpeed_1
    CheatMaterial(ItemType{4397}, 500, ShortcutSlotIdx::QuickSlot4, true);         // HPPotion_ALL
    CheatMaterial(ItemType{4398}, 500, ShortcutSlotIdx::QuickSlot5, true);         // MPPotion_ALL
    // A slot of -1 means that the material goes into the bag and into no quick slot.
    CheatMaterial(ItemType{5604}, 500, ShortcutSlotIdx{-1}, false);                // Ticket_ResetSkillpoints
    CheatMaterial(ItemType{5709}, 500'000, ShortcutSlotIdx{-1}, false);            // CostumeFabric_01

    // The grants above weren't waited for, and this gives them a second to arrive. What isn't
    // there by then won't be put on.
    co_await seconds(1);
    if (!Session::getTeamInfo()) co_return;
    AutoEquip();
    PetEquip();
    VehicleEquip();
}

// --- Requests ---

Routine ConsoleMenuJumpingChr::CheatPoint(RewardType type, int32_t count) {
    const TeamInfo* const mine = Session::getTeamInfo();
    if (!mine) co_return;
    NetMsg::CheatPoint request;
    request.type = type;
    request.count = count;
    // A level is requested as the target itself, other points as what is missing. With a target of
    // 50,000,000 gold and 20,000,000 owned, the request is for 30,000,000; with enough owned, the
    // difference is below 1 and nothing is sent.
    if (type == RewardType::Level) {
        if (mine->level() >= count) co_return;
    } else {
        // Crystals that were paid for belong to the account.
        request.count -= type == RewardType::Crystal ? mine->team.characterCrystal : mine->getPoint(type);
        if (request.count < 1) co_return;
    }
    co_await ask(request);
}

NetMsg::CheatItem ConsoleMenuJumpingChr::requestFor(const ItemData& item) {
    // An option is kept if the item has option slots and the table knows the id. Otherwise it
    // becomes 0.
    const auto option = [&](int32_t id) {
        return item.HasOptionSlot() && Data::LoadedTable<ItemOptionListTable>().Get(id) ? id : 0;
    };
    // EqualItem compares type, strengthen, tier, itemFlag and the options with what the player
    // owns. Changing one of them here makes items from earlier runs count as missing.
    NetMsg::CheatItem request;
    request.type = item.id;
    request.count = 1;
    request.itemFlag = 1;
    request.strengthen = 15;
    request.tier = item.isCashAccessory() ? 0 : 10;
    request.optionSlotNum = item.HasOptionSlot() ? OptionSlotNum::Num4 : OptionSlotNum::Num1;
    request.option0 = option(5640);
    request.option1 = option(4050);
    request.option2 = option(4110);
    return request;
}

// Needs a team, which the caller has checked. It searches what is worn, the bag and the costumes,
// so an item that was put on isn't requested twice.
bool ConsoleMenuJumpingChr::FindItem(const NetMsg::CheatItem& cheatItem) {
    const Inventory& bag = Session::getTeamInfo()->inventory;
    const auto isLike = [&](const auto& each) { return EqualItem(*each, cheatItem); };
    return std::ranges::any_of(*bag.equips, isLike) || std::ranges::any_of(bag.items, isLike) ||
           std::ranges::any_of(bag.costumes, isLike);
}

bool ConsoleMenuJumpingChr::EqualItem(const ItemSchema& item, const NetMsg::CheatItem& cheatItem) {
    return item.type == static_cast<int32_t>(cheatItem.type) && item.strengthen == cheatItem.strengthen &&
           item.tier == cheatItem.tier && item.flag == cheatItem.itemFlag &&
           item.option0 == cheatItem.option0 && item.option1 == cheatItem.option1 &&
           item.option2 == cheatItem.option2 && item.option3 == cheatItem.option3;
}

void ConsoleMenuJumpingChr::CheatMaterial(ItemType itemType, int32_t count, ShortcutSlotIdx slot, bool use) {
    // A type that this game's data lacks gets neither an amount nor a slot.
    if (!Data::GetItemData(itemType)) return;
    const auto stack = Session::getTeamInfo()->inventory.findMaterial(static_cast<int32_t>(itemType));
    // With 120 in the stack and a target of 500, the command adds 380. With 500 or more it is left
    // out, but the slot is still set.
    if (stack) count -= stack->num;
    if (count > 0) Console::ExecCommand(format("item add {0} {1}", itemType, count));
    if (slot == ShortcutSlotIdx{-1}) return;
    ShortcutSlotDataMgr::setSlot(slot, static_cast<int32_t>(itemType));
    ShortcutSlotDataMgr::setSlotAutoUse(slot, use);
}

template <class List>
static void addMissing(const char* command, const List& list, const std::string& type, int32_t count) {
    // Counts the entries of this type, since each pet or vehicle has its own. With one owned and
    // one wanted, the difference is 0 and no command is sent.
    count -= static_cast<int32_t>(
        std::ranges::count_if(list, [&](const auto& each) { return each->type == type; }));
    if (count > 0) Console::ExecCommand(format("{0} add {1} {2}", command, type, count));
}
void ConsoleMenuJumpingChr::CheatPet(const std::string& petType, int32_t count) {
    addMissing("pet", Session::getTeamInfo()->petList, petType, count);
}
void ConsoleMenuJumpingChr::CheatVehicle(const std::string& vehicleType, int32_t count) {
    addMissing("vehicle", Session::getTeamInfo()->vehicleList, vehicleType, count);
}

void ConsoleMenuJumpingChr::CheatAllCollection() {
    NetMsg::CheatCollection request;
    // Asks for the ids of the whole table, whatever the player has already. Nobody waits for the
    // answer; it just has the windows drawn again.
    request.collections = Data::LoadedTable<CollectionTable>().getIds();
    request.add = true;
    NetMsgExtension::Request(request,
                             [](const NetMsg::CheatCollection::Result&) { WindowManager::Invalidate(); });
}

// --- What it wears then ---

void ConsoleMenuJumpingChr::AutoEquip() {
    // The slots to be filled. Costumes aren't among them, so the set is looked up separately
    // below.
    static const std::vector<ItemSlotType> slots{
        ItemSlotType::Equip_Weapon,       ItemSlotType::Equip_Shield,    ItemSlotType::Equip_Arm,
        ItemSlotType::Equip_Body,         ItemSlotType::Equip_Boots,     ItemSlotType::Acc_Ring,
        ItemSlotType::Acc_Necklace,       ItemSlotType::Acc_Earring,     ItemSlotType::Acc_Belt,
        ItemSlotType::Wedding_Ring,       ItemSlotType::Acc_Ring_cash_1, ItemSlotType::Acc_Necklace_cash_1,
        ItemSlotType::Acc_Earring_cash_1, ItemSlotType::Acc_Belt_cash_1, ItemSlotType::ACC_Bracelet_cash_1};
    const TeamInfo& mine = *Session::getTeamInfo();
    const Inventory& bag = mine.inventory;
    std::vector<uint64_t> ids = ItemTable::foreachMaxItem(mine.team, bag, bag.items, slots);
    // If the set is already worn, it isn't sent again. If it is missing from the costumes too,
    // perhaps because it hasn't arrived yet, the rest is still put on.
    if (!has(*bag.equips, costumeSet)) {
        const auto costume = ofType(bag.costumes, static_cast<int32_t>(costumeSet));
        if (costume) ids.push_back(costume->Id);
    }
    // With nothing to change, no request is made.
    if (ids.empty()) return;
    NetMsg::EquipItems request;
    request.ids = ids;
    NetMsgExtension::RequestWithLock(request,
                                     [](const NetMsg::EquipItems::Result&) { WindowManager::Invalidate(); });
}

void ConsoleMenuJumpingChr::PetEquip() {
    // Pets are asked for by type, but the server is told the Id of the one that is owned. If none
    // has arrived, the current pet stays.
    const auto pet = ofType(Session::getTeamInfo()->petList, petType());
    if (!pet) return;
    NetMsg::ChangePet request;
    request.petId = pet->Id;
    NetMsgExtension::RequestWithLock(request,
                                     [](const NetMsg::ChangePet::Result&) { WindowManager::Invalidate(); });
}

void ConsoleMenuJumpingChr::VehicleEquip() {
    // Works as for the pet: the type finds the owned vehicle, and its Id goes into the request.
    const auto vehicle = ofType(Session::getTeamInfo()->vehicleList, vehicleType());
    if (!vehicle) return;
    NetMsg::ChangeVehicle request;
    request.vehicleId = vehicle->Id;
    NetMsgExtension::Request(request,
                             [](const NetMsg::ChangeVehicle::Result&) { WindowManager::Invalidate(); });
}

} // namespace game
