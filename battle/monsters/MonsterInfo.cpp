/*
 * Answers questions about a unit from its id, race and skill list, and gathers its static buffs,
 * merging those that match.
 */
#include "battle/monsters/MonsterInfo.h"

#include <algorithm>

#include "core/ids/Uid.h"
#include "data/characters/ChrTable.h"

namespace game {

const ChrData* MonsterInfo::data() const {
    return data_.Get(raceType, Data::GetTable<ChrTable>());
}

bool MonsterInfo::isAI() const {
    return Uid::IsAI(Id) || Uid::IsBoss(Id);
}

// 0 stands for a skill that the unit does not have.
int32_t MonsterInfo::getSkillLevel(int32_t skillType) const {
    const auto found = std::ranges::find(skillInfos, skillType, &MonsterSkillInfo::skillType);
    return found == skillInfos.end() ? 0 : found->skillLevel;
}

// Adds up buffs of the same ability and amount type: 5 and then 3 leave one entry of 8. The same
// ability with another amount type gets an entry of its own.
void MonsterInfo::addStaticBufs(MonsterAbilityType abilityType, const Amount& amount) {
    std::vector<SkillBuffUnit>& buffs = staticBufs.edit();
    const auto same = std::ranges::find_if(buffs, [&](const SkillBuffUnit& buff) {
        return buff.abilityType == abilityType && buff.amount.type == amount.type;
    });
    if (same == buffs.end()) {
        buffs.push_back({abilityType, amount});
    } else {
        same->amount.val += amount.val;
    }
}

void MonsterInfo::addStaticBufs(const List<SkillBuffUnit>& buffs) {
    for (const SkillBuffUnit& buff : buffs) addStaticBufs(buff);
}

} // namespace game
