/*
 * Answers from one cache whether collections have news: the static notifier for all kinds
 * together, the badge for the kind of its tab.
 */
#include "client/collections/sets/CollectionNotifierWidget.h"

#include "client/net/session/Session.h"
#include "client/news/CollectionNotifierCache.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(CollectionNotifierWidget, NotifierWidget, collectionType)

static const Notifier CollectionNotifier(NotifyType::Collection, [](const TeamInfo& mine) {
    return CollectionNotifierCache::hasCompletable(mine);
});

int32_t CollectionNotifierWidget::Check() {
    const TeamInfo* const mine = Session::getTeamInfo();
    // The bool becomes 0 or 1, a yes or no and not a number of collections.
    return mine && CollectionNotifierCache::hasCompletable(*mine, collectionType);
}

} // namespace game
