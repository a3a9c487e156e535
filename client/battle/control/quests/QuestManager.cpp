/*
 * Keeps one active quest for the hero and turns its current task into a behaviour that the hero
 * controller runs. When the behaviour ends, its onFinished either drops the quest or leaves it
 * waiting, and quest updates from the server move it on to the next task. Tick starts the quest
 * again for an idle hero and notices a task that the character no longer holds. The state shared
 * by all this is the active quest, the last behaviour made for it and the links to hero, world and
 * controller, which init sets for each new battle.
 */
#include "client/battle/control/quests/QuestManager.h"

#include <algorithm>

#include "battle/params/DungeonKinds.h"
#include "battle/simulation/BattleSimulation.h"
#include "battle/world/BattleWorld.h"
#include "client/app/log/MYLOG.h"
#include "client/app/sound/SoundPlayer.h"
#include "client/battle/control/HeroController.h"
#include "client/battle/control/IBattleUI.h"
#include "client/battle/control/MoveBehaviours.h"
#include "client/battle/control/quests/AutoDailyQuest.h"
#include "client/battle/control/quests/QuestFieldWork.h"
#include "client/battle/control/quests/QuestFights.h"
#include "client/battle/control/quests/QuestPathData.h"
#include "client/battle/control/quests/QuestVisits.h"
#include "client/battle/control/quests/QuestWindows.h"
#include "client/battle/view/Combatant.h"
#include "client/battle/view/SkillUseHandler.h"
#include "client/battle/view/WorldProxy.h"
#include "client/field/npcs/FieldNpcs.h"
#include "client/net/GameClient.h"
#include "client/net/session/CurrentBattle.h"
#include "client/net/session/HeroNews.h"
#include "client/net/session/Session.h"
#include "client/net/stores/ContentsUnlockStore.h"
#include "client/platform/AppReviewMgr.h"
#include "client/texts/QuestDescTool.h"
#include "client/ui/buttons/ContentLocks.h"
#include "client/ui/toasts/Toast.h"
#include "client/ui/windows/IMainUI.h"
#include "core/log/Logger.h"
#include "data/field/FieldData.h"
#include "data/framework/Data.h"
#include "data/quests/QuestTable.h"

