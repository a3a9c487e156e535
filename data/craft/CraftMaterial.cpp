#include "data/craft/CraftMaterial.h"

#include "sync/ISynchronizer.h"

namespace game {

void CraftMaterial::sync(ISynchronizer& s) {
    s.syncenum("type", type);
    s.sync("count", count);
}

} // namespace game
