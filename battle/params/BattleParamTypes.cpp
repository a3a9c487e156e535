/*
 * Makes the concrete kinds of battle parameters known to the serializer's binder, all in one
 * function that takes the binder from its caller.
 */
#include "battle/params/ArenaBattleParam.h"
#include "battle/params/CastleBattleParam.h"
#include "battle/params/DungeonKinds.h"
#include "battle/params/FieldBattleParam.h"
#include "battle/params/GlobalFieldBattleParam.h"
#include "battle/params/GlobalMobaBattleParam.h"
#include "battle/params/GuildBattleFieldBattleParam.h"
#include "battle/params/GuildPvPBattleParam.h"
#include "battle/params/MobaBattleParam.h"
#include "battle/params/ObserverBattleParam.h"
#include "battle/params/ShowDownSingleBattleParam.h"
#include "battle/params/ShowDownSingleBountyBattleParam.h"
#include "sync/registry/SerializerBinder.h"

namespace game {

// BattleParam and DungeonBattleParam are not listed because neither can be created by itself: one
// has a pure virtual doSync, the other a protected constructor. A new concrete kind has to be
// added to one of these calls to be bound here as well.
void bindBattleParams(SerializerBinder& binder) {
    binder.bind<ObserverBattleParam, FieldBattleParam, TestBattleParam>();
    binder.bind<TutorialBattleParam, ExpDungeonBattleParam, DailyDungeonBattleParam, DatingDungeonBattleParam,
                BossDungeonBattleParam, ChaosDungeonBattleParam, InfTowerBattleParam, QuestDungeonBattleParam,
                WorldBossBattleParam, GuildRaidBattleParam, GuildExpDungeonBattleParam>();
    binder.bind<ResourceDungeonBattleParam, NormalDungeonBattleParam>();
    binder.bind<ArenaBattleParam, ShowDownSingleBattleParam, ShowDownSingleBountyBattleParam>();
    binder.bind<CastleBattleParam, GuildPvPBattleParam, GuildBattleFieldBattleParam>();
    binder.bind<GlobalFieldBattleParam, MobaBattleParam, GlobalMobaBattleParam>();
}

} // namespace game
