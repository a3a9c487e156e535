#pragma once

#include <memory>

#include "core/containers/Dictionary.h"
#include "sync/ISynchronizer.h"

namespace game {

// The damage that players, or the sides of a battle, have dealt.
class DamageRank {
public:
    class Elem : public ISyncObjectNullable {
    public:
        uint32_t rank = 0;   // set by whoever sends it
        uint64_t teamId = 0; // a character, or the flag of a side
        float dmg = 0;
        bool dirty = false; // changed; whoever sends it clears this

        void sync(ISynchronizer& s) override {
            s.sync("rank", rank);
            s.sync("playerId", teamId);
            s.sync("dmg", dmg);
        }
    };

    void Add(uint64_t teamId, float dmg);
    // Null for none.
    std::shared_ptr<Elem> Get(uint64_t teamId) const;
    // 1 for the most damage; equal ones share the last of their places. -1 for none.
    int32_t GetRank(uint64_t teamId) const;
    // In the order in which they came in, all or those that changed.
    std::vector<std::shared_ptr<Elem>> GetListToBroadcast(bool dirtyOnly) const;

private:
    Dictionary<uint64_t, std::shared_ptr<Elem>> elems_;
};

} // namespace game
