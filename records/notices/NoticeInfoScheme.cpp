/*
 * Passes a notice's fields to the synchronizer under fixed names; the two enums go through
 * syncenum, the texts and numbers through sync.
 */
#include "records/notices/NoticeInfoScheme.h"

#include "sync/ISynchronizer.h"

namespace game {

void NoticeInfoScheme::doSync(ISynchronizer& s) {
    s.sync("uid", uid);
    s.syncenum("type", type);
    s.sync("title", title);
    s.sync("contents", contents);
    s.syncenum("eventAction", eventAction);
    s.sync("startTime", startTime);
    s.sync("endTime", endTime);
    s.sync("repeatCount", repeatCount);
    s.sync("repeatTerm", repeatTerm);
    s.sync("viewOrder", viewOrder);
}

} // namespace game
