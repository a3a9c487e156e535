#include "battle/skills/SkillRunIdAllocator.h"

#include "core/time/TimeUtil.h"

namespace game {

// From the highest bit: the side, a zero, which keeps an id from being all ones, then the number and the
// time.
int32_t SkillRunIdAllocator::Alloc(bool isServer) {
    const DateTimeOffset now = TimeUtil::Now().toLocal();
    const uint32_t seq = (seq_.fetch_add(1) + 1) % seqMax;
    const auto field = [](int32_t value, int32_t shift) { return static_cast<uint32_t>(value) << shift; };
    const uint32_t id = field(isServer, 31) | seq << 26 | field(now.month(), 22) | field(now.day(), 17) |
                        field(now.hour(), 12) | field(now.minute(), 6) | field(now.second(), 0);
    return static_cast<int32_t>(id);
}

} // namespace game
