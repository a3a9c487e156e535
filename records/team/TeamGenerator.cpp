/*
 * Builds the starting state of a new character in memory: its row, materials, worn items, first
 * skill and shortcuts, taken from the parameter and data tables. The row's Id is set before the
 * Packer is used, because the Packer copies it into the materials and shortcuts it makes. Costumes
 * are a separate step that adds to a list of items the caller passes in. Worn items whose type has
 * no row are left out.
 */
#include "records/team/TeamGenerator.h"

#include <algorithm>

#include "core/ids/Uid.h"
#include "core/time/TimeUtil.h"
#include "data/characters/ChrData.h"
#include "data/characters/levels/LevelTable.h"
#include "data/characters/presets/MonsterInitialEquipTable.h"
#include "data/framework/Data.h"
#include "data/items/ItemData.h"
#include "data/parameters/GameParameters.h"
#include "data/parameters/TeamParameter.h"
#include "data/skills/SkillTable.h"
#include "data/skills/SkillTreeTable.h"
#include "records/team/IPeriodItem.h"
#include "records/team/items/ItemSchema.h"
#include "records/team/items/MaterialSchema.h"
#include "records/team/skills/ShortcutSchema.h"

namespace game {

namespace {

using TeamGenerator::InitialTeam;

int64_t expOf(int32_t level) {
    // A level below 1 has no experience, which goes with the level 1 that generateInitialTeam
    // gives it.
    if (level < 1) return 0;
    const std::string& curve = Data::LoadedTable<GameParameters>().monsterExpTableId;
    return Data::LoadedTable<LevelTable>().GetTotalExp(curve, level, 0.0f, GradeType::None);
}

// Puts materials into the bag and into the next free quick slots.
class Packer {
public:
    explicit Packer(InitialTeam& initial) : initial_(initial) {}

