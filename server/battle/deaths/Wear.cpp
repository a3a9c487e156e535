/*
 * Lets BreakItemTable decide for each equipped item of a killed character whether it loses
 * durability, applies that loss to the character's own items, and sends its player a single
 * message with those that were hit.
 */
#include "server/battle/deaths/Wear.h"

#include "core/random/MersenneTwister.h"
#include "data/characters/ChaoTable.h"
#include "data/field/FieldData.h"
#include "data/framework/Data.h"
#include "data/growth/BreakItemTable.h"
#include "messages/tickets/ItemUpdatedNotify.h"
#include "records/team/items/ItemSchema.h"
#include "server/battle/FieldBattle.h"

namespace game {

void wearOut(TeamInfo& team, BattleType type, bool killedByPlayer, Player* player) {
    const auto& table = Data::LoadedTable<BreakItemTable>();
    const ChaoTable& crimes = Data::LoadedTable<ChaoTable>();
    const float penalty = crimes.CalcChaoPenalty(crimes.GetCalcChaoStep(team.team.killedPlayerCount));
    NetMsg::ItemUpdatedNotify news;
    bool breaks = false;
    for (const auto& item : *team.inventory.equips) {
        float chance = 0;
        int32_t damage = 0;
        if (!table.Check(MersenneTwister::instance, type, killedByPlayer, *item, penalty, chance, damage))
            continue;
        BreakItemTable::BreakItem(*item, damage);
        // Asked after the damage, so that it sees the new durability.
        breaks |= item->broken();
        news.items.edit().push_back(item);
    }
    // The losses are applied by now: a character whose player is away wears out just the same.
    if (!player) return;
    if (!news.items.empty()) player->push(news);
    if (breaks) player->changed(); // it helps less
}

} // namespace game
