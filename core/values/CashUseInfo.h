#pragma once

#include <cstdint>
#include <vector>

namespace game {

enum class Platform : int32_t;

// What one bucket of the premium currency gave for a purchase.
struct CashUsed {
    Platform platform{};
    int64_t used = 0;
    int64_t result = 0; // what was left in the bucket
};

// One spending of premium currency, which may draw on several buckets.
struct CashUseInfo {
    int64_t totalUsed = 0;
    int64_t realCashUsed = 0; // paid for
    int64_t freeCashUsed = 0;
    std::vector<CashUsed> usedList;

    void AddUsed(Platform platform, bool isFreeCash, int64_t used, int64_t result) {
        totalUsed += used;
        (isFreeCash ? freeCashUsed : realCashUsed) += used;
        usedList.push_back({platform, used, result});
    }
};

} // namespace game
