/*
 * Runs tutorials one after the other in a single window. A request begins at once when there is no
 * window and otherwise waits in reserved_; closeTutorialWindow then begins the next one or
 * destroys the window. ableCheckTutorialType has to fill able_ first, or ShowTutorial and the
 * registrations do nothing. Actions and targets are registered by type and step number while the
 * window exists, and are looked up by counters that restart with each tutorial. What was passed is
 * read from the session's TeamInfo and reported to the server with ChangeTutorialState.
 */
#include "client/hud/tutorials/TutorialMgr.h"

#include <algorithm>

#include "battle/monsters/Monster.h"
#include "client/app/log/MYLOG.h"
#include "client/battle/control/quests/AutoDailyQuest.h"
#include "client/hud/MainUI.h"
#include "client/hud/tutorials/BeginnerTutorialPopUp.h"
#include "client/hud/tutorials/TutorialInfoElement.h"
#include "client/hud/tutorials/TutorialMainWindow.h"
#include "client/net/NetMsgExtension.h"
#include "client/net/session/CurrentBattle.h"
#include "client/net/session/Session.h"
#include "client/ui/buttons/ContentLocks.h"
#include "data/framework/Data.h"
#include "data/tutorials/BeginnerTutorialTable.h"
#include "data/tutorials/TutorialInfoTable.h"
#include "engine/device/Preferences.h"
#include "messages/character/Settings.h"
#include "state/TeamInfo.h"

