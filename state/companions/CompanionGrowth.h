#pragma once

#include <cstdint>
#include <string_view>

namespace game {

class ItemData;
enum class GradeType : int32_t;

// The experience of a pet or vehicle while it eats, on its curve of LevelTable. What a thing brings may
// depend on the level that it has reached by then:
//
//     CompanionGrowth growth("pet", pet.data()->grade, pet.exp);
//     growth.eat(food, 3);
//     pet.exp = growth.exp();
class CompanionGrowth {
public:
    // The curve's name lives as long as the program.
    CompanionGrowth(std::string_view curve, GradeType grade, int32_t exp)
        : curve_(curve), grade_(grade), before_(exp) {}

    // What cannot be eaten brings nothing.
    void eat(const ItemData& food, int32_t count = 1);

    int32_t gained() const { return gained_; } // these two stop at the largest number
    int32_t exp() const;
    int32_t level() const;
    bool isGrownUp() const; // it has the last level

private:
    std::string_view curve_;
    GradeType grade_;
    int32_t before_;
    int32_t gained_ = 0;
};

} // namespace game
