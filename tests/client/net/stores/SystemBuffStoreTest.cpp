/*
 * Feeds buff notifications to a served client and reads the store back through ForEachBuffs. A
 * list arrives under a state type, a later list of the same type takes the place of the earlier
 * one, and a notification with add unset takes its type away. While a view of the bounty battle
 * exists, one type is left out without being lost.
 */
#include "client/net/stores/SystemBuffStore.h"

#include "battle/params/FieldBattleParam.h"
#include "battle/params/ShowDownSingleBountyBattleParam.h"
#include "battle/simulation/BattleSimulation.h"
#include "client/net/session/Session.h"
#include "data/field/FieldData.h"
#include "messages/tickets/SystemBuffNotify.h"
#include "tests/support/battle/SeenBattle.h"
#include "tests/support/client/ServedClient.h"

namespace game {
namespace {

TEST(SystemBuffStore, KeepsWhatTheServerGivesAndHidesTitlesAmongServers) {
    ServedClient client;
    int heard = 0;
    client.canvas()->add<Component>()->listen(SystemBuffStore::changed, [&] { ++heard; });
    SystemBuffStore& store = *Session::GetSystemBuffStore();

    NetMsg::SystemBuffNotify notify;
    notify.add = true;
    notify.stateType = MonsterStateType::TopRankInfTower;
    notify.buffs = std::vector<SkillBuffUnit>(1);
    client.tell(notify);
    notify.buffs = std::vector<SkillBuffUnit>(2); // in place of the first
    client.tell(notify);
    EXPECT_EQ(heard, 2);
    notify.stateType = MonsterStateType::MobaMonsterBuff_1;
    client.tell(notify);

    const auto seen = [&] {
        std::string seen;
        store.ForEachBuffs([&](MonsterStateType type, const auto& buffs) {
            seen += toText(type) + toText(buffs.size()) + " ";
        });
        return seen;
    };
    // An entry is the name of the type with the number of its buffs right behind it, so
    // "MobaMonsterBuff_12" is MobaMonsterBuff_1 with 2 buffs.
    EXPECT_EQ(seen(), "TopRankInfTower2 MobaMonsterBuff_12 ");
    const FieldData field;
    BattleSimulation battle(std::make_shared<ShowDownSingleBountyBattleParam>(), field);
    {
        const SeenBattle view(1, battle);
        EXPECT_EQ(seen(), "MobaMonsterBuff_12 ");
    }
    // The message still names MobaMonsterBuff_1, so that type goes, while TopRankInfTower shows
    // again because the view has ended.
    notify.add = false;
    client.tell(notify);
    EXPECT_EQ(seen(), "TopRankInfTower2 ");
}

} // namespace
} // namespace game
