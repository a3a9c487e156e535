#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <span>
#include <vector>

#include "battle/states/MonsterState.h"

namespace game {

class AbnormalStateInfo;

// The states of one unit, in the order in which they were added. It applies what they change and tells the
// unit of every state that comes and of all that go at once.
class StateManager : public ISyncObject {
public:
    using RemoveStateReason = game::RemoveStateReason;
    using States = std::vector<std::shared_ptr<MonsterState>>;

    explicit StateManager(Monster& body) : body_(body) {}

    // --- Look ---

    bool checkState(MonsterStateType type) const;        // whether it has one of that type
    MonsterState* getState(MonsterStateType type) const; // the first one, or null
    MonsterState* getItemSkillState(int32_t buffType) const;
    MonsterState* getItemSkillStateByItemSkillId(int32_t itemSkillId) const;
    const States& getAllState() const { return states_; }
    void foreachState(const std::function<void(MonsterState& state)>& action) const;
    // Counts the good and the abnormal ones, without that of a flag's holder.
    void hasState(uint8_t& buff, uint8_t& debuff, bool& flagHolder) const;
    bool hasBadState() const;

    // --- Add ---

    // Whether a state of that type can come to those that are here. The operations below do not ask.
    bool canAddState(MonsterStateType type) const;
    static bool isIgnoreCheck(MonsterStateType type) { return type == MonsterStateType::Growth; }
    // The uid is a new one of the battle, and keepTime in seconds, 0 for until it is removed. A skill's state
    // takes the place of those of the same skill, an item's that of its buff type, and a legacy one none.
    bool addSkillState(const AbnormalStateInfo& info);
    uint64_t addItemSkillState(uint64_t uid, const ItemSkillData& data, float keepTime);
    bool addLegacyState(uint64_t uid, MonsterStateType type, bool isGood, const List<SkillBuffUnit>& units,
                        float keepTime, std::shared_ptr<MonsterShield> shield);

    // --- Remove ---

    void removeState(MonsterStateType type);
    void removeLegacyStates(MonsterStateType type);
    void removeStates(const RaceType& raceType, int32_t skillType);
    void removeStates(std::span<const uint64_t> stateUids);
    void removeStateByCaster(uint64_t casterUid);
    void removeAllAbnormalState(RemoveStateReason reason);
    void removeGoodBufs();
    void removeBadBufs();
    void removeAllShields();
    // Shorten abnormal or bad states by that part of their whole time, and end those that run out.
    void removeAbnormal(float reduceRate);
    void reduceDebuffTime(float reduceRate);

    // --- Run ---

    // Each frame, in unscaled seconds. In a client, states that are over stay until the server removes them.
    void updateTime(float deltaTime);
    void updateEvent(MonsterStateEventType eventType, Monster* invoker);
    void refreshStateTypes();

    void sync(ISynchronizer& s) override;

private:
    template <class Match>
    MonsterState* find(Match match) const;
    template <class Match>
    States matching(Match match) const;
    void add(const std::shared_ptr<MonsterState>& state);
    void begin(const std::shared_ptr<MonsterState>& state); // once its buffs count
    template <class Match>
    void replace(Match match, const std::shared_ptr<MonsterState>& state);
    template <class Match>
    void removeIf(Match match);
    // Ends what they do, and gives those that were still here.
    States takeOut(States ended);
    void tellEnd(const States& ended);
    void startPotion(MonsterState& state);
    void endPotion(const MonsterState& state);

    Monster& body_;
    States states_;
    std::vector<MonsterStateType> stateTypes_; // that are present, each once
};

} // namespace game
