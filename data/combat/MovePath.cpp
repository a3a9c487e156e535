#include "data/combat/MovePath.h"

#include "sync/ISynchronizer.h"

namespace game {

void MovePath::sync(ISynchronizer& s) {
    s.syncenum("moveType", moveType);
    s.sync("midRatio", midRatio);
    s.sync("midHeight", midHeight);
}

} // namespace game
