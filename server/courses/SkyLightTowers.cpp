// Towers with something in them, for a minute.
#include "battle/entities/SkyLightTower.h"
#include "battle/simulation/BattleSimulation.h"
#include "battle/world/BattleWorld.h"
#include "data/field/FieldData.h"
#include "data/framework/Data.h"
#include "data/modes/GuildBattleFieldTable.h"
#include "messages/guildbattles/GuildBattleField.h"
#include "server/battle/FieldBattle.h"
#include "server/battle/ways/Tickets.h"
#include "server/courses/GuildBattle.h"
#include "server/subjects/events/Deeds.h"
#include "server/subjects/events/RewardsOfDay.h"

namespace game {
namespace {

using namespace NetMsg;

class SkyLight : public GuildBattle {
public:
    void begin(FieldBattle& battle) override {
        GuildBattle::begin(battle);
        battle.simulation.pause(-1); // until all are there: clients count the minute by its clock
        for (const NpcPointData* const point : field().findNpcs(NpcType::SkyLightTowerPoint)) {
            const auto tower = std::make_shared<SkyLightTower>(nullptr, battle.world(), "small");
            tower->setPos(point->pos);
            battle.world().addEntity(tower, 0, false);
        }
    }
    int32_t winner() const override { return fightSeconds() >= 60 ? 0 : -1; }
    void abandoned() override { end(0); } // otherwise a player who is still on his way would begin it anew
    void tellResult(Player& player, int32_t) override { player.push(GuildBattleField_Result()); }
    float workSeconds(const Monster&, const Entity& thing) const override {
        const auto* const tower = dynamic_cast<const SkyLightTower*>(&thing);
        const bool isOpen = tower && tower->CheckValid() && isFighting();
        return isOpen ? Data::LoadedTable<GuildBattleFieldTable>().SkyLightTowerDuration : 0;
    }

private:
    void workEnds(Monster& by, Entity& thing, bool finished) override {
        auto* const tower = dynamic_cast<SkyLightTower*>(&thing);
        Player* const player = battle().playerOf(by.getUid());
        if (!finished || !player || !tower || !tower->CheckValid()) return;
        tower->OnCaptured();
        GuildBattleField_SkyLightTowerStateNotify state;
        state.towerUid = tower->getUid();
        state.remainCount = tower->GetRemainCount();
        battle().tell(state);
        GuildBattleField_SkyLightTowerRewardNotify reward;
        reward.towerUid = tower->getUid();
        reward.reward = createReward(*player, "SkyLightTower");
        player->push(reward);
        player->reward(reward.reward.get());
        Tickets::settle(*player); // else he has his entry back for a lost line, beside what he has harvested
        Deed{AchievementTaskType::GuildBattleFieldHarvest}.tell(*player);
    }
};
const Courses skyLight(BattleType::GuildBattleField, Courses::make<SkyLight>);

} // namespace
} // namespace game
