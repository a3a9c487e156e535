// What game masters give their characters.
#include <algorithm>
#include <limits>

#include "core/log/Logger.h"
#include "core/text/NumberText.h"
#include "core/text/TextUtil.h"
#include "data/characters/levels/LevelTable.h"
#include "data/collections/CollectionTable.h"
#include "data/framework/Data.h"
#include "data/growth/ItemStrengthenTable.h"
#include "data/growth/ItemTierTable.h"
#include "data/items/ItemData.h"
#include "data/parameters/GameParameters.h"
#include "data/pets/PetTable.h"
#include "data/quests/QuestTable.h"
#include "data/rewards/RewardTable.h"
#include "messages/inventory/ItemCheats.h"
#include "messages/pets/PetCheats.h"
#include "messages/quests/QuestLog.h"
#include "records/team/items/ItemSchema.h"
#include "records/team/pets/PetSchema.h"
#include "records/team/pets/VehicleSchema.h"
#include "server/Player.h"
#include "server/battle/Course.h"
#include "server/subjects/operators/Managers.h"
#include "state/rewards/ApplyRewardResult.h"
#include "state/rewards/RewardInfo.h"
#include "state/rewards/RewardInfoCreator.h"
#include "state/rewards/RewardInfoUtil.h"

namespace game {
namespace {

using namespace NetMsg;

// --- Things ---

// Gives the player these things. What has no room waits in the temporary bag.
void give(Player& player, const std::shared_ptr<RewardInfo>& reward) {
    // Callers pass on what RewardInfoCreator returned without a look of their own, so null is
    // refused here.
    require(reward != nullptr, "command.unknown");
    // Asked before anything is handed out: a refusal leaves the player with none of it, not with a
    // part.
    require(player.team->checkApplyReward(reward.get(), true) == ApplyRewardResult::Success, "store.noroom");
    player.team->makeWait(*reward);
    player.reward(reward.get());
}

// Checks the request and builds the things, but hands nothing out. That is left to give, so that
// cheatItems can gather many results before the player gets the first.
std::shared_ptr<RewardInfo> made(const CheatItem& request) {
    const ItemData* const data = Data::GetItemData(request.type);
    // An unknown type gets the lower limit here, which does not matter: the missing data is
    // refused below.
    const int32_t most = data && data->isStackable() ? 1'000'000 : 100;
    // The slot number comes from the client as a plain number, so it has to be one that the enum
    // knows.
    const bool isPossible = request.strengthen <= ItemStrengthenTable::MaxStrengthen &&
                            request.tier <= ItemTierTable::MaxTier &&
                            EnumUtil<OptionSlotNum>::IsValid(static_cast<int32_t>(request.optionSlotNum));
    require(data && isPossible && request.count > 0 && request.count <= most, "command.unknown");
    std::shared_ptr<RewardInfo> reward = RewardInfoCreator::createRewardItem(
        request.type, request.count, request.strengthen, request.tier, request.optionSlotNum);
    // One request can yield several items, and each of them gets the same flags and options.
    for (const auto& item : *reward->items) {
        // Added to the flags that the creator has set, not put in their place.
        item->flag |= request.itemFlag;
        // The pairs hold references to the item's fields, so writing to a slot below changes the
        // item itself.
        const std::pair<int32_t&, int32_t> options[] = {{item->option0, request.option0},
                                                        {item->option1, request.option1},
                                                        {item->option2, request.option2},
                                                        {item->option3, request.option3}};
        for (const auto& [slot, option] : options) {
            // Zero means "not asked for": with option0 = 7 and option1 = 0, the first slot becomes
            // 7 and the second keeps what the creator put there.
            if (option != 0) slot = option;
        }
    }
    return reward;
}

void cheatItem(Player& player, const CheatItem& request, CheatItem::Result& reply) {
    needCheats(player);
    const std::shared_ptr<RewardInfo> reward = made(request);
    give(player, reward);
    // Set last, so a refusal in made or give names no item to the client.
    reply.reward = reward;
}
void cheatItems(Player& player, const CheatItemList& request, CheatItemList::Result& reply) {
    needCheats(player);
    constexpr std::size_t most = 200;
    require(request.cheatItemList->size() <= most, "command.unknown");
    // All entries are merged into one reward, so that give checks the room for their sum. One bad
    // entry refuses the whole list, as nothing is handed out before the loop ends.
    const auto all = std::make_shared<RewardInfo>();
    for (const auto& each : request.cheatItemList) {
        require(each != nullptr, "command.unknown");
        // The limits in made hold for each entry, not for the sum of them.
        all->Merge(made(*each).get());
    }
    give(player, all);
    reply.reward = all;
}

// The client gives its character all that the reply names. Whoever only tries a reward reads in the server's
// log what it would have been.
void cheatReward(Player& player, const CheatReward& request, CheatReward::Result& reply) {
    needCheats(player);
    constexpr int64_t most = 10'000;
    // The count has 64 bits in the request. The limit of 10,000 also keeps the cast to 32 bits
    // below from losing any.
    require(
        Data::LoadedTable<RewardTable>().Get(request.rewardId) && request.count > 0 && request.count <= most,
        "command.unknown");
    const auto reward =
        Course::createReward(player, request.rewardId.get(), static_cast<int32_t>(request.count));
    require(reward != nullptr, "command.unknown");
    // Leaves before the reply is filled, so the client has nothing to add.
    if (!request.apply) return Logger::Info(RewardInfoUtil::BuildSummary(reward.get()));
    player.reward(reward.get());
    reply.rewards = std::vector{reward};
}

// Treats collections, for testers, as if the player had given all that they take.
void cheatCollections(Player& player, const CheatCollection& request, CheatCollection::Result& reply) {
    needCheats(player);
    CollectionInfo& collection = player.team->collection;
    for (const int32_t id : request.collections) {
        // Unknown ids are skipped, and the others are still treated.
        if (!Data::LoadedTable<CollectionTable>().Get(id)) continue;
        // Done for both directions: a collection that was begun is no longer under way, whether it
        // now counts as complete or as never made.
        collection.RemoveCollecting(id);
        if (!request.add) {
            collection.RemoveCollected(id);
        } else if (!collection.IsCollected(id)) {
            // Only when it is not there yet, so that a repeated id adds no second entry.
            collection.AddCollected(id, 0, 0);
        }
    }
    player.changed();
    // A copy of the whole collection after the changes, not just of the ids that were asked for.
    reply.collectionInfo = std::make_shared<CollectionInfo>(collection);
}

// --- Points ---

// The level begins anew. The total tells the client that this was about experience.
std::shared_ptr<RewardInfo> levelOf(const TeamInfo& team, int32_t level) {
    const std::string& curve = Data::LoadedTable<GameParameters>().monsterExpTableId;
    GainExpInfo exp;
    exp.prevLevel = team.level();
    exp.newLevel = level;
    // A level begins where the one before it ends: for level 5 this is the total up to and
    // including level 4.
    exp.newExp = level > 1 ? Data::LoadedTable<LevelTable>().GetTotalExp(curve, level - 1, GradeType::None)
                           : 1; // a reply without any says nothing of the level
    // At least 1, also on the way down: from 1000 to a level that begins at 300 the difference is
    // -700, and 1 is told.
    exp.gainExp = std::max<int64_t>(exp.newExp - team.team.exp, 1);
    exp.isLevelUp = level > exp.prevLevel;
    auto reward = std::make_shared<RewardInfo>();
    reward->exp = exp;
    return reward;
}

void cheatPoint(Player& player, const CheatPoint& request, CheatPoint::Result& reply) {
    needCheats(player);
    // Points may go up to what 32 bits hold, levels up to the highest level of the data.
    constexpr int64_t most = std::numeric_limits<int32_t>::max();
    const bool isLevel = request.type == RewardType::Level;
    // Relies on the order of the enum: a type inserted between these two is accepted here at once.
    const bool isPoint = request.type >= RewardType::Exp && request.type <= RewardType::SkyLight;
    require(
        (isLevel || isPoint) && request.count > 0 && request.count <= (isLevel ? Data::GetMaxLevel() : most),
        "command.unknown");
    reply.reward =
        isLevel ? levelOf(*player.team, static_cast<int32_t>(request.count))
                : RewardInfoCreator::createPointReward(*player.team, -1, RewardInfoCreator::BonusInfo::Null,
                                                       request.type, request.count);
    // An unknown platform is ignored, not refused: the crystals then stay as they were created.
    if (request.platform != Platform::None &&
        EnumUtil<Platform>::IsValid(static_cast<int32_t>(request.platform))) {
        // As if they had been bought there. Others are the character's own.
        for (CashPurchaseInfo& crystals : reply.reward->cashPurchaseds.edit())
            crystals.platform = request.platform;
    }
    // Comes after the platform was set, so the character and the reply get the same crystals.
    player.reward(reply.reward.get());
    // Read after the reward was given, so it is the new total. For other points the field is left
    // alone.
    if (isLevel || request.type == RewardType::Exp) reply.exp = player.team->team.exp;
}

// --- Pets and vehicles. The client adds what the reply names ---

// All of them or none: a refusal tells the client of no pet.
void givePets(Player& player, const std::vector<std::string>& types,
              List<std::shared_ptr<PetSchema>>& given) {
    // One merged reward means one check of the room for all pets together.
    const auto all = std::make_shared<RewardInfo>();
    for (const std::string& each : types) all->Merge(RewardInfoCreator::createPet(each, false).get());
    give(player, all);
    // Reached only when give has not refused.
    given = all->pets;
}

void cheatPet(Player& player, const CheatPetAdd& request, CheatPetAdd::Result& reply) {
    needCheats(player);
    constexpr int32_t most = 100;
    // The count must be positive before it becomes the size of a vector below: a negative one
    // would turn into a huge size.
    require(Data::LoadedTable<PetTable>().Get(request.type) && request.count > 0 && request.count <= most,
            "command.unknown");
    // The same type once per pet: a count of 3 makes three equal entries, which givePets merges.
    givePets(player, std::vector<std::string>(request.count, request.type), reply.info);
}
// Takes each pet of the table once. The limit of cheatPet does not apply, but the room must
// suffice for all of them.
void cheatAllPets(Player& player, const CheatPetAddAll&, CheatPetAddAll::Result& reply) {
    needCheats(player);
    std::vector<std::string> types;
    for (const PetData* const each : Data::LoadedTable<PetTable>().GetAll()) types.push_back(each->id);
    givePets(player, types, reply.info);
}

void cheatVehicle(Player& player, const CheatVehicleAdd& request, CheatVehicleAdd::Result& reply) {
    needCheats(player);
    const std::shared_ptr<RewardInfo> reward = RewardInfoCreator::createVehicle(request.type.get(), false);
    give(player, reward);
    // give has refused a null reward by now, so it can be read here.
    reply.info = reward->vehicles->front();
}

// The filter is a part of their names, or "all". The chosen one stays.
void cheatVehiclesAway(Player& player, const CheatVehicleRemove& request, CheatVehicleRemove::Result& reply) {
    needCheats(player);
    require(!request.filter.empty(), "command.unknown"); // it would be a part of each name
    TeamInfo& team = *player.team;
    for (const auto& each : team.vehicleList) {
        // "all" must be written just so, while a part of a name fits in upper or lower case.
        const bool isMeant =
            request.filter == "all" || containsIgnoreCase(each->type.get(), request.filter.get());
        if (isMeant && each->Id != team.team.selectedVehicleId) reply.ids.edit().push_back(each->Id);
    }
    // Removed in a second loop, so that the list does not change while the first one walks through
    // it. If nothing fits, the reply stays empty.
    for (const uint64_t id : *reply.ids) team.removeVehicle(id);
}

// --- Quests ---

const QuestData& questAt(const CheatQuest& request, QuestCategory category) {
    // The word of the command is argument 0, so the id is argument 1. A missing or unreadable id,
    // an unknown quest and one of the wrong category are all refused alike.
    int32_t id = 0;
    const bool isNumber = request.args->size() > 1 && tryParse((*request.args)[1], id);
    const QuestData* const row = isNumber ? Data::QuestTable()->Get(id) : nullptr;
    require(row && row->category == category, "quest.notavailable");
    return *row;
}
int32_t numberAt(const CheatQuest& request, std::size_t idx) {
    // A missing argument counts as 0: "setmain 12" begins with task 0.
    int32_t number = 0;
    if (request.args->size() > idx) tryParse((*request.args)[idx], number);
    return number;
}

// The tasks of a quest go on as if the character had done them.
void work(Player& player, int32_t questId, int32_t taskIdx, int32_t upTo) {
    // Looks the quest up anew after each step, because progress may change the log. It ends when
    // the quest is no longer found at this task, or at the smaller of both goals: with 10 required
    // and upTo = 5, a quest at 2 goes on to 5.
    for (auto quest = player.team->quest.findQuest(questId, taskIdx);
         quest && quest->task() && quest->cur < std::min(upTo, quest->task()->reqValue);
         quest = player.team->quest.findQuest(questId, taskIdx)) {
        const int32_t before = quest->cur;
        // The filter keeps other quests with a task of the same type from moving along.
        player.progress(quest->task()->type,
                        [&](const QuestInfo& each, const QuestTask&) { return each.questId == questId; });
        // A step that moved nothing would be repeated forever.
        if (quest->cur == before) return;
    }
}

void setMain(Player& player, const CheatQuest& request) {
    const QuestData& row = questAt(request, QuestCategory::Main);
    const int32_t task = numberAt(request, 2);
    // The last check before the log is touched: a refusal leaves the present main quest in place.
    require(row.getTask(task) != nullptr, "quest.notavailable");
    QuestTotalInfo& log = player.team->quest;
    // The old main quests go first, so that the new one does not stand beside them.
    QuestProgress::dropAll(log, QuestCategory::Main);
    const auto quest = std::make_shared<QuestInfo>(row);
    quest->taskIdx = task;
    log.setQuest(quest);
    // Must follow setQuest, since work finds the quest through the log. INT32_MAX leaves the
    // task's own requirement as the only goal.
    if (request.args->size() > 3 && (*request.args)[3] == "true") work(player, row.id, task, INT32_MAX);
}

void cheatQuest(Player& player, const CheatQuest& request, CheatQuest::Result& reply) {
    needCheats(player);
    TeamInfo& team = *player.team;
    // Without arguments the word is empty, fits no branch and leads to the help text.
    const std::string what = request.args->empty() ? "" : request.args->front();
    if (what == "init") {
        team.quest.initQuest();
    } else if (what == "setmain") {
        setMain(player, request);
    } else if (what == "setprogress") {
        const auto quest = team.quest.findQuest(numberAt(request, 1));
        require(quest != nullptr, "quest.notavailable");
        // The value is a goal to work up to, not one that is set: if the quest is already there or
        // further, nothing happens.
        work(player, quest->questId, quest->taskIdx, numberAt(request, 2));
    } else if (what == "adddaily") {
        const QuestData& row = questAt(request, QuestCategory::Daily);
        // A daily quest that is already in the log is refused, so its progress is not replaced by
        // a new start.
        require(!team.quest.findQuest(row.id), "quest.notavailable");
        team.quest.setQuest(std::make_shared<QuestInfo>(row));
    } else {
        reply.msg = "QUEST [init], [setmain] questid, [setprogress] questid val, [adddaily] questid";
        // Leaves without the quests, as nothing has changed.
        return;
    }
    reply.msg = what + " done";
    // The whole list, also when only one quest was changed.
    reply.quests = team.quest.quests;
}

const Answers cheats(cheatItem, cheatItems, cheatReward, cheatCollections, cheatPoint, cheatPet, cheatAllPets,
                     cheatVehicle, cheatVehiclesAway, cheatQuest);

} // namespace
} // namespace game
