#pragma once

#include <functional>
#include <vector>

#include "client/field/layout/TriggerPoint.h"
#include "client/field/triggers/FieldTriggerableObject.h"

namespace game {

class Combatant;
class Monster;
class WorldProxy;

// Watches a place of the field: it goes off when the hero is there and all else that it waits for is so. It
// is over once that no longer holds; then it may go off again, unless it was for one time.
class FieldTrigger : public Component {
public:
    using OnTriggered = std::function<void(Monster& monster, const TriggerPoint& point)>;

    TriggerPoint pointData;
    std::vector<Ref<FieldTriggerableObject>> objects; // that it changes

    void Init(WorldProxy& worldProxy, const TriggerPoint& point, OnTriggered onTriggered);
    void startTrigger();
    void stopTrigger();
    void SetDisable(); // for good
    bool isActive() const { return !triggered_; }
    Vector3 getPos() const { return object()->position(); }

    void fireTrigger(); // it goes off, whatever it waits for
    void unfireTrigger() const;
    void onEnterTrigger() const; // the hero has come near: who has made it hears of him

private:
    Combatant* hero() const;
    Routine check();
    void measure(const Combatant& hero);

    Ref<WorldProxy> worldProxy_;
    OnTriggered onTriggered_;
    bool triggered_ = false, isInRange_ = false;
    Running checkRoutine_;
};

} // namespace game
