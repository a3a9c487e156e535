/*
 * Carries out the quest tasks that are settled by telling the server: starting a quest, taking its
 * reward, talking, visiting an NPC and reaching a level. onStart or onAction sends the request,
 * and onAction then keeps answering Processing, so success is not decided here. A refusal ends the
 * behaviour through giveUp, or the active quest itself when starting it was refused. Visits also
 * run a timer, NPC reactions and a sequence on the hero, which onStop ends.
 */
#include "client/battle/control/quests/QuestVisits.h"

#include <algorithm>

#include "battle/monsters/Monster.h"
#include "battle/world/BattleWorld.h"
#include "client/battle/control/IBattleUI.h"
#include "client/battle/control/quests/QuestManager.h"
#include "client/battle/presentation/character/Character.h"
#include "client/battle/view/Combatant.h"
#include "client/battle/view/WorldProxy.h"
#include "client/field/npcs/FieldNpcs.h"
#include "client/field/npcs/FieldSettingNpc.h"
#include "client/field/npcs/LobbyNpc.h"
#include "client/net/NetMsgExtension.h"
#include "client/net/Refusals.h"
#include "client/texts/QuestDescTool.h"
#include "client/ui/toasts/Toast.h"
#include "client/ui/windows/IMainUI.h"
#include "data/field/FieldData.h"
#include "data/quests/QuestTask.h"
#include "messages/quests/QuestTasks.h"

