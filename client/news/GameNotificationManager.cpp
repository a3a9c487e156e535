#include "client/news/GameNotificationManager.h"

#include <algorithm>

#include "client/net/session/Session.h"
#include "client/ui/toasts/Toast.h"
#include "core/time/TimeUtil.h"
#include "records/team/pets/PetSchema.h"

namespace game {

Routine GameNotificationManager::DoInit(TaskToken) {
    start(lookNowAndThen());
    co_return;
}
void GameNotificationManager::OnLogIn(TeamInfo&) {
    lastLook_ = TimeUtil::GetCurrentUSec();
}

Routine GameNotificationManager::lookNowAndThen() {
    for (;;) {
        look();
        co_await seconds(10);
    }
}

void GameNotificationManager::look() {
    const TeamInfo* const mine = Session::getTeamInfo();
    if (!mine || lastLook_ == 0) return;
    const uint32_t now = TimeUtil::GetCurrentUSec(), before = std::exchange(lastLook_, now);
    const bool isBack = std::ranges::any_of(mine->petList, [=](const auto& pet) {
        return pet->isSearching() && pet->searchEndTime > before && pet->searchEndTime <= now;
    });
    if (isBack) Toast::ShowMsg(Toast::Key("petsearch.finished"));
}

} // namespace game
