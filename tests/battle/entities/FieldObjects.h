#pragma once

#include <gtest/gtest.h>

#include "tests/support/TestRegistry.h"
#include "tests/support/battle/TestBattle.h"

namespace game {

// An empty field to put things in.
class FieldObjects : public testing::Test {
protected:
    // What another program makes of the entity's bytes.
    template <class T>
    std::shared_ptr<T> sent(T& entity) {
        const auto copy = std::dynamic_pointer_cast<T>(Entity::Read(Entity::Write(entity), battle.world));
        EXPECT_TRUE(copy && copy->getUid() == entity.getUid());
        return copy;
    }

    TestRegistry registry;
    TestBattle battle;
    BattleWorld& world = battle.world;
};

} // namespace game
