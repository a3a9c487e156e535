/*
 * Checks the tables against one another and logs an error for each thing that does not fit: a name
 * that no row has, a count below 0, a text that should be a number. nameTableFaults drives it: it
 * runs the tables' own checks first, then hands rows one at a time to the nameFaults for their
 * type, and calls the helpers that look at a table as a whole. The functions share no state and
 * change no row. They look other rows up through Data, so a table that is not loaded yet must not
 * be checked.
 */
#include "data/loading/TableFaults.h"

#include <algorithm>
#include <set>

#include "core/generic/EnumUtil.h"
#include "core/log/Logger.h"
#include "core/text/Format.h"
#include "core/text/NumberText.h"
#include "core/text/TextUtil.h"
#include "data/abilities/BaseAbilityTable.h"
#include "data/characters/ChrTable.h"
#include "data/characters/levels/LevelTable.h"
#include "data/characters/looks/SeqTable.h"
#include "data/craft/CraftTable.h"
#include "data/craft/ResourceTable.h"
#include "data/events/BattlePassTable.h"
#include "data/field/FieldInfoTable.h"
#include "data/field/FieldTable.h"
#include "data/framework/Data.h"
#include "data/items/ItemTable.h"
#include "data/items/ItemType.h"
#include "data/items/sets/ItemSkillTable.h"
#include "data/loading/AbsentRows.h"
#include "data/loading/ILoader.h"
#include "data/loading/TableDoubts.h"
#include "data/parameters/GameParameters.h"
#include "data/parameters/TeamParameter.h"
#include "data/quests/ContentsUnlockTable.h"
#include "data/quests/QuestChapterTable.h"
#include "data/quests/QuestFaults.h"
#include "data/quests/QuestTable.h"
#include "data/rewards/RewardTable.h"
#include "data/skills/SkillProjectileFireData.h"
#include "data/skills/SkillTable.h"
#include "data/skills/SkillTreeTable.h"
#include "data/skills/operations/SkillOperation.h"
#include "data/skills/projectiles/ProjectileTable.h"
#include "data/store/SpecialOfferPopupTable.h"
#include "data/store/StoreTable.h"

