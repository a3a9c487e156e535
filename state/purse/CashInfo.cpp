#include "state/purse/CashInfo.h"

#include <algorithm>
#include <array>

#include "core/log/Logger.h"
#include "core/math/CappedSum.h"
#include "core/settings/Platform.h"
#include "core/text/Format.h"
#include "core/values/CashUseInfo.h"
#include "records/cash/CashSchema.h"
#include "records/team/TeamTable.h"

namespace game {

namespace {

// Where the crystals of a platform are: in the row of the character or in that of the account.
struct Bucket {
    Platform platform;
    bool free = false;
    int64_t TeamTable::*ofCharacter = nullptr;
    int64_t CashSchema::*ofAccount = nullptr;

    int64_t& in(TeamTable& team, CashSchema& cash) const {
        return ofCharacter ? team.*ofCharacter : cash.*ofAccount;
    }
};

constexpr Bucket buckets[] = {
    {.platform = Platform::Character, .free = true, .ofCharacter = &TeamTable::characterCrystal},
    {.platform = Platform::Free, .free = true, .ofAccount = &CashSchema::cash_free},
    {.platform = Platform::Android, .ofAccount = &CashSchema::cash_android},
    {.platform = Platform::OneStore, .ofAccount = &CashSchema::cash_onestore},
    {.platform = Platform::GalaxyStore, .ofAccount = &CashSchema::cash_smstore},
    {.platform = Platform::iOS, .ofAccount = &CashSchema::cash_ios},
    {.platform = Platform::Huawei, .ofAccount = &CashSchema::cash_huawei},
    {.platform = Platform::Exe, .ofAccount = &CashSchema::cash_exe},
};

const Bucket* find(Platform platform) {
    const auto* const bucket = std::ranges::find(buckets, platform, &Bucket::platform);
    return bucket == std::end(buckets) ? nullptr : bucket;
}

bool canSpend(const Bucket& bucket, Platform platform) {
    return bucket.free || bucket.platform == platform || CashSchema::CrystalUnified;
}

// How a player of that platform spends them: free ones first, then those of the platform, then all others.
std::array<const Bucket*, std::size(buckets)> GetCashUsageOrderList(Platform platform) {
    std::array<const Bucket*, std::size(buckets)> order;
    std::ranges::transform(buckets, order.begin(), [](const Bucket& bucket) { return &bucket; });
    std::ranges::stable_sort(order, {}, [&](const Bucket* bucket) {
        return bucket->free ? 0 : bucket->platform == platform ? 1 : 2;
    });
    return order;
}

} // namespace

int64_t CashInfo::GetTotalCash(Platform platform) const {
    int64_t total = 0;
    for (const Bucket& bucket : buckets) {
        if (canSpend(bucket, platform)) total = cappedSum(total, bucket.in(team_, cash_));
    }
    return total;
}

int64_t CashInfo::GetUnifiedTotalCash() const {
    int64_t total = 0;
    for (const Bucket& bucket : buckets) total = cappedSum(total, bucket.in(team_, cash_));
    return total;
}

int64_t CashInfo::Get(Platform platform) const {
    const Bucket* const bucket = find(platform);
    return bucket ? bucket->in(team_, cash_) : 0;
}

void CashInfo::Add(Platform platform, int64_t crystal) {
    if (const Bucket* const bucket = find(platform)) {
        int64_t& balance = bucket->in(team_, cash_);
        balance = cappedSum(balance, crystal);
    } else {
        Logger::Error(format("{0} crystals for platform {1}, which holds none", crystal, platform));
    }
}

void CashInfo::Use(Platform platform, int64_t crystal, CashUseInfo* result) {
    for (const Bucket* const bucket : GetCashUsageOrderList(platform)) {
        int64_t& balance = bucket->in(team_, cash_);
        if (crystal <= 0 || balance == 0 || !canSpend(*bucket, platform)) continue;
        // Crystals that were taken back leave a debt, which lowers the total. So the next ones pay for it:
        // else the account would keep them for its other characters.
        const int64_t taken = std::min(balance, crystal);
        balance -= taken;
        crystal -= taken;
        if (result) result->AddUsed(bucket->platform, bucket->free, taken, balance);
    }
}

} // namespace game
