#include "data/parameters/FriendParameters.h"

#include "sync/ISynchronizer.h"

namespace game {

void FriendParameters::sync(ISynchronizer& s) {
    s.sync("maxFriendNum", maxFriendNum);
}

} // namespace game
