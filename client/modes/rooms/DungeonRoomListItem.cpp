#include "client/modes/rooms/DungeonRoomListItem.h"

#include "client/net/stores/AvatarManager.h"
#include "client/ui/windows/Window.h"
#include "client/widgets/texts/MonsterDescTool.h"
#include "records/guild/AvatarGuildSchema.h"

namespace game {

AUTHORED(DungeonRoomListItem, Component, portrait, tmp_name, memberCount)

void DungeonRoomListItem::Set(const NetMsg::DungeonRoomInfo& info,
                              const std::function<void(const NetMsg::DungeonRoomInfo&)>& callback) {
    masterId_ = info.masterId;
    GUIHelper::setInt(memberCount, info.memberCount);
    tmp_name->setText("");
    GUIHelper::setSprite(portrait, TexturePath());
    AvatarManager::Get(info.masterId, this, [this](uint64_t id, const auto& card) {
        if (id != masterId_ || !card) return; // the row may have become another room's
        tmp_name->setText(card->teamName);
        MonsterDescTool::SetPortraitIcon(portrait, card->raceType);
    });
    onClick(this, [=] { callback(info); });
}

} // namespace game