namespace game {

using NetMsg::ChangeTutorialState;

constexpr const char* resrcPath = "ui/Windows/TutorialMainWindow";
constexpr const char* firstQuestKey = "firstQuestAutoStarted";

Routine TutorialMgr::DoInit(TaskToken) {
    firstQuestAutoStarted_ = Preferences::number(firstQuestKey) != 0;
    co_return;
}
void TutorialMgr::DoRelease() {
    // Both are static and would outlive the module, the action together with all it captured.
    curDoneTutorialType = TutorialInfoType::None;
    linkAction_QuestStart = nullptr;
}

// --- What there is ---

bool TutorialMgr::isShowTutorial() {
    return Instance && Instance->tutorialWindow_;
}
bool TutorialMgr::isCurTutorial(TutorialInfoType checkType) {
    return isShowTutorial() && Instance->tutorialWindow_->isCurTutorial(checkType);
}

bool TutorialMgr::judgeTutorialPassed(TutorialInfoType eType) {
    const TeamInfo* const team = Session::getTeamInfo();
    // Without a team nothing counts as passed.
    return !DevMode && team && team->IsTutorialPassed(eType);
}

const TutorialInfoData* TutorialMgr::dataOf(TutorialInfoType eType) {
    const auto* const table = Data::TutorialInfoTable();
    const TutorialInfoData* const data = table ? table->GetTutorialInfoData(eType) : nullptr;
    // Disabled or locked data counts as none, so OnShow then looks among the elements laid out in
    // the window.
    const bool draws =
        data && !data->disabled && !ContentLocks::get().isLock(ContentLockType::DataTutorial, false);
    return draws ? data : nullptr;
}

// Collects the tutorials that there are: those built into the window, and those of the table. A tutorial that
// is shown meanwhile stays.
void TutorialMgr::ableCheckTutorialType() {
    // Collected once per instance. A failed load leaves checkAbleList_ unset, so a later call
    // tries again.
    if (!Instance || Instance->checkAbleList_) return;
    const bool wasShown = isShowTutorial();
    if (!wasShown && !Instance->loadWindow()) return;
    auto& able = Instance->able_;
    able.clear();
    for (const auto& element : Instance->tutorialWindow_->elementList) {
        if (element) able.insert(element->curType);
    }
    if (const auto* const table = Data::TutorialInfoTable()) {
        for (const TutorialInfoData* const data : table->GetAll()) {
            if (!data->disabled) able.insert(data->Id);
        }
    }
    Instance->checkAbleList_ = true;
    // A window loaded just to read its elements is taken down again.
    if (!wasShown) closeTutorialWindow(0);
}

// --- Shown one after the other ---

void TutorialMgr::ShowTutorial(SceneObject* parentObj, TutorialInfoType eType) {
    if (judgeTutorialPassed(eType) || !Instance || !Instance->able_.contains(eType)) return;
    Instance->accept({parentObj, eType, false});
}
// Skips both checks of ShowTutorial, and the flag keeps the request from being dropped later
// because it was passed or its parent is inactive. Registrations still need the type in able_.
void TutorialMgr::ForceShowTutorial(SceneObject* parentObj, TutorialInfoType eType) {
    if (Instance) Instance->accept({parentObj, eType, true});
}

void TutorialMgr::accept(Request request) {
    // Cleared for every request that gets here, even one that is then dropped or has to wait.
    curDoneTutorialType = TutorialInfoType::None;
    if (MainUI::instance && MainUI::instance->isDeathShown()) return; // who has fallen must be able to get up
    if (!tutorialWindow_) {
        if (loadWindow()) begin(request);
    } else if (!std::ranges::count(reserved_, request.tutorialType, &Request::tutorialType)) {
        reserved_.push_back(std::move(request));
    }
}

bool TutorialMgr::loadWindow() {
    tutorialWindow_ = Templates::make<TutorialMainWindow>(resrcPath, nullptr);
    // begin turns it on; ableCheckTutorialType only reads its elements.
    if (tutorialWindow_) tutorialWindow_->object()->setActive(false);
    return tutorialWindow_;
}

void TutorialMgr::begin(const Request& request) {
    // Steps count from 1. This is set before OnShow, which may already ask for the first target.
    // Registered actions and targets stay, because they are keyed by type and may belong to a
    // tutorial that waited.
    linkActionCurSeq_ = magneticCurIdx_ = 1;
    tutorialWindow_->object()->setActive(true);
    tutorialWindow_->OnShow(request.parentObj, request.tutorialType);
}

// The next tutorial that waits. Those that were passed meanwhile, or whose window is closed, are dropped.
TutorialMgr::Request TutorialMgr::getAbleReserveTutorial() {
    while (!reserved_.empty()) {
        // A copy, because erase destroys the element.
        const Request next = reserved_.front();
        reserved_.erase(reserved_.begin());
        if (!next.parentObj) continue;
        // A forced one needs no more than a parent that exists; others need it active and must not
        // have been passed.
        if (next.force || (next.parentObj->active() && !judgeTutorialPassed(next.tutorialType))) return next;
    }
    return {};
}

void TutorialMgr::closeTutorialWindow(uint32_t wndObjId) {
    if (!Instance) return;
    auto& window = Instance->tutorialWindow_;
    const uint32_t parentId = window ? window->getParentId() : 0;
    // With a tutorial over object 7, a call with 9 does nothing, while 7 or 0 ends it. A tutorial
    // without a parent ends with any id.
    if (wndObjId != 0 && parentId != 0 && wndObjId != parentId) return;
    const Request next = Instance->getAbleReserveTutorial();
    const bool isThere = next.tutorialType != TutorialInfoType::None;
    if (isThere) {
        // An existing window is used again, so what was registered for the next tutorial is kept.
        window ? Instance->begin(next) : ShowTutorial(next.parentObj, next.tutorialType);
    } else if (window) {
        Instance->end();
    }
}

// Call it when no request is left to begin. Actions, targets and counters go with the window,
// while triggers_ stay, as they wait for tutorials still to come.
void TutorialMgr::end() {
    tutorialWindow_->object()->setActive(false);
    tutorialWindow_->Destroy();
    tutorialWindow_ = nullptr;
    linkActions_.clear();
    targets_.clear();
    linkActionCurSeq_ = magneticCurIdx_ = 0;
}

void TutorialMgr::forceEndTutorial() {
    // Just the current one ends; one that waits may follow at once.
    if (isShowTutorial()) Instance->tutorialWindow_->CloseTutorialWindow();
}
void TutorialMgr::giveWay() {
    if (!isShowTutorial()) return;
    // Emptied first, or giveUp would begin the next tutorial instead of removing the window.
    Instance->reserved_.clear();
    Instance->tutorialWindow_->giveUp();
}
void TutorialMgr::changeParentObj(SceneObject* newParentObj) {
    if (isShowTutorial()) Instance->tutorialWindow_->changeParentObj(newParentObj);
}

// --- What their steps do and point at ---

void TutorialMgr::registerLinkAction(TutorialInfoType eType, int32_t actionNum, Action linkAction) {
    // Call this after ShowTutorial, since it is ignored while there is no window. A second action
    // for the same step replaces the first.
    if (Instance && Instance->mayRegister(eType)) {
        Instance->linkActions_[{eType, actionNum}] = std::move(linkAction);
    }
}

// A tutorial without data may register several targets for a step: all callbacks are called, and the last one
// decides.
void TutorialMgr::registerDynamicTransform(TutorialInfoType eType, int32_t transformNum, Target callback) {
    if (!Instance || !Instance->mayRegister(eType)) return;
    Target& target = Instance->targets_[{eType, transformNum}];
    if (target && !dataOf(eType)) {
        // The earlier callback is copied before target is overwritten; by reference the lambda
        // would call itself. With A, B and C registered in turn, they run in that order and the
        // result of C counts.
        target = [earlier = target, callback] {
            earlier();
            return callback();
        };
    } else {
        target = std::move(callback);
    }
}

void TutorialMgr::processActionDic(TutorialInfoType eType, int32_t actionNum) {
    if (!Instance) return;
    const auto found = Instance->linkActions_.find({eType, actionNum});
    if (found == Instance->linkActions_.end()) return;
    const Action action = found->second; // it may end the tutorial
    action();
}
void TutorialMgr::processAction(TutorialInfoType eType) {
    // The counter moves on only if the step has an action, so a tap before registration skips
    // nothing. With actions 1 and 2, two calls run them and a third leaves the counter at 3.
    if (!Instance || !Instance->linkActions_.contains({eType, Instance->linkActionCurSeq_})) return;
    // The counter is raised before the action runs, so an action that begins another tutorial
    // leaves it at the 1 set by begin.
    processActionDic(eType, Instance->linkActionCurSeq_++);
}

Rect* TutorialMgr::processMagneticTransform(TutorialInfoType eType, int32_t magneticIdx) {
    if (!Instance) return nullptr;
    const auto found = Instance->targets_.find({eType, magneticIdx});
    // Null means either that nothing is registered or that the callback found nothing to point at.
    return found == Instance->targets_.end() ? nullptr : found->second();
}
int32_t TutorialMgr::GetCurMargeticTransformIdx() {
    // Each call uses up a number: 1, 2, 3 after begin. Ask once per target and keep the result.
    return Instance ? Instance->magneticCurIdx_++ : 0;
}

void TutorialMgr::setTriggerTutorial(TutorialInfoType eType, Action triggerAction) {
    if (judgeTutorialPassed(eType) || !Instance || !Instance->able_.contains(eType)) return;
    // The first action set for a type stays; later ones are ignored until it has run or the type
    // is passed.
    Instance->triggers_.try_emplace(eType, std::move(triggerAction));
}
void TutorialMgr::activateTriggerTutorial(TutorialInfoType eType) {
    if (!Instance) return;
    // Taken out before it runs, so it runs once and may itself set a new trigger for the type.
    const auto trigger = Instance->triggers_.extract(eType);
    if (trigger) trigger.mapped()();
}

// --- Passed ---

void TutorialMgr::onTutorialInfoPassed(TutorialInfoType eType) {
    if (judgeTutorialPassed(eType)) return;
    // Otherwise a trigger set earlier could still start what has just been passed.
    if (Instance) Instance->triggers_.erase(eType);
    changeTutorialStateAsync(eType, false);
}

void TutorialMgr::changeTutorialStateAsync(TutorialInfoType tutorialInfoType, bool byCheat,
                                           std::function<void(const std::shared_ptr<RewardInfo>&)> then) {
    const TeamInfo* const team = Session::getTeamInfo();
    // Asks the team directly, because judgeTutorialPassed says no in DevMode and would let passed
    // ones be sent again.
    if (!team || (!byCheat && team->IsTutorialPassed(tutorialInfoType))) return;
    ChangeTutorialState request;
    request.tutorialInfoType = tutorialInfoType;
    request.byCheat = byCheat;
    NetMsgExtension::Request(request,
                             NetMsgExtension::OnResult<ChangeTutorialState>([then](const auto& reply) {
                                 // Optional, and held by value, since the reply comes after this
                                 // function has returned.
                                 if (then) then(reply.reward);
                             }));
}

void TutorialMgr::startTutorialAsync(TutorialInfoType tutorialInfoType, bool force) {
    changeTutorialStateAsync(tutorialInfoType, force, [=](const std::shared_ptr<RewardInfo>& reward) {
        // Without a reward in the reply, or once MainUI is gone, nothing pops up.
        if (reward && MainUI::instance) MainUI::instance->showBeginnerTutorialPopUp(tutorialInfoType, reward);
    });
}

// --- Beginners ---

// After a revival the player is where he wants to be, so nothing leads him to another field.
void TutorialMgr::onRevived(bool) {
    onQuestDungeonFailed(false);
}

void TutorialMgr::onQuestDungeonFailed(bool moveToRecommendedFieldAfterRevive) {
    if (!Instance) return;
    // With the flag set no beginner tutorial is offered, even if the move itself is locked.
    if (moveToRecommendedFieldAfterRevive) return MoveToRecommendField();
    const TutorialInfoType offered = GetAvailableBeginnerTutorial();
    if (offered != TutorialInfoType::None) startTutorialAsync(offered, false);
}

void TutorialMgr::MoveToRecommendField() {
    const Monster* const hero = CurrentBattle::hero();
    if (!hero || ContentLocks::get().isLock(ContentLockType::MoveToRecommendedFieldAfterRevive, true)) return;
    MYLOG::Log("TutorialMgr", "MoveToRecommendField");
    AutoDailyQuest::StartRecommendedDailyQuestAuto(hero->Level());
}

TutorialInfoType TutorialMgr::GetAvailableBeginnerTutorial() {
    const TeamInfo* const team = Session::getTeamInfo();
    const auto* const table = Data::BeginnerTutorialTable();
    if (!team || !table || ContentLocks::get().isLock(ContentLockType::BeginnerTutorial, false)) {
        // None also stands for a missing team or table, so callers need a single check.
        return TutorialInfoType::None;
    }
    const BeginnerTutorialData* const available = table->GetAvailable(*team);
    return available ? available->Id : TutorialInfoType::None;
}

void TutorialMgr::QuestAutoStart() {
    // The flag is set and saved before the action runs, so linkAction_QuestStart has to be there
    // before the first call, which uses up the one start.
    if (!Instance || std::exchange(Instance->firstQuestAutoStarted_, true)) return;
    Preferences::set(firstQuestKey, 1);
    Preferences::save();
    if (linkAction_QuestStart) linkAction_QuestStart();
}

} // namespace game
