#pragma once

#include "sync/ISyncObject.h"

namespace game {

class Monster;

// One activity of a unit that can go on for many frames. The update after its start begins it; it ends by
// itself or when it is stopped. Started again meanwhile it goes on with the new values. Whoever hears of its
// end may start it again at once.
class ActionState : public ISyncObject {
public:
    explicit ActionState(Monster& body) : body_(body) {}
    ActionState(const ActionState&) = delete;
    ActionState& operator=(const ActionState&) = delete;

    virtual const char* Name() const = 0; // in measurements
    bool IsActive() const { return updating_ || shouldUpdating_; }

    // One frame, in seconds of the unit's own pace. False when there was nothing to do, and at its end.
    bool Update(float deltaTime);

    // One that is not active keeps what it has.
    void sync(ISynchronizer& s) final;

protected:
    void DoStart() { shouldUpdating_ = true; }
    bool isToBegin() const { return shouldUpdating_ && !updating_; }
    void DoStop();

    virtual bool OnUpdate(float deltaTime) = 0; // false at its end
    virtual void OnLeave() {}                   // only when it had begun
    virtual void doSync(ISynchronizer& s) = 0;

    Monster& body_;

private:
    bool updating_ = false;       // it has begun
    bool shouldUpdating_ = false; // it is to begin, or to go on
};

} // namespace game
