#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "client/battle/control/HeroBehaviour.h"
#include "client/battle/control/IVisibleHUD.h"
#include "data/field/BattleType.h"
#include "engine/objects/Component.h"
#include "messages/base/NetMsgDispatcher.h"
#include "messages/skills/Areas.h"

namespace game {

class BattleController;
class BattleParam;
class BattleSimulation;
class BattleStage;
class DungeonUI;
class Entity;
class FieldData;
class ItemSchema;
class WorldProxy;

// What a kind of battle does around the fight: its interface, its messages, its areas, what a death means.
// Each stage has one of a derived class below it. The battle controller calls it: init when the simulation is
// there, but no view yet; start when the scene has been loaded; Release before both go.
class BattleSceneParam : public Component {
public:
    using Items = std::vector<std::shared_ptr<ItemSchema>>;

    int32_t maxUser = 0;        // the most players that the field takes
    Ref<SceneObject> victory;   // where the hero stands when he has won
    std::string postDungeonDlg; // the dialogue after a victory, empty for none

    void init(BattleSimulation& simulation, BattleController& controller);
    void start();
    void onMsg(const NetMsgResult& msg) { msgHandlers_.HandleMsg(msg); }

    // --- The kind of battle, and who is who ---

    virtual BattleType battleType() const = 0;
    virtual int32_t myTeamFlag() const { return 0; }
    virtual DungeonUI* getUI() { return nullptr; } // none for a kind without one
    // What a unit is seen in.
    virtual Items GetOverrideItems(bool myChr, const Monster& monster) const;
    // What a unit is to the player. False where that goes by the rules of all battles.
    virtual bool GetHudTypeSub(const Monster&, HudTypeSub& hudTypeSub) const;

    // --- Its course ---

    virtual Routine initTest(std::string fieldId); // how a developer gets there from outside
    virtual void doInit() {}
    virtual void doStart() { SetWave(0); }
    virtual void doEnd(int32_t /*winTeamFlag*/) {}
    virtual void Release(bool rebooting);     // nothing of the battle may be kept
    virtual void save(FieldData& data) const; // for tools: what the stage's author has set

    // --- Areas, the waves of a dungeon: the server waits until these have ended ---

    virtual Routine doPrepareArea(int32_t area, NetMsg::AreaPreparedNotify notify);
    virtual Routine doStartArea(int32_t area, NetMsg::AreaStartedNotify notify);
    virtual Routine doEndArea(int32_t area, NetMsg::AreaEndedNotify notify, bool fromServer);
    virtual int32_t getTotalWaveNum(int32_t area) const;
    virtual int32_t getCurWaveNum(int32_t area) const;
    virtual void SetWave(int32_t /*area*/) {}

    // --- What happens to units. The killer is 0 when nobody knows him ---

    virtual void onMonsterDie(Monster&, uint64_t /*killerId*/) {}
    virtual void onMonsterRevive(Monster&) {}
    virtual void onHeroEntered(Entity&) {}
    virtual void onEntityAdded(Entity& entity);
    virtual void onEntityRemoved(Entity&) {}

    // --- A quest plays this kind of battle by itself ---

    virtual void onQuestActionStart(Monster& hero, SkillUseHandler& useHandler);
    virtual void onQuestActionStop(Monster* hero, SkillUseHandler& useHandler, bool isIdle);
    virtual HeroBehaviour::Status onQuestActionUpdate(Monster& hero, SkillUseHandler& useHandler,
                                                      bool isIdle);

    COMPONENT

protected:
    // In place of an earlier one for exactly that class.
    template <class T>
    void addMsgHandler(std::function<void(const T&)> handler) {
        msgHandlers_.SetHandler<T>(std::move(handler));
    }
    // Component::start, which the battle's start hides.
    Running C(Routine routine) { return Component::start(std::move(routine)); }

    BattleSimulation* simul() const { return simul_; } // none outside a battle
    const BattleParam* battleParam() const;            // the same
    WorldProxy* worldProxy() const;                    // the same, and in doInit
    BattleStage* stage() const;

private:
    BattleSimulation* simul_ = nullptr;
    Ref<BattleController> battleController_;
    NetMsgDispatcher msgHandlers_;
};

} // namespace game
