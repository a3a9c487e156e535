#pragma once

#include "battle/projectiles/Projectile.h"

// Projectiles that stay for a time of their own.
namespace game {

// Hits everyone in an area once in each interval. A frame that spans several of them still hits once, and
// without an interval nobody is hit.
class LastingArea : public Projectile {
public:
    using Projectile::Projectile;
    void sync(ISynchronizer& s) override;

protected:
    void doAdvance(float deltaTime) override;
    bool isOver(float duration) const;
    virtual float interval() const = 0;
    // False when the row has no area: the skill's own one counts.
    virtual bool findInArea(bool enemies, Monsters& units) const = 0;

private:
    int32_t dmgCount_ = 0; // intervals that have passed
};

class Projectile_Dot : public LastingArea {
public:
    using LastingArea::LastingArea;
    bool isDone() const override;

protected:
    float interval() const override;
    bool findInArea(bool enemies, Monsters& units) const override;
};

// A box, turned along the line from the shooter to the target.
class Projectile_DotSquare : public LastingArea {
public:
    using LastingArea::LastingArea;
    bool isDone() const override;
    void sync(ISynchronizer& s) override;

protected:
    void doAdvance(float deltaTime) override;
    float interval() const override;
    bool findInArea(bool enemies, Monsters& units) const override;

private:
    Vector3 dir_;
};

// Shown by the view, and nothing more.
class Projectile_GhostStorm : public Projectile {
public:
    using Projectile::Projectile;
    bool isDone() const override;

protected:
    void doAdvance(float) override {}
};

} // namespace game
