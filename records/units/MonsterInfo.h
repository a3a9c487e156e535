#pragma once

#include <array>
#include <cstdint>
#include <memory>
#include <vector>

#include "core/containers/Maybe.h"
#include "core/values/RaceType.h"
#include "data/abilities/AttributeType.h"
#include "data/abilities/BaseAbilityClassType.h"
#include "data/characters/ChaoGrade.h"
#include "data/characters/MonsterRaceGroupType.h"
#include "data/characters/presets/PresetInfo.h"
#include "data/framework/CachedData.h"
#include "data/items/ItemSlotType.h"
#include "data/skills/MonsterSkillInfo.h"
#include "data/states/SkillBuffUnit.h"
#include "records/units/MonsterType.h"
#include "sync/ISyncObject.h"

namespace game {

class ChrData;
class GuildJoinStateSchema;
class ItemSchema;
class TeamTable;
enum class ItemType : int32_t;

// Describes one fighting unit, a character, monster, pet or other being, as it enters a battle and as it is
// shown.
class MonsterInfo : public ISyncObjectNullable {
public:
    using Items = std::vector<std::shared_ptr<ItemSchema>>;

    uint64_t Id = 0;     // a character's id, or that of the unit
    uint64_t teamId = 0; // the character that owns it, 0 for monsters
    Text teamName;
    Text spawnInfoId; // where a monster comes from
    std::shared_ptr<PresetInfo> presetInfo;
    uint64_t partyId = 0;
    uint64_t guildId = 0;
    uint64_t guildMark = 0;
    Text guildName;
    int32_t nation = 0;
    RaceType raceType;
    BaseAbilityClassType classType = BaseAbilityClassType::None; // None for the class of its race
    MonsterRaceGroupType raceGroup = MonsterRaceGroupType::None;
    int32_t level = 0;
    List<Maybe<MonsterSkillInfo>> skillInfos =
        std::vector<Maybe<MonsterSkillInfo>>(); // absent for an empty skill slot
    // What it wears. A hero shares the list with the character's bag, and so wears what the character wears.
    std::shared_ptr<Items> items = std::make_shared<Items>();
    List<SkillBuffUnit> staticBufs; // from outside the battle, one for each ability and type of amount
    List<int32_t> familyBuffs;
    MonsterType monsterType = MonsterType::Monster;
    Text petName;
    AttributeType defaultAttackAttrType = AttributeType::None;
    ChaoGrade chaoGrade = ChaoGrade::None;

    MonsterInfo() = default;
    // A player's character, which wears the items. The guild state may be null and counts for members only.
    MonsterInfo(const TeamTable& team, List<Maybe<MonsterSkillInfo>> skillInfos, std::shared_ptr<Items> items,
                const GuildJoinStateSchema* guildJoinState);

    void sync(ISynchronizer& s) override;
    // With items and skills of its own.
    std::shared_ptr<MonsterInfo> Clone() const;

    // The row of its race, or null.
    const ChrData* data() const;
    bool isAI() const;
    // 0 for a skill that it lacks.
    int32_t getSkillLevel(int32_t skillType) const;

    // What it wears in the slot, or null.
    ItemSchema* getEquipItem(ItemSlotType slotType) const;
    // Puts an item of that type on, in place of what is in its slot. Not for a hero, which shares its items.
    void addPreviewEquip(ItemType previewItem);

    // Adds to the bonus of the same ability and type of amount.
    void addStaticBufs(MonsterAbilityType abilityType, const Amount& amount);
    void addStaticBufs(const SkillBuffUnit& buff) { addStaticBufs(buff.abilityType, buff.amount); }
    void addStaticBufs(const std::vector<SkillBuffUnit>& buffs);
    void setFamilyBuffs(List<int32_t> buffs) { familyBuffs = std::move(buffs); }

private:
    // Where the last buffs of an ability were found among the static ones: a hint, since all may change
    // these.
    std::array<uint32_t, 64> buffPlaces_{};
    CachedData<RaceType, ChrData> data_;
};

} // namespace game
