// How players get from field to field: each way sends a request, and the server's new battle brings its
// scene.
#include "client/app/loading/UnifiedSceneManager.h"
#include "client/app/log/MYLOG.h"
#include "client/app/status/VersionCheckModule.h"
#include "client/assets/download/HopelessDownloadException.h"
#include "client/assets/loading/AssetLoader.h"
#include "client/battle/control/HeroController.h"
#include "client/battle/control/IBattleUI.h"
#include "client/battle/presentation/effects/EffectTable.h"
#include "client/battle/scenes/FieldBattleSceneParam.h"
#include "client/battle/view/Combatant.h"
#include "client/battle/view/WorldProxy.h"
#include "client/field/loading/FieldDataResourceHelper.h"
#include "client/field/loading/LoadingUI.h"
#include "client/net/LostLine.h"
#include "client/net/NetMsgExtension.h"
#include "client/net/Refusals.h"
#include "client/net/session/CurrentBattle.h"
#include "client/net/session/Session.h"
#include "client/ui/buttons/ContentLocks.h"
#include "client/ui/messages/MessageWindow.h"
#include "client/ui/toasts/Toast.h"
#include "client/ui/windows/IMainUI.h"
#include "client/widgets/popups/WarpFieldPopUp.h"
#include "core/text/StringExtention.h"
#include "core/time/TimeUtil.h"
#include "data/field/FieldTable.h"
#include "data/framework/Data.h"
#include "data/rewards/PriceInfo.h"
#include "engine/loop/FrameLoop.h"
#include "engine/objects/Scenes.h"
#include "messages/battle/Movement.h"
#include "messages/travel/Warps.h"

