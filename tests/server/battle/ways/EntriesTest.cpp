/*
 * Goes through the npc points of the fields in the table and checks that the entry worked out from
 * a warp point or spawn position is ground one can walk on.
 */
#include "server/battle/ways/Entries.h"

#include <gtest/gtest.h>

#include "data/field/FieldTable.h"
#include "data/framework/Data.h"
#include "tests/support/SampleData.h"
#include "tests/support/battle/TestBattle.h"

namespace game {
namespace {

// Whoever crosses the village's lake would stand in a house.
TEST(Entries, LeadOntoFreeGround) {
    const SampleData data;
    for (const FieldData* const field : Data::FieldTable()->GetAll()) {
        const TestBattle battle(*field);
        for (const auto& point : field->npcs) {
            const bool isGate = point->npcType == NpcType::WarpPointIn;
            // Other kinds of npc are passed over, as no entry is asked for there.
            if (!isGate && point->npcType != NpcType::SpawnPosition) continue;
            EXPECT_TRUE(battle.world.isMovable(entryOf(battle.world, point->id.get()))) << point->id.get();
        }
    }
}

} // namespace
} // namespace game
