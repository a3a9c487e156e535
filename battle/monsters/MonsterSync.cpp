#include <algorithm>

#include "battle/actions/MoveByPadAction.h"
#include "battle/actions/MoveToTargetAction.h"
#include "battle/actions/OperateAction.h"
#include "battle/actions/RetreatAction.h"
#include "battle/actions/ReviveAction.h"
#include "battle/actions/SkillAction.h"
#include "battle/actions/WarpAction.h"
#include "battle/commands/Cmd.h"
#include "battle/commands/CmdSerializer.h"
#include "battle/monsters/KeptAlive.h"
#include "battle/skills/SkillManager.h"
#include "battle/states/StateManager.h"
#include "battle/world/RectBoundCollider.h"
#include "core/generic/Exception.h"
#include "core/text/Format.h"
#include "data/pets/VehicleData.h"
#include "data/states/Dot.h"
#include "records/units/MonsterInfo.h"
#include "sync/SyncChecker.h"
#include "sync/SynchronizerMem.h"

// A unit as bytes. What is not among them is worked out anew from its description, states and skills.
namespace game {

namespace {

// Lets a debugging check compare the size of what was written or read here.
void check(ISynchronizer& s) {
    const auto* const mem = dynamic_cast<SynchronizerMem*>(&s);
    if (mem && mem->syncChecker) mem->syncChecker->Check(s);
}

} // namespace

void Monster::Cooltime::sync(ISynchronizer& s) {
    s.sync("type", type);
    s.sync("endTick", endTick);
    s.sync("totalTick", totalTick);
}

void Monster::sync(ISynchronizer& s) {
    Entity::sync(s);
    syncInfo(s);
    check(s);
    s.sync("teamFlag", teamFlag);
    s.sync("_actionDelay", actionDelay_);
    s.sync("_moveDelay", moveDelay_);
    s.sync("_mainTarget", mainTarget_);
    s.sync("_curHp", curHp_);
    s.sync("_curMp", curMp_);
    const float hp = curHp_, mp = curMp_;
    s.sync("_owner", owner_);
    const auto action = [&s](const char* key, ActionState& state) {
        s.syncstr(key, state);
        check(s);
    };
    action("reviveAction", *reviveAction);
    action("warpAction", *warpAction);
    action("skillAction", *skillAction);
    action("operateAction", *operateAction);
    action("retreatAction", *retreatAction);
    action("moveByPadAction", *moveByPadAction);
    action("moveToTargetAction", *moveToTargetAction);
    Text vehicleId = vehicle ? Text(vehicle->id) : Text();
    s.sync("vehicleId", vehicleId);
    s.sync("comboNum", comboNum_);
    s.sync("comboRemainTicks", comboRemainTicks_);
    s.sync("_spawnKeepDuration", spawnKeepDuration_);
    s.sync("stopAttack", stopAttack_);
    s.sync("stopSkill", stopSkill_);
    s.sync("dirIdxDesired", dirIdxDesired_);
    check(s);
    s.sync("cooltimes", cooltimes_);
    check(s);
    s.sync("dots", dots_);
    check(s);
    s.sync("_collision", collision_);
    check(s);
    s.sync("_summonSkillId", summonSkillId_);
    check(s);
    syncCmds(s);

    // The bytes do not say where the runs of a skill end, so a unit with an unknown skill cannot be read.
    if (s.reading() && !skillMgr->resetInfo()) {
        throw InvalidOperationException(format("{0} has skills that are unknown here", ToString()));
    }
    s.syncstr("_stateManager", *stateManager);
    check(s);
    s.syncstr("_skillManager", *skillMgr);
    check(s);
    if (!s.reading()) return;

    updateTimeScale();
    rideOn(vehicleId);
    refreshParameter(); // what its passive skills gave came with the states of those who have it
    setCurHp(hp);
    setCurMp(mp);
    hpChanged_ = hpChanged_ || maxHp_ - hp >= 1; // players see that somebody wounded comes
    didDead_ = didDead_ && IsDead();
    isServerDead = isServerDead && IsDead(); // it has got up meanwhile
}

void Monster::syncInfo(ISynchronizer& s) {
    if (!s.reading()) {
        s.sync("_info", info_);
        return;
    }
    // Others may hold the old description, which stays as it is.
    std::shared_ptr<MonsterInfo> info;
    s.sync("_info", info);
    if (!info) throw InvalidOperationException("A unit has no description");
    const uint64_t known = info_ ? info_->Id : 0; // its world and all views find it by that
    if (known != 0 && info->Id != known) throw InvalidOperationException("These bytes are another unit's");
    {
        const KeptAlive meanwhile(*this);
        skillMgr->deactivatePassiveSkills();
    }
    setInfo(std::move(info));
}

// What is read comes after the commands that wait already.
void Monster::syncCmds(ISynchronizer& s) {
    auto count = static_cast<int32_t>(cmds_.size());
    s.sync("cmdcnt", count);
    if (s.reading()) {
        for (int32_t i = 0; i < count; ++i) addCmd(CmdSerializer::deserialize(s));
    } else {
        for (const auto& cmd : cmds_) CmdSerializer::serialize(*cmd, s);
    }
}

} // namespace game
