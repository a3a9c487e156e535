#pragma once

#include <cstdint>
#include <memory>
#include <unordered_map>
#include <vector>

namespace game {

class SkillData;

// The copies of a skill that were built for its levels. All threads may use them. They stay for the life of
// the process, also when they are replaced or cleared, since battles hold them. A copy of this starts empty.
class PrebuiltSkills {
public:
    PrebuiltSkills() = default;
    PrebuiltSkills(const PrebuiltSkills&) {}
    PrebuiltSkills& operator=(const PrebuiltSkills&) = delete;

    const SkillData* find(uint8_t level) const; // null for none
    void set(uint8_t level, std::shared_ptr<const SkillData> skill);
    void clear();

private:
    std::unordered_map<uint8_t, const SkillData*> byLevel_;
    std::vector<std::shared_ptr<const SkillData>> all_;
};

} // namespace game
