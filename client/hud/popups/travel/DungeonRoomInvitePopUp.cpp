#include "client/hud/popups/travel/DungeonRoomInvitePopUp.h"

#include "client/battle/scenes/FieldBattleSceneParam.h"
#include "client/modes/rooms/RoomAnswer.h"
#include "client/texts/FieldDescTool.h"
#include "client/ui/windows/Window.h"
#include "client/widgets/avatars/AvatarWidget.h"
#include "data/field/FieldTable.h"
#include "data/quests/ContentsUnlockTable.h"
#include "records/guild/AvatarGuildSchema.h"

namespace game {

using NetMsg::DungeonQueue_Enqueue;

AUTHORED(DungeonRoomInvitePopUp, TimedPopUp, optional(Btn_Close), Btn_Accept, optional(Btn_Reject), avatar,
         inviteMsg, dungeonName)

void DungeonRoomInvitePopUp::onCreate() {
    onClick(Btn_Close, [this] { DoClose(); });
    onClick(Btn_Reject, [this] { DoClose(); });
    onClick(Btn_Accept,
            [this] { isAcceptValid() ? accept() : Toast::ShowMsg(Toast::Key("dailydungeon.overtickets")); });
}

void DungeonRoomInvitePopUp::Show(const std::string& dungeonId, uint64_t roomId, int32_t difficulty,
                                  const AvatarGuildSchema& invitor) {
    dungeonId_ = dungeonId;
    roomId_ = roomId;
    difficulty_ = difficulty;
    avatar->SetAvatarInfo(std::make_shared<AvatarGuildSchema>(invitor));
    GUIHelper::setFormat(inviteMsg, invitor.teamName);
    const bool isKnown = Data::FieldTable()->Get(dungeonId);
    dungeonName->setText(isKnown ? FieldDescTool::buildFieldName(dungeonId) : "");
    ShowForAWhile();
}

bool DungeonRoomInvitePopUp::isAcceptValid() const {
    const FieldData* const dungeon = Data::FieldTable()->Get(dungeonId_);
    const auto* const contents = Data::GetTable<ContentsUnlockTable>();
    if (!dungeon || !contents || !contents->IsEntranceTicketType(dungeon->GetContentType())) return true;
    return mine().GetTicketRemain(dungeon->GetContentType(), TimeUtil::getGameDay()) > 0;
}

void DungeonRoomInvitePopUp::accept() {
    DungeonQueue_Enqueue request;
    request.dungeonId = dungeonId_;
    request.roomId = roomId_;
    request.difficulty = difficulty_;
    join(request);
}

// Who loses his line before the answer still wants to go there.
void DungeonRoomInvitePopUp::join(const DungeonQueue_Enqueue& request) {
    const auto answered = [](const DungeonQueue_Enqueue::Result& reply) { showRoom(reply, reply.dungeonId); };
    const auto failed = [self = Ref(this), request](const ReqError&) {
        const bool hasLostLine = GameClient::Instance && !GameClient::Instance->IsConnected(false);
        if (self && hasLostLine) self->startForLife(self->joinWhenBack(request));
    };
    NetMsgExtension::RequestWithLock(request, answered, failed);
}
Routine DungeonRoomInvitePopUp::joinWhenBack(DungeonQueue_Enqueue request) {
    co_await FieldBattleSceneParam::untilBack();
    join(request);
}

} // namespace game