namespace game {

// Sets nothing but the quest id; a message that needs more, such as VisitNpc, is completed by the
// caller.
template <class Message>
static Message about(const QuestInfo& quest) {
    Message request;
    request.questId = quest.questId;
    return request;
}

// Ends the behaviour when the server refuses to count what the hero has done, as it may see him elsewhere.
// Otherwise he would wait there for ever.
static ErrorCallback givesUp(QuestBehaviour& behaviour) {
    return [self = Ref(&behaviour)](const ReqError& error) {
        // The answer may come when the behaviour is gone, so self is tested first. Errors other
        // than a refusal change nothing here.
        if (self && isRefused(error)) self->giveUp();
    };
}

// --- QuestBehaviour_StartQuest ---

void QuestBehaviour_StartQuest::onStart(Monster&, SkillUseHandler&) {
    // Marked before the server has agreed; the error handler of SendStartQuest sets cur back to 0.
    quest().setPreCompletedQuest();
    SendStartQuest(sharedQuest());
}

// A server that refuses or says nothing leaves the task as it was, for another time. That comes by itself
// once the line is back.
void QuestBehaviour_StartQuest::SendStartQuest(const std::shared_ptr<QuestInfo>& quest) {
    const auto refused = [quest](const ReqError& error) {
        quest->cur = 0;
        QuestManager& quests = QuestManager::instance();
        // By now the player may have chosen another quest, which must not be ended by this answer.
        if (isRefused(error) && quests.activeQuest() == quest) quests.DeactivateQuest();
    };
    const auto started = [quest](const NetMsg::StartQuest::Result&) {
        const QuestTask* const task = quest->task();
        // World and NPC are looked up when the answer arrives, as either may be gone since the
        // request.
        const WorldProxy* const world = WorldProxy::instance();
        const LobbyNpc* const npc = task && world ? world->npcs().findNpc(task->npcId) : nullptr;
        NpcChatBalloonTrigger* const speech = npc ? npc->getChatBalloon() : nullptr;
        if (speech) speech->fireQuestAccept();
    };
    NetMsgExtension::RequestWithLock(about<NetMsg::StartQuest>(*quest), started, refused, 10'000);
}

// --- QuestBehaviour_Reward ---

HeroBehaviour::Status QuestBehaviour_Reward::onAction(Monster& hero, SkillUseHandler&, bool isIdle) {
    // Processing is returned even after the offer, so it is made again at each idle call in a
    // field until something else ends the behaviour.
    if (isIdle && hero.world.isField() && IMainUI::instance) IMainUI::instance->offerQuestReward(quest());
    return Status::Processing;
}

// --- QuestBehaviour_Dialog ---

void QuestBehaviour_Dialog::onStart(Monster&, SkillUseHandler&) {
    NetMsgExtension::Request(about<NetMsg::UpdateDialogQuest>(quest()), {}, givesUp(*this));
}

// --- QuestBehaviour_VisitNpc ---

void QuestBehaviour_VisitNpc::onStart(Monster&, SkillUseHandler&) {
    needTime_ = task().type == QuestTaskType::Operate ? 3.0f : 0.0f;
    IBattleUI* const ui = IBattleUI::instance;
    if (ui) ui->dismount();
    // The longer time wins: an Operate task takes 3 seconds with an NPC that needs 2, and 5 with
    // one that needs 5. Other tasks take just the NPC's time, or none.
    if (LobbyNpc* const visited = npc()) needTime_ = std::max(needTime_, startVisits(*visited));
    const Text message = QuestDescTool::BuildTaskOperateMsg(quest());
    if (ui && needTime_ > 0 && !message.empty()) ui->showHarvest(needTime_, message);
}

// The others of the field may have a part in it. Gives the seconds that it takes.
float QuestBehaviour_VisitNpc::startVisits(LobbyNpc& visited) const {
    const WorldProxy& world = *WorldProxy::instance();
    if (world.getHero()) world.getHero()->lookPos(visited.getPos());
    // Only the visited NPC is started with true and decides the time; what the others return is
    // dropped.
    const float seconds = visited.startVisit(quest().questId, quest().taskIdx, true);
    for (const auto& [id, each] : world.npcs().all()) {
        if (each && each != &visited) each->startVisit(quest().questId, quest().taskIdx, false);
    }
    Character* const body = world.getHero() ? world.getHero()->character() : nullptr;
    const std::string sequence = visited.setting ? visited.setting->operateSeq : std::string();
    if (body && !sequence.empty()) body->StartSequence(sequence, 30, {.showWeapon = false});
    return seconds;
}

HeroBehaviour::Status QuestBehaviour_VisitNpc::onAction(Monster& hero, SkillUseHandler& useHandler, bool) {
    // The order matters: sent_ is set only once the time is up, so earlier calls do not use up the
    // one request. Later calls stop here until a failure that is no refusal clears sent_ again.
    if (elapsed() < needTime_ || std::exchange(sent_, true)) return Status::Processing;
    auto request = about<NetMsg::VisitNpc>(quest());
    request.npcId = task().npcId;
    // A server that says nothing for long is told again.
    const auto failed = [self = Ref(this), refused = givesUp(*this)](const ReqError& error) {
        refused(error);
        if (self && !isRefused(error)) self->sent_ = false;
    };
    NetMsgExtension::Request(request, {}, failed, 10'000);
    // The rest follows at once, without waiting for the answer, and runs again when the request is
    // repeated.
    LobbyNpc* const visited = npc();
    if (!visited) return Status::Processing;
    visited->completeVisit();
    if (visited->npcPoint->npcType == NpcType::WarpPointIn) {
        visited->operate(hero, useHandler, quest().questId, quest().taskIdx);
    }
    return Status::Processing;
}

void QuestBehaviour_VisitNpc::onStop(Monster*, SkillUseHandler&) {
    // The display was opened only for a visit that takes time, so it is closed under the same
    // condition.
    if (needTime_ > 0 && IBattleUI::instance) IBattleUI::instance->endHarvest(nullptr, false);
    const FieldSettingNpc* const setting = npc() ? npc()->setting.get() : nullptr;
    if (!setting) return;
    npc()->stopVisit();
    Combatant* const view = WorldProxy::instance() ? WorldProxy::instance()->getHero() : nullptr;
    Character* const body = view ? view->character() : nullptr;
    if (!body || setting->operateSeq.empty()) return;
    body->StopSequence(setting->operateSeq, false, EffectSpawner::Stop::Immeidiate);
}

// --- QuestBehaviour_CharacterLevelUp ---

HeroBehaviour::Status QuestBehaviour_CharacterLevelUp::onAction(Monster& hero, SkillUseHandler&, bool) {
    constexpr float needTime = 1; // second
    // With reqValue 30 a hero of level 29 fails at once with a toast, while one of level 30 waits
    // a second and then sends the request a single time.
    if (hero.Level() < task().reqValue) {
        Toast::ShowMsg(Toast::KeyWithParam("quest.needlevelup", {task().reqValue}));
        return Status::Failed;
    }
    if (elapsed() < needTime || std::exchange(sendMsg_, true)) return Status::Processing;
    NetMsgExtension::Request(about<NetMsg::UpdateLevelUpQuest>(quest()), {}, givesUp(*this));
    if (npc()) npc()->completeVisit();
    return Status::Processing;
}

} // namespace game
