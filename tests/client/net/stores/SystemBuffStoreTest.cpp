#include "client/net/stores/SystemBuffStore.h"

#include "battle/params/FieldBattleParam.h"
#include "battle/params/ShowDownSingleBountyBattleParam.h"
#include "battle/simulation/BattleSimulation.h"
#include "client/net/session/Session.h"
#include "data/field/FieldData.h"
#include "engine/templates/Authored.h"
#include "messages/tickets/SystemBuffNotify.h"
#include "tests/support/ServedClient.h"
#include "tests/support/battle/SeenBattle.h"

namespace game {
namespace {

class Counting : public WidgetBase {
public:
    int drawn = 0;
    void DoInvalidate() override { ++drawn; }
    COMPONENT
};
AUTHORED(Counting, WidgetBase)

TEST(SystemBuffStore, KeepsWhatTheServerGivesAndHidesTitlesAmongServers) {
    ServedClient client;
    const auto widget = client.canvas()->add<Counting>();
    SystemBuffStore& store = *Session::instance()->systemBuffStore;
    store.Subscribe(widget);
    store.Subscribe(widget);

    NetMsg::SystemBuffNotify notify;
    notify.add = true;
    notify.stateType = MonsterStateType::TopRankInfTower;
    notify.buffs = std::vector<SkillBuffUnit>(1);
    client.tell(notify);
    notify.buffs = std::vector<SkillBuffUnit>(2); // in place of the first
    client.tell(notify);
    client.frames(1);
    EXPECT_EQ(widget->drawn, 1);
    notify.stateType = MonsterStateType::MobaMonsterBuff_1;
    client.tell(notify);

    const auto seen = [&] {
        std::string seen;
        store.ForEachBuffs([&](MonsterStateType type, const auto& buffs) {
            seen += toText(type) + toText(buffs.size()) + " ";
        });
        return seen;
    };
    EXPECT_EQ(seen(), "TopRankInfTower2 MobaMonsterBuff_12 ");
    const FieldData field;
    BattleSimulation battle(std::make_shared<ShowDownSingleBountyBattleParam>(), field);
    {
        const SeenBattle view(1, battle);
        EXPECT_EQ(seen(), "MobaMonsterBuff_12 ");
    }
    notify.add = false;
    client.tell(notify);
    EXPECT_EQ(seen(), "TopRankInfTower2 ");
}

} // namespace
} // namespace game
