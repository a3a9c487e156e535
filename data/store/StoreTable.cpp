/*
 * Indexes the loaded store entries by menu, searches them by payment type, guild level or menu,
 * and logs rows that refer to unknown data. OnPostLoadData builds the index that
 * findByMenuCategory reads, so that search finds nothing before loading is done; the other
 * searches go through the table itself. CheckTableError looks into the reward and craft tables
 * too.
 */
#include "data/store/StoreTable.h"

#include <algorithm>
#include <array>

#include "core/generic/EnumUtil.h"
#include "core/log/Logger.h"
#include "core/text/Format.h"
#include "core/text/TextUtil.h"
#include "core/time/TimeUtil.h"
#include "data/craft/CraftTable.h"
#include "data/framework/Data.h"
#include "data/rewards/RewardTable.h"
#include "data/rewards/SystemSupport.h"

namespace game {

namespace {

bool hasReward(const Text& rewardId) {
    return Data::LoadedTable<RewardTable>().Get(rewardId) != nullptr;
}

// A match anywhere in the name is enough, in any case: "PremiumPass_2" passes because its
// lower-case form contains "premiumpass".
bool isEvent(const Text& name) {
    const std::string lower = toLower(name.get());
    return std::ranges::any_of(std::array{"starter", "levelcheck", "premiumpass"},
                               [&](const char* kind) { return lower.find(kind) != lower.npos; });
}

void checkRewardId1(const StoreData& entry) {
    const auto check = [&](bool valid, std::string_view what) {
        if (valid) return;
        Logger::Error(
            format("[StoreTable] {0}'s rewardId1{1} is invalid {2}", entry.id, what, entry.rewardId1.get()));
    };
    // The category decides what rewardId1 refers to: a kind of system support, an event name, or
    // otherwise a row of RewardTable.
    if (entry.category == StoreCategory::SystemSupport) {
        const auto type = SystemSupport::getSupportType(entry.rewardId1.get());
        check(type != SystemSupport::SupportType::None, "(SystemSupport)");
    } else if (entry.category == StoreCategory::ContentOpen) {
        check(isEvent(entry.rewardId1), "(ContentOpen)");
    } else {
        check(hasReward(entry.rewardId1), "");
    }
}

void logErrors(const StoreData& entry) {
    if (entry.menu.absent()) Logger::Error("[StoreTable] " + entry.id + " menu is empty");
    if (entry.category == StoreCategory::CraftRecipe &&
        Data::LoadedTable<CraftTable>().Get(entry.itemType) == nullptr) {
        Logger::Error(
            format("[StoreTable] {0} is craftrecipe for {1}, but no craftdata", entry.id, entry.itemType));
    }
    // Both reward ids are optional, so only filled ones are checked. The second is a RewardTable
    // row whatever the category.
    if (!entry.rewardId1.empty()) checkRewardId1(entry);
    if (!entry.rewardId2.empty() && !hasReward(entry.rewardId2)) {
        Logger::Error("[StoreTable] " + entry.id + "'s rewardId2 is invalid " + entry.rewardId2.get());
    }
}

} // namespace

std::vector<const StoreData*> StoreTable::findByPaymentType(RewardType type) const {
    return findBy([&](const StoreData& entry) { return entry.priceInfo.paymentType == type; });
}

std::vector<const StoreData*> StoreTable::findGuildStore(int32_t guildLevel) const {
    return findBy([&](const StoreData& entry) {
        // Entries of level 0 suit every guild level but not the castle store: asking for 3 finds
        // levels 3 and 0, asking for -1 finds only -1.
        const bool forLevel = entry.guildLevel == guildLevel || (entry.guildLevel == 0 && guildLevel != -1);
        return forLevel && std::ranges::find(entry.menu, StoreMenuCategory::Guild) != entry.menu.end();
    });
}

std::vector<const StoreData*> StoreTable::findByMenuCategory(StoreMenuCategory menu,
                                                             std::string_view buildStage) const {
    std::vector<const StoreData*> found;
    const auto* const entries = listByMenu_.find(menu);
    if (!entries) return found;
    // Time and stage are taken once, so all entries of the menu are judged at the same moment.
    const CheckActivated onSale{TimeUtil::Now().toLocal(), std::string(buildStage)};
    std::ranges::copy_if(*entries, std::back_inserter(found),
                         [&](const StoreData* entry) { return onSale.Check(*entry); });
    return found;
}

void StoreTable::OnPostLoadData(bool loadFromTable) {
    // The index holds plain pointers to the table's rows. Clearing it first keeps a repeated load
    // from leaving old pointers or listing entries twice.
    listByMenu_.clear();
    for (const StoreData* entry : GetAll()) {
        // An entry with several menus goes into the list of each, in the order in which GetAll
        // returns the entries.
        for (const StoreMenuCategory menu : entry->menu) listByMenu_[menu].push_back(entry);
    }
    DataTable::OnPostLoadData(loadFromTable);
}

bool StoreTable::CheckTableError() const {
    // Errors found here are only logged; the result comes from the base class alone.
    for (const StoreData* entry : GetAll()) logErrors(*entry);
    return DataTable::CheckTableError();
}

} // namespace game
