#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "battle/params/BattleParam.h"
#include "client/battle/control/HeroBehaviour.h"
#include "client/battle/control/IBattleUI.h"
#include "client/battle/huds/IVisibleHUD.h"
#include "client/battle/scenes/DungeonUI.h"
#include "client/battle/view/UnitLink.h"
#include "client/ui/windows/WindowManager.h"
#include "core/generic/Exception.h"
#include "data/field/BattleType.h"
#include "messages/base/NetMsgDispatcher.h"
#include "messages/battle/Areas.h"

namespace game {

class BattleController;
class BattleSimulation;
class BattleStage;
class Combatant;
class FieldData;
class ItemSchema;

// What a kind of battle does around the fight: its interface, its messages, its areas, what a death means,
// and how it ends. A derived class says only what differs, and is found by its name: "Arena" and
// BattleSceneParam. It stands on the field's stage in the scene, with what its author has set; where the
// stage has none, the battle makes a bare one.
//
// The battle controller calls it: init when the simulation is there, but no view yet; start when the scene
// has been loaded; Release before both go.
class BattleSceneParam : public Component {
public:
    using Items = std::vector<std::shared_ptr<ItemSchema>>;

    int32_t maxUser = 0;        // the most players that the field takes
    Ref<SceneObject> victory;   // where the hero stands when he has won
    std::string postDungeonDlg; // the dialogue after a victory, empty for none

    // The player has chosen to live again where he can win.
    inline static bool moveToRecommendedFieldAfterRevive = false;

    void init(BattleSimulation& simulation, BattleController& controller);
    void start();
    void onMsg(const NetMsgResult& msg) { msgHandlers_.HandleMsg(msg); }

    // --- The kind of battle, and who is who ---

    virtual BattleType battleType() const = 0;
    virtual int32_t myTeamFlag() const { return 0; } // the player's side; Sides.h has more of them
    virtual DungeonUI* getUI() { return nullptr; }   // none for a kind without one
    // What a unit is seen in.
    virtual Items GetOverrideItems(bool myChr, const Monster& monster) const;
    // What a unit is to the player. False where that goes by the rules of all battles.
    virtual bool GetHudTypeSub(const Monster&, HudTypeSub& hudTypeSub) const;

    // --- Its course ---

    virtual Routine initTest(std::string fieldId); // how a developer gets there from outside
    virtual void doInit() {}                       // makes its interface, and hears its messages
    virtual void doStart() { SetWave(0); }
    virtual void doEnd(int32_t /*winTeamFlag*/) {}
    virtual void Release(bool rebooting);     // nothing of the battle may be kept
    virtual void save(FieldData& data) const; // for tools: what the stage's author has set

    // --- Areas, the waves of a dungeon: the server waits until these have ended. See BattleAreas.cpp ---

    virtual Routine doPrepareArea(int32_t area, NetMsg::AreaPreparedNotify notify);
    virtual Routine doStartArea(int32_t area, NetMsg::AreaStartedNotify notify);
    virtual Routine doEndArea(int32_t area, NetMsg::AreaEndedNotify notify, bool fromServer);
    virtual int32_t getTotalWaveNum(int32_t area) const;
    virtual int32_t getCurWaveNum(int32_t area) const;
    virtual void SetWave(int32_t area);

    // --- What happens to units. The killer is 0 when nobody knows him ---

    virtual void onMonsterDie(Monster&, uint64_t /*killerId*/) {}
    virtual void onMonsterRevive(Monster&);
    virtual void onHeroEntered(Entity&);
    virtual void onEntityAdded(Entity& entity);
    virtual void onEntityRemoved(Entity&);

    // --- A quest plays this kind of battle by itself ---

    virtual void onQuestActionStart(Monster& hero, SkillUseHandler& useHandler);
    virtual void onQuestActionStop(Monster* hero, SkillUseHandler& useHandler, bool isIdle);
    virtual HeroBehaviour::Status onQuestActionUpdate(Monster& hero, SkillUseHandler& useHandler,
                                                      bool isIdle);

    Combatant* getWatching() const { return watching_; } // whom the player watches while he is out, or none
    COMPONENT

protected:
    // --- What it has ---

    // In place of an earlier one for exactly that class.
    template <class T>
    void addMsgHandler(std::function<void(const T&)> handler) {
        msgHandlers_.SetHandler<T>(std::move(handler));
    }
    // Component::start, which the battle's start hides.
    Running C(Routine routine) { return Component::start(std::move(routine)); }
    void showReadyStart(int64_t startTick) const; // a game tick. Once for each battle
    // Its interface, from Ui/DungeonUI/ and the name of its class. None where nobody sees the battle: all
    // that is told to it then has to be left out.
    template <class UI>
    UI* createDungeonUI() {
        SceneObject* const root = IBattleUI::instance ? IBattleUI::instance->dungeonUIRoot() : nullptr;
        if (!root) return nullptr;
        auto* const made = Templates::make<UI>("Ui/DungeonUI/" + UI::classType().name, root);
        if (made) made->init(*simul_);
        return made;
    }
    // Another battle than the last one: what the last one has brought counts no longer. Before doInit.
    virtual void onNewBattle() {}

