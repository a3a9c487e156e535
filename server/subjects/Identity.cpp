/*
 * Checks and carries out two store offers that alter a character: a new name and a new class.
 * Identity::check judges the request first; Identity::change relies on its verdict and does not
 * test again. Both read the same request, whose nameToChange holds either the name or the class,
 * and whose itemsToChange lists the equipment to convert. A new name is written into the team and
 * the records that hold a copy of it, while a change of class ends with a fresh TeamInfo in both
 * the player and his account.
 */
#include "server/subjects/Identity.h"

#include <algorithm>
#include <set>

#include "core/log/Logger.h"
#include "core/text/BadWordMain.h"
#include "core/text/Format.h"
#include "data/characters/ChrTable.h"
#include "data/characters/ClassChangeItemTable.h"
#include "data/items/ApplyResult.h"
#include "data/store/StoreData.h"
#include "messages/store/BuyItem.h"
#include "records/team/items/ItemSchema.h"
#include "records/team/skills/ShortcutSchema.h"
#include "records/units/MonsterInfo.h"
#include "server/GameServer.h"
#include "server/Player.h"
#include "server/accounts/Accounts.h"
#include "server/accounts/NewCharacter.h"
#include "server/battle/FieldBattle.h"
#include "server/battle/ways/Tickets.h"
#include "server/battle/ways/WaysOut.h"
#include "server/subjects/FormerNames.h"
#include "server/subjects/guilds/Guilds.h"
#include "server/subjects/operators/Operators.h"
#include "state/bag/ClassChangeItems.h"
#include "state/skills/SkillLearning.h"
#include "sync/SynchronizerMem.h"

