/*
 * Runs a trigger's conditions as a coroutine. startTrigger begins check, which goes through
 * pointData.condition in order and calls fireTrigger after the last; stopTrigger ends that run
 * and, unless oneTime is set, begins another. triggered_ stays true from the firing until
 * stopTrigger clears it, and isActive reads it. Init has to come first, as it sets the world and
 * the callback.
 */
#include "client/field/triggers/FieldTrigger.h"

#include "client/battle/presentation/effects/StayOnGround.h"
#include "client/battle/view/Combatant.h"
#include "client/battle/view/WorldProxy.h"
#include "core/log/Logger.h"

namespace game {

void FieldTrigger::Init(WorldProxy& worldProxy, const TriggerPoint& point, OnTriggered onTriggered) {
    worldProxy_ = &worldProxy;
    pointData = point;
    onTriggered_ = std::move(onTriggered);
    object()->setPosition(StayOnGround::on(point.pos));
}

void FieldTrigger::startTrigger() {
    checkRoutine_ = start(check());
}
void FieldTrigger::stopTrigger() {
    checkRoutine_.stop();
    unfireTrigger();
    // A one-time trigger keeps triggered_ true, so it stays inactive, and its objects stay as the
    // firing left them.
    if (pointData.oneTime) return;
    triggered_ = false;
    for (const auto& each : objects) {
        if (each) each->onTriggerDisable();
    }
    startTrigger();
}
void FieldTrigger::SetDisable() {
    checkRoutine_.stop();
    triggered_ = true;
}

// --- It goes off ---

Combatant* FieldTrigger::hero() const {
    return worldProxy_ ? worldProxy_->getHero() : nullptr;
}
void FieldTrigger::onEnterTrigger() const {
    Monster* const monster = hero() ? hero()->monster() : nullptr;
    if (monster) onTriggered_(*monster, pointData);
}
void FieldTrigger::fireTrigger() {
    Logger::Log(object()->name + " fired ====> ");
    for (const auto& each : objects) {
        if (each) each->onTriggerEnable();
    }
    onEnterTrigger();
}
void FieldTrigger::unfireTrigger() const {
    Logger::Log("unfired <==== " + object()->name);
}

// Tells at once when the hero comes into range, whatever else the trigger still waits for.
void FieldTrigger::measure(const Combatant& hero) {
    // The edge is outside: with a range of 5, a distance of 4.9 counts and 5.0 does not.
    const bool inRange = (hero.getPos() - getPos()).magnitude() < pointData.range;
    if (inRange && !std::exchange(isInRange_, inRange)) onEnterTrigger();
    isInRange_ = inRange;
}

Routine FieldTrigger::check() {
    const std::vector<TriggerType>& conditions = pointData.condition;
    if (conditions.empty()) co_return;
    co_await seconds(pointData.startDelay);
    for (std::size_t i = 0;;) {
        co_await until([this] { return hero() != nullptr; });
        measure(*hero());
        bool holds = true, ends = false;
        if (conditions[i] == TriggerType::MonsterNotInRange) {
            holds = !worldProxy_->findMonsterInRange(getPos(), pointData.range);
            ends = !holds && triggered_;
        } else if (conditions[i] == TriggerType::HeroInRange) {
            // Without the test of triggered_ a hero who stays in range would pass this condition
            // again after the firing.
            holds = isInRange_ && !triggered_;
            ends = !isInRange_ && triggered_;
        }
        if (ends) {
            // stopTrigger may already have started a new run, start delay included, so this one
            // must end.
            stopTrigger();
            co_return;
        }
        if (!holds) {
            // i stays where it is: conditions already passed in this round are not tested again.
            co_await seconds(1);
        } else if (++i == conditions.size()) {
            co_await until([this] { return !triggered_; });
            // Set before fireTrigger, whose callback makes the manager look for the next active
            // trigger; this one must no longer count.
            triggered_ = true;
            fireTrigger();
            i = 0;
        }
    }
}

} // namespace game