    BattleSimulation* simul() const { return simul_; } // none outside a battle, as the next two
    BattleParam* battleParam() const;
    const FieldData* fieldData() const;
    WorldProxy* worldProxy() const; // the same, and in doInit
    BattleStage* stage() const;
    int32_t curArea() const { return battleParam() ? battleParam()->CurArea() : 0; }
    // As the class of this kind of battle. Null without a battle, an error for another class.
    template <class T>
    T* getParam() const {
        return cast<T>(battleParam());
    }
    template <class T>
    const T* getData() const {
        return cast<const T>(fieldData());
    }
    template <class T>
    bool isValid() const {
        return dynamic_cast<T*>(battleParam());
    }

    // --- Before it begins: see BattleResults.cpp for this and all below ---

    void hideUntilStart(); // nobody is seen, unless it has begun already

    // --- The hero falls. These do nothing when somebody else does ---

    // His quest ends, the player's finger is off the stick, and after some seconds he may choose where the
    // hero lives again, unless that has happened by then. The sound may be empty.
    void onHeroDied(Monster& monster, DeathPopUp popUp, const std::string& soundID = "field_char_die",
                    float delaySeconds = 3);
    // The pop-up alone. That of a quest's dungeon also comes for others who fall.
    void showDiePopUp(DeathPopUp popUp, Monster& dead, const std::string& soundID, float delaySeconds);
    // The world tells of a hero who enters dead before anybody can be seen: contents that need more tell it
    // again in doStart.
    void checkDeadHero();

    // Where nobody is asked: his quest ends, and the player has no controls until the hero lives again.
    void hideFallenHero(const Monster& monster);
    static bool isMainTarget(const Monster& monster); // whom the camera follows
    void setWatching(Combatant* combatant);           // the camera follows him; none ends it
    // Somebody of the first side who is alive. Stays with the last one where there is none.
    void watchNext(const std::function<bool(const Monster& monster)>& suits);
    // Whoever is alive and suits, until it is stopped.
    Routine watchOtherPlayer(std::function<bool(const Monster& monster)> suits = [](const Monster&) {
        return true;
    });

    // --- The result. What a mode's result message does is, in this order: ---

    static void takeReward(const std::shared_ptr<RewardInfo>& reward, bool rewardMailSent,
                           bool showGetItem = false);
    static void endFight(); // the hero dismounts, and no numbers rise any more
    // The last area and the battle end, the hero poses, somebody speaks. The hero may be none.
    void setResult(Combatant* hero, bool win, std::function<void()> callback);
    // In the callback. The window comes once the player has closed all others.
    template <class T>
    static void openResultWindow(std::function<void(T& window)> callback, float delay = 0.5f) {
        WindowManager::delayedOpen<T>(delay, true, {}, std::move(callback), isFreeForResult);
    }
    static Combatant* hero(); // his view, or none

private:
    template <class T, class From>
    static T* cast(From* from) {
        T* const as = dynamic_cast<T*>(from);
        if (from && !as) throw InvalidCastException("The battle is of another kind");
        return as;
    }

    void hearOfAreas();
    void OnAreaPrepared(const NetMsg::AreaPreparedNotify& notify);
    void OnAreaStarted(const NetMsg::AreaStartedNotify& notify);
    Routine prepareArea(NetMsg::AreaPreparedNotify notify);
    Routine startArea(NetMsg::AreaStartedNotify notify);
    Routine endArea(NetMsg::AreaEndedNotify notify, bool fromServer);
    Routine processCustomTasks(int32_t area);
    static void removeCustomTasks();
    static bool addOnce(std::vector<int32_t>& areas, int32_t area); // false when it is there already
    static Routine playDialog(std::string dialog, bool onlyInMain); // waits for its end

    void end(int32_t winTeamFlag);
    Routine doSetResult(Ref<Combatant> hero, bool win, std::function<void()> callback);
    void setCombatantPosition(Combatant& combatant, SceneObject& place) const;
    void pose(Combatant& hero, bool win) const;
    static void hideInterface();
    Routine doShowDiePopUp(DeathPopUp popUp, UnitLink dead, float delaySeconds);
    static bool isFreeForResult();

    BattleSimulation* simul_ = nullptr;
    Ref<BattleController> battleController_;
    NetMsgDispatcher msgHandlers_;
    uint64_t battleId_ = 0;                 // of the last one
    std::vector<int32_t> predlgProcessed_;  // areas before which somebody has spoken
    std::vector<int32_t> postdlgProcessed_; // and after which
    Ref<Combatant> watching_;
    Running diePopUp_;
};

} // namespace game
