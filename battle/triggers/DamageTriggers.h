#pragma once

#include <cstdint>
#include <deque>
#include <memory>

#include "battle/triggers/SkillTrigger.h"

namespace game {

class DamageInfo;

// Triggers that watch the damage which the unit takes.
class DamageTrigger : public SkillTrigger {
public:
    using SkillTrigger::SkillTrigger;

    // Makes one that hears of the damage as long as it lives.
    template <class Trigger>
    static std::shared_ptr<Trigger> create(Skill& skill) {
        auto trigger = std::make_shared<Trigger>(skill);
        listen(trigger);
        return trigger;
    }

protected:
    virtual void onDamage(Monster* attacker, const DamageInfo& dmgInfo) = 0; // the attacker may be null
    // Whether the damage is the unit's own, such as what another unit has reflected: nobody strikes back at
    // himself.
    bool isOwn(const Monster* attacker) const;

private:
    static void listen(const std::shared_ptr<DamageTrigger>& trigger);
};

// When the unit loses a large part of its hit points in a short time.
class DropHpRapidlyTrigger : public DamageTrigger {
public:
    using DamageTrigger::DamageTrigger;
    void update(Monster& unit, float deltaTime) override;

protected:
    void onDamage(Monster* attacker, const DamageInfo& dmgInfo) override;

private:
    struct DmgHistory {
        int64_t tick; // of the game's clock
        int32_t dmg;
    };
    const float duration_ = subInfo(0, 1); // seconds
    const float dmgRate_ = subInfo(1, 0.3f);
    std::deque<DmgHistory> history_;
};

// Offers the skill with every nth hit. Damage over time does not count.
class EveryDamageTrigger : public DamageTrigger {
public:
    explicit EveryDamageTrigger(Skill& skill);
    void sync(ISynchronizer& s) override;

protected:
    void onDamage(Monster* attacker, const DamageInfo& dmgInfo) override;

private:
    const int32_t nth_;
    int32_t count_ = 0;
};

// Offers the skill with a hit that is worth a part of the unit's hit points, before shields.
class StrongDamageTrigger : public DamageTrigger {
public:
    using DamageTrigger::DamageTrigger;

protected:
    void onDamage(Monster* attacker, const DamageInfo& dmgInfo) override;

private:
    const float hpRateLimit_ = subInfo(0, 1);
};

} // namespace game
