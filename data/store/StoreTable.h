#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "core/containers/Dictionary.h"
#include "data/framework/DataTable.h"
#include "data/store/StoreData.h"

namespace game {

class InappPurchaseMgr;
class PurchaseSchema;
class TeamInfo;
class UserPurchaseInfo;
class UserPurchaseSchema;

// All entries of the store and of shops, and the limits on their purchases. Those of an entry are counted by
// account or by character, whose records its restrictType names. Times are in USec.
class StoreTable : public DataTable<StoreData, std::string> {
public:
    // What is on sale at a moment, by this device's clock, in a stage of the build; an empty one is any.
    struct CheckActivated {
        DateTimeOffset now;
        std::string buildStage;

        bool Check(const StoreData& entry) const {
            return entry.IsActivated(now) && entry.checkByBuildStage(buildStage);
        }
        bool CheckNot(const StoreData& entry) const { return !Check(entry); }
    };

    struct PurchasedCount {
        bool restricted = false; // whether it has a limit at all; without one the rest is 0
        int32_t bought = 0;      // in the period that runs
        int32_t purchasing = 0;  // for real money, and still under way
    };
    using OnPurchaseSaved = std::function<void(const std::shared_ptr<PurchaseSchema>& changed)>;
    using OnUserPurchaseSaved = std::function<void(const std::shared_ptr<UserPurchaseSchema>& changed)>;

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

    static PurchasedCount GetPurchasedCount(const StoreData& entry, const TeamInfo& team,
                                            const UserPurchaseInfo& userPurchases,
                                            const InappPurchaseMgr& inappPurchases, uint32_t curTime);
    // Whether so many more may be bought. Purchases under way count with countPurchasing.
    static bool CheckRestrict(const StoreData& entry, const TeamInfo& team,
                              const UserPurchaseInfo& userPurchases, const InappPurchaseMgr& inappPurchases,
                              bool countPurchasing, uint32_t curTime, int32_t amount = 1);
    // Counts a purchase. One of the two, which may be empty, hears of the record that changed.
    static void UpdateRestrict(const StoreData& entry, int32_t amount, uint32_t time, TeamInfo& team,
                               UserPurchaseInfo& userPurchases, const OnPurchaseSaved& onPurchaseSaved,
                               const OnUserPurchaseSaved& onUserPurchaseSaved);
    // 0 for none, and for an entry whose purchases nobody counts.
    static uint32_t GetPurchasedLastTime(const StoreData& entry, const TeamInfo& team,
                                         const UserPurchaseInfo& userPurchases);
    // Also gives the end of the subscription. Where the store has no such entry everybody subscribes.
    static std::pair<bool, uint32_t> IsSubscribing(const StoreData* entry, const TeamInfo& team,
                                                   const UserPurchaseInfo& userPurchases, uint32_t curTime);

    void OnPostLoadData(bool loadFromTable) override;
    // Logs what entries name and what is not there. They stay.
    bool CheckTableError() const override;

private:
    Dictionary<StoreMenuCategory, std::vector<const StoreData*>> listByMenu_;
};

} // namespace game
