#pragma once

#include <string_view>
#include <vector>

#include "core/containers/Dictionary.h"
#include "data/framework/DataTable.h"
#include "data/store/StoreData.h"

namespace game {

class StoreTable : public DataTable<StoreData, std::string> {
public:
    // The entries on sale that pass `match(entry)`.
    template <class Match>
    std::vector<const StoreData*> findBy(Match match) const {
        const DateTimeOffset now = DateTimeOffset::deviceNow().toLocal();
        std::vector<const StoreData*> found;
        for (const StoreData* entry : GetAll()) {
            if (match(*entry) && entry->IsActivated(now)) found.push_back(entry);
        }
        return found;
    }
    std::vector<const StoreData*> findByPaymentType(RewardType type) const;
    // Entries of guild stores at a level, with those for any level; level -1 stands for guild castles.
    std::vector<const StoreData*> findGuildStore(int32_t guildLevel) const;
    std::vector<const StoreData*> findGuildCastleStore() const { return findGuildStore(-1); }
    // What is on sale under a menu by the game's clock.
    std::vector<const StoreData*> findByMenuCategory(StoreMenuCategory menu,
                                                     std::string_view buildStage) const;

    void OnPostLoadData(bool loadFromTable) override;

private:
    Dictionary<StoreMenuCategory, std::vector<const StoreData*>> listByMenu_;
};

} // namespace game
