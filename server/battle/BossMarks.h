#pragma once

#include <cstdint>
#include <map>

namespace game {

class FieldBattle;
class Monster;

// Shows players where the bosses of a battle are, from their coming until they die or leave.
class BossMarks {
public:
    explicit BossMarks(FieldBattle& battle);

    void gone(const Monster& unit); // removes the mark of a boss that has died; does nothing for other units
private:
    void mark(uint64_t boss, bool isNew);

    FieldBattle& battle_;
    std::map<uint64_t, uint64_t> marks_; // the uid of each boss's mark, by the uid of the boss
};

} // namespace game
