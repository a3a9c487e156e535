#pragma once

#include <cstdint>
#include <functional>
#include <string>

#include "core/generic/Enum.h"
#include "engine/objects/Ref.h"

namespace game {

class BattleSimulation;
class ClientProxy;
class Entity;
class HeroController;
class LobbyNpc;
class MinimapMark;
class Monster;
class ReadyStart;
class RewardInfo;
class SceneObject;
class SkillUseHandler;
class TargetSelectWidget;
class WarpFieldPopUp;
class WorldProxy;

// What a player is asked when his hero has fallen: each kind of battle has one of them.
GAME_ENUM(DeathPopUp, Die, DungeonDie, DieHelp, QuestDungeonDie)

// What a battle and its views ask of the interface; what happens there they tell by HeroNews. IMainUI is
// the rest of it. Tests may put their own in its place.
class IBattleUI {
public:
    inline static Ref<IBattleUI> instance; // none outside the game, and in battles without an interface

    // --- Its battle ---

    virtual void setWorld(WorldProxy&, BattleSimulation&, bool /*testMode*/) {}
    // The hero is there. Again whenever the server has described him anew: his skills are new objects then.
    virtual void setHero(Monster&) {}
    // The battle goes. Nothing of it may be kept.
    virtual void clearWorld() {}
    virtual void onBattleEnd(bool /*isField*/, bool /*isFieldDungeon*/) {}

    virtual SkillUseHandler* skillUseHandler() { return nullptr; } // while there is a battle
    virtual HeroController* heroController() { return nullptr; }   // while there is a hero
    virtual SceneObject* hudRoot() { return nullptr; }             // where the names and bars over units live
    virtual SceneObject* chatBaloonRoot() { return nullptr; }      // and what they say

    virtual void setHUD(bool /*active*/) {}     // all that stands over units, and the player's controls
    virtual void showControls(bool /*show*/) {} // the controls alone

    // He begins something by himself: the player may see how far he still has to go.
    virtual void showAutoMove() {}
    // The player is at something for which that must wait: a tutorial, a window, a change of field.
    virtual bool holdsHero() const { return false; }

    // --- Whom the player looks at ---

    virtual void setMainTarget(Monster* /*target*/) {} // none clears it
    virtual void setMainTarget(LobbyNpc&) {}
    virtual void setBossTarget(Monster&) {}
    virtual void addToMinimap(Entity&) {} // also one that is there already
    virtual void removeFromMinimap(Entity&) {}
    // Adds or removes it on all maps of the field. onAdded gets the new mark.
    virtual void RefreshMinimap(Entity&, bool /*add*/, bool /*enforce*/,
                                const std::function<void(MinimapMark&)>& /*onAdded*/) {}
    // Lists those around the hero, as they are now. None where there is no such list.
    virtual TargetSelectWidget* showTargets() { return nullptr; }

    // --- What the hero does with things ---

    virtual void moveToNpc(ClientProxy&) {}             // he shall go there and use it
    virtual void OnOperateByWorldevent(ClientProxy&) {} // he has arrived there
    // His work takes so many seconds, for a task of a quest or 0.
    virtual void showHarvest(float /*seconds*/, Entity& /*target*/, int32_t /*questId*/,
                             int32_t /*taskIdx*/) {}
    virtual void showHarvest(float /*seconds*/, const std::string& /*message*/) {} // without a target
    virtual void endHarvest(Entity* /*target*/, bool /*finished*/) {}              // the target may be none
    // What his work has brought, which may be null. In auto collect he then looks for the next place.
    virtual void showHarvestResult(bool /*success*/, const RewardInfo*) {}
    virtual void dismount() {}
    virtual void startAutoBattle() {} // as if the player had, where that is suggested to him

    // --- Other fields ---

    // He leaves in a moment, unless the player holds him back. None where nobody is asked.
    virtual WarpFieldPopUp* warpFieldPopUp() { return nullptr; }

    // --- What waits for an answer ---

    // Asks where the hero, who is dead, shall live again. The dead may also be somebody whom his quest
    // protects: it has failed then.
    virtual void showDeath(DeathPopUp, Monster& /*dead*/) {}
    virtual void hideDeath() {}
    virtual bool isDeathShown() const { return false; }

    // --- What kinds of battles have besides ---

    virtual SceneObject* dungeonUIRoot() { return nullptr; }  // where their own interface lives
    virtual SceneObject* underQuestList() { return nullptr; } // and parts of it that stand below the quests
    virtual ReadyStart* readyStart() { return nullptr; }      // the last seconds before the fight
    virtual void releaseStick() {}                            // as if the player had

    // --- Cut scenes: players see nothing of the interface but what is said ---

    virtual void showUI() {}
    virtual void hideUI() {}
    virtual void hideQuestStartPopUp() {}

protected:
    ~IBattleUI() = default;
};

} // namespace game
