#pragma once

#include <cstdint>

namespace game {

class CashSchema;
class TeamTable;
struct CashUseInfo;
enum class Platform : int32_t;

// A character's crystals, the premium currency. They lie in buckets: its own (Platform::Character), the free
// ones of its account (Platform::Free) and those bought on each store platform. Free ones can be spent
// everywhere, bought ones on their own platform and, while CashSchema::CrystalUnified, on all others.
// This is a view: the crystals are in the rows of the character and the account, which must outlive it.
class CashInfo {
public:
    CashInfo(TeamTable& team, CashSchema& cash) : team_(team), cash_(cash) {}

    int64_t GetTotalCash(Platform platform) const; // what can be spent on that platform
    int64_t GetUnifiedTotalCash() const;           // in all buckets
    int64_t Get(Platform platform) const;          // in that bucket, 0 when there is none
    // Logs an error when there is no such bucket.
    void Add(Platform platform, int64_t crystal);
    // Spends what can be spent on a platform: free ones first, then those of the platform, then all others.
    // Takes what is there when there are fewer. Adds what each bucket gave to the result, which may be null.
    void Use(Platform platform, int64_t crystal, CashUseInfo* result);

private:
    TeamTable& team_;
    CashSchema& cash_;
};

} // namespace game
