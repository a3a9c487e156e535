#pragma once

#include <memory>
#include <vector>

#include "client/battle/view/UnitLink.h"
#include "client/net/Network.h"
#include "core/generic/Event.h"
#include "data/field/BattleType.h"
#include "messages/quests/QuestLog.h"
#include "state/quests/QuestProgress.h"

namespace game {

class FieldData;
class HeroBehaviour;
class HeroController;
class WorldProxy;

// Lets the hero go through a quest by himself. The player chooses a task, the active quest; this finds what
// the hero does for it, hears from the server how all quests go on, and follows the active one from task to
// task.
class QuestManager final : public Object, public Network::IReceiveFilter {
public:
    using Quest = std::shared_ptr<QuestInfo>;

    static QuestManager& instance();
    static void init(); // hears of the quests from now on
    // Whenever there is a hero, also in the next battle.
    void init(Monster& hero, WorldProxy& worldProxy, HeroController& heroController);
    void clear(); // the player leaves the character

    // The active quest, or null, and all of the character.
    Event<const QuestInfo*, const QuestTotalInfo&> OnQuestChanged;
    Event<int32_t> OnQuestDungeonFailed;  // the id of the quest whose dungeon was lost
    static Event<const QuestInfo*> begun; // the hero sets out for it

    // --- The active quest ---

    const Quest& activeQuest() const { return activeQuest_; } // null for none
    // One that is not open to the player now, or null, ends the present one. fromServer: it follows another.
    void activateQuest(const Quest& quest, bool fromServer);
    void DeactivateQuest() { activateQuest(nullptr, false); }
    // A battle begins: only what a quest asks for leaves it active.
    void DeactiveQuestWhenBattleContents(BattleType battleType);

    void Tick(); // of the hero controller
    // The hero has begun to do something else; null when he does nothing now.
    void OnHeroBehave(const HeroBehaviour* behaviour);

    // --- All quests ---

    void OnReceiveUpdateQuest(const List<Quest>& quests, const List<std::shared_ptr<RewardInfo>>& rewards);
    // Somebody has changed them. With cheat NPCs stand where quests want them, also while they are hidden.
    void fireQuestChanged(bool cheat = false);
    void updateQuestNpc(bool cheat); // the people in the field alone, as above

private:
    void onUpdate(const NetMsg::UpdateQuestNotify& news) { OnReceiveUpdateQuest(news.quests, news.rewards); }
    const FieldData* curField() const;
    bool holds(const Quest& quest) const; // the character still has that task
    void Stop();
    bool checkAvailable(const QuestInfo& quest) const;
    std::shared_ptr<HeroBehaviour> createBehaviour(const Quest& quest);
    std::shared_ptr<HeroBehaviour> createWay(const Quest& quest) const;
    static std::shared_ptr<HeroBehaviour> goOn(std::shared_ptr<HeroBehaviour> way, const Quest& quest);
    void OnQuestBehaviourCompleted(bool completed);
    void followLostNews();
    bool followActiveQuest(const QuestInfo& done);
    static void celebrate(const QuestProgress::Quests& done, const QuestInfo* activeQuest);

    Quest activeQuest_;
    std::shared_ptr<HeroBehaviour> questBehaviour_; // the last one made for it, until it has ended
    bool isForPlayer_ = false;                      // nothing is to be done for it here: the player must
    UnitLink hero_;
    Ref<WorldProxy> worldProxy_;
    Ref<HeroController> heroController_;
};

} // namespace game
