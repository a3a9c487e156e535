#pragma once

#include <cstdint>
#include <vector>

namespace game {

class BattleNews;
class FieldBattle;
class Monster;

// Brings dead units back to life, which takes a moment.
class Revivals {
public:
    Revivals(FieldBattle& battle, const BattleNews& news) : battle_(battle), news_(news) {}

    void begin(Monster& unit, bool inPlace); // otherwise at the start of the field or of its side
    void forget(uint64_t unitId) { std::erase(reviving_, unitId); }
    void update(); // once a frame

private:
    void end(Monster& unit);

    FieldBattle& battle_;
    const BattleNews& news_;
    std::vector<uint64_t> reviving_;
};

} // namespace game
