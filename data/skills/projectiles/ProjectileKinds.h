#pragma once

#include <string_view>

#include "core/values/Vec3.h"
#include "data/combat/MovePath.h"
#include "sync/ISyncObject.h"

namespace game {

class CSVCells;
class ProjectileData;

// What the special kinds of projectiles have of their own. Times are in seconds, angles in degrees. Hits with
// a radius, range or size of 0 are for the target alone.
namespace ProjectileKinds {

class ExtData : public ISyncObjectNullable {
public:
    // The name of the kind in the table.
    virtual std::string_view GetTypeName() const = 0;
    // The cells that follow the name of the kind. An empty one does not give what a new object has.
    virtual void cells(CSVCells& c) = 0;
};

// Arrows that fall one after the other around the target, between the two radii.
class ArrowRain : public ExtData {
public:
    float radius = 10;
    float minRadius = 0;
    float duration = 3; // of the whole rain
    int32_t arrowNum = 10;
    float arrowDmgDelay = 1; // from the fall of an arrow to its hit
    float arrowDmgRadius = 3;
    Maybe<Vec3> arrowFrom; // for the view

    std::string_view GetTypeName() const override { return "ArrowRain"; }
    void cells(CSVCells& c) override;
    void sync(ISynchronizer& s) override;
};

// Flies from the target to the shooter.
class BloodSucking : public ExtData {
public:
    std::string_view GetTypeName() const override { return "BloodSucking"; }
    void cells(CSVCells&) override {}
    void sync(ISynchronizer&) override {}
};

// Jumps from its target to others near it, always to the nearest one.
class Chain : public ExtData {
public:
    int32_t maxBounce = 4;      // how many it reaches, the first target among them
    bool allowReverse = true;   // no code here reads this,
    bool allowMultiHit = false; // nor this: it reaches each once
    float bounceDistance = 5;   // from the first target
    float dmgRadius = 0;        // around each that it reaches

    std::string_view GetTypeName() const override { return "Chain"; }
    void cells(CSVCells& c) override;
    void sync(ISynchronizer& s) override;
};

// Stays where it lands and hits a circle at intervals.
class Dot : public ExtData {
public:
    float duration = 2;
    float interval = 0.5f;
    float range = 0;

    std::string_view GetTypeName() const override { return "Dot"; }
    void cells(CSVCells& c) override;
    void sync(ISynchronizer& s) override;
};

// Stays where it lands and hits a box at intervals.
class DotSquare : public ExtData {
public:
    float duration = 2;
    float interval = 0.5f;
    float width = 0;
    float height = 0;

    std::string_view GetTypeName() const override { return "DotSquare"; }
    void cells(CSVCells& c) override;
    void sync(ISynchronizer& s) override;
};

class Laser : public ExtData {
public:
    float duration = 0; // of its way to the target

    std::string_view GetTypeName() const override { return "Laser"; }
    void cells(CSVCells& c) override;
    void sync(ISynchronizer& s) override;
};

class Lightning : public ExtData {
public:
    Maybe<Vec3> addOffset = Vec3{0, 3, 0}; // for the view
    float duration = -1;                   // until it strikes; up to 0 its speed tells

    std::string_view GetTypeName() const override { return "Lightning"; }
    void cells(CSVCells& c) override;
    void sync(ISynchronizer& s) override;
};

// Flies on through all whom it hits.
class Pierce : public ExtData {
public:
    float pierceDist = 100; // how far it flies
    float width = 1;
    int32_t maxHitCount = 0; // 0 for any number

    std::string_view GetTypeName() const override { return "Pierce"; }
    void cells(CSVCells& c) override;
    void sync(ISynchronizer& s) override;
};

// Sweeps over an arc before the shooter.
class Tarintus_Skill1 : public ExtData {
public:
    float angle = 90;
    float duration = 1;
    float maxdist = 10;

    std::string_view GetTypeName() const override { return "Tarintus_Skill1"; }
    void cells(CSVCells& c) override;
    void sync(ISynchronizer& s) override;
};

// Goes off some time after it has landed.
class TimeBomb : public ExtData {
public:
    float dist = 10; // how far it is thrown; up to 0 it lands at the target
    float delay = 1;
    float radius = 0;

    std::string_view GetTypeName() const override { return "TimeBomb"; }
    void cells(CSVCells& c) override;
    void sync(ISynchronizer& s) override;
};

// Lies there until an enemy comes near.
class Mine : public ExtData {
public:
    float check_radius = 10; // how near
    float explosion_radius = 10;
    float delay = 1;     // from its landing until it looks for enemies
    float duration = 10; // from its landing until it is gone

    std::string_view GetTypeName() const override { return "Mine"; }
    void cells(CSVCells& c) override;
    void sync(ISynchronizer& s) override;
};

// Flies like a plain one.
class ThrowMarble : public ExtData {
public:
    std::string_view GetTypeName() const override { return "ThrowMarble"; }
    void cells(CSVCells&) override {}
    void sync(ISynchronizer&) override {}
};

// Only to be seen: it hits nobody.
class GhostStorm : public ExtData {
public:
    int32_t ghostNum = 3; // this and the radius are for the view
    float duration = 10;
    float radius = 3;

    std::string_view GetTypeName() const override { return "GhostStorm"; }
    void cells(CSVCells& c) override;
    void sync(ISynchronizer& s) override;
};

// Its speed and the angle at which it is fired differ by random amounts up to these, more or less.
class CurvedMissile : public ExtData {
public:
    float speedRandomRange = 3;
    float angleRandomRange = 45;

    std::string_view GetTypeName() const override { return "CurvedMissile"; }
    void cells(CSVCells& c) override;
    void sync(ISynchronizer& s) override;
};

// Missiles that start one after the other, each at a target of its own.
class MultiMissile : public ExtData {
public:
    Maybe<MovePath> missilePath; // this, the radius and the position are for the view
    float radius = 10;
    float duration = 3; // from the first missile to the last
    int32_t count = 10;
    float arrowDelay = 3; // from the start of a missile to its hit
    Text hitPosition = "center";

    std::string_view GetTypeName() const override { return "MultiMissile"; }
    void cells(CSVCells& c) override;
    void sync(ISynchronizer& s) override;
};

namespace Factory {
// Makes the row one of the kind with that name and gives the new object. Null for a name of no kind.
ExtData* create(ProjectileData& data, std::string_view type);
// Null for a plain projectile.
const ExtData* get(const ProjectileData& data);
inline ExtData* get(ProjectileData& data) {
    return const_cast<ExtData*>(get(std::as_const(data)));
}
// Makes the row a plain projectile.
void destroy(ProjectileData& data);
} // namespace Factory

} // namespace ProjectileKinds
} // namespace game
