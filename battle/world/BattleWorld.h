#pragma once

#include <cstdint>
#include <map>
#include <memory>

namespace game {

class Monster;

// A battlefield with all that is on it.
class BattleWorld {
public:
    BattleWorld();
    ~BattleWorld();

    // Null for a uid that nobody here has.
    Monster* findMonster(uint64_t uid) const;
    void addMonster(std::unique_ptr<Monster> monster);

private:
    std::map<uint64_t, std::unique_ptr<Monster>> monsters_;
};

} // namespace game
