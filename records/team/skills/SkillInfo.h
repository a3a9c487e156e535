#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <vector>

#include "core/containers/Dictionary.h"
#include "sync/ISyncObject.h"

namespace game {

class MasterySchema;
class SkillSchema;

// The skills and masteries that a character has learned, with their levels.
class SkillInfo : public ISyncObjectNullable {
public:
    Dictionary<uint8_t, uint8_t> skillLevels; // by skill type
    std::vector<uint8_t> masteryLevels;       // by mastery type

    SkillInfo() = default;
    SkillInfo(const std::vector<std::shared_ptr<SkillSchema>>& skills,
              const std::vector<std::shared_ptr<MasterySchema>>& masteries);

    // 0 for what is not learned. Types and levels of skills count by their low eight bits.
    uint8_t GetSkillLevel(int32_t skillType) const;
    uint8_t GetSkillInfo(int32_t skillType) const { return GetSkillLevel(skillType); }
    void SetSkillLevel(int32_t skillType, int32_t lv);
    uint8_t GetMasteryLevel(int32_t masteryType) const;
    // Logs an error for a type that no mastery can have.
    void SetMasteryLevel(int32_t masteryType, int32_t lv);
    std::vector<uint8_t> BuildMasteries() const { return masteryLevels; }

    int32_t GetTotalSkillLevel() const;
    int32_t GetTotalMasteryLevel() const;
    // The points that it took to reach these levels.
    int32_t GetTotalUsedSkillPoints() const;
    int32_t GetTotalUsedMasteryPoints() const;
    void ResetSkillPoints() { skillLevels.clear(); }
    void ResetMastery() { masteryLevels.clear(); }

    // What has a level above 0.
    using Visitor = std::function<void(int32_t type, int32_t level)>;
    void ForEachSkill(const Visitor& func) const;
    void ForEachMastery(const Visitor& func) const;

    void sync(ISynchronizer& s) override;
};

} // namespace game
