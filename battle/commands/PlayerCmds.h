#pragma once

#include <memory>

#include "battle/commands/Cmd.h"
#include "battle/events/OperateType.h"
#include "battle/skills/SkillTarget.h"
#include "data/items/ItemType.h"

namespace game {

class Monster;
class NavPath;

// An order without effect when the world lacks its unit.
class UnitCmd : public Cmd {
public:
    void apply(int64_t now, BattleWorld& world) final;

protected:
    virtual void applyTo(Monster& monster) = 0;
};

// Walk to a target, up to that distance. The skill that the unit is using ends.
class MoveToTargetCmd final : public UnitCmd {
public:
    SkillTarget target;
    float dist = 0;
    std::shared_ptr<NavPath> path; // may be null

    CmdTypes type() const override { return CmdTypes::MoveToTarget; }
    std::string ToString() const override;

private:
    void applyTo(Monster& monster) override;
    void doSync(ISynchronizer& s) override;
};

// The server gives potions their effect; the battle does nothing.
class UsePotionCmd final : public UnitCmd {
public:
    ItemType potionType = ItemType::None;

    CmdTypes type() const override { return CmdTypes::UsePotion; }
    std::string ToString() const override;

private:
    void applyTo(Monster&) override {}
    void doSync(ISynchronizer& s) override;
};

// Stop, and stand there.
class ResetPosCmd final : public UnitCmd {
public:
    Vector3 pos;

    CmdTypes type() const override { return CmdTypes::ResetPos; }
    std::string ToString() const override;

private:
    void applyTo(Monster& monster) override;
    void doSync(ISynchronizer& s) override;
};

// Work on an object of the field for so many seconds.
class OperateCmd final : public UnitCmd {
public:
    OperateType operateType = OperateType::Harvest;
    uint64_t targetId = 0;
    float duration = 0;
    int32_t questId = 0;
    int32_t taskIdx = 0;

    CmdTypes type() const override { return CmdTypes::Operate; }
    std::string ToString() const override;

private:
    void applyTo(Monster& monster) override;
    void doSync(ISynchronizer& s) override;
};

// Teleport. The skill that the unit is using ends.
class WarpToTargetCmd final : public UnitCmd {
public:
    Vector3 target;

    CmdTypes type() const override { return CmdTypes::WarpToTarget; }
    std::string ToString() const override;

private:
    void applyTo(Monster& monster) override;
    void doSync(ISynchronizer& s) override;
};

} // namespace game
