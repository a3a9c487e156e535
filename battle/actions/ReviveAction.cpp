/*
 * Waits for a unit's revival and then restores it by the stored rates. With server_ set,
 * OnUpdate() counts down and OnLeave() revives; otherwise the countdown stands still and stop()
 * does the reviving.
 */
#include "battle/actions/ReviveAction.h"

#include "battle/monsters/Monster.h"
#include "core/log/Logger.h"
#include "core/text/Format.h"
#include "sync/ISynchronizer.h"

namespace game {

void ReviveAction::start(float hpRate, float mpRate, float reviveAfter, bool server) {
    hpRate_ = hpRate;
    mpRate_ = mpRate;
    remainTime_ = reviveAfter;
    server_ = server;
    DoStart();
}

void ReviveAction::stop() {
    Logger::Log(format("reviveAction.stop() {0}", body_.Id()));
    remainTime_ = 0;
    body_.doRevive(hpRate_, mpRate_);
}

bool ReviveAction::OnUpdate(float deltaTime) {
    if (!server_) return true;
    remainTime_ -= deltaTime;
    return remainTime_ > 0;
}

void ReviveAction::OnLeave() {
    if (server_) body_.doRevive(hpRate_, mpRate_);
}

// server_ does not travel, so the reading side keeps its own value.
void ReviveAction::doSync(ISynchronizer& s) {
    s.sync("remainTime", remainTime_);
    s.sync("hpRate", hpRate_);
    s.sync("mpRate", mpRate_);
}

} // namespace game
