#pragma once

#include <algorithm>
#include <memory>
#include <vector>

#include "battle/params/BattleParam.h"
#include "core/definitions/MonsterTeamFlagType.h"
#include "core/time/TimeUtil.h"
#include "data/characters/presets/PresetInfo.h"
#include "sync/ISynchronizer.h"

namespace game {

// A player in a battle of all against all.
class ShowDownMember : public ISyncObjectNullable {
public:
    std::shared_ptr<PresetInfo> presetInfo; // in custom matches
    bool resultPositionSet = false;         // the player is out, or the battle is over
    uint32_t resultPosition = 0;            // from 1 on
    int32_t killCount = 0;
    float takenDamage = 0;
    float damageToOthers = 0;

    virtual bool is(uint64_t teamId) const = 0;
    uint32_t GetPosition() const { return resultPosition; }

    void sync(ISynchronizer& s) override {
        s.sync("presetInfo", presetInfo);
        syncRow(s);
        s.sync("resultPositionSet", resultPositionSet);
        s.sync("resultPosition", resultPosition);
        s.sync("takenDamage", takenDamage);
        s.sync("damageToOthers", damageToOthers);
        s.sync("killCount", killCount);
    }

protected:
    virtual void syncRow(ISynchronizer& s) = 0; // the character's row for this kind of battle
};

// A battle of all against all: each member is a side of its own. What concerns a character who is no member
// changes nothing.
template <class MemberType>
class ShowDownBattleParam : public BattleParam {
public:
    using Member = MemberType;

    int64_t startTick = 0;
    std::vector<std::shared_ptr<Member>> members; // by their team flags
    bool applyResult = false;                     // kept for the server
    std::vector<uint64_t> observers;              // characters

    bool started() const { return TimeUtil::isExpired(startTick); }
    // It is a custom match, to which players bring ready-made characters.
    bool isCompetitionMode() const { return !members.empty() && members[0] && members[0]->presetInfo; }

    // Null for none.
    std::shared_ptr<Member> FindMember(uint64_t teamId) const {
        const auto member = find(teamId);
        return member == members.end() ? nullptr : *member;
    }
    int32_t getPlayerTeamFlag(uint64_t teamId) const override {
        const auto member = find(teamId);
        return member == members.end() ? MonsterTeamFlagType::Observer
                                       : static_cast<int32_t>(member - members.begin());
    }
    bool IsObserver(uint64_t teamId) const override {
        return std::ranges::find(observers, teamId) != observers.end();
    }

    void AddKillCount(uint64_t killerId) {
        if (const auto killer = FindMember(killerId)) ++killer->killCount;
    }
    void SetResult(uint64_t teamId, uint32_t position) {
        const auto member = FindMember(teamId);
        if (!member) return;
        member->resultPosition = position;
        member->resultPositionSet = true;
    }
    // How many still play.
    int32_t GetRemainTeamCount() const {
        return static_cast<int32_t>(std::ranges::count_if(
            members, [](const auto& member) { return member && !member->resultPositionSet; }));
    }

protected:
    void doSync(ISynchronizer& s) override {
        s.sync("startTick", startTick);
        s.sync("members", members);
        s.sync("observers", observers);
        s.sync("applyResult", applyResult);
    }

private:
    auto find(uint64_t teamId) const {
        return std::ranges::find_if(members,
                                    [&](const auto& member) { return member && member->is(teamId); });
    }
};

} // namespace game
