#pragma once

#include <memory>

#include "client/net/GameClient.h"
#include "data/field/BattleType.h"
#include "messages/base/NetMsgDispatcher.h"

namespace game {

class BattleFollower;
class BattleParam;
class BattleSceneParam;
class BattleSimulation;
class BattleSimulationUpdator;
class BattleSnapshot;
class BattleWorld;
class Entity;
class FieldData;
class Monster;
class WorldProxy;
namespace NetMsg {
class MonsterDieNotify;
class RewardNotify;
} // namespace NetMsg

// Joins the server's battle and the one that runs here: it builds that, with its views, from what the server
// sends on entering, and applies all that the server tells from then on. One exists while a battle's scene is
// there.
class BattleController : public Component, public Network::IReceiveFilter {
public:
    BattleController();
    ~BattleController() override;
    static BattleController* instance() { return instance_; }

    // Both none until the battle is there.
    BattleSimulation* simulation() const { return simulation_.get(); }
    WorldProxy* worldProxy() const { return worldProxy_.get(); }
    Ref<BattleSceneParam> sceneParam;
    // On an object of its own, which has the name of its class. None, and a log line, for a type without one.
    static BattleSceneParam* createSceneParam(BattleType battleType);
    int32_t winTeamFlag = -1;     // once it is over
    int64_t elapsedTicks() const; // 0 until the battle is there
    Monster* findMonster(uint64_t monsterUid) const;
    // Somebody's states or results, for those who only watch.
    static Event<> fightersChanged;

    // Ends when the battle is there. Without a character none comes.
    Routine init(const FieldData* fieldData, Ref<BattleSceneParam> param);
    void process(); // the scene has been loaded: it begins
    void Release(bool rebooting);

    void OnMsg(const NetMsgResult& message) override;
    void onDestroy() override { Release(false); }

private:
    Routine EnterBattleState(const FieldData* fieldData);
    void OnBattleStateInfo(std::shared_ptr<BattleParam> param, const BattleSnapshot& snapshot);
    static void requestSocialMembers();
    static bool filterAddEntity(const Entity& entity);
    Routine doProcess();
    Routine simulate();
    Routine waitForDying();

    // What messages do to the views, the interface and the character: see BattleMessages.cpp.
    void initNetMsgHandlers();
    void hearOfUnits();
    void hearOfGains();
    void hearOfNews();
    void onDying(Monster& monster);
    void OnMonsterDieNotify(const NetMsg::MonsterDieNotify& message);
    void OnRewardNotify(const NetMsg::RewardNotify& message);
    // For a message that names a unit which is there.
    template <class Message, class Action>
    void on(Action action) {
        netMsgDispatcher_.SetHandler<Message>([this, action](const Message& message) {
            if (Monster* const monster = findMonster(message.monsterUid)) action(*monster, message);
        });
    }
    BattleWorld& world() const;

    Ref<GameClient> gameClient_; // from which it hears
    std::unique_ptr<WorldProxy> worldProxy_;
    std::unique_ptr<BattleSimulation> simulation_;
    std::unique_ptr<BattleFollower> follower_; // what messages do to the simulation
    NetMsgDispatcher netMsgDispatcher_;        // and what they do besides, after that
    Ref<BattleSimulationUpdator> updator_;
    inline static Ref<BattleController> instance_;
};

} // namespace game
