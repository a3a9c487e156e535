/*
 * Checks that castTo finds another base of an object from a pointer to one of its bases, and gives
 * null if the object has no such base. Every question is asked twice, to cover answers that are
 * remembered.
 */
#include "engine/objects/Cast.h"

#include <gtest/gtest.h>

namespace game {
namespace {

struct First {
    virtual ~First() = default;
    int one = 1;
};
struct Second {
    virtual ~Second() = default;
    int two = 2;
};
struct Both : First, Second {};
// The same bases in another order, so Second lies elsewhere in the object than it does in Both,
// and one offset cannot serve for both classes.
struct Other : Second, First {};
struct Plain : First {};

TEST(Cast, FindsWhatEachClassHasAndWhere) {
    Both both;
    Other other;
    Plain plain;
    for (int i = 0; i < 2; ++i) { // the second time it knows them
        EXPECT_EQ(castTo<Second>(static_cast<First*>(&both)), &both);
        EXPECT_EQ(castTo<Second>(static_cast<First*>(&other)), &other);
        EXPECT_EQ(castTo<Second>(static_cast<First*>(&plain)), nullptr);
        EXPECT_EQ(castTo<Other>(static_cast<First*>(&both)), nullptr);
    }
}

} // namespace
} // namespace game
