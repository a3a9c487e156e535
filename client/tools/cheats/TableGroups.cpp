/*
 * Fills the menu groups from the game's data tables and turns a tapped row into an action. Each
 * list() returns pointers to table rows, sorted by name, and MenuRows calls it once, when the
 * group is first opened. Each take() opens a pad or a window, and for rewards and monsters its
 * callback sends the request or runs the command. Those callbacks hold copies of the ids rather
 * than the row or the group, as they run later.
 */
#include "client/tools/cheats/TableGroups.h"

#include <algorithm>

#include "client/net/NetMsgExtension.h"
#include "client/net/session/CurrentBattle.h"
#include "client/tools/console/CommandTools.h"
#include "client/tools/console/Console.h"
#include "client/tools/console/MenuOnlyCommands.h"
#include "data/field/BattleType.h"
#include "data/field/spawns/SpawnInfoTable.h"
#include "data/framework/Data.h"
#include "data/items/ItemData.h"
#include "data/modes/InfTowerSpawnInfoTable.h"
#include "data/rewards/RewardTable.h"
#include "messages/battle/BattleCheats.h"
#include "messages/inventory/ItemCheats.h"

namespace game {

// Sorts rows by name as a dictionary does: capital letters make no difference.
template <class Row, class Name>
static std::vector<Row> sorted(std::vector<Row> rows, Name name) {
    // The projection is applied at every comparison, so name may be a pointer to a member or any
    // callable. Rows whose names differ only in case, such as "Axe" and "axe", count as equal and
    // keep the order they came in.
    std::ranges::stable_sort(rows, {}, [&](Row row) { return toLower(toText(std::invoke(name, row))); });
    return rows;
}

// --- Items ---

std::vector<const ItemData*> MenuGroupItems::list() const {
    std::vector<const ItemData*> items = Data::GetItemDataAll();
    // The criteria are asked only about items that are not disabled.
    std::erase_if(items, [&](const ItemData* each) { return each->disabled || !criteria_(*each); });
    return sorted(std::move(items), &ItemData::strId);
}
std::string MenuGroupItems::key(const ItemData* const& row) const {
    return row->strId.get();
}
void MenuGroupItems::take(const ItemData* const& row) {
    Console::ShowCheatItemPad(*row);
}

// --- Rewards ---

std::vector<const RewardData*> MenuGroupRewards::list() const {
    const auto rows = Data::LoadedTable<RewardTable>().GetAll();
    return sorted(std::vector<const RewardData*>(rows.begin(), rows.end()), &RewardData::id);
}
std::string MenuGroupRewards::key(const RewardData* const& row) const {
    return row->id;
}
void MenuGroupRewards::take(const RewardData* const& row) {
    const auto config = std::make_shared<TestConfigWindow::Config>();
    config->AddToggle("apply", false);
    config->AddSlider("count", 1, 10000, 1);
    Console::ShowConfigWindow(config, [id = row->id](TestConfigWindow::Config& chosen) {
        // The request is built inside the callback, so that it takes the values chosen in the
        // window and not the ones it opened with.
        NetMsg::CheatReward request;
        request.rewardId = id;
        request.apply = chosen.GetToggle("apply");
        request.count = chosen.GetSlider("count");
        NetMsgExtension::Request(request);
    });
}

// --- Monsters ---

std::vector<const SpawnInfoData*> MenuGroupSpawns::list() const {
    return sorted(Data::LoadedTable<SpawnInfoTable>().getDatasOfField(name), &SpawnInfoData::id);
}
std::string MenuGroupSpawns::key(const SpawnInfoData* const& row) const {
    return row->id;
}
std::string MenuGroupSpawns::label(const SpawnInfoData* const& row) const {
    // The row shows the race, but the filter still goes by key(), which is the id. Rows with the
    // same race therefore look alike though they are different spawns.
    return toText(row->race);
}
void MenuGroupSpawns::take(const SpawnInfoData* const& row) {
    const bool isField = CurrentBattle::getBattleType() == BattleType::Field;
    // The position is taken when the row is tapped. If the hero moves before the number is
    // entered, the monster still comes to the earlier place.
    const auto spawn = [id = row->id, pos = CommandTools::placeBeforeHero()](int64_t teamFlag) {
        NetMsg::CheatSpawnMonster request;
        request.spawnInfoId = id;
        request.count = 1;
        request.pos = pos;
        request.teamFlag = static_cast<int32_t>(teamFlag);
        NetMsgExtension::Request(request);
    };
    Console::ShowNumPad(spawn, isField ? 1 : 100);
}

std::vector<const InfTowerSpawnInfo*> MenuGroupInfTowerSpawns::list() const {
    std::vector<const InfTowerSpawnInfo*> spawns;
    const auto* const group = Data::LoadedTable<InfTowerSpawnInfoTable>().Get(groupId_);
    // An unknown group gives an empty list.
    if (!group) return spawns;
    // The loop variable has to be a reference: the rows keep pointers to the table's own elements,
    // and the address of a copy would dangle.
    for (const InfTowerSpawnInfo& each : group->infos) spawns.push_back(&each);
    return sorted(std::move(spawns), &InfTowerSpawnInfo::race);
}
std::string MenuGroupInfTowerSpawns::key(const InfTowerSpawnInfo* const& row) const {
    return toText(row->race);
}
void MenuGroupInfTowerSpawns::take(const InfTowerSpawnInfo* const& row) {
    const auto spawn = [groupId = toText(groupId_), race = toText(row->race)](int64_t level) {
        // Goes through the console command, which takes text. Group 3 at level 20 becomes "3", the
        // race, "20" and "1".
        InfTowerSpawnMonsterCommand().Execute({groupId, race, toText(level), "1"});
    };
    Console::ShowNumPad(spawn, 1);
}

} // namespace game
