// What the server's replies change in the character's crests.
#include <algorithm>

#include "client/net/Replies.h"
#include "client/net/session/BattlePowerUpHelper.h"
#include "client/net/shortcuts/ShortcutSlotDataMgr.h"
#include "messages/achievements/CrestComplete.h"
#include "state/TeamInfo.h"
#include "state/collections/CrestBoard.h"

namespace game {
namespace {

using namespace NetMsg;

// The locks come from the request, as it was asked, and the new crests from the reply. place is
// given the number of locked slots, not which they are. The shortcut slots are refreshed last,
// after the crests have changed.
void drawn(TeamInfo& mine, const CrestComplete& asked, const CrestComplete::Result& reply) {
    const BattlePowerUpHelper powerUp;
    const auto locks = CrestComplete::DecompressBytes(*asked.lockedIdx, CollectionInfo::MaxCrestSlotIdx);
    CrestBoard::place(mine, static_cast<int32_t>(std::ranges::count(locks, true)), *reply.crestBuffIds);
    ShortcutSlotDataMgr::refreshSlotUI();
}

const Replies crests(drawn);

} // namespace
} // namespace game
