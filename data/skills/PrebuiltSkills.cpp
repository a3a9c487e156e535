#include "data/skills/PrebuiltSkills.h"

#include <mutex>

namespace game {

namespace {
std::mutex lock; // one for the skills of all tables: it is only held for a look-up
}

const SkillData* PrebuiltSkills::find(uint8_t level) const {
    const std::lock_guard guard(lock);
    const auto found = byLevel_.find(level);
    return found == byLevel_.end() ? nullptr : found->second;
}

void PrebuiltSkills::set(uint8_t level, std::shared_ptr<const SkillData> skill) {
    const std::lock_guard guard(lock);
    byLevel_[level] = skill.get();
    all_.push_back(std::move(skill));
}

void PrebuiltSkills::clear() {
    const std::lock_guard guard(lock);
    byLevel_.clear();
}

} // namespace game
