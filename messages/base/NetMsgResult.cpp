/*
 * Visits the points first, then the message's own fields through doSync.
 */
#include "messages/base/NetMsgResult.h"

namespace game {

void NetMsgResult::sync(ISynchronizer& s) {
    s.sync("points", points);
    doSync(s);
}

} // namespace game
