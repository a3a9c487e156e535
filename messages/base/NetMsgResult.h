#pragma once

#include "data/rewards/PointElem.h"
#include "sync/ISynchronizer.h"

namespace game {

// What a server sends. A reply derives from NetMsgResponse; all others reach whoever listens for them.
class NetMsgResult : public ISyncObjectNullable {
public:
    List<PointElem> points = std::vector<PointElem>(); // what the character gained and lost by it

    void sync(ISynchronizer& s) override;

    // Visits the message's own fields. One without fields leaves it out.
    virtual void doSync(ISynchronizer&) {}
};

} // namespace game
