#pragma once

#include <cstdint>
#include <vector>

#include "core/generic/Event.h"

namespace game {

class Monster;
class MonsterAbilityContext;
class RaceType;
class RewardInfo;
class Skill;
class SkillTarget;
enum class ContentType : int32_t;
enum class JobType : int32_t;
enum class RewardType : int32_t;
namespace NetMsg {
class GlobalField_BossKilledNotify;
}
struct GetItemInfo;

// Events about the player's character, for all who show them or react to them.
struct HeroNews {
    // --- In his battle ---
    Event<> moves, stops, dies;
    Event<Monster*> hurt; // by whom, which may be null
    Event<const Skill&, const SkillTarget&> skillExecuted;
    Event<const Skill&> skillCanceled;
    Event<uint64_t> killsPlayer; // the id of that character
    Event<const RaceType&, bool /*isFieldBoss*/> bossComes;
    Event<const RewardInfo&> fieldBossRewards;
    Event<const NetMsg::GlobalField_BossKilledNotify&> globalBossKilled;

    Event<int32_t, int32_t> waveBegins; // the number of the wave, and how many there are
    // The hero has found something. Listeners may take from it: he gets what is left afterwards.
    Event<RewardInfo&> finds;

    // --- What he gains, as far as the player shall see it ---
    Event<int64_t, float> exp; // how much, and the rate at which it was gained
    Event<RewardType, int64_t> points;
    Event<const GetItemInfo&> thing;
    Event<> expiringThing; // the first that waits for him and will not wait for ever
    Event<int32_t> level;
    Event<JobType, int32_t> jobLevel;
    Event<MonsterAbilityContext& /*before*/, MonsterAbilityContext& /*now*/> power;
    Event<> taskDone; // of a quest
    Event<const std::vector<ContentType>&> contentsOpen;
};
extern HeroNews heroNews;

} // namespace game
