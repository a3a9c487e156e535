/*
 * Shows an invitation to another player's dungeon room and turns a yes into a request to join it.
 * Show stores the dungeon, room and difficulty that accept later copies into the request, so it
 * has to come before the accept button can do anything useful. The sending is done by free
 * functions that hold their own copy of the request, so neither the answer nor a retry needs the
 * popup.
 */
#include "client/hud/popups/travel/DungeonRoomInvitePopUp.h"

#include "client/battle/scenes/FieldBattleSceneParam.h"
#include "client/modes/rooms/RoomAnswer.h"
#include "client/net/LostLine.h"
#include "client/texts/FieldDescTool.h"
#include "client/ui/windows/Window.h"
#include "client/widgets/avatars/AvatarWidget.h"
#include "data/field/FieldTable.h"
#include "data/quests/ContentsUnlockTable.h"
#include "records/guild/AvatarGuildSchema.h"

namespace game {

AUTHORED(DungeonRoomInvitePopUp, TimedPopUp, optional(Btn_Close), Btn_Accept, optional(Btn_Reject), avatar,
         inviteMsg, dungeonName)

void DungeonRoomInvitePopUp::onCreate() {
    onClick(Btn_Close, [this] { DoClose(); });
    onClick(Btn_Reject, [this] { DoClose(); });
    onClick(Btn_Accept,
            [this] { isAcceptValid() ? accept() : Toast::ShowMsg(Toast::Key("dailydungeon.overtickets")); });
    listen(GameClient::connectionLost, [this] { DoClose(); }); // who still wants him asks again
}

void DungeonRoomInvitePopUp::Show(const std::string& dungeonId, uint64_t roomId, int32_t difficulty,
                                  const AvatarGuildSchema& invitor) {
    dungeonId_ = dungeonId;
    roomId_ = roomId;
    difficulty_ = difficulty;
    avatar->SetAvatarInfo(std::make_shared<AvatarGuildSchema>(invitor));
    GUIHelper::setFormat(inviteMsg, invitor.teamName);
    // A dungeon that the table doesn't know leaves the name blank, but the invitation is shown all
    // the same.
    const bool isKnown = Data::FieldTable()->Get(dungeonId);
    dungeonName->setText(isKnown ? FieldDescTool::buildFieldName(dungeonId) : "");
    ShowForAWhile();
}

bool DungeonRoomInvitePopUp::isAcceptValid() const {
    const FieldData* const dungeon = Data::FieldTable()->Get(dungeonId_);
    const auto* const contents = Data::GetTable<ContentsUnlockTable>();
    // Whatever can't be looked up, or takes no entrance ticket, counts as valid here. Only a
    // ticketed type with none left for this game day gives false.
    if (!dungeon || !contents || !contents->IsEntranceTicketType(dungeon->GetContentType())) return true;
    return mine().GetTicketRemain(dungeon->GetContentType(), TimeUtil::getGameDay()) > 0;
}

// Declared ahead because join and joinOnReturn call each other.
static void join(const NetMsg::DungeonQueue_Enqueue& request);

// Accepts again for a player whose line was lost, as soon as he is back: his friend waits for him, and may
// have no invitation for him by then.
static Routine joinOnReturn(NetMsg::DungeonQueue_Enqueue request) {
    // Noted before the wait: if the team that comes back is another one, nothing is sent for it.
    const uint64_t whose = Session::teamId();
    co_await FieldBattleSceneParam::untilBack();
    if (Session::teamId() == whose) join(request);
}
static void join(const NetMsg::DungeonQueue_Enqueue& request) {
    const auto answered = [](const NetMsg::DungeonQueue_Enqueue::Result& reply) {
        showRoom(reply, reply.dungeonId);
    };
    NetMsgExtension::RequestWithLock(request, answered, [request](const ReqError&) {
        // Other errors end here. A retry goes through join again, so a second loss starts a new
        // wait.
        if (isLineLost()) WindowManager::instance()->startForLife(joinOnReturn(request));
    });
}

void DungeonRoomInvitePopUp::accept() const {
    NetMsg::DungeonQueue_Enqueue request;
    request.dungeonId = dungeonId_;
    request.roomId = roomId_;
    request.difficulty = difficulty_;
    join(request);
}

} // namespace game
