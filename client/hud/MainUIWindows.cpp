/*
 * Opens and closes the windows and overlays that other code asks the HUD for, and passes news on
 * to the chat window and the main menu. Windows are looked up by type or by name, and a lookup may
 * yield nothing, so what comes back is tested before use. What a window shows goes along as the
 * parameter of leadTo, or is set on the window right after it was fetched. Another player's
 * details have to be requested first, so that overlay opens from the callback of the answer.
 */
#include "battle/params/ShowDownSingleBountyBattleParam.h"
#include "client/app/options/OptionWindow.h"
#include "client/hud/MainUI.h"
#include "client/hud/targets/MonsterToolTip.h"
#include "client/inventory/bag/CharacterWindow.h"
#include "client/modes/rooms/DungeonWaitingRoom.h"
#include "client/net/NetMsgExtension.h"
#include "client/net/session/CurrentBattle.h"
#include "client/net/session/Session.h"
#include "client/net/stores/FriendList.h"
#include "client/social/chat/ChatWindow.h"
#include "client/social/people/PlayerLocationWidget.h"
#include "client/ui/buttons/ContentLocks.h"
#include "client/ui/toasts/Toast.h"
#include "client/ui/windows/Ways.h"
#include "client/ui/windows/WindowManager.h"
#include "client/widgets/popups/ContentsUnlockPresent.h"
#include "messages/character/Profile.h"
#include "records/team/DetailTeamInfo.h"
#include "records/team/items/MaterialSchema.h"

namespace game {

using NetMsg::GetDetailTeamInfo;

constexpr Way otherCharacter{.window = "OtherChrInfoWindow", .overlay = true};

// --- Windows over all others. What they show is their parameter ---

static void closeOverlay(std::string_view name) {
    // An overlay that is missing or not active is left alone, so callers can close by name without
    // asking first.
    WidgetWindow* const window = WindowManager::getOverlay(name, false);
    if (window && window->isActive()) window->Close();
}

void MainUI::showOptionWindow() {
    if (auto* const options = WindowManager::getOverlay<OptionWindow>(true)) options->Show(true);
}

// False only while the current battle's param is a ShowDownSingleBountyBattleParam. A null param
// casts to null as well and gives true.
bool MainUI::isShowAbleOtherChar() const {
    return !dynamic_cast<const ShowDownSingleBountyBattleParam*>(CurrentBattle::param());
}

// The overlay opens in the answer, because the team's data are its parameter. An answer without a
// team or without its monsterInfo ends quietly: no window, no toast and no call of onErr, which
// belongs to failed requests.
static void showOtherCharacter(const GetDetailTeamInfo& request, const std::function<void()>& onErr) {
    const auto answered = [](const GetDetailTeamInfo::Result& result) {
        if (!result.teamInfo || !result.teamInfo->monsterInfo) return;
        Session::instance()->friendList->AddRecents(result.teamInfo->teamId);
        WindowManager::Invalidate(); // lists of players
        leadTo(otherCharacter, result.teamInfo);
    };
    // Captured by value: onErr refers to a temporary of the caller, which is gone once that call
    // has returned.
    const auto failed = [=](const ReqError&) {
        onErr();
        Toast::ShowMsg(Toast::Key("chatting.notexistuser"));
    };
    NetMsgExtension::Request(request, NetMsgExtension::OnResult<GetDetailTeamInfo>(answered), failed);
}
void MainUI::showOtherChrInfo(uint64_t teamId) {
    if (!isShowAbleOtherChar()) return;
    GetDetailTeamInfo request;
    request.id = teamId;
    // If the request fails, an overlay that still shows another player is closed, so that it is
    // not taken for the one asked for. The search by name leaves it open.
    showOtherCharacter(request, [] { closeOverlay(otherCharacter.window); });
}
void MainUI::showOtherChrInfoByName(const std::string& name) {
    if (!isShowAbleOtherChar()) return;
    GetDetailTeamInfo request;
    request.name = name;
    showOtherCharacter(request, [] {});
}

void MainUI::showMonsterInfo(const Monster& target, SceneObject* linked) {
    closeOverlay("NpcInfoWindow");
    closeOverlay("MonsterInfoWindow"); // it would lie over the tooltip
    monsterTooltip->Show(target, linked);
}
// Knows the target only by its spawn id and, unlike the overload above, closes no overlay.
void MainUI::showMonsterInfo(const std::string& spawnInfoId, SceneObject* linked) {
    monsterTooltip->Show(spawnInfoId, linked);
}
void MainUI::showNpcInfo(LobbyNpc& targetNpc) {
    closeOverlay("MonsterInfoWindow");
    leadTo({.window = "NpcInfoWindow", .overlay = true}, Ref(&targetNpc));
}

void MainUI::showInBag(const MaterialSchema& stack) {
    auto* const bag = WindowManager::open<CharacterWindow>();
    // Only the type of the given stack is read. What the bag shows is the team's own stack of that
    // type, looked up in the inventory.
    if (bag) bag->showMaterialDetail(Session::getTeamInfo()->inventory.findMaterial(stack.type()));
}

void MainUI::showPlayerLocation(uint64_t teamId) {
    playerLocation->Show(true);
    playerLocation->Set(teamId);
}
void MainUI::showDungeonWaitingRoom_Normal(uint64_t roomId, const std::string& fieldId, bool isPublic,
                                           bool isAutoStart) {
    const auto* const bag = WindowManager::get<CharacterWindow>(false);
    // The room is shown within the main menu, so that has to be open, and not with the bag over
    // it, before the room is fetched.
    if (!isMainWndOpened() || (bag && bag->isActive())) openMainMenu(); // it forgets where he comes from
    auto* const room = WindowManager::get<DungeonWaitingRoom>(true);
    // The menu is tested again here, since asking for it above does not prove that it is there.
    // The room gets its data before the menu shows it.
    if (!room || !mainMenuWindow()) return;
    room->Set(roomId, fieldId, isPublic, isAutoStart);
    mainMenuWindow()->ShowDungeonWaitingRoom(*room);
}

// --- What others tell ---

void MainUI::setChannelNumber(int32_t number) {
    IMainUI::setChannelNumber(number);
    // The base class is told in any case, the menu only if there is one.
    if (mainMenuWindow()) mainMenuWindow()->setChannelNumber(number);
}
void MainUI::SetChatWindowActive(bool val) {
    if (auto* const chat = WindowManager::get<ChatWindow>(false)) chat->object()->setActive(val);
}
void MainUI::InvalidateChatWindow() {
    if (auto* const chat = WindowManager::get<ChatWindow>(false)) chat->Invalidate();
}
void MainUI::invalidateMainMenu() {
    if (mainMenuWindow()) mainMenuWindow()->Invalidate();
}

} // namespace game
