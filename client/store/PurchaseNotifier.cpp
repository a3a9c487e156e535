#include "client/news/NotifierManager.h"
#include "client/store/InAppMgr.h"
#include "state/TeamInfo.h"

namespace game {

// Purchases that the player should look at.
static const Notifier PurchaseInfoNotifier(NotifyType::PurchaseInfo, [](const TeamInfo& mine) {
    return InAppMgr::purchases.getNoticeCount(mine.Id());
});

} // namespace game
