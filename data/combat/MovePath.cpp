#include "data/combat/MovePath.h"

#include "data/csv/CSVCells.h"
#include "sync/ISynchronizer.h"

namespace game {

void MovePath::cells(CSVCells& c) {
    c(moveType, MoveType::Direct);
    c(midRatio);
    c(midHeight);
}

void MovePath::sync(ISynchronizer& s) {
    s.syncenum("moveType", moveType);
    s.sync("midRatio", midRatio);
    s.sync("midHeight", midHeight);
}

} // namespace game
