/*
 * Keeps the tips as a list under the one key "tips", in which an element is an object with its
 * text under "tip".
 */
#pragma once

#include <vector>

#include "core/containers/Maybe.h"
#include "data/framework/KeyValueTable.h"
#include "sync/ISynchronizer.h"

namespace game {

class TipData {
public:
    Text tip;

    void sync(ISynchronizer& s) { s.sync("tip", tip); }
};

// Short pieces of advice for players.
class TipTable : public KeyValueTable {
public:
    std::vector<TipData> tips;

protected:
    void doSync(ISynchronizer& s) override { s.sync("tips", tips); }
};

} // namespace game
