#pragma once

#include <cstdint>
#include <map>
#include <set>

namespace game {

class FieldBattle;
class Monster;

// Characters that have not fought for a while are at peace: they may ride, and recover HP and MP step by
// step, faster beside a fire.
class Peace {
public:
    explicit Peace(FieldBattle& battle) : battle_(battle) {}

    void disturb(Monster& unit); // call it when the unit hits or is hit
    // Whether that was in the last seconds.
    bool isDisturbed(uint64_t unitId) const { return disturbed_.contains(unitId); }
    void forget(uint64_t unitId) {
        next_.erase(unitId);
        disturbed_.erase(unitId);
    }
    void update(); // once a frame

private:
    bool isWarm(const Monster& unit) const;
    void calm(Monster& unit);
    void recover(Monster& unit);

    FieldBattle& battle_;
    std::map<uint64_t, int64_t> next_; // the game tick at which each unit comes to peace, or recovers again
    std::set<uint64_t> disturbed_;
};

} // namespace game
