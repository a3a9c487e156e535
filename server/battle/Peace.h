#pragma once

#include <cstdint>
#include <map>
#include <set>

namespace game {

class FieldBattle;
class Monster;

// Characters who keep out of fights come to peace after a while: then they may ride, and recover bit by bit,
// beside a fire more often.
class Peace {
public:
    explicit Peace(FieldBattle& battle) : battle_(battle) {}

    void disturb(Monster& unit);                                                    // it hits or is hit
    bool isDisturbed(uint64_t unitId) const { return disturbed_.contains(unitId); } // for some seconds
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
    std::map<uint64_t, int64_t> next_; // when each one comes to peace, or recovers the next time: game ticks
    std::set<uint64_t> disturbed_;
};

} // namespace game
