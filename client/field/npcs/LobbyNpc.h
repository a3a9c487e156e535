#pragma once

#include <memory>
#include <string>
#include <vector>

#include "client/battle/control/PickingTarget.h"
#include "client/battle/huds/NpcChatBalloonTrigger.h"
#include "client/battle/presentation/pools/Pooled.h"
#include "client/battle/view/ClientProxy.h"
#include "client/field/npcs/LobbyNpcMove.h"
#include "data/field/points/NpcPointData.h"
#include "state/quests/QuestProgress.h"

namespace game {

class ChatBalloon;
class FieldSettingNpc;
class NpcHud;
class QuestTask;

// Somebody or something of a field that players meet, but never fight: a townsman, a shop, a herb. One that
// serves a quest is there only during its tasks.
class LobbyNpc : public ClientProxy, public PickingTarget::IHandler, public NpcChatBalloonTrigger::IHandler {
public:
    class INpcModel; // INpcModel.h
    class NullModel;

    LobbyNpc();
    ~LobbyNpc() override;

    std::shared_ptr<const NpcPointData> npcPoint;
    Ref<FieldSettingNpc> setting;
    Ref<LobbyNpc> showingChild; // another one that stands in its place

    // Named after its point, and standing there.
    static LobbyNpc* create(const std::shared_ptr<const NpcPointData>& npcPoint, SceneObject* npcParent,
                            FieldSettingNpc& setting);
    void destroyHud(); // and what it says
    void Reset();      // another battle takes it over
    // The quests have changed. The showingChild of all NPCs has been cleared before. With cheat it stands
    // where the quests want it, also while it is hidden.
    void updateQuest(const QuestProgress::Quests& quests, const std::string& fieldId, bool cheat);
    void fireTaskComplete(int32_t questId, int32_t taskIdx);
    void tell(std::vector<std::string> messages); // one after another, when it has time
    void Show() { shouldShow_ = true; }
    void Hide() { shouldShow_ = false; }
    bool isShow() const;                           // there is something to be seen and used
    INpcModel* getModel() const { return model_; } // none before it is shown first

    // --- What it does for a quest ---

    // A hero visits it, or somebody else of its field. Gives the seconds that this takes.
    float startVisit(int32_t questId, int32_t taskIdx, bool isMain);
    void stopVisit();
    void completeVisit();

    // --- Walks along a path: points from its own place. They give none without one. One whose walk is not
    // over goes on with it; that is over once its component is disabled ---

    LobbyNpcMove* followPath(const List<Vector3>& path); // once, as fast as the hero
    LobbyNpcMove* followPathAlone(const List<Vector3>& path, LobbyNpcMove::MoveType type, float speed);

    // --- As any view ---
    float operateDist() const override;
    bool isOperatable() const override { return isShow(); }
    // He gathers what grows here, leaves for the field behind a gate, or is offered something.
    void operate(Monster& heroMon, SkillUseHandler& useHandler, int32_t questId, int32_t taskIdx) override;
    uint64_t getUid() const override { return npcPoint->uid(); }
    Vector3 getPos() const override { return object()->position(); }
    std::string getName() const override { return doGetName(*npcPoint); }
    static std::string doGetName(const NpcPointData& point);
    Character* character() const override; // none for a thing
    void destroy() override;

    // --- As something to touch ---
    std::string getTagName() const override { return getName(); }
    PickingTarget::TargetType getTargetType() const override;
    void onClick() override; // the hero goes there and uses it, or looks at him
    bool isValid() const override;
    Vector3 getTagPos() const override { return getPos(); }
    Vector3 getTagAddPos() const override; // over its head
    void onPicked(bool show) override;

    // --- What it says ---
    void onStay() override;
    void onQuestProcess(NpcChatType type) override;
    // Has it speak to those who pass or do something for it. None for one without a word.
    NpcChatBalloonTrigger* getChatBalloon() const { return object()->get<NpcChatBalloonTrigger>(); }

    void onFrame() override;
    COMPONENT

protected:
    void init(const std::shared_ptr<const NpcPointData>& npcPoint, FieldSettingNpc& setting);

private:
    void doCreateModel();
    void createHud();
    void setStatus(bool show);

    bool isMe(const QuestTask& task, const std::string& fieldId) const;
    bool HaveMoved(const QuestInfo& quest) const;
    void placeForQuest(const QuestInfo& quest, bool cheat);
    void showWanted();
    const QuestTask* task() const; // that leads the hero to it, or null
    bool activateQuest();          // false when there is none, or the hero is at it

    LobbyNpcMove* walkAlone();
    LobbyNpcMove* walk(const List<Vector3>& path, LobbyNpcMove::MoveType type, float speed);
    void setHeroDir(Monster& hero) const;
    void leave(int32_t questId) const;
    void gather(Monster& heroMon, SkillUseHandler& useHandler, int32_t questId, int32_t taskIdx) const;
    void offer() const;

    void showCircle(const std::string& circleType, bool always);
    void hideCircle();
    void say(const std::string& text);
    bool isTalking() const;
    Routine speak(std::vector<std::string> messages);

    bool shouldShow_ = false, showing_ = false;
    Ref<INpcModel> model_;
    const std::unique_ptr<NullModel> nullModel_; // the model of one without
    Pooled circle_;
    Ref<NpcHud> hud_;
    PooledPart<ChatBalloon> baloon_;   // once it has spoken
    std::shared_ptr<QuestInfo> quest_; // of the hero, which needs it now
};

} // namespace game
