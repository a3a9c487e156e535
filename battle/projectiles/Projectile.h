#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <span>
#include <string>
#include <vector>

#include "battle/skills/SkillTarget.h"
#include "core/containers/Maybe.h"
#include "core/math/Vector3.h"
#include "core/values/Vec3.h"
#include "data/combat/MovePath.h"
#include "sync/ISyncObject.h"

namespace game {

class BattleWorld;
class Monster;
class ProjectileData;
class RelativePos;
class Skill;
class SkillData;
class SkillProjectileFireData;

// What a skill fired, on its way: an arrow, a beam, a mine, a rain of arrows. The kinds say how it moves,
// whom it hits and when it ends; its hits run the skill's operations.
//
// The skill manager of its shooter makes it, calls init, then Fire when its time has come, then advance in
// each frame until isDone. A client makes one that the server describes, and reads it instead of init.
//
// Progress goes from 0 to 1, times are seconds, speeds metres per second, angles degrees.
class Projectile : public ISyncObject {
public:
    // It holds the skill and its row, which the unit may lose before the projectile lands.
    Projectile(const ProjectileData& data, Monster& shooter, Skill& skill,
               const SkillProjectileFireData& firedata);
    ~Projectile() override;
    Projectile(const Projectile&) = delete;
    Projectile& operator=(const Projectile&) = delete;

    virtual void init(const SkillTarget& target, int32_t skillRunId, int32_t timingNum, float fireAngle);
    // Without a target it stays unfired.
    void Fire();
    void advance(float deltaTime); // in unscaled seconds. Does nothing before Fire
    virtual bool isDone() const { return moveT_ >= 1 || done; }
    bool done = false; // ends the kinds that ask for it

    // The server says that it has hit.
    virtual void executedByServer() {}
    // Whether clients need to hear that.
    virtual bool shouldSendProjectileExecuted() const { return false; }

    // --- What it is ---

    const ProjectileData& data() const { return *data_; }
    Monster& getShooter() const { return shooter_; }
    Skill& skill() const { return skill_; }
    const SkillProjectileFireData& firedata() const { return firedata_; }
    BattleWorld& world() const;
    int32_t skillRunId() const { return skillRunId_; } // the use of the skill that fired it
    int32_t timingNum() const { return timingNum_; }   // which of its timings, from 0
    const SkillTarget& target() const { return target_; }
    float fireAngle() const { return fireAngle_; }

    // For the view: the point of the model that it leaves, none for an empty one, and how it is attached.
    Text getFirePos() const;
    Vector3 getFireOffset() const;
    const Maybe<Vec3>& getAttachRot() const;
    const MovePath& getMovePath() const;

    // --- Its flight ---

    bool fired() const { return fired_; }
    int64_t elapsedTicks() const { return elapsedTicks_; } // of 100 ns, since it was fired
    float moveT() const { return moveT_; }
    float getDuration() const { return duration_; } // of the whole flight, 0 for one without time
    float getSpeed() const { return currentSpd_; }  // for the view: the flight keeps its duration
    const Vector3& moveDir() const { return moveDir_; }
    Vector3 getPos() const { return currentPos_; }
    void setPos(const Vector3& pos) { currentPos_ = pos; }
    float getRot() const { return currentRot_; }
    void setRot(float rot) { currentRot_ = rot; }

    const std::shared_ptr<RelativePos>& startPos() const { return startPos_; }   // null before init
    const std::shared_ptr<RelativePos>& targetPos() const { return targetPos_; } // null before Fire
    // Both ends as they are now, at the row's distance above the ground if it keeps one.
    Vector3 getStartPosition() const;
    Vector3 getTargetPosition() const;
    Vector3 getPathPos(float t) const;

    // Whether a step from a to b along dir passed by a point on the ground, at most width beside it.
    static bool between(const Vector3& a, const Vector3& b, const Vector3& check, const Vector3& dir,
                        float width);
    // Whether a target lies between two angles, counted at pos from shootDir. The smaller angle belongs to
    // it.
    static bool betweenAngle(float a, float b, const Vector3& shootDir, const Vector3& pos,
                             const Vector3& target);

    // Kinds call this one first, then visit what they have of their own.
    void sync(ISynchronizer& s) override;
    std::vector<uint8_t> Write();
    // False, and a log line, for bytes that are none.
    bool Read(std::span<const uint8_t> buf);

protected:
    using Monsters = std::vector<Monster*>;

    virtual std::shared_ptr<RelativePos> initStart();
    virtual std::shared_ptr<RelativePos> initTarget();
    virtual Vector3 initMoveDir() const;
    virtual void doFire() {}
    virtual void doAdvance(float deltaTime) = 0;

    // The common step of a flight. True when it has arrived.
    bool move(float deltaTime);
    bool arrived() const { return moveT_ >= 1; }
    void placeAt(const Vector3& pos); // the shooter too, if it dashes
    // How long it flies from one point to the other at its present speed.
    float straightDuration() const;
    // For those that fly a length of their own: from where hits land on the shooter, in the direction of the
    // target, or of the shooter's facing when both are at one place. `dir` is flat and has length 1.
    std::shared_ptr<RelativePos> targetAt(float dist, Vector3& dir);

    void hitTarget();
    void hit(Monster& unit);
    void hit(const Monsters& units);
    int32_t maxTargets() const; // of one hit
    std::function<bool(Monster&)> validTarget() const;
    // Adds the enemies that the skill can hit, as many as it may.
    void findEnemies(const Vector3& pos, float range, Monsters& units, Monster* firstAdd = nullptr) const;

    SkillTarget target_;
    float fireAngle_ = 0;
    Vector3 moveDir_;
    int64_t elapsedTicks_ = 0;
    float moveT_ = 0;
    std::shared_ptr<RelativePos> startPos_;
    std::shared_ptr<RelativePos> targetPos_;
    Vector3 currentPos_;
    float currentRot_ = 0;
    float currentSpd_ = 0;
    float duration_ = 0;

private:
    Vector3 onGround(Vector3 pos) const;

    const ProjectileData* data_;
    Monster& shooter_;
    Skill& skill_;
    const SkillProjectileFireData& firedata_;
    const std::shared_ptr<const Skill> heldSkill_;
    const std::shared_ptr<const SkillData> heldRow_;

    int32_t skillRunId_ = 0;
    int32_t timingNum_ = 0;
    bool fired_ = false;
};

} // namespace game
