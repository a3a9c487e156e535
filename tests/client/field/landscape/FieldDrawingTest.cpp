/*
 * Checks how a field drawn as text is cut into blocks of equal letters and measured, on one small
 * drawing.
 */
#include "client/field/landscape/FieldDrawing.h"

#include <gtest/gtest.h>

namespace game {
namespace {

TEST(FieldDrawing, WhatLiesTogetherIsOneThing) {
    const FieldDrawing drawing(
        "00000\n"
        "0HHH0\r\n"
        "0HHH0\n"
        "000T0\n");
    EXPECT_EQ(drawing.width(), 5);
    EXPECT_EQ(drawing.height(), 4);
    const FieldDrawing::Block house = drawing.blockAt(1, 1);
    EXPECT_EQ(house.width, 3);
    EXPECT_EQ(house.height, 2);
    EXPECT_EQ(house.middleX(), 2.5f);
    // A block answers only at its corner with the lowest x and y.
    EXPECT_TRUE(drawing.blockAt(2, 1).empty());
    EXPECT_TRUE(drawing.blockAt(1, 2).empty());
    EXPECT_EQ(drawing.at(-1, 0), ' ');
    EXPECT_EQ(drawing.at(5, 1), ' ');
    // Of the four cells that meet at point (1, 1), one is an H.
    EXPECT_EQ(drawing.share(1, 1, "H", 1), 0.25f);
    EXPECT_EQ(drawing.beyond(8, 8), 5) << "three metres to the east, four to the north";
}

} // namespace
} // namespace game
