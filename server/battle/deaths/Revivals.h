#pragma once

#include <cstdint>
#include <vector>

namespace game {

class BattleNews;
class FieldBattle;
class Monster;

// Units that come back to life, which takes them a moment.
class Revivals {
public:
    Revivals(FieldBattle& battle, const BattleNews& news) : battle_(battle), news_(news) {}

    void begin(Monster& unit, bool inPlace); // else where the field begins, or its side
    void forget(uint64_t unitId) { std::erase(reviving_, unitId); }
    void update(); // once a frame

private:
    void end(Monster& unit);

    FieldBattle& battle_;
    const BattleNews& news_;
    std::vector<uint64_t> reviving_;
};

} // namespace game
