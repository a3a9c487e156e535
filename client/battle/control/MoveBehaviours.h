#pragma once

#include "client/battle/control/HeroBehaviour.h"

namespace game {

class NpcPointData;
class WorldProxy;

// The hero waits until he is in that field, or back in the open fields if it is one of those.
class WaitForFieldBehaviour final : public HeroBehaviour {
public:
    explicit WaitForFieldBehaviour(std::string fieldId) : fieldId_(std::move(fieldId)) {}

    Status action(Monster& hero, SkillUseHandler& useHandler, bool isIdle) override;

private:
    const std::string fieldId_;
};

// The hero leaves his field for another one, for a quest. It ends in the next field, which may only be on the
// way.
class MoveToFieldBehaviour final : public HeroBehaviour {
public:
    // With `warp` the hero is taken to the NPC at once.
    MoveToFieldBehaviour(std::string fieldId, std::string npcId, bool warp)
        : goalFieldId_(std::move(fieldId)), npcId_(std::move(npcId)), warp_(warp) {}

    bool alertAutoMove() const override { return true; }
    std::optional<Vector3> wayTo(const Monster& hero) override;
    std::string alertAutoWarpToField() const override { return goalFieldId_; }
    Status action(Monster& hero, SkillUseHandler& useHandler, bool isIdle) override;

private:
    bool doMoveToField(Monster& hero, SkillUseHandler& useHandler);

    const std::string goalFieldId_, npcId_;
    const bool warp_;
    std::string startFieldId_;                // empty until he is on his way
    Ref<WorldProxy> leaving_;                 // the battle, once the change of field has begun
    const NpcPointData* warpPoint_ = nullptr; // to which he walks
};

// The hero walks to a place, through as many fields as lie between.
class WalkBehaviour : public HeroBehaviour {
public:
    bool autoAttack() const override { return searchEnemy_; }
    bool alertAutoMove() const override { return true; }
    std::optional<Vector3> wayTo(const Monster& hero) override;
    std::string alertAutoWarpToField() const override { return fieldId(); }
    Status action(Monster& hero, SkillUseHandler& useHandler, bool isIdle) override;

    virtual std::string fieldId() const = 0; // of the place
    // Gives the place to walk to. False, with zero, when the target is gone.
    virtual bool GetTargetPos(const Monster& hero, Vector3& targetPos) const = 0;

protected:
    // The hero goes as near as distToTarget, 0 for the usual distance to somebody, and with searchEnemy
    // fights whom he meets. onMoveToField hears of each order towards another field.
    WalkBehaviour(float distToTarget, bool searchEnemy, std::function<void()> onMoveToField);

    virtual Status arrived() const = 0;

    // Where an entity of the hero's battle stands, or else that place: the nearest point that he can reach.
    static bool findEntityPos(const Monster& hero, uint64_t entityId, Vector3& pos);
    static Vector3 reachable(const Monster& hero, const Vector3& pos);

private:
    void doMoveTo(Monster& hero, SkillUseHandler& useHandler, const Vector3& targetPos) const;
    bool doMoveToField(Monster& hero, SkillUseHandler& useHandler, const std::string& goal);

    const float distToTarget_;
    const bool searchEnemy_;
    const std::function<void()> onMoveToField_;
    Ref<WorldProxy> leaving_; // the battle, or none; a lost line ends it, too
};

// The hero walks to a place once. When he uses a skill this ends without a word.
class MoveToBehaviour final : public WalkBehaviour {
public:
    using OnReach = std::function<void(bool completed)>;

    MoveToBehaviour(std::string fieldId, uint64_t entityId, float dist, std::function<void()> onMoveToField,
                    OnReach onReachToNpc);
    MoveToBehaviour(std::string fieldId, const Vector3& pos, float dist, bool searchEnemy,
                    std::function<void()> onMoveToField = {}, OnReach onReachToNpc = {});

    bool checkIdle(const Monster& hero) const override;
    void OnSkillRun() override;
    std::string fieldId() const override { return fieldId_; }
    bool GetTargetPos(const Monster& hero, Vector3& targetPos) const override;

protected:
    Status arrived() const override { return Status::Completed; }

private:
    const std::string fieldId_;
    const uint64_t entityId_ = 0; // 0 for a place
    const Vector3 pos_;
};

// The hero follows somebody, also from field to field, until the player takes over. It never completes.
class FollowBehaviour final : public WalkBehaviour {
public:
    // A member of his party is found everywhere, others only in his battle.
    FollowBehaviour(uint64_t entityId, float dist, std::function<void()> onMoveToField,
                    std::function<void(bool completed)> onFinished);
    FollowBehaviour(const Vector3& pos, float dist, bool searchEnemy, std::function<void()> onMoveToField,
                    std::function<void(bool completed)> onFinished);

    bool checkIdle(const Monster& hero) const override;
    Status action(Monster& hero, SkillUseHandler& useHandler, bool isIdle) override;
    std::string fieldId() const override; // empty while nobody knows
    bool GetTargetPos(const Monster& hero, Vector3& targetPos) const override;

protected:
    Status arrived() const override { return Status::Processing; }

private:
    const uint64_t entityId_ = 0; // 0 for a place
    const Vector3 pos_;
};

} // namespace game
