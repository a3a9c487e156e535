/*
 * Builds and syncs the description of a unit, here from a character's team row, and answers
 * questions about its equipment, skills and kind. The constructor copies the team's values but
 * shares the given item list, so changes to the list are seen by its other holders. The table row
 * found through raceType is cached until the next read. Static buffs are merged as they are added,
 * with buffPlaces_ remembering where a buff was last found.
 */
#include "records/units/MonsterInfo.h"

#include <algorithm>

#include "core/ids/Uid.h"
#include "data/characters/ChaoTable.h"
#include "data/characters/ChrTable.h"
#include "data/framework/Data.h"
#include "data/items/ItemData.h"
#include "records/base/SyncRows.h"
#include "records/guild/GuildJoinStateSchema.h"
#include "records/team/TeamTable.h"
#include "records/team/items/ItemSchema.h"
#include "sync/SynchronizerMem.h"

namespace game {

MonsterInfo::MonsterInfo(const TeamTable& team, List<Maybe<MonsterSkillInfo>> skillInfos,
                         std::shared_ptr<Items> items, const GuildJoinStateSchema* guildJoinState)
    : Id(team.Id),
      teamId(team.Id),
      teamName(team.teamName),
      guildName(""),
      nation(team.nation),
      raceType(RaceType::create(team.raceType)),
      level(team.level),
      skillInfos(std::move(skillInfos)),
      items(std::move(items)),
      defaultAttackAttrType(team.defaultAttackAttrType),
      chaoGrade(Data::LoadedTable<ChaoTable>().GetCalcChaoStep(team.killedPlayerCount)) {
    // raceType is already set by the initializers, which data() needs. Without a row raceGroup
    // keeps its default.
    if (const ChrData* const race = data()) raceGroup = race->raceGroupType;
    // The join state is dereferenced only after this check has passed; otherwise guildId and
    // guildMark keep their defaults.
    if (GuildJoinStateSchema::hasJoinedGuild(guildJoinState, GuildSchema::MemberType::Member)) {
        guildId = guildJoinState->guildId;
        guildMark = guildJoinState->mark;
        guildName = guildJoinState->guildName.get();
    }
}

void MonsterInfo::sync(ISynchronizer& s) {
    s.sync("Id", Id);
    s.sync("teamId", teamId);
    s.sync("teamName", teamName);
    s.sync("spawnInfoId", spawnInfoId);
    s.sync("partyId", partyId);
    s.sync("guildId", guildId);
    s.sync("guildMark", guildMark);
    s.sync("guildName", guildName);
    s.sync("nation", nation);
    s.sync("raceType", raceType);
    s.syncenum("classType", classType);
    s.syncenum("raceGroup", raceGroup);
    s.sync("level", level);
    s.sync("skillInfos", skillInfos);
    s.sync("familyBuffs", familyBuffs);
    if (s.reading()) items = std::make_shared<Items>(); // the old list may be a character's own
    syncRows(s, "items", *items);
    s.sync("staticBufs", staticBufs);
    s.syncenum("monsterType", monsterType);
    s.sync("petName", petName);
    s.syncenum("chaoGrade", chaoGrade);
    s.syncenum("defaultAttackAttrType", defaultAttackAttrType);
    s.sync("presetInfo", presetInfo);
    // raceType may have been replaced, so the row cached for the old race must not be used again.
    if (s.reading()) data_ = {};
}

std::shared_ptr<MonsterInfo> MonsterInfo::Clone() const {
    return SynchronizerMem::Clone(*this);
}

const ChrData* MonsterInfo::data() const {
    return data_.Get(raceType, Data::GetTable<ChrTable>());
}

bool MonsterInfo::isAI() const {
    // Bosses count as AI too, and the id alone decides.
    return Uid::IsAI(Id) || Uid::IsBoss(Id);
}

// Gives the first item in that slot, or null. The pointer is borrowed from the list and does not
// keep the item alive.
ItemSchema* MonsterInfo::getEquipItem(ItemSlotType slotType) const {
    const auto found = std::ranges::find(*items, static_cast<int32_t>(slotType),
                                         [](const auto& item) { return item->equipedSlot; });
    return found == items->end() ? nullptr : found->get();
}

int32_t MonsterInfo::getSkillLevel(int32_t skillType) const {
    const auto found = std::ranges::find_if(skillInfos, [&](const Maybe<MonsterSkillInfo>& info) {
        // Entries may be empty, so presence is tested before the type is read. That also makes the
        // dereference of the found entry valid.
        return info.present() && info->skillType == skillType;
    });
    return found == skillInfos.end() ? 0 : (*found)->skillLevel;
}

// Changes the item list in place, so a caller whose list must stay intact has to give this object
// its own one first.
void MonsterInfo::addPreviewEquip(ItemType previewItem) {
    const std::shared_ptr<ItemSchema> preview = ItemSchema::createTmp(static_cast<int32_t>(previewItem));
    const ItemData* const data = preview->data();
    preview->equipedSlot = data ? static_cast<int32_t>(data->slot) : 0;
    // The old items of the slot go first, because getEquipItem returns the first match and would
    // still find them.
    std::erase_if(*items, [&](const auto& item) { return item->equipedSlot == preview->equipedSlot; });
    items->push_back(preview);
}

// Keeps one entry for each pair of ability type and amount type: adding 5 and then 7 of the same
// pair leaves a single buff of 12.
void MonsterInfo::addStaticBufs(MonsterAbilityType abilityType, const Amount& amount) {
    std::vector<SkillBuffUnit>& buffs = staticBufs.edit();
    const auto isSame = [&](const SkillBuffUnit& buff) {
        return buff.abilityType == abilityType && buff.amount.type == amount.type;
    };
    // Different ability types can share a place through the modulo, and so can different amount
    // types of one ability. The place is therefore just a hint, which may also be outdated after
    // the buffs were replaced.
    uint32_t& place = buffPlaces_[static_cast<uint32_t>(abilityType) % buffPlaces_.size()];
    // The hint is used only if it lies within the list and points to the same pair; otherwise the
    // list is searched and the hint renewed.
    if (place >= buffs.size() || !isSame(buffs[place])) {
        const auto found = std::ranges::find_if(buffs, isSame);
        // When nothing is found this is the old size, which is the index the new buff gets: with 3
        // buffs, place becomes 3.
        place = static_cast<uint32_t>(found - buffs.begin());
        if (found == buffs.end()) {
            buffs.push_back({abilityType, amount});
            return;
        }
    }
    buffs[place].amount.val += amount.val;
}

void MonsterInfo::addStaticBufs(const std::vector<SkillBuffUnit>& buffs) {
    // Buffs are merged one by one, so equal pairs within the given list add up as well.
    for (const SkillBuffUnit& buff : buffs) addStaticBufs(buff);
}

} // namespace game
