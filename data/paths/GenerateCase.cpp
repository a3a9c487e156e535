/*
 * Builds a table at compile time that tells, for each set of blocked directions and each direction
 * of travel, where a search goes on. Straight and diagonal travel have a function each, and
 * neither lists more than the five directions that a Case can hold. The order within a list is
 * part of the result.
 */
#include "data/paths/GenerateCase.h"

#include <initializer_list>

namespace game::JPSPlus::GenerateCase {
namespace {

constexpr Case listed(std::initializer_list<Dir> dirs) {
    Case made;
    for (const Dir dir : dirs) made.add(dir);
    return made;
}

constexpr bool isFree(uint32_t blocked, Dir dir) {
    return (blocked >> static_cast<int32_t>(dir) & 1) == 0;
}

// Straight on, and to a side where a wall has just ended.
constexpr Case GetCardinalVariation(uint32_t blocked, Dir ahead) {
    const Dir left = turned(ahead, 2), right = turned(ahead, -2);
    const Dir aheadLeft = turned(ahead, 1), aheadRight = turned(ahead, -1);
    const bool goesOn = isFree(blocked, ahead);
    // Travelling Right, left is Up and the direction behind it is UpLeft. Going Up counts only if
    // it is free while UpLeft is blocked; the right side does the same with Down and DownLeft.
    const bool goesLeft = isFree(blocked, left) && !isFree(blocked, turned(ahead, 3));
    const bool goesRight = isFree(blocked, right) && !isFree(blocked, turned(ahead, -3));
    const bool goesAheadLeft = goesOn && goesLeft && isFree(blocked, aheadLeft);
    const bool goesAheadRight = goesOn && goesRight && isFree(blocked, aheadRight);

    // The orders follow no single rule: with only the left open, ahead comes first, with only the
    // right open, right does. Sorting them would change which path is found.
    if (goesLeft && goesRight) {
        if (!goesOn) return left < right ? listed({left, right}) : listed({right, left});
        if (goesAheadLeft && goesAheadRight) return listed({left, aheadLeft, ahead, aheadRight, right});
        if (goesAheadLeft) return listed({left, aheadLeft, ahead, right});
        if (goesAheadRight) return listed({left, ahead, aheadRight, right});
        return listed({right, ahead, left});
    }
    if (goesLeft) {
        if (!goesOn) return listed({left});
        return goesAheadLeft ? listed({ahead, aheadLeft, left}) : listed({ahead, left});
    }
    if (goesRight) {
        if (!goesOn) return listed({right});
        return goesAheadRight ? listed({right, aheadRight, ahead}) : listed({right, ahead});
    }
    return goesOn ? listed({ahead}) : Case();
}

// Which of the directions ahead and to both sides are free.
constexpr Case GetDiagonalVariation(uint32_t blocked, Dir ahead) {
    const Dir left = turned(ahead, 1), right = turned(ahead, -1);
    Case made;
    if (isFree(blocked, right)) made.add(right);
    // The diagonal needs both of its sides free as well as its own bit clear.
    if (isFree(blocked, right) && isFree(blocked, left) && isFree(blocked, ahead)) made.add(ahead);
    if (isFree(blocked, left)) made.add(left);
    return made;
}

constexpr auto cases = [] {
    std::array<Case, 256 * DirCount> all;
    for (uint32_t i = 0; i < all.size(); ++i) {
        const auto travel = static_cast<Dir>(i % DirCount);
        all[i] = isDiagonal(travel) ? GetDiagonalVariation(i / DirCount, travel)
                                    : GetCardinalVariation(i / DirCount, travel);
    }
    return all;
}();

} // namespace

const Case& get(uint8_t blocked, Dir travel) {
    // The travel direction takes the low three bits. Index 33 is 4 * 8 + 1: DownRight with only
    // Right blocked, which leaves just Down. Null is -1 and must not be passed.
    return cases[blocked * DirCount + static_cast<int32_t>(travel)];
}

} // namespace game::JPSPlus::GenerateCase
