#include "data/loading/TableFaults.h"

#include <algorithm>

#include "core/log/Logger.h"
#include "core/text/Format.h"
#include "data/characters/ChrTable.h"
#include "data/characters/looks/SeqTable.h"
#include "data/craft/ItemCombineTable.h"
#include "data/craft/ResourceTable.h"
#include "data/field/FieldInfoTable.h"
#include "data/field/FieldRewardTable.h"
#include "data/field/FieldTable.h"
#include "data/framework/Data.h"
#include "data/items/ItemType.h"
#include "data/loading/ILoader.h"
#include "data/parameters/GameParameters.h"
#include "data/parameters/TeamParameter.h"
#include "data/quests/AchievementTable.h"
#include "data/quests/QuestChapterTable.h"
#include "data/quests/QuestFaults.h"
#include "data/quests/QuestTable.h"
#include "data/rewards/RewardTable.h"
#include "data/skills/SkillProjectileFireData.h"
#include "data/skills/SkillTable.h"
#include "data/skills/SkillTreeTable.h"
#include "data/skills/operations/SkillOperation.h"
#include "data/skills/projectiles/ProjectileTable.h"
#include "data/store/StoreTable.h"

namespace game {

static void nameFaults(const QuestData& quest) {
    const auto tell = [&](const std::string& fault) {
        if (!fault.empty()) Logger::Error(format("[QuestTable] Quest {0}: {1}", quest.id, fault));
    };
    if (quest.preQuest != 0 && !Data::QuestTable()->Get(quest.preQuest))
        tell(format("no quest {0}", quest.preQuest));
    if (quest.chapter != 0 && !Data::QuestChapterTable()->Get(quest.chapter))
        tell(format("no chapter {0}", quest.chapter));
    for (const std::string& reward : quest.reward) {
        if (!Data::RewardTable()->Get(reward)) tell("no reward " + reward);
    }
    for (const QuestTask& task : quest.tasks) tell(faultOf(task));
}

static void nameFaults(const FieldData& field) {
    for (const auto& npc : field.npcs) {
        const bool yields = npc->npcType == NpcType::Resource || npc->npcType == NpcType::FishingPoint;
        if (!npc->race.rtype().empty() && !Data::GetChrData(npc->race))
            Logger::Error(format("[FieldTable] {0}: no race {1}", npc->id, npc->race.rtype()));
        if (yields && !Data::LoadedTable<ResourceTable>().Get(npc->resourceId.get()))
            Logger::Error(format("[FieldTable] {0}: no resource {1}", npc->id, npc->resourceId));
        if (npc->npcType == NpcType::WarpPointIn && !Data::FieldTable()->Get(npc->arg.get()))
            Logger::Error(format("[FieldTable] {0}: no field {1}", npc->id, npc->arg));
    }
}

static void nameFaults(const ChrData& race) {
    const auto tell = [&](const std::string& fault) {
        Logger::Error(format("[ChrTable] {0}: {1}", race.id.rtype(), fault));
    };
    if (&race.model() == &ChrModelData::None) tell("no model " + race.GetModelId().rtype());
    if (race.GetSeqId() == RaceType::None) return;
    const auto* const sequences = Data::LoadedTable<SeqTable>().GetSeqs(race.GetSeqId());
    if (!sequences) return tell("no sequences " + race.GetSeqId().rtype());
    for (const SkillData* const skill : Data::SkillTable()->GetSkills(race.GetSkillId())) {
        const bool moves = !skill->isPassive() && !skill->seq.empty(); // of others it only names the effects
        if (moves && !sequences->contains(skill->seq.get()))
            tell(format("no sequence {0} for the skill {1}", skill->seq, skill->GetId()));
    }
}

static void nameFaults(const SkillData& skill) {
    const auto tell = [&](const std::string& fault) {
        Logger::Error(format("[SkillTable] {0}: {1}", skill.GetId(), fault));
    };
    const auto has = [&](const ChrData* race) { return race->GetSkillId() == skill.raceType; };
    if (std::ranges::none_of(Data::ChrTable()->GetAll(), has)) tell("no race " + skill.raceType.rtype());
    if (skill.projectile && !Data::LoadedTable<ProjectileTable>().Get(skill.projectile->projectileName.get()))
        tell("no projectile " + skill.projectile->projectileName.get());
    for (const auto& part : {skill.oper0, skill.oper1, skill.operSelf}) {
        if (!part || !part->summonOp.present()) continue;
        for (const RaceType& race : part->summonOp->raceTypes) {
            if (!Data::GetChrData(race)) tell("no race " + race.rtype());
        }
    }
}

// Whoever comes to a field that nobody has could never play again.
static void nameAbsentFields() {
    const auto need = [](std::string_view table, std::string_view field) {
        if (!Data::FieldTable()->Get(std::string(field)))
            Logger::Error(format("[{0}] no field {1}", table, field));
    };
    need("TeamParameter", Data::LoadedTable<TeamParameter>().initialFieldId);
    for (const std::string& town : Data::LoadedTable<GameParameters>().townIds) need("GameParameters", town);
    for (const auto* const row : Data::LoadedTable<FieldInfoTable>().GetAll())
        need("FieldInfoTable", row->id);
    for (const auto* const row : Data::QuestChapterTable()->GetAll()) {
        if (!row->fieldId.empty()) need("QuestChapterTable", row->fieldId.get());
    }
}

// Texts in JSON do not tell a misspelt thing from none.
static void nameFaults(const TeamParameter& start) {
    const auto need = [](std::string_view name, ItemType potion, int32_t count) {
        if (count > 0 && !Data::GetItemData(potion))
            Logger::Error(format("[TeamParameter] {0} is no item", name));
    };
    need("hpPotionType", start.hpPotionType, start.hpPotionNum);
    need("mpPotionType", start.mpPotionType, start.mpPotionNum);
    for (const InitialTeamPotion& each : start.initialPotions)
        need("potionType", each.potionType, each.potionNum);
}

// By these a player gets nothing for what he has done or given away, or a button does nothing.
static void nameAbsentRewards() {
    const auto need = [](std::string_view table, const auto& id, const Text& reward) {
        if (!reward.empty() && !Data::RewardTable()->Get(reward))
            Logger::Error(format("[{0}] {1}: no reward {2}", table, id, reward));
    };
    for (const AchievementData* const row : Data::AchievementTable()->GetAll()) {
        for (const AchievementStepData& step : row->stepDatas)
            need("AchievementTable", row->id, step.rewardId);
    }
    for (const ItemCombineData* const recipe : Data::ItemCombineTable()->GetAll())
        need("ItemCombineTable", recipe->id, recipe->rewardId);
    const GameParameters& rules = Data::LoadedTable<GameParameters>();
    for (const auto* const kinds : {&rules.petCombineInfos, &rules.vehicleCombineInfos}) {
        for (const CombineInfo& rule : *kinds) need("GameParameters", rule.grade, rule.failRewardId);
    }
    for (const std::string& entry :
         {rules.getExpandInventoryStoreItem(), rules.getExpandWarehouseStoreItem()}) {
        if (!entry.empty() && !Data::StoreTable()->Get(entry))
            Logger::Error("[GameParameters] the store has no " + entry);
    }
}

void nameTableFaults() {
    for (const auto& loader : Data::loaders) {
        if (!Data::GetTable(loader->tableType())->CheckTableError())
            Logger::Error(format("[{0}] has rows that nobody can use", loader->name()));
    }
    for (const QuestData* const quest : Data::QuestTable()->GetAll()) nameFaults(*quest);
    for (const FieldData* const field : Data::FieldTable()->GetAll()) nameFaults(*field);
    for (const ChrData* const race : Data::ChrTable()->GetAll()) nameFaults(*race);
    for (const SkillData* const skill : Data::SkillTable()->GetAll()) nameFaults(*skill);
    for (const SkillTreeData* const node : Data::SkillTreeTable()->GetAll()) {
        if (!Data::SkillTable()->Get(node->GetId()))
            Logger::Error(format("[SkillTreeTable] no skill {0}", node->GetId()));
    }
    for (const FieldRewardData* const row : Data::LoadedTable<FieldRewardTable>().GetAll()) {
        if (!row->commonRewardId.empty() && !row->commonReward())
            Logger::Error(
                format("[FieldRewardTable] {0}: no reward {1}", row->id.fieldId, row->commonRewardId));
    }
    nameFaults(Data::LoadedTable<TeamParameter>());
    nameAbsentFields();
    nameAbsentRewards();
}

} // namespace game
