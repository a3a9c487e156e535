#pragma once

#include "battle/world/IDynamicCollider.h"
#include "core/ids/GridPos.h"
#include "sync/ISyncObject.h"

namespace game {

// Blocks a rectangle of cells, or only its outline, which keeps walkers in or out.
class RectBoundCollider : public IDynamicCollider, public ISyncObjectNullable {
public:
    GridPos center;
    GridPos size; // from the center to the edge, which still belongs to it
    bool filled = false;

    RectBoundCollider() = default;
    RectBoundCollider(const GridPos& center, const GridPos& size, bool filled)
        : center(center), size(size), filled(filled) {}

    bool isMovable(int32_t gx, int32_t gy) const override;
    bool isInArea(int32_t gx, int32_t gy) const;

    void sync(ISynchronizer& s) override;
};

} // namespace game
