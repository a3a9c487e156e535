#pragma once

#include <algorithm>

#include "core/containers/Dictionary.h"
#include "server/State.h"
#include "sync/ISynchronizer.h"

namespace game {

// The items that a character has sent to others of its account. When operators bring it back from a copy, it
// has none of them.
struct SentThings {
    List<uint64_t> ids; // the last ones

    void add(uint64_t id) {
        constexpr std::size_t most = 1000;
        ids.edit().push_back(id);
        if (ids.size() > most) ids.edit().erase(ids.edit().begin());
    }
    // The character has got this one back.
    void forget(uint64_t id) {
        if (std::ranges::count(ids, id) > 0) std::erase(ids.edit(), id);
    }
    void sync(ISynchronizer& s) { s.sync("ids", ids); }
};
inline const CharacterState<SentThings> sentThings("sentthings");

// How many parcels of each kind it has sent them, in all. That also stays so.
struct SentParcels {
    Dictionary<int32_t, int32_t> counts; // by item types
    void sync(ISynchronizer& s) { s.sync("counts", counts); }
};
inline const CharacterState<SentParcels> sentParcels("sentparcels");

// What a character has paid for presents to others, in all. That also stays paid when operators bring it
// back.
struct PaidPresents {
    int64_t gold = 0, crystals = 0; // its own, not its account's
    void sync(ISynchronizer& s) {
        s.sync("gold", gold);
        s.sync("crystals", crystals);
    }
};
inline const CharacterState<PaidPresents> paidPresents("paidpresents");

} // namespace game