namespace game {

using NetMsg::WarpToField;

// Has what the hero does by himself end with its next update, because this may be called from within one.
static void giveUp() {
    if (HeroBehaviour* const behaviour = HeroController::getBehaviour()) behaviour->giveUp();
}

// An empty callback also replaces the one before, so a callback left by an earlier move does not
// run after this one's load. Raising the counter makes a GoToBattleCheck that still waits for its
// download end without moving.
static void begin(const FieldBattleSceneParam::PostLoad& postloadCallback) {
    UnifiedSceneManager::postLoadCallback = postloadCallback;
    FieldBattleSceneParam::CheckOutGoToBattle();
}

// --- The moves ---

void FieldBattleSceneParam::GoToBattle(const std::string& fieldId, bool useWarpPoint,
                                       const std::string& portalId, const PostLoad& postloadCallback) {
    begin(postloadCallback);
    if (ContentLocks::get().isLock_Field(fieldId, true)) return giveUp();
    WarpToField msg;
    msg.fieldId = fieldId;
    msg.portalId = portalId;
    msg.useWarpPoint = useWarpPoint;
    if (!CheckPkDeathPenalty(fieldId, msg)) giveUp();
}

void FieldBattleSceneParam::WarpToBattle(const std::string& fieldId, bool useWarpPoint,
                                         const std::string& npcId, const PostLoad& postloadCallback) {
    begin(postloadCallback);
    // Unlike in GoToBattle, a lock does not end the move: the request then names the field from
    // getSafeField.
    const bool isLocked = ContentLocks::get().isLock_Field(fieldId, false);
    WarpToField msg;
    msg.fieldId = isLocked ? ContentLocks::get().getSafeField(fieldId) : fieldId;
    msg.portalId = npcId;
    msg.useWarpPoint = useWarpPoint;
    msg.questWarp = true;
    if (!CheckPkDeathPenalty(fieldId, msg)) giveUp();
}

void FieldBattleSceneParam::GoToLocalWarp(const std::string& fieldId, const std::string& portalId,
                                          const PostLoad& postloadCallback) {
    begin(postloadCallback);
    if (ContentLocks::get().isLock_Field(fieldId, true)) return giveUp();
    NetMsg::WarpToPortal request;
    request.fieldId = fieldId;
    request.portalId = portalId;
    NetMsgExtension::Request(request, [](const NetMsg::WarpToPortal::Result&) {
        // Looked up when the answer arrives, not when the request is sent, because the world or
        // the hero may be gone by then.
        Combatant* const hero = WorldProxy::instance() ? WorldProxy::instance()->getHero() : nullptr;
        if (hero) hero->spawn(0.1f, true, EtcEffId::appearpc, false);
        MYLOG::Log("FieldBattleSceneParam", "NetMsg.WarpToPortal.Result");
    });
}

void FieldBattleSceneParam::GoBackToField(const PostLoad& postloadCallback,
                                          const std::function<void()>& refused) {
    UnifiedSceneManager::postLoadCallback = postloadCallback;
    Request(WarpToField(), refused);
}

void FieldBattleSceneParam::GoBackToFieldWithDelay(int32_t checkHashCode, const PostLoad& postloadCallback) {
    constexpr uint32_t patience = 10; // seconds
    const uint32_t now = TimeUtil::GetCurrentUSec();
    // If the same window asks at 100 and again at 105, the second call is dropped, and its
    // callback with it; at 110 it passes. A dropped call does not extend the wait. Another hash
    // code passes at once and becomes the one remembered. Should the clock step back, the unsigned
    // difference wraps to a huge number and the call passes.
    if (checkHashCode == preBackToFieldRequestHash_ && now - preRequestCheckTime_ < patience) return;
    preBackToFieldRequestHash_ = checkHashCode;
    preRequestCheckTime_ = now;
    GoBackToField(postloadCallback);
}

// Tells the server first where he stands, as he comes back there.
void FieldBattleSceneParam::LeaveQuestDungeon(const std::string& fieldId, Monster& hero,
                                              const PostLoad& postloadCallback) {
    begin(postloadCallback);
    NetMsg::MoveState state;
    state.monsterUid = hero.getUid();
    state.dirIdx = -1;
    state.pos = Vec3{hero.getPos().x, hero.getPos().y, hero.getPos().z};
    state.riding = hero.isRiding();
    NetMsgExtension::Request(state);
    // An empty id skips the lock check and stays empty in the request.
    const bool isLocked = !fieldId.empty() && ContentLocks::get().isLock_Field(fieldId, false);
    WarpToField msg;
    msg.fieldId = isLocked ? ContentLocks::get().getSafeField(fieldId) : fieldId;
    Request(msg, [] { // who has to stay finds the exit in the main menu, which a result has hidden
        if (IMainUI::instance) IMainUI::instance->openMainMenu();
    });
}

Routine FieldBattleSceneParam::untilBack() {
    co_await until([] { return !isLineSilent(); }); // it may be lost soon
    const GameClient* const client = GameClient::Instance;
    if (client && client->IsConnected(false)) co_return;
    // This Ref turns null once the old world is destroyed, which is how the wait below tells a new
    // battle from the lost one. Then a hero must be there and the loading screen gone. If there
    // was no world to begin with, only those last two count.
    const Ref<WorldProxy> lost = WorldProxy::instance();
    co_await until([lost] { return !lost && CurrentBattle::hero() && !Scenes::find<LoadingUI>(); });
}

Routine FieldBattleSceneParam::GoToBattleCheck(std::string fieldId, bool useWarpPoint, std::string portalId,
                                               PostLoad postloadCallback) {
    const FieldData* const field = Data::FieldTable()->Get(fieldId);
    if (!field) co_return giveUp();
    // With ticket 7, any later move or load raises the counter to 8, and the comparison after the
    // download ends this routine. It is drawn only after the field was found, so an unknown id
    // does not disturb another waiting move.
    const int32_t ticket = CheckOutGoToBattle();
    const bool asks = VersionCheckModule::serverstatus().OdrSetting.ShowDownloadConfirm;
    const auto bundles = FieldDataResourceHelper::GetBundlesForLevel(field->map);
    const int64_t size = co_await AssetLoader::CalcDownloadSize(bundles);
    // The player is asked only if the server's setting wants it and something is left to download.
    const bool showMsgWnd = asks && size > 0;
    const auto answer = co_await MessageWindow::ShowConfirmWindowIfAsync(
        showMsgWnd, "downloadconfirm.fielddataresource", {StringExtention::SizeSuffix(size, 1)});
    if (answer != MessageWindowResultType::Yes) co_return giveUp();
    // When the setting is on, the move waits for the bundles and a hopeless download ends it.
    // Otherwise the download runs in a routine of its own and the move goes on at once, perhaps
    // before the bundles are ready.
    if (asks) {
        try {
            co_await AssetLoader::MakeReady(bundles);
        } catch (const HopelessDownloadException& e) {
            MessageWindow::ShowOk("errormsgs", e.what());
            co_return giveUp();
        }
    } else {
        GlobalRoutine::Get(AssetLoader::MakeReady(bundles));
    }
    // Ends without giveUp, because a later move or load has taken over and what the hero does now
    // may belong to that one.
    if (ticket != gotoBattleCheck_) co_return;
    if (showMsgWnd) Toast::ShowMsg(Toast::Key("downloadcompleted.fielddataresource"));
    WarpFieldPopUp* const popUp = IBattleUI::instance ? IBattleUI::instance->warpFieldPopUp() : nullptr;
    if (!popUp) co_return GoToBattle(fieldId, useWarpPoint, portalId, postloadCallback);
    popUp->Show(fieldId, portalId, false, false, useWarpPoint, postloadCallback);
}

// --- Whom other players have killed often pays to come where they fight ---

constinit Event<> FieldBattleSceneParam::barredFromPk;

// True if the field charges the penalty, the team's penalty is active now and its content lock is
// not set. The price may stay absent even then, which means that entry cannot be bought.
static bool hasPenalty(const std::string& fieldId, Maybe<PriceInfo>& priceToEnter) {
    TeamInfo* const team = Session::getTeamInfo();
    return team && Data::FieldTable()->Get(fieldId)->isPKDeathPenaltyArea() &&
           team->team.IsPkDeathPenaltyActive(TimeUtil::GetCurrentUSec(), priceToEnter) &&
           !ContentLocks::get().isLock(ContentLockType::PkDeathPenalty, false);
}

static void tellBarred() {
    Toast::ShowMsg(Toast::Key("errormsgs", "pkdeath.penatyactive"));
    FieldBattleSceneParam::barredFromPk();
}

// Sends the request, if need be after the player has agreed to pay. False when he cannot go there.
bool FieldBattleSceneParam::CheckPkDeathPenalty(const std::string& fieldId, const WarpToField& msg) {
    // Must come before hasPenalty, which dereferences the table entry without a check.
    if (!Data::FieldTable()->Get(fieldId)) return false;
    Maybe<PriceInfo> price;
    if (!hasPenalty(fieldId, price)) {
        Request(msg);
        return true;
    }
    if (!price.present()) {
        tellBarred();
        return false;
    }
    // Copies the id, message and price, since the answer comes after this method has returned.
    const auto answered = [=](MessageWindowResultType answer) {
        if (answer != MessageWindowResultType::Yes) {
            tellBarred();
            return giveUp();
        }
        Maybe<PriceInfo> now;
        // If the player agreed to 100 points and the price is now 200, or of another type, or
        // gone, his consent no longer fits. The check then starts over: it asks again with the new
        // price, or tells him that he is barred.
        const bool isOther = hasPenalty(fieldId, now) &&
                             (now.absent() || now->type != price->type || now->point != price->point);
        if (isOther) { // he was killed again meanwhile
            if (!CheckPkDeathPenalty(fieldId, msg)) giveUp();
            return;
        }
        WarpToField paid = msg;
        paid.forceEnterToPk = true;
        Request(paid);
    };
    // The window's result is passed on, so a false from it makes the caller give up just as a bar
    // does.
    return MessageWindow::ShowPriceYesNo(*price, "confirm.pkdeathpenalty.enterwithprice", answered);
}

void FieldBattleSceneParam::Request(const WarpToField& request, const std::function<void()>& refused) {
    const auto answered = [](const WarpToField::Result&) { // a global server is for contents, not for fields
        GameClient* const client = GameClient::Instance;
        client->SetDisconnectingGlobalServer(true);
        if (client->IsConnected(true)) client->DisconnectWithGlobalServer();
    };
    constexpr int32_t patienceMs = 30'000;
    // Frame time counts in seconds: a request sent at 100.0 has its end at 130.0.
    const double end = FrameLoop::realTime() + patienceMs / 1000;
    // Holds the behaviour that was active when the request went out, so a failure does not end one
    // that the hero has begun since.
    const auto failed = [=, behaviour = Ref(HeroController::getBehaviour())](const ReqError& error) {
        // Unanswered means that the full 30 s passed on a line that is not lost. A failure after
        // 12 s without a refusal is not that, so no toast appears and the behaviour goes on. A
        // refusal ends the behaviour without the timeout toast.
        const bool isUnanswered = !isRefused(error) && !isLineLost() && FrameLoop::realTime() >= end;
        if (isUnanswered) Toast::ShowMsg(Toast::Key("errormsgs", "timeout"));
        if (behaviour && (isRefused(error) || isUnanswered))
            behaviour->giveUp(); // else the line is lost: he tries again
        // Runs after every failure, a lost line included, not only after a refusal; DungeonUI
        // relies on it to clear the ticket timer's isExiting.
        if (refused) refused();
    };
    NetMsgExtension::Request(request, NetMsgExtension::OnResult<WarpToField>(answered), failed, patienceMs);
}

} // namespace game
