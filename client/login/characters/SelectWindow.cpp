/*
 * Runs the screen where a player picks a character, enters the game with it, deletes it or leaves
 * to make another. selectTeam keeps the team record and the unit generated from it in step, and
 * DoInvalidate draws the grid and the details from them. The list belongs to LoginModule and is
 * reached through teams(), which throws when there is none. onFrame watches for characters that
 * drop out of the list and for the back button. Entering the game is a coroutine that can outlast
 * the window, with locked_ barring a second start meanwhile.
 */
#include "client/login/characters/SelectWindow.h"

#include "battle/monsters/MonsterGenerator.h"
#include "client/app/storage/HeroDependency.h"
#include "client/field/loading/SceneLoader.h"
#include "client/login/characters/CharacterScene.h"
#include "client/net/login/LogInProcess_SelectTeam.h"
#include "client/net/stores/MailStock.h"
#include "client/platform/services/PelandroMgr.h"
#include "client/platform/signin/LoginExceptions.h"
#include "client/store/InAppMgr.h"
#include "client/store/history/PurchaseInfoWindow.h"
#include "client/texts/FieldDescTool.h"
#include "client/ui/buttons/BackButtonHandler.h"
#include "client/ui/windows/Window.h"
#include "core/containers/RandomPicks.h"
#include "core/random/MersenneTwister.h"
#include "core/text/TextUtil.h"
#include "core/time/GameTime.h"
#include "data/parameters/GameParameters.h"
#include "messages/login/Teams.h"
#include "records/units/MonsterInfo.h"