namespace game {
namespace {

using NetMsg::BuyItem;
using enum BuyItemResultType;
using Items = List<std::shared_ptr<ItemSchema>>;

// --- Names ---

BuyItemResultType checkName(Player& player, const Text& name) {
    Text badWord;
    Operators::needVoice(player); // they know him by his name
    if (!player.server.badWords().isValidTeamname(name.get(), badWord)) return InvalidName;
    return Identity::isFree(player, name.get()) ? Ok : NameDuplicated;
}

// --- Classes ---

// The equivalent of an item for the new class; null if there is none.
std::shared_ptr<ItemSchema> itemFor(const TeamInfo& team, uint64_t id, const RaceType& race) {
    const auto item = team.inventory.findItem(id);
    const ItemData* const data = item ? item->data() : nullptr;
    if (!data || !data->isEquip() || data->isCostume()) return nullptr;
    const ItemData* const other = ClassChangeItems::equivalentOf(*data, race);
    // The result is the item itself, not its counterpart, which changeClass looks up again. An
    // item that is its own counterpart gives null, so that converting it is refused rather than
    // paid for.
    return other && other != data ? item : nullptr;
}
// Gives one entry for each requested id, in the same order, with null for what cannot be
// converted. checkClass refuses a request with such a null, and changeClass relies on there being
// none.
Items itemsFor(const TeamInfo& team, const BuyItem& request) {
    Items items;
    for (const uint64_t id : request.itemsToChange)
        items.edit().push_back(itemFor(team, id, RaceType(request.nameToChange)));
    return items;
}

BuyItemResultType checkClass(const TeamInfo& team, const StoreData& offer, const BuyItem& request) {
    const RaceType race(request.nameToChange);
    if (!std::ranges::count(Data::ChrTable()->heroDatas, race) || race == team.raceType())
        return InvalidClass;
    const auto& prices = Data::LoadedTable<ClassChangeItemTable>();
    // The set finds duplicates: of the ids 7, 7 and 9 it keeps two, which differs from the three
    // requested, so the request is refused. Otherwise one item would be priced and converted
    // twice.
    const std::set<uint64_t> ids(request.itemsToChange.begin(), request.itemsToChange.end());
    const bool isTooMuch = static_cast<int32_t>(request.itemsToChange.size()) > prices.GetMaxCount();
    if (isTooMuch || ids.size() != request.itemsToChange.size()) return InvalidClassItem;
    const Items items = itemsFor(team, request);
    if (std::ranges::count(items, nullptr)) return InvalidClassItem;
    const StorePriceInfo& price = offer.GetPrice(request.priceIdx);
    // The offer's own price matters here only when it is paid with the same points as the items.
    // An offer for 100 with items for 50 then needs 150 at once; one paid with something else adds
    // 0.
    const int64_t paid = price.paymentType == prices.GetPriceType() ? price.price : 0;
    return team.hasPoint(prices.GetPriceType(), paid + prices.GetTotalPrice(items)) ? Ok
                                                                                    : InsufficientCrystal;
}

// Takes off what the new class cannot wear. Empty slots get the equipment of beginners.
void dress(TeamInfo& team, const TeamGenerator::InitialTeam& beginner) {
    // The loop goes over a copy, so that takeOff may alter the equipment meanwhile.
    const auto worn = *team.inventory.equips;
    for (const auto& item : worn) {
        const ItemData* const data = item->data();
        if (data && data->canApplyByRace(team.raceType()) != ApplyResult::Success)
            team.inventory.takeOff(item);
    }
    // This comes second, so that slots which were just cleared count as empty. A converted item
    // that the new class can wear keeps its slot.
    for (const auto& item : beginner.items) {
        const auto slot = static_cast<ItemSlotType>(item->equipedSlot);
        if (!team.inventory.getEquipItem(slot)) team.inventory.addItem(item);
    }
}

// What it has learned is forgotten, also how its plain attack strikes: another class may be weak at that. The
// first skill of the new class lies where a beginner has it, in the first of the two sets; things to use keep
// their slots.
void teach(TeamInfo& team, const TeamGenerator::InitialTeam& beginner) {
    // Has to come before the next assignment: afterwards it would work on the beginner's skills
    // instead of those that were learned.
    SkillLearning::forgetAll(team);
    team.skillInfo = beginner.skillInfo;
    team.team.skillPresetNumber = 0;
    team.team.defaultAttackAttrType = AttributeType::None;
    std::ranges::copy_if(beginner.shortcuts, std::back_inserter(team.shortcuts),
                         [](const auto& each) { return ShortcutSlotIdxUtil::IsSkillSlot(each->slot()); });
}

// Needs a request that checkClass has passed, since items and counterparts are used without a test
// for null.
void changeClass(Player& player, const BuyItem& request, std::vector<PointElem>& points) {
    TeamInfo& team = *player.team;
    const RaceType race(request.nameToChange);
    const auto& prices = Data::LoadedTable<ClassChangeItemTable>();
    const Items items = itemsFor(team, request);
    // Only the conversion of the items is paid here, not the offer itself.
    if (const int32_t price = prices.GetTotalPrice(items); price > 0)
        team.reducePoint(prices.GetPriceType(), price, points);
    for (const auto& item : items)
        ClassChangeItems::change(*item, *ClassChangeItems::equivalentOf(*item->data(), race));
    // A starting character of the new class with this one's id, name and level, which serves as a
    // source only: teach takes its skills and shortcuts, dress its items.
    const auto beginner = equipBeginner(team.Id(), *team.Name(), race, team.level());
    // Set before dress, which asks the team's class what may stay on.
    team.team.raceType = race.rtype();
    teach(team, beginner);
    dress(team, beginner);

    if (player.battle) player.battle->leave(player);   // its client goes to the choice of characters
    if (!player.inOpenField()) player.fieldId.clear(); // the way back into a dungeon takes a new ticket
    Tickets::settle(player);
    const std::shared_ptr<TeamInfo> anew =
        SynchronizerMem::Clone(team); // what looked up its class does so again
    // The old pointer is what finds the entry in the account, so player.team is replaced only
    // afterwards. Both must end at the same copy, or changes made in play would miss the account's
    // character.
    std::ranges::replace(player.account->teams, player.team, anew);
    player.team = anew;
}

} // namespace

bool Identity::isFree(Player& player, const std::string& name) {
    if (Operators::bansName(player.server, Text(name)) || isFormerNameOfAnother(player, name)) return false;
    Accounts& accounts = player.server.accounts;
    // Passes when a lookup finds nobody, or the player's own character under another spelling:
    // Anna may become ANNA, but asking for Anna again counts as taken.
    const auto isHisOrFree = [&](const auto& owner) { // his own, with other capitals
        return !owner || (owner == player.team && owner->Name() != name);
    };
    return isHisOrFree(accounts.character(Text(name))) && isHisOrFree(accounts.lookalike(Text(name)));
}

BuyItemResultType Identity::check(Player& player, const StoreData& offer, const BuyItem& request) {
    // A new name costs nothing beside the offer, so only the name is judged; a new class also has
    // to cover its items.
    if (offer.category == StoreCategory::ChangeTeamName) return checkName(player, request.nameToChange);
    if (offer.category != StoreCategory::ChangeClass) return Ok;
    WaysOut::need(player); // he leaves for it
    return checkClass(*player.team, offer, request);
}

void Identity::change(Player& player, const StoreData& offer, const BuyItem& request,
                      std::vector<PointElem>& points) {
    if (offer.category == StoreCategory::ChangeClass) changeClass(player, request, points);
    if (offer.category != StoreCategory::ChangeTeamName) return;
    // The log line and the list of former names both take the old name from the team, so they come
    // before it is overwritten.
    Logger::Info(format("{0} is called {1} from now on", player.team->Name(), request.nameToChange),
                 player.connection.sessionIdx());
    formerNames.of(player).add(*player.team);
    player.team->team.teamName = request.nameToChange;
    const auto guild = guilds.of(player).of(player.team->Id());
    // The guild holds its own copy of its master's name, which would otherwise go on showing the
    // old one.
    if (guild && guild->info.masterId == player.team->Id()) guild->info.masterName = request.nameToChange;
    Monster* const pet = player.battle ? player.battle->world().findMyPet(player.team->Id()) : nullptr;
    if (pet) pet->getInfo()->teamName = request.nameToChange; // it may be called after him
    player.changed();
}

} // namespace game