    // False, and nothing added, when there is none of it.
    bool addMaterial(ItemType type, int32_t num) {
        // A type of None or a count below 1 in the parameters switches a starting item off.
        if (type == ItemType::None || num < 1) return false;
        initial_.materials.push_back(
            std::make_shared<MaterialSchema>(initial_.team.Id, static_cast<int32_t>(type), num));
        return true;
    }
    // The value is an item type for a potion and a skill type for a skill.
    void addShortcut(ShortcutSlotIdx slot, int32_t value, bool autouse) {
        auto shortcut = std::make_shared<ShortcutSchema>(initial_.team.Id, slot);
        shortcut->value = value;
        shortcut->autouse = autouse;
        initial_.shortcuts.push_back(std::move(shortcut));
    }
    void addPotion(ItemType type, int32_t num, bool shortcut, bool autouse) {
        // The material goes in first, even without a shortcut. A potion that is not added uses up
        // no slot: with hpPotionNum 0 the mana potion, if there is one, takes QuickSlotStartIdx.
        if (!addMaterial(type, num) || !shortcut) return;
        addShortcut(slot_, static_cast<int32_t>(type), autouse);
        slot_ = ShortcutSlotIdx{static_cast<int32_t>(slot_) + 1};
    }

private:
    InitialTeam& initial_;
    ShortcutSlotIdx slot_ = ShortcutSlotIdx::QuickSlotStartIdx;
};

void addMaterials(Packer& packer, const TeamParameter& start, const RaceType& race) {
    // The order decides the quick slots: hit points first, then mana, then the initialPotions that
    // ask for one.
    packer.addPotion(start.hpPotionType, start.hpPotionNum, true, true);
    packer.addPotion(start.mpPotionType, start.mpPotionNum, true, true);
    packer.addMaterial(start.initStrengthenItemType, start.initStrengthenItemCount);
    for (const InitialTeamPotion& potion : start.initialPotions) {
        packer.addPotion(potion.potionType, potion.potionNum, potion.shortcut, potion.autouse);
    }
    packer.addMaterial(start.getInitOptionItemType(race), start.initOptionItemCount);
}

// A new item that the character wears, or null for a type without a row.
std::shared_ptr<ItemSchema> wornItem(uint64_t teamId, ItemType type) {
    const ItemData* const row = Data::GetItemData(type);
    if (!row) return nullptr;
    auto item = std::make_shared<ItemSchema>(Uid::genUnique(), teamId);
    item->type = static_cast<int32_t>(type);
    // The slot comes from the item's data, so the item is worn from the start.
    item->equipedSlot = static_cast<int32_t>(row->slot);
    return item;
}

// The first of the skills for new characters that level 1 can learn, or null.
const SkillTreeData* firstSkill(const RaceType& race) {
    const ChrData* const chr = Data::GetChrData(race);
    if (!chr) return nullptr;
    const auto& tree = Data::LoadedTable<SkillTreeTable>();
    for (const SkillData* skill : Data::LoadedTable<SkillTable>().GetSkills(chr->GetSkillId())) {
        if (!skill->isDefaultSkill) continue;
        const SkillTreeData* const node = tree.GetSkill(skill->raceType, skill->skillType);
        // Being a default skill is not enough: one without a node in the tree, or with a reqLevel
        // other than 1, is passed over.
        if (node && node->reqLevel == 1) return node;
    }
    return nullptr;
}

} // namespace

InitialTeam TeamGenerator::generateInitialTeam(uint64_t teamId, std::string teamName, const RaceType& race,
                                               int32_t level) {
    const auto& start = Data::LoadedTable<TeamParameter>();
    InitialTeam initial;
    TeamTable& team = initial.team;
    team.Id = teamId;
    team.teamName = std::move(teamName);
    team.raceType = race.ToString();
    team.exp = expOf(level);
    team.level = std::max(level, 1);
    team.warppoint = start.initialWarpPoint;
    team.gold = start.initialGold;
    team.arenapoint = start.initialArenaPoint;
    team.skylight = start.initialSkylight;
    team.savedFieldId = start.initialFieldId;

    Packer packer(initial);
    addMaterials(packer, start, race);
    if (const auto* const equips = Data::LoadedTable<MonsterInitialEquipTable>().getItems(race)) {
        for (const ItemType type : *equips) {
            if (auto item = wornItem(teamId, type)) initial.items.push_back(std::move(item));
        }
    }
    // Without a first skill, no skill shortcut is made either.
    if (const SkillTreeData* const skill = firstSkill(race)) {
        // The skill starts at level 1 whatever the character's level is.
        initial.skillInfo.SetSkillLevel(skill->skillType, 1);
        // This slot is set directly and does not move the packer's next quick slot.
        packer.addShortcut(ShortcutSlotIdx::SkillSlot_1_StartIdx, skill->skillType, false);
    }
    return initial;
}

void TeamGenerator::generateInitialCostumes(uint64_t teamId, std::vector<std::shared_ptr<ItemSchema>>& items,
                                            const std::vector<ItemType>& initialCostumes,
                                            int32_t initialCostumeDays) {
    // Days are widened to 64 bits first, since 30000 days are 2592000000 seconds, more than an
    // int32_t holds. The end is worked out once, so the whole set runs out together. 0 days gives
    // the present time, not a costume for good.
    const uint32_t end = IPeriodItemUtil::endAfter(int64_t{initialCostumeDays} * TimeUtil::Const_SecPerDay);
    for (const ItemType type : initialCostumes) {
        auto costume = wornItem(teamId, type);
        if (!costume) continue;
        costume->periodEndTime = end;
        for (const ItemFlag flag : {ItemFlag::InitialCostume, ItemFlag::Belong, ItemFlag::NoSell,
                                    ItemFlag::NoImprint, ItemFlag::NoTrade}) {
            costume->SetFlag(flag);
        }
        items.push_back(std::move(costume));
    }
}

} // namespace game
