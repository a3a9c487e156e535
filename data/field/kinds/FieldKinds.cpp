/*
 * Registers the concrete field classes under their base FieldData with the serializer binder. The
 * first type argument is the base and the rest are the field kinds, whose headers are included for
 * this call.
 */
#include "data/field/kinds/ArenaFieldData.h"
#include "data/field/kinds/CastleBattleData.h"
#include "data/field/kinds/DungeonData.h"
#include "data/field/kinds/GlobalFieldData.h"
#include "data/field/kinds/GlobalMobaData.h"
#include "data/field/kinds/GuildFieldData.h"
#include "data/field/kinds/QuestDungeonData.h"
#include "data/field/kinds/ShowDownSingleData.h"
#include "data/field/kinds/WorldBossData.h"
#include "sync/registry/SerializerBinder.h"

namespace game {

void bindFields(SerializerBinder& binder) {
    // A new kind of field needs a place in this list, and its header above, for the binder to know
    // it.
    binder.bind<FieldData, ArenaFieldData, BossDungeonData, CastleBattleData, ChaosDungeonData,
                DailyDungeonData, DatingDungeonData, ExpDungeonData, GlobalFieldData, GlobalMobaData,
                GuildBattleFieldData, GuildExpDungeonData, GuildPvPData, GuildRaidData, InfTowerDungeonData,
                MobaData, NormalDungeonData, QuestDungeonData, QuestDungeonDefenseData,
                QuestDungeonEscortData, QuestDungeonSingleBossData, ResourceDungeonData,
                ShowDownSingleBountyData, ShowDownSingleData, TutorialDungeonData, WorldBossData>();
}

} // namespace game
