#pragma once

#include <functional>
#include <vector>

#include "core/containers/Dictionary.h"
#include "core/containers/Maybe.h"
#include "core/generic/Event.h"
#include "data/states/MonsterStateType.h"
#include "data/states/SkillBuffUnit.h"

namespace game {

// What the server gives the character beside its skills, such as the titles of the best players, by the state
// that has the buffs.
class SystemBuffStore {
public:
    // Adds the buffs, or removes them when add is false.
    void Add(bool add, MonsterStateType stateType, const List<SkillBuffUnit>& buffs);
    // Those that count where the character is now.
    void ForEachBuffs(const std::function<void(MonsterStateType, const List<SkillBuffUnit>&)>& action) const;
    // Titles do not count in dungeons that several servers share.
    static bool applyAbleBuff(MonsterStateType checkStateType);

    static Event<> changed;

private:
    Dictionary<MonsterStateType, List<SkillBuffUnit>> buffs_;
};

} // namespace game