namespace game {

// With constinit the event is ready before any dynamic initialisation, so other static objects can
// subscribe whatever their order.
constinit Event<const QuestInfo*> QuestManager::begun;

using Quest = QuestManager::Quest;

QuestManager& QuestManager::instance() {
    static QuestManager instance;
    return instance;
}

void QuestManager::init() {
    // Without a client this does nothing, and no quest update reaches onUpdate until it is called
    // again with one.
    if (GameClient* const client = GameClient::Instance) {
        client->SubscribePacket(&instance(), &QuestManager::onUpdate, true);
    }
}

// The active quest is left alone, so one chosen between two battles is still there and Tick starts
// it once the hero is idle.
void QuestManager::init(Monster& hero, WorldProxy& worldProxy, HeroController& heroController) {
    hero_ = &hero;
    worldProxy_ = &worldProxy;
    heroController_ = &heroController;
    // A task that gave the hero nothing to do in the last battle may do so in this one, so Tick
    // has to try again.
    isForPlayer_ = false;
    fireQuestChanged();
}

// Writes the members directly instead of calling DeactivateQuest, so the controller is not stopped
// and OnQuestChanged is not raised. Without a hero Tick does nothing, and a quest activated now is
// merely stored.
void QuestManager::clear() {
    activeQuest_ = nullptr;
    questBehaviour_ = nullptr;
    hero_ = nullptr;
}

// Null without a hero. createBehaviour and createWay use the result unchecked and rely on
// checkAvailable having passed before them.
const FieldData* QuestManager::curField() const {
    const Monster* const hero = hero_;
    return hero ? &hero->world.fieldData : nullptr;
}

// The task index counts too: a character who is at task 1 of quest 7 does not hold task 0 of it
// any more. The quest itself must not be null.
bool QuestManager::holds(const Quest& quest) const {
    const TeamInfo* const team = Session::getTeamInfo();
    return team && team->quest.findQuest(quest->questId, quest->taskIdx);
}

void QuestManager::updateQuestNpc(bool cheat) {
    const TeamInfo* const team = Session::getTeamInfo();
    if (team && worldProxy_) worldProxy_->npcs().updateQuestNpcs(team->quest.quests, cheat);
}
void QuestManager::fireQuestChanged(bool cheat) {
    const TeamInfo* const team = Session::getTeamInfo();
    if (!team) return;
    // The NPCs come first, so whoever listens to OnQuestChanged finds the field already in line
    // with the quests.
    updateQuestNpc(cheat);
    if (worldProxy_ && activeQuest_) worldProxy_->npcs().remindOf(*activeQuest_);
    OnQuestChanged(activeQuest_.get(), team->quest);
}

// --- The active quest ---

// Makes the hero let go of his enemy and of what he does by himself. On his way from one quest to the next he
// may fight on.
static void interrupt(HeroController& controller, Monster& hero, bool mayFight) {
    controller.useHandler()->SetMainTarget(hero, nullptr);
    using Action = HeroController::AutoActionType;
    const Action action = controller.AutoAction;
    // Collecting is reset in either case, fighting only when mayFight is false, and other auto
    // actions go on.
    if (action == Action::Collect || (action == Action::Battle && !mayFight)) controller.ResetAutoAction();
}

void QuestManager::activateQuest(const Quest& quest, bool fromServer) {
    if (quest && !hero_) { // he is between two battles: the next one begins with it
        // Nothing is checked yet: checkAvailable needs the field of a hero, and it runs when Tick
        // activates the quest in the next battle.
        activeQuest_ = quest;
        return;
    }
    if (!quest || !checkAvailable(*quest)) {
        // Emptied before Stop: if stopping the hero leads back here, the nested call finds no last
        // quest and neither stops him nor raises the change again.
        const Quest last = std::exchange(activeQuest_, nullptr);
        if (last) Stop();
        // Only after Stop, which compares the running behaviour with this one.
        questBehaviour_ = nullptr;
        if (last) fireQuestChanged();
        return;
    }
    // While no controller can act, the present quest and its behaviour stay as they are.
    if (!heroController_ || !heroController_->useHandler()) return;
    // Listeners run before the change, so activeQuest() still gives them the previous quest.
    begun(quest.get());
    interrupt(*heroController_, *hero_, fromServer);
    MYLOG::Log("QuestManager", "activateQuest {0}-{1}", quest->questId, quest->taskIdx);
    activeQuest_ = quest;
    const auto behaviour = createBehaviour(quest);
    // Without this mark Tick would activate the same quest again and again while the hero stands
    // idle.
    isForPlayer_ = !behaviour;
    if (behaviour) {
        // A way made by goOn brings its own handler, which activates the quest again on arrival.
        // Replacing it would lose that step.
        if (!behaviour->onFinished) {
            behaviour->onFinished = [this](bool completed) { OnQuestBehaviourCompleted(completed); };
        }
        // OnHeroBehave compares with this pointer. If it were set later, the quest's own behaviour
        // would pass for a foreign one and end the quest.
        questBehaviour_ = behaviour; // first: the controller tells what it does
        heroController_->Behave(behaviour);
        if (worldProxy_ && worldProxy_->getHero()) QuestPathData::showTo(*worldProxy_->getHero());
    }
    fireQuestChanged();
}

void QuestManager::Stop() {
    MYLOG::Log("QuestManager", "QuestManager.IActionHandler.Stop");
    // The hero is stopped only while he runs the quest's own behaviour. When the quest ends
    // because he has begun something else, that goes on undisturbed.
    if (heroController_ && questBehaviour_ && HeroController::getBehaviour() == questBehaviour_.get()) {
        heroController_->StopMoveHero();
    }
}

void QuestManager::OnHeroBehave(const HeroBehaviour* behaviour) {
    // Null does not end the quest, so it survives the pause between two behaviours. While
    // questBehaviour_ is null, as when the quest waits for the server, whatever else he begins
    // ends it.
    if (behaviour && behaviour != questBehaviour_.get()) DeactivateQuest();
}

void QuestManager::OnQuestBehaviourCompleted(bool completed) {
    // Cleared first, so that Stop, reached through DeactivateQuest, has no behaviour left to halt.
    questBehaviour_ = nullptr;
    if (!completed) return DeactivateQuest();
    // The quest stays active after success. If its task is completed, the request goes out and
    // Tick waits; if not, Tick activates it again as soon as the hero is idle.
    if (activeQuest_ && activeQuest_->completed()) QuestBehaviour_StartQuest::SendStartQuest(activeQuest_);
    fireQuestChanged();
}

// Whether the hero can do anything for it in that field, where he is.
static bool isPlaceFor(const QuestInfo& quest, const FieldData& field) {
    // In a field every quest may go on. Elsewhere the dungeon must be the task's own, or the
    // battle must have been begun for this very quest: with a task for dungeon A, the hero in
    // dungeon B passes only if the battle's parameters carry the quest's id.
    if (field.isField() || quest.category() == QuestCategory::BattleStage) return true;
    if (quest.task() && field.id == quest.task()->dungeonId) return true;
    const auto* const param = dynamic_cast<const QuestDungeonBattleParam*>(CurrentBattle::param());
    return param && param->questId == quest.questId;
}

void QuestManager::Tick() {
    const Monster* const hero = hero_;
    if (!activeQuest_ || !hero) return;
    // Comes before the test for idleness, so a lost task is dealt with even while the hero is
    // busy.
    if (!holds(activeQuest_)) return followLostNews();
    // A quest that is completed only waits for the server, and some wait for the end of this battle.
    const bool waits = isForPlayer_ || activeQuest_->completed() || !isPlaceFor(*activeQuest_, *curField());
    // A hero who is about to move does not count as free, so the quest does not take him over in
    // the middle of it.
    const bool hasTime = !HeroController::getBehaviour() && hero->isIdle(true) && !hero->isMovingDesired();
    // activateQuest would end a quest that is out of place, while waiting keeps it for later. It
    // takes its argument by reference and writes activeQuest_, so it gets a copy that cannot
    // change during the call.
    if (hasTime && !waits) activateQuest(Quest(activeQuest_), false);
}

void QuestManager::DeactiveQuestWhenBattleContents(BattleType battleType) {
    using enum QuestActionType;
    struct Content {
        BattleType battle;
        QuestActionType action; // that may go on there, or None
    };
    // A kind of battle without a row here leaves the active quest untouched.
    static constexpr Content contents[] = {{BattleType::NormalDungeon, GeneralDungeon},
                                           {BattleType::Arena, QuestActionType::Arena},
                                           {BattleType::BossDungeon, BossDungeon},
                                           {BattleType::InfTowerDungeon, InfTowerDungeon},
                                           {BattleType::ResourceDungeon, Resource},
                                           {BattleType::ShowDown_Single, ShowDownSingle},
                                           {BattleType::DatingDungeon, DatingDungeon},
                                           {BattleType::GuildPvP, GuildBattle},
                                           {BattleType::WorldBoss, None},
                                           {BattleType::GuildBattleField, None},
                                           {BattleType::GuildRaid, None},
                                           {BattleType::CastleBattle, None},
                                           {BattleType::GlobalField, None},
                                           {BattleType::GlobalMoba, None}};
    const auto content = std::ranges::find(contents, battleType, &Content::battle);
    if (!activeQuest_ || content == std::end(contents)) return;
    const QuestTask* const task = activeQuest_->task();
    const QuestActionType action = task ? QuestData::GetAction(task->type) : None;
    // An arena task outlives the start of an arena battle, a hunting task does not. The test for
    // None is needed because a task without an action would otherwise match the rows with None and
    // stay active in a WorldBoss battle.
    if (action == None || action != content->action) DeactivateQuest();
}

// --- Whether it is open ---

// The operators may have closed the quests of that chapter.
static ToastKey closedBy(const QuestData& quest, ContentType chapter) {
    // Daily and Special quests share one lock. Quests of other categories are not closed here.
    const bool isMain = quest.category == QuestCategory::Main;
    const bool isDaily = quest.category == QuestCategory::Daily || quest.category == QuestCategory::Special;
    if (!isMain && !isDaily) return ToastKey::Null;
    const ContentLockType kind = isMain ? ContentLockType::MainQuest : ContentLockType::DailyQuest;
    switch (ContentLocks::get().GetQuestLock(kind, chapter)) {
        case ContentLocks::LockType::Disable:
            return Toast::Key("contents.locked.develop");
        case ContentLocks::LockType::Lock:
            return Toast::Key("contents.locked.byserver");
        default:
            return ToastKey::Null;
    }
}

// A missing field, a locked chapter or the wrong place refuses without a word; a closed quest or
// too low a level also shows a toast.
bool QuestManager::checkAvailable(const QuestInfo& quest) const {
    const QuestData* const data = quest.data();
    const FieldData* const field = curField();
    if (!data || !field) return false;
    const ContentType chapter = ContentTypeUtil::GetContentTypeByQuestChapter(data->chapter);
    if (ContentsUnlockStore::lockedBy(chapter).present()) return false;
    ToastKey why = closedBy(*data, chapter);
    // The minimum level is tested for main quests alone, and only if nothing else has closed them,
    // so one toast appears at most. With levelMin 20 a hero of level 19 is refused and one of
    // level 20 passes. hero_ is set here, since the field was found through it.
    if (!why && data->category == QuestCategory::Main && hero_->Level() < data->levelMin) {
        why = Toast::KeyWithParam("quest.lowlevel", {data->levelMin});
    }
    if (why) {
        Toast::ShowMsg(why);
        return false;
    }
    return isPlaceFor(quest, *field);
}

// --- What the hero does for it ---

std::shared_ptr<HeroBehaviour> QuestManager::createBehaviour(const Quest& quest) {
    // Null tells activateQuest that the hero can do nothing here and the task is left to the
    // player.
    const QuestTask* const task = quest->task();
    if (!task) {
        Logger::Error("quest.task is null");
        return nullptr;
    }
    // The way comes before the kind of task is looked at, so the cases below can count on a hero
    // who is already where the task wants him.
    if (const auto way = createWay(quest)) return way;
    const bool isInDungeon = curField()->id == task->dungeonId;
    const auto enterDungeon = [&] {
        return goOn(std::make_shared<QuestBehaviour_EnterDungeon>(quest), quest);
    };
    using enum QuestActionType;
    switch (QuestData::GetAction(task->type)) {
        case StartQuest:
            return std::make_shared<QuestBehaviour_StartQuest>(quest);
        case ReceiveReward:
            return std::make_shared<QuestBehaviour_Reward>(quest);
        case VisitNpc:
            return std::make_shared<QuestBehaviour_VisitNpc>(quest);
        case HuntMonster:
            return std::make_shared<QuestBehaviour_HuntMonster>(quest);
        case GoToDungeon:
            // Once he is inside there is nothing more to do, and the quest rests without being
            // tried again in this battle.
            return isInDungeon ? nullptr : enterDungeon();
        case ClearDungeon:
            // This takes two rounds: outside he enters first, and goOn has the quest activated
            // again; inside, the same case falls through to the clearing.
            if (!isInDungeon) return enterDungeon();
            [[fallthrough]];
        case ClearArea:
            return std::make_shared<QuestBehaviour_ClearDungeon>(quest);
        case Dialog:
            return std::make_shared<QuestBehaviour_Dialog>(quest);
        case Resource:
            return std::make_shared<QuestBehaviour_Resource>(quest);
        case Follow:
            return std::make_shared<QuestBehaviour_Follow>(quest);
        case CharacterLevelUp:
            return std::make_shared<QuestBehaviour_CharacterLevelUp>(quest);
        case EquipLevelUp:
        case EquipStrengthen:
        case EquipPromote:
        case BuyCostume:
        case RegisterLicense:
            return std::make_shared<QuestBehaviour_Window>(quest);
        case CollectItem:
        case CraftItem:
        case GuildBattleWin:
        case GuildBattle:
        case SkillLevelUp:
        case JobLevelUp:
            return std::make_shared<QuestBehaviour>(quest);
        case GeneralDungeon:
        case ExpDungeon:
        case InfTowerDungeon:
        case DailyDungeon:
        case DatingDungeon:
        case ArenaWin:
        case QuestActionType::Arena:
        case ChaosDungeon:
        case ShowDownSingle:
        case BossDungeon:
            return std::make_shared<QuestBehaviour_Dungeon>(quest);
        default:
            return nullptr;
    }
}

// Leads the hero to the field of the task. Null when he is there.
std::shared_ptr<HeroBehaviour> QuestManager::createWay(const Quest& quest) const {
    const QuestTask& task = *quest->task();
    const FieldData& field = *curField();
    // A task that names no field can be worked on from wherever he is.
    if (task.fieldId.empty() || task.fieldId == field.id) return nullptr;
    if (field.isField()) {
        const bool warp = task.type == QuestTaskType::WarpToField;
        return goOn(std::make_shared<MoveToFieldBehaviour>(task.fieldId, task.npcId, warp), quest);
    }
    // For a task with field F and dungeon D, a hero in another open field moves to F, one in D
    // needs no way, and one in some other dungeon waits until he is in F.
    if (field.id == task.dungeonId) return nullptr;
    return goOn(std::make_shared<WaitForFieldBehaviour>(task.fieldId), quest);
}

// Begins the task itself when the hero has arrived.
std::shared_ptr<HeroBehaviour> QuestManager::goOn(std::shared_ptr<HeroBehaviour> way, const Quest& quest) {
    // The quest is captured by value, which keeps the task alive until the way ends. If the way
    // fails, null goes in and the active quest ends.
    way->onFinished = [quest](bool completed) {
        instance().activateQuest(completed ? quest : nullptr, false);
    };
    return way;
}

// --- What the server says ---

// Tells the player of a task on which his character works.
static void showProgress(const QuestInfo& quest) {
    const Text message = QuestDescTool::BuildTaskSuccessMsg(quest);
    const QuestTask* const task = quest.task();
    if (message.empty()) {
        // A completed task that has no text of its own is still announced, through heroNews.
        if (quest.completed()) heroNews.taskDone();
    } else if (task && !task->icon.isEmpty() && IMainUI::instance) {
        IMainUI::instance->popUpMessage(task->icon, message);
    } else {
        Toast::ShowMsg(message);
    }
}

void QuestManager::OnReceiveUpdateQuest(const List<Quest>& quests,
                                        const List<std::shared_ptr<RewardInfo>>& rewards) {
    TeamInfo* const team = Session::getTeamInfo();
    if (!team) return;
    for (const auto& quest : quests) {
        // Runs before the log is handed to QuestProgress::take, so holds answers from the tasks as
        // they stood before this news.
        if (quest && holds(quest)) showProgress(*quest);
    }
    const auto done = QuestProgress::take(team->quest, quests);
    bool endsDaily = false;
    for (const auto& task : done) {
        if (worldProxy_) worldProxy_->npcs().fireTaskComplete(task->questId, task->taskIdx);
        // Worked out anew in each pass, because followActiveQuest may have put another quest in
        // activeQuest_.
        const bool isActive =
            activeQuest_ && activeQuest_->questId == task->questId && activeQuest_->taskIdx == task->taskIdx;
        // Set only when a daily quest was the active one and no further quest comes after it.
        if (isActive && !followActiveQuest(*task)) endsDaily = task->category() == QuestCategory::Daily;
    }
    // Ends a task that has left the log without another taking its place, for instance when the
    // table names a next quest that the log does not hold yet.
    if (activeQuest_ && !holds(activeQuest_)) DeactivateQuest();
    // Has to follow the steps above, because it compares the chapter of the finished quest with
    // that of the quest active now.
    celebrate(done, activeQuest_.get());
    if (endsDaily) AutoDailyQuest::StartCurrentChapterDailyQuest();
    for (const auto& reward : rewards) Session::instance()->applyReward(reward.get());
    fireQuestChanged();
}

// The character no longer has the active task. If it was done, the news was lost with the connection, and the
// hero goes on as if he had heard it. Else the task was taken back.
void QuestManager::followLostNews() {
    // A copy, since followActiveQuest may replace activeQuest_ while the old task is still needed
    // below.
    const Quest last = activeQuest_;
    const bool goesOn = followActiveQuest(*last);
    // Still the same quest means that no next one was activated.
    if (activeQuest_ == last) DeactivateQuest();
    // Without this test a daily quest that was taken back would start the next one as if it had
    // been done.
    const bool isDone = last->data() && Session::getTeamInfo()->quest.HasCleared(*last->data());
    if (!goesOn && isDone && last->category() == QuestCategory::Daily)
        AutoDailyQuest::StartCurrentChapterDailyQuest();
}

// Goes on to the next task, or to the quest that this one opens. False when there is none.
bool QuestManager::followActiveQuest(const QuestInfo& done) {
    const QuestTotalInfo& log = Session::getTeamInfo()->quest;
    // Looks for the same quest at another task first, then for task 0 of the quest that comes next
    // in the table. After 7-0 that is 7-1 if the log has it, else 8-0 if quest 8 follows 7.
    if (const Quest next = log.findQuest(done.questId)) {
        activateQuest(next, true);
        if (IMainUI::instance) IMainUI::instance->showQuestStartPopUp(*next);
        return true;
    }
    const QuestData* const nextQuest = Data::QuestTable()->getNextQuest(done.questId);
    const Quest next = nextQuest ? log.findQuest(nextQuest->id, 0) : nullptr;
    if (next) activateQuest(next, true);
    // True as soon as the table names a next quest, even if the log does not hold it yet, so only
    // the end of a chain lets the caller start another daily quest.
    return nextQuest;
}

// The first main quest among them counts.
void QuestManager::celebrate(const QuestProgress::Quests& done, const QuestInfo* activeQuest) {
    if (done.empty()) return;
    const auto isMain = [](const auto& quest) { return quest->category() == QuestCategory::Main; };
    const auto main = std::ranges::find_if(done, isMain);
    // Null when no main quest is among them. The usual sound is played all the same.
    const QuestData* const ended = main == done.end() ? nullptr : (*main)->data();
    if (ended && !ContentLocks::get().isLock(ContentLockType::DisableAppReview, true) &&
        ended->id == AppReviewMgr::TargetQuestId) {
        AppReviewMgr::callAppReview();
    }
    const QuestData* const next = activeQuest ? activeQuest->data() : nullptr;
    // From chapter 2 to 3 the chapter sound is played, within chapter 2 the usual one. Without an
    // active quest it does not count as a new chapter.
    const bool isNewChapter = ended && next && next->chapter > ended->chapter;
    SoundPlayer::PlaySfx(isNewChapter ? "quest_chapter_clear" : "completequest");
    const ContentsUnlockStore* const contents = ContentsUnlockStore::Instance;
    if (isNewChapter && contents) heroNews.contentsOpen(contents->getFirstUnlocks());
}

} // namespace game
