#pragma once

#include <cstdint>

namespace game {

// What a skill fired, on its way.
class Projectile {
public:
    virtual ~Projectile() = default;

    int32_t skillRunId() const { return skillRunId_; }
    int32_t timingNum() const { return timingNum_; }

protected:
    int32_t skillRunId_ = 0;
    int32_t timingNum_ = 0;
};

} // namespace game
