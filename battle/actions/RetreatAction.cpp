/*
 * Walks a unit along a path that start() builds from its position to the given place. OnUpdate()
 * moves it on and advances pathIdx_, and OnLeave() clears the path and reports the stop.
 */
#include "battle/actions/RetreatAction.h"

#include <algorithm>
#include <limits>

#include "battle/monsters/Monster.h"
#include "battle/world/BattleWorld.h"
#include "sync/ISynchronizer.h"

namespace game {

void RetreatAction::start(const Vector3& pos) {
    path_.build(body_.world, body_.getPos(), pos);
    pathIdx_ = 0;
    DoStart();
    body_.events().fireMonsterMoveStarted(body_);
}

void RetreatAction::stop() {
    // Only the index changes here. The path stays for OnLeave(), which reports a stop only while
    // there is one.
    pathIdx_ = std::numeric_limits<int32_t>::max();
    DoStop();
}

bool RetreatAction::OnUpdate(float deltaTime) {
    constexpr float wholeWay = 9999;
    return body_.advanceMove(wholeWay, deltaTime, path_, pathIdx_);
}

void RetreatAction::OnLeave() {
    if (path_.isNull()) return;
    path_.clear();
    pathIdx_ = 0;
    body_.events().fireMonsterStop(body_, body_.getPos());
}

void RetreatAction::doSync(ISynchronizer& s) {
    s.sync("path", path_);
    s.sync("pathIdx", pathIdx_);
    pathIdx_ = std::max(pathIdx_, 0); // whatever the server says: it finds way points
}

} // namespace game