namespace game {

static void nameFaults(const QuestData& quest) {
    // An empty text means no fault, so the result of faultOf can be passed on without a test.
    const auto tell = [&](const std::string& fault) {
        if (!fault.empty()) Logger::Error(format("[QuestTable] Quest {0}: {1}", quest.id, fault));
    };
    if (quest.preQuest != 0 && !Data::QuestTable()->Get(quest.preQuest))
        tell(format("no quest {0}", quest.preQuest));
    // Follows preQuest from quest to quest and keeps each id. insert refuses an id that it has
    // seen, so in a ring the walk ends with before still set, else with null where no quest is
    // found. With 5 waiting for 7 and 7 for 5, it keeps 5 and 7, meets 5 again and stops.
    std::set<int32_t> behind;
    const QuestData* before = &quest;
    while (before && behind.insert(before->id).second) before = Data::QuestTable()->Get(before->preQuest);
    // A quest outside the ring that waits for one within it gets here too, as its walk ends in the
    // same ring.
    if (before) tell("it waits for itself");
    if (quest.chapter != 0 && !Data::QuestChapterTable()->Get(quest.chapter))
        tell(format("no chapter {0}", quest.chapter));
    for (const std::string& reward : quest.reward) {
        if (!Data::RewardTable()->Get(reward)) tell("no reward " + reward);
    }
    for (const QuestTask& task : quest.tasks) tell(faultOf(task));
}

static void nameFaults(const FieldData& field) {
    for (const auto& npc : field.npcs) {
        // Only these two kinds have their resourceId looked up. That of other npcs is ignored,
        // whatever it holds.
        const bool yields = npc->npcType == NpcType::Resource || npc->npcType == NpcType::FishingPoint;
        // An npc may have no race. Only a name that leads to no row is a fault.
        if (!npc->race.rtype().empty() && !Data::GetChrData(npc->race))
            Logger::Error(format("[FieldTable] {0}: no race {1}", npc->id, npc->race.rtype()));
        if (yields && !Data::LoadedTable<ResourceTable>().Get(npc->resourceId.get()))
            Logger::Error(format("[FieldTable] {0}: no resource {1}", npc->id, npc->resourceId));
        // arg is taken for the id of a field with this type alone, so other types may keep other
        // things in it.
        if (npc->npcType == NpcType::WarpPointIn && !Data::FieldTable()->Get(npc->arg.get()))
            Logger::Error(format("[FieldTable] {0}: no field {1}", npc->id, npc->arg));
    }
}

static void nameFaults(const ChrData& race) {
    const auto tell = [&](const std::string& fault) {
        Logger::Error(format("[ChrTable] {0}: {1}", race.id.rtype(), fault));
    };
    // Compares addresses, not contents: the one shared None stands for a model that was not found.
    if (&race.model() == &ChrModelData::None) tell("no model " + race.GetModelId().rtype());
    if (race.classType != BaseAbilityClassType::None &&
        !Data::LoadedTable<BaseAbilityTable>().Get(race.classType))
        tell(format("no abilities for {0}", race.classType));
    // The list serves two checks: whether there are skills at all and, further down, whether each
    // one that moves has its sequence.
    const auto skills = Data::SkillTable()->GetSkills(race.GetSkillId());
    // "None" is meant, and a race that is there has none either.
    if (skills.empty() && race.GetSkillId() != "None" && !Data::GetChrData(race.GetSkillId()))
        tell("no skills " + race.GetSkillId().rtype());
    // A race without sequences is done here. A check that does not need them has to stand above
    // this line, or it would be left out for such races.
    if (race.GetSeqId() == RaceType::None) return;
    const auto* const sequences = Data::LoadedTable<SeqTable>().GetSeqs(race.GetSeqId());
    // Without the sequences the loop below would have nothing to look in, and one line for the
    // race says more than one for each skill.
    if (!sequences) return tell("no sequences " + race.GetSeqId().rtype());
    for (const SkillData* const skill : skills) {
        const bool moves = !skill->isPassive() && !skill->seq.empty(); // of others it only names the effects
        if (moves && !sequences->contains(skill->seq.get()))
            tell(format("no sequence {0} for the skill {1}", skill->seq, skill->GetId()));
    }
}

static void nameFaults(const SkillData& skill) {
    const auto tell = [&](const std::string& fault) {
        Logger::Error(format("[SkillTable] {0}: {1}", skill.GetId(), fault));
    };
    // Asks for the skillId and not for the race's own id, as a race can use skills that are listed
    // under another name.
    const auto has = [&](const ChrData* race) { return race->GetSkillId() == skill.raceType; };
    // Two faults end here: the race exists but no race, itself included, takes its skills by that
    // name, or there is no such race at all. The text tells which.
    if (std::ranges::none_of(Data::ChrTable()->GetAll(), has))
        tell((Data::GetChrData(skill.raceType) ? "no race has the skillId " : "no race ") +
             skill.raceType.rtype());
    if (skill.projectile && !Data::LoadedTable<ProjectileTable>().Get(skill.projectile->projectileName.get()))
        tell("no projectile " + skill.projectile->projectileName.get());
    // An operation may be missing, and one that is there may summon nothing, so both are tested
    // before the races are read.
    for (const auto& part : {skill.oper0, skill.oper1, skill.operSelf}) {
        if (!part || !part->summonOp.present()) continue;
        for (const RaceType& race : part->summonOp->raceTypes) {
            if (!Data::GetChrData(race)) tell("no race " + race.rtype());
        }
    }
}

// How often a fish is caught depends on the fish.
static bool isForAnglers(const RewardData& reward) {
    // Goes through all resources on each call, which is why lacksChance asks it last, when the
    // cheaper tests have not settled the matter.
    return std::ranges::any_of(Data::LoadedTable<ResourceTable>().GetAll(), [&](const auto* resource) {
        return resource->type == ResourceData::ResourceType::fishing && resource->reward == reward.id;
    });
}

// Whether the entry never comes, as its chance was left out. A chance of 0 is meant.
static bool lacksChance(const RewardData& reward, const RewardItem& entry) {
    const bool fillsLine = entry.type == RewardItem::Type::None;
    // The entry is recognised by its address, so callers must pass the element of reward.items
    // itself: a copy would never be the first one. As the entry lies in that list, front() has
    // something to give.
    const bool comesElse = // when nothing else does
        reward.pickType == RewardPickType::EachProbMin1 && &entry == &reward.items.front();
    return entry.lacksChance && !fillsLine && !comesElse && !isForAnglers(reward);
}

// With these faults, what the reward shows to players would never come, or less of it.
static void nameFaults(const RewardData& reward) {
    for (const RewardItem& each : reward.items) {
        if (lacksChance(reward, each))
            Logger::Error(format("[RewardTable] {0}: no chance for {1}", reward.id, each.ToString()));
        // With one below the least, the least comes.
        if (int64_t{each.max} + 1 < each.min)
            Logger::Error(
                format("[RewardTable] {0}: at most less than at least in {1}", reward.id, each.ToString()));
    }
}
static void nameFaults(const ItemData& item) {
    // An itemSkill of 0 or less means that the item has none, and a disabled item may name one
    // that is missing.
    if (!item.disabled && item.itemSkill > 0 && !Data::ItemSkillTable()->Get(item.itemSkill))
        Logger::Error(format("[ItemTable] {0}: no item skill {1}", item.strId, item.itemSkill));
}

// Whether the text can be read as an int32_t. The value is dropped, as callers only need to know
// that there is one.
static bool isNumber(std::string_view text) {
    int32_t number = 0;
    return tryParse(text, number);
}

// Whoever buys or makes it would lose something, or could not do so at all. A price below 0 in the store is
// no fault: nobody can buy that now.
static void nameFaults(const StoreData& offer) {
    // The least of the three is below 0 as soon as one of them is: 1, 0 and -2 give -2. The offer
    // gets a single line, however many are wrong.
    if (std::min({offer.count1, offer.count2, offer.pointCount}) < 0)
        Logger::Error(format("[StoreTable] {0}: a count is below 0", offer.id));
    // "starter/1" gives the two parts "starter" and "1". A text without a slash gives fewer than
    // two, so the size must be tested before event[1] is read.
    const auto event = split(offer.rewardId1.get(), '/');
    if (offer.category == StoreCategory::ContentOpen && (event.size() != 2 || !isNumber(event[1])))
        Logger::Error(format("[StoreTable] {0}: an event is like starter/1", offer.id));
}
static void nameFaults(const CraftData& recipe) {
    const auto isBelow = [](const CraftMaterial& each) { return each.count < 0; };
    // A count of 0 passes, both as a price and for a material.
    if (recipe.price < 0 || std::ranges::any_of(recipe.materials, isBelow))
        Logger::Error(format("[CraftTable] {0}: a price or count is below 0", recipe.id));
}

// Without these curves nobody could begin, or have a guild, pet or vehicle, and on one without levels nobody
// gets on.
static void nameAbsentCurves() {
    // The curve for monsters is named by the parameters, the other four by fixed names that the
    // level table has to use as they stand here.
    for (const std::string& curve :
         {Data::LoadedTable<GameParameters>().monsterExpTableId, std::string("job"), std::string("guild"),
          std::string("pet"), std::string("vehicle")}) {
        const LevelData* const levels = Data::LoadedTable<LevelTable>().Get(curve);
        if (!levels) Logger::Error("[LevelTable] no curve " + curve);
        // A curve that exists but is empty gets its own text. levels is tested again because it is
        // null for a missing curve, which the line above has told.
        if (levels && levels->expLines.empty()) Logger::Error("[LevelTable] no levels in " + curve);
    }
}

// New players begin with one quest, and have none when all wait for another.
static void nameFaultsOfStory() {
    const QuestData* const first = Data::QuestTable()->InitQuest_Main();
    for (const QuestData* const quest : Data::QuestTable()->GetAll()) {
        // The first quest is skipped altogether, as a preQuest of 0 is right for it alone. A table
        // without main quests logs nothing.
        if (quest->category != QuestCategory::Main || quest == first) continue;
        // Leaves the function, so the error comes once and not for each main quest, and first can
        // be used below without a test.
        if (!first) return Logger::Error("[QuestTable] No quest begins the story");
        if (quest->preQuest == 0)
            Logger::Error(
                format("[QuestTable] Quest {0}: the story begins with quest {1}", quest->id, first->id));
        // In the last quest all wait for what comes next. Once that is in use, they would wait on.
        constexpr int32_t yearOfFights = 365 * 24 * 60 * 10;
        // The limit is 5256000, which is ten for each minute of a year. A task that needs more
        // counts as one that nobody finishes.
        const QuestData* const next = Data::QuestTable()->getNextQuest(quest->id);
        // Such a task is a fault only when a quest in use follows. At the end of the story, or
        // before a quest marked NotUse, it is allowed.
        if (next && next->category != QuestCategory::NotUse &&
            std::ranges::any_of(quest->tasks, [](auto& task) { return task.reqValue > yearOfFights; }))
            Logger::Error(format("[QuestTable] Quest {0}: nobody ends it, so quest {1} never comes",
                                 quest->id, next->id));
    }
}

// Texts in JSON do not tell a misspelt thing from none.
static void nameFaults(const TeamParameter& start) {
    // A potion that is given 0 times is not looked up, so a start without potions may leave its
    // type empty.
    const auto need = [](std::string_view name, ItemType potion, int32_t count) {
        if (count > 0 && !Data::GetItemData(potion))
            Logger::Error(format("[TeamParameter] {0} is no item", name));
    };
    need("hpPotionType", start.hpPotionType, start.hpPotionNum);
    need("mpPotionType", start.mpPotionType, start.mpPotionNum);
    for (const InitialTeamPotion& each : start.initialPotions)
        need("potionType", each.potionType, each.potionNum);
}

// Logs an error for each row that says itself that nobody can use it, with what it warns of.
static void nameUselessRows(const std::string& table) {
    // Collects the warnings of one table's check as text, each on a line of its own and indented,
    // to be put below the error. Lines of other levels are dropped.
    struct Warnings : Logger::IOutput {
        int32_t level() const override { return Logger::levelWarning; }
        void printLine(std::string_view, std::string_view line, int32_t level, uint32_t) override {
            if (level == Logger::levelWarning) (text += "\n\t") += line;
        }
        std::string text;
    };
    const auto warnings = std::make_shared<Warnings>();
    // Attached just for the check, so that the text holds what was logged during it. Removed
    // before the error is logged.
    Logger::Add(warnings);
    const bool isSound = Data::GetTable(table)->CheckTableError();
    // Other outputs are attached as well, so ours is picked out by its address.
    Logger::Remove([&](const Logger::IOutput& each) { return &each == warnings.get(); });
    // The result of the check decides, not the text: a table that warns but passes gets no error.
    if (!isSound) Logger::Error(format("[{0}] has rows that nobody can use{1}", table, warnings->text));
}

// With a time that cannot be read the field would be closed for ever.
static void nameFaults(const FieldInfoData& field) {
    for (const auto& period : field.periods) {
        // A time below 0 is one that could not be read. The first such period ends the function,
        // so a field is told once.
        if (period->startSec < 0 || period->endSec < 0)
            return Logger::Error(format("[FieldInfoTable] {0}: a time of day is like 0930", field.id));
    }
}

// Clients look at all contents when their player chooses his character: nobody could play.
static void nameFaults(const ContentsUnlockData& content) {
    using enum UnlockParamType;
    for (const UnlockParam& each : content.param) {
        // These types keep a number in val, though it is a text. For the others any text passes
        // here.
        const bool isCounted = each.type == Level || each.type == QuestChapter || each.type == Quest;
        if (isCounted && !isNumber(each.val))
            Logger::Error(format("[ContentsUnlockTable] {0}: {1} needs a number, not \"{2}\"", content.id,
                                 each.type, each.val));
    }
}

// Who declines the offer counts as its buyer: he would have the pass for nothing.
static void nameFaults(const SpecialOfferPopupData& offer) {
    const auto sells = [&](const BattlePassData* pass) { return pass->premiumStoreId == offer.storeId; };
    // The storeId is tested first because an offer and a pass that both name no store would
    // otherwise match.
    if (!offer.storeId.empty() &&
        offer.offerType != SpecialOfferPopupData::SpecialOfferPopupType::OpenStore &&
        std::ranges::any_of(Data::BattlePassTable()->GetAll(), sells))
        Logger::Error(format("[SpecialOfferPopupTable] {0}: only OpenStore can offer a battle pass",
                             offer.specialOfferId));
}

void nameTableFaults() {
    // The loaders give the names of the tables, so a table with a new loader is checked here
    // without a change to this function.
    for (const auto& loader : Data::loaders) nameUselessRows(loader->name());
    for (const QuestData* const quest : Data::QuestTable()->GetAll()) nameFaults(*quest);
    for (const FieldData* const field : Data::FieldTable()->GetAll()) nameFaults(*field);
    for (const ChrData* const race : Data::ChrTable()->GetAll()) nameFaults(*race);
    for (const SkillData* const skill : Data::SkillTable()->GetAll()) nameFaults(*skill);
    for (const SkillTreeData* const node : Data::SkillTreeTable()->GetAll()) {
        // A node and its skill have the same id, so a node can be looked up directly among the
        // skills.
        if (!Data::SkillTable()->Get(node->GetId()))
            Logger::Error(format("[SkillTreeTable] no skill {0}", node->GetId()));
    }
    for (const RewardData* const reward : Data::RewardTable()->GetAll()) nameFaults(*reward);
    for (const ItemData* const item : Data::ItemTable()->GetAll()) nameFaults(*item);
    for (const StoreData* const offer : Data::StoreTable()->GetAll()) nameFaults(*offer);
    for (const CraftData* const recipe : Data::LoadedTable<CraftTable>().GetAll()) nameFaults(*recipe);
    nameTableDoubts();
    nameAbsentCurves();
    nameFaultsOfStory();
    for (const auto* const field : Data::LoadedTable<FieldInfoTable>().GetAll()) nameFaults(*field);
    for (const auto* const offer : Data::LoadedTable<SpecialOfferPopupTable>().GetAll()) nameFaults(*offer);
    for (const auto* const content : Data::ContentsUnlockTable()->GetAll()) nameFaults(*content);
    nameFaults(Data::LoadedTable<TeamParameter>());
    nameAbsentRows();
}

} // namespace game