namespace game {

AUTHORED(SelectWindow, WidgetWindow, rows<SelectChrSlot>(slotGrid), desc, tmp_chrname, tmp_lastSavedField,
         Btn_Delete, Btn_Confirm, Btn_GotoLogin, lockObj,
         within(wndDeleteConfirm, tmp_deletename, deletenameInput, Btn_DeleteConfirm, Btn_Cancel),
         modelViewer)

namespace {

constexpr const char* standing = "LobbyAni_stand";
// The grid is padded up to this number: one character gives max(1, 4) = 4 places, while six
// characters give 6.
constexpr int32_t leastSlots = 4;

const std::string& selectSeqName() {
    static const std::vector<std::string> names{"select_ani_1", "select_ani_2", "select_ani_3",
                                                "select_ani_4", "select_ani_5"};
    return ContainerExtention::Pick(names, MersenneTwister::instance);
}

LoginStep::TeamList& teams() {
    const auto list = LoginModule::Instance->teamList();
    if (!list) throw InvalidOperationException("Nobody has signed in");
    return *list;
}

// Whether the store has refunded something that the player had bought.
bool hasVoidedPurchase() {
    return InAppMgr::purchases.HasVoidedPurchase() &&
           !ContentLocks::get().isLock(ContentLockType::DisableRefundLock, true);
}

// Opens the list of purchases, where the player can pay for it again.
void showPurchases() {
    if (InAppMgr::IsAbleInAppSystem()) PurchaseInfoWindow::ShowWnd(true);
}

} // namespace

void SelectWindow::onCreate() {
    GUIHelper::AddButtonHandler(
        Btn_Confirm, [this] { OnConfirm(); }, "btn_login");
    GUIHelper::AddButtonHandler(Btn_Delete, [this] { OnDelete(); });
    GUIHelper::AddButtonHandler(Btn_DeleteConfirm, [this] { OnDeleteConfirm(); });
    GUIHelper::AddButtonHandler(Btn_Cancel, [this] { wndDeleteConfirm->setActive(false); });
    GUIHelper::AddButtonHandler(Btn_GotoLogin, [this] { OnGoToLogin(); });
    loadFirstSeqName_ = standing;
}

void SelectWindow::Show(bool show) {
    if (show) {
        // A choice made earlier is kept. The last character played is taken only when there is
        // none, and the choice stands before the window is shown.
        if (!selectedTeam_) selectTeam(teams().lastLoggedInTeam());
        wndDeleteConfirm->setActive(false);
        setLocked(false);
    }
    WidgetWindow::Show(show);
    if (!show || !hasVoidedPurchase()) return;
    showPurchases();
    MessageWindow::ShowOk("purchase.reqrepurchase");
}

void SelectWindow::setLocked(bool locked) {
    locked_ = locked;
    lockObj->setActive(locked);
}

// --- What it shows ---

void SelectWindow::DoInvalidate() {
    slotGrid->SetData(this, true);
    showCharacter();
}

int32_t SelectWindow::count() const {
    return std::max(teams().Count(), leastSlots);
}

// The grid may ask for more places than the list has records, because count() pads it. An index
// past the end gets a null record, which the slot draws as an empty place.
void SelectWindow::Set(int32_t idx, SceneObject& obj, bool) {
    const auto& list = teams().teamlist;
    const auto team = static_cast<std::size_t>(idx) < list.size() ? list[idx] : nullptr;
    auto& slot = obj.need<SelectChrSlot>();
    // The test for a record comes first because two null pointers are equal: without it, empty
    // places would be marked as selected while nobody is chosen.
    slot.Set(idx, team, team && team == selectedTeam_);
    const auto user = LoginModule::Instance->user();
    const bool isRestricted =
        user->GetSelectedServerStatus(LoginStep::User::selectedGameServerIdx()).restrictChrCreate;
    // The restriction concerns making characters, so it bars empty places only. A place with a
    // character stays usable, and a manager may use the empty ones too.
    GUIHelper::SetInteractable(&obj, team || !isRestricted || Session::IsManager(),
                               Toast::Key("errormsgs", "selectgameserver.create_character_restricted"));
    slot.OnClicked = [this](const SelectChrSlot& clicked) { OnSelected(clicked); };
}

void SelectWindow::showCharacter() {
    // The name and the field come before the return below, so they are also reset when nobody is
    // selected.
    tmp_chrname->setText(selectedTeam_ ? selectedTeam_->teamName : Text());
    tmp_lastSavedField->setText(
        selectedTeam_ ? FieldDescTool::buildFieldName(selectedTeam_->lastSavedField.get()) : "-");
    if (!selected_) return; // nobody, or of a class that this client does not know
    CharacterScene::setInFront(selected_->raceType);
    desc->Set(selected_);
    createTempModel(*selected_);
    checkButtons();
}

void SelectWindow::createTempModel(const MonsterInfo& info) {
    // The exchange uses up the sequence that OnSelected has chosen. If it was "select_ani_3", the
    // model starts with that and the field goes back to standing, so a later redraw does not
    // repeat the gesture.
    modelViewer->LoadCharacter(info, std::exchange(loadFirstSeqName_, standing));
    modelViewer->SetIdleSeq(standing);
}

// Needs a selected team. showCharacter calls it only with a unit present, and selectTeam creates a
// unit only for a team. Deleting requires a character that is not yet deleted and has reached the
// least level: if that is 10, level 9 is refused and 10 passes. Entering the game requires the
// first condition alone.
void SelectWindow::checkButtons() {
    const int32_t least = Data::LoadedTable<GameParameters>().chrDeletableLevel;
    const ButtonHandler::Checker isThere(selectedTeam_->deletedTime == 0,
                                         Toast::Key("SelectScene", "toast.already_deleted"));
    const ButtonHandler::Checker isOldEnough(
        selectedTeam_->level >= least,
        Toast::KeyWithParam2("SelectScene", "toast.notenough_level_to_delete", {least}));
    GUIHelper::SetInteractable(Btn_Delete, isThere, isOldEnough);
    GUIHelper::SetInteractable(Btn_Confirm, isThere);
}

void SelectWindow::onFrame() {
    checkDeletedTeams();
    // Reading the flag also clears it, so one press is handled in one frame only.
    if (std::exchange(BackButtonHandler::IsBackButtonPressed, false)) onBack();
    WidgetWindow::onFrame();
}

void SelectWindow::checkDeletedTeams() {
    // teamList() is tested first because teams() would throw here, in every frame, while there is
    // no list. When nothing has been removed the rest is skipped, which spares a redraw per frame.
    if (!LoginModule::Instance->teamList() || !teams().RemoveDeletedTeams()) return;
    if (teams().Count() == 0) return SceneLoader::Load(SceneType::CreateScene);
    // The selected character may be the one that has gone. Another is chosen before the redraw,
    // which would otherwise still show the old one's details.
    if (!teams().Contains(selectedTeam_)) selectFirst();
    DoInvalidate();
}

// One press takes away one layer, the uppermost first: a message, then the delete dialog, and only
// then the question about logging out.
void SelectWindow::onBack() {
    if (MessageWindow::isMessageWindowActive()) {
        MessageWindow::CloseWnd();
    } else if (wndDeleteConfirm->activeSelf()) {
        wndDeleteConfirm->setActive(false);
    } else {
        OnGoToLogin();
    }
}

// --- The choice ---

void SelectWindow::selectTeam(std::shared_ptr<SimpleTeamInfo> team) {
    selectedTeam_ = std::move(team);
    // Cleared before the early return, so that no unit of the previous character remains beside an
    // empty choice.
    selected_ = nullptr;
    if (!selectedTeam_) return;
    selected_ = MonsterGenerator::generateAIForChrSelect(selectedTeam_->teamId, selectedTeam_->race,
                                                         selectedTeam_->level, *selectedTeam_->equips,
                                                         *selectedTeam_->strengthens);
}
// The list must not be empty, since front() has no meaning then. Both callers go to the create
// scene first when the count is zero.
void SelectWindow::selectFirst() {
    selectTeam(teams().teamlist.front());
}

void SelectWindow::OnSelected(const SelectChrSlot& slot) {
    // A click on the selected character only plays a gesture on the model that is there. For
    // another one the gesture has to be stored before DoInvalidate, which loads the model and
    // consumes the name. An empty place beyond the limit does nothing.
    if (slot.teamInfo && slot.teamInfo == selectedTeam_) {
        modelViewer->StartSequence(selectSeqName());
    } else if (slot.teamInfo) {
        loadFirstSeqName_ = selectSeqName();
        selectTeam(slot.teamInfo);
        DoInvalidate();
    } else if (SelectChrSlot::isOpen(slot.idx)) {
        if (mustWait<NetMsg::DeleteTeam>()) return; // on his return he would not see who goes
        PelandroMgr::EventCheck(PelandroMgr::AddEventType::CreateCharacter);
        SceneLoader::Load(SceneType::CreateScene);
    }
}

// --- Into the game ---

void SelectWindow::OnConfirm() {
    // A second press while the first login is still running ends here, so that one selection is
    // under way at a time.
    if (locked_ || !selectedTeam_) return;
    if (hasVoidedPurchase()) {
        showPurchases();
        return Toast::ShowMsg(Toast::Key("errormsgs", "has_voided_purchase"));
    }
    setLocked(true);
    // The routine is started on LoginModule rather than on this window. doLogin is static and gets
    // the team's number by value, so it needs no member of a window that may be gone.
    LoginModule::Instance->startForLife(doLogin(selectedTeam_->teamId, this));
}

// The player plays that character from now on.
static void enter(const LoginStep::SelectedTeamInfo& chosen) {
    PelandroMgr::EventCheck_BeforeFirstTutorial(chosen.teamInfo->tutorialSceneCleared());
    PelandroMgr::EventCheck_SelectCompleted();
    WindowManager::Destroy();
    chosen.play();
    MailStock::ClearMails();
}

// It goes on when the window is gone, which happens on the way. Whoever is refused reads why, and can try
// again.
Routine SelectWindow::doLogin(uint64_t teamId, Ref<SelectWindow> window) {
    const auto selection = std::make_shared<LogInProcess_SelectTeam>(teamId);
    selection->onCompleted = enter;
    try {
        // Only success returns from here. Every exception caught below leads on to the unlocking,
        // so that the player can choose again; a cancelled login does so without a message.
        co_await LoginModule::Instance->Process2(selection, TaskToken());
        co_return;
    } catch (const LoginPlatformException&) { // it has been told
    } catch (const OperationCanceledException&) {
    } catch (const std::exception& e) {
        LoginModule::Instance->onError({e.what(), "", LoginErrorType::Unknown});
    }
    // The Ref is tested because the window may have been destroyed during the wait.
    if (window) window->setLocked(false);
    // The server has named his field already: the way there has no end without him.
    if (SceneLoader::instance().CurrentSceneType() != SceneType::Battle) co_return;
    // The login scene waits until the player has closed any open message, so that he can read why
    // he is sent back.
    co_await until([] { return !MessageWindow::isMessageWindowActive(); });
    SceneLoader::Load(SceneType::LoginScene);
}

// --- Deleting one ---

void SelectWindow::OnDelete() {
    if (!selectedTeam_) return;
    wndDeleteConfirm->setActive(true);
    tmp_deletename->setText(selectedTeam_->teamName);
    // The field is emptied on each opening, so a name typed for an earlier attempt cannot confirm
    // this one.
    deletenameInput->setText("");
}

void SelectWindow::OnDeleteConfirm() {
    if (!selectedTeam_) return;
    // Only the typed text is trimmed: "Kim " matches the name "Kim", while "Ki" does not.
    if (trim(deletenameInput->text()) != selectedTeam_->teamName) { // phones add a blank behind a word
        return Toast::ShowMsg(Toast::Key("deletecharacter.missmatch"));
    }
    NetMsg::DeleteTeam request;
    request.teamId = selectedTeam_->teamId;
    // The number is copied into the callback because the request is a local that is gone when the
    // reply comes. The reply brings a whole new list, so the choice is made anew from it before
    // anything is redrawn.
    ask(this, request, [this, teamId = request.teamId](const NetMsg::DeleteTeam::Result& reply) {
        teams().Set(reply.teamlist);
        ClientSaveData::RemoveHeroDependency(teamId);
        if (teams().Count() == 0) return SceneLoader::Load(SceneType::CreateScene);
        selectFirst();
        DoInvalidate();
        wndDeleteConfirm->setActive(false);
    });
}

// --- Back ---

void SelectWindow::OnGoToLogin() {
    MessageWindow::ShowYesNo("confirm_logout", [](MessageWindowResultType answer) {
        if (answer != MessageWindowResultType::Yes) return;
        GameTime::Logout();
        constexpr int32_t patienceMs = 5'000; // a server that does not answer holds nobody back
        const auto leave = [] {
            GameClient::Instance->Disconnect(DisconnectType::Graceful);
            SceneLoader::Load(SceneType::LoginScene);
        };
        // An error that the server itself reports keeps the player here. A failure without one
        // takes the same way out as a proper answer. Neither callback refers to the window, so it
        // need not exist by then.
        const auto failed = [=](const ReqError& error) {
            if (!error.serverError) leave();
        };
        NetMsgExtension::Request(
            NetMsg::GoToLogin(), [=](const NetMsg::GoToLogin::Result&) { leave(); }, failed, patienceMs);
    });
}

} // namespace game
