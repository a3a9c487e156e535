/*
 * Pins the order in which a jump point search goes on from a cell, given the direction of travel
 * and the blocked neighbours. The test turns the blocked directions of a row into a bit field,
 * asks GenerateCase for the matching case and compares its directions, order included.
 */
#include "data/paths/GenerateCase.h"

#include <gmock/gmock.h>

#include "core/generic/EnumUtil.h"
#include "core/text/Format.h"

namespace game::JPSPlus {
namespace {

constexpr Dir Down = Dir::Down, DownRight = Dir::DownRight, Right = Dir::Right, UpRight = Dir::UpRight,
              Up = Dir::Up, UpLeft = Dir::UpLeft, Left = Dir::Left, DownLeft = Dir::DownLeft;

// All peers must find the same paths, so this order is fixed.
TEST(GenerateCase, DirectionsAreExploredInAFixedOrder) {
    // Going down, a blocked UpRight opens Right and, unless that is blocked too, DownRight. A
    // diagonal also needs both cells beside it: going left with DownRight and Left blocked leaves
    // Down alone. No row can be had by turning another: going right, Up comes before Down while
    // the way ahead is free, but after it when it is blocked.
    struct {
        Dir travel;
        std::vector<Dir> blocked, explored;
    } const cases[] = {
        {Down, {}, {Down}},
        {Down, {Down}, {}},
        {Down, {UpRight}, {Down, DownRight, Right}},
        {Down, {UpRight, DownRight}, {Down, Right}},
        {Down, {UpLeft}, {Left, DownLeft, Down}},
        {Down, {UpLeft, DownLeft}, {Left, Down}},
        {Down, {UpRight, UpLeft}, {Right, DownRight, Down, DownLeft, Left}},
        {Down, {UpRight, UpLeft, DownLeft}, {Right, DownRight, Down, Left}},
        {Right, {UpLeft, DownLeft, UpRight}, {Up, Right, DownRight, Down}},
        {Up, {DownLeft, DownRight, UpLeft, UpRight}, {Right, Up, Left}},
        {Down, {UpRight, UpLeft, Down}, {Right, Left}},
        {Right, {UpLeft, DownLeft, Right}, {Down, Up}},
        {Up, {DownLeft, DownRight, Up}, {Right, Left}},
        {Left, {DownRight, UpRight, Left}, {Down, Up}},
        {Left, {DownRight, Left}, {Down}},
        {DownRight, {}, {Down, DownRight, Right}},
        {UpRight, {Up}, {Right}},
        {UpLeft, {UpLeft}, {Up, Left}},
        {DownLeft, {Left, Down}, {}},
    };
    for (const auto& [travel, blocked, explored] : cases) {
        uint8_t bits = 0;
        for (const Dir dir : blocked) bits = static_cast<uint8_t>(bits | 1 << static_cast<int32_t>(dir));
        const GenerateCase::Case& found = GenerateCase::get(bits, travel);
        std::vector<Dir> dirs;
        for (int32_t i = 0; i < found.size(); ++i) dirs.push_back(found[i]);
        EXPECT_EQ(dirs, explored) << format("{0} with {1} blocked", travel, static_cast<int32_t>(bits));
    }
}

} // namespace
} // namespace game::JPSPlus
