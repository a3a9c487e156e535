#pragma once

#include "battle/projectiles/Projectile.h"

// Projectiles that stand for many, which start one after the other and each strike some time later. They end
// with the last strike.
namespace game {

class Salvo : public Projectile {
public:
    using Projectile::Projectile;
    bool isDone() const override { return hitIdx_ >= count(); }

protected:
    virtual int32_t count() const = 0;
    virtual float duration() const = 0; // from the first start to the last
    virtual float delay() const = 0;    // from a start to its strike
    // Starts those from `first` on that are due, and gives the number of the next one.
    virtual int32_t spawn(int32_t first, int32_t due) = 0;
    virtual void strike(int32_t idx) = 0;

    void doAdvance(float deltaTime) final;

private:
    int32_t dueAt(float elapsed) const;

    int32_t arrowIdx_ = 0; // the next to start
    int32_t hitIdx_ = 0;   // the next to strike
    float elapsedTime_ = 0;
};

// Arrows that fall around the target.
class Projectile_ArrowRain : public Salvo {
public:
    using Salvo::Salvo;
    void init(const SkillTarget& target, int32_t skillRunId, int32_t timingNum, float fireAngle) override;
    void sync(ISynchronizer& s) override;

protected:
    int32_t count() const override;
    float duration() const override;
    float delay() const override;
    int32_t spawn(int32_t first, int32_t due) override;
    void strike(int32_t idx) override;

private:
    std::vector<Vector3> arrowPos_;
};

// Missiles that each choose one of the skill's targets.
class Projectile_MultiMissile : public Salvo {
public:
    using Salvo::Salvo;
    void init(const SkillTarget& target, int32_t skillRunId, int32_t timingNum, float fireAngle) override;
    void sync(ISynchronizer& s) override;

protected:
    int32_t count() const override;
    float duration() const override;
    float delay() const override;
    int32_t spawn(int32_t first, int32_t due) override;
    void strike(int32_t idx) override;

private:
    // Always the same one for a missile of this run. Null when it is gone.
    Monster* targetOf(int32_t idx) const;

    std::vector<uint64_t> targetIds_;
};

} // namespace game
