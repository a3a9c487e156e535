#pragma once

#include <cstdint>
#include <map>
#include <string>

#include "battle/events/IWorldEventCallback.h"
#include "core/containers/Maybe.h"
#include "tools/Battle/Say.h"

namespace game {

class SkillBuffUnit;
class SkillData;

// Puts what skills do in a battle into words.
class Reporter : public IWorldEventCallback {
public:
    explicit Reporter(Say say) : say_(std::move(say)) {}

    // "MaxHp 300, PhysicalAttack 2%"
    static std::string describe(const List<SkillBuffUnit>& buffs);
    // Skills that players learn are known by their icons, all others by their sequences.
    static std::string nameOf(const SkillData& skill);
    // Players have names; monsters are numbered by race, in the order in which they are first spoken of.
    std::string nameOf(const Monster& unit);

    void onExecuteOperationProcToTarget(Monster& self, Skill& skill, const SkillOperation& operation,
                                        int32_t skillRunId, int32_t timingIdx, Monster& target,
                                        const OperationResult& result) override;
    void onMonsterStateAdd(Monster& unit, MonsterState& added) override;
    void onError(Entity& entity, const std::exception& e, std::string_view msg) override;

private:
    const Say say_;
    std::map<uint64_t, std::string> names_;
    std::map<std::string, int32_t> counts_; // of a race
};

} // namespace game
