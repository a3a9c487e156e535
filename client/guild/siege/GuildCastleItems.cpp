/*
 * Fills two kinds of tile for the siege page: a castle to choose, and a guild with its place and
 * bid. Both get their content from the page at each refresh and keep no state of their own besides
 * what the widgets show. The castle tile looks up its owner and lock itself and reports a click
 * through the callback it was given.
 */
#include "client/guild/siege/GuildCastleItems.h"

#include "client/guild/list/GuildSimpleInfoWidget.h"
#include "client/net/stores/DataStore.h"
#include "client/texts/FieldDescTool.h"
#include "client/ui/windows/Window.h"
#include "data/field/kinds/CastleBattleData.h"
#include "data/presentation/ImgTable.h"

namespace game {

AUTHORED(GuildCastleWidget, Component, selected, img, objLockIcon, tmp_NameTxt, tmp_OwnerName)
AUTHORED(GuildCastleParticipantItem, Component, objWaiting, guild, objOwnerMark, within(objBidInfo, tmp_bid),
         objBgMyGuild)

void GuildCastleWidget::setInfo(const CastleBattleData& castle, bool isSelected,
                                std::function<void()> chosen) {
    const auto state = DataStore::instance().getCastle(castle.id);
    const bool isLocked = ContentLocks::get().isLock_Field(castle.id, false);
    selected->setActive(isSelected);
    objLockIcon->setActive(isLocked);
    GUIHelper::setSprite(img, Data::LoadedTable<ImgTable>().getFieldImg(castle.id));
    GUIHelper::setGrayScale(img, isLocked);
    tmp_NameTxt->setText(FieldDescTool::buildFieldName(castle.id));
    // The store may not know the castle yet, or it may have no owner; a dash stands for both.
    tmp_OwnerName->setText(state && state->ownerGuild ? *state->ownerGuild->name : "-");
    // The click keeps the lock state from this filling, so a castle that opens later can be chosen
    // only after the next setInfo.
    onClick(object(), [isLocked, chosen = std::move(chosen)] {
        isLocked ? Toast::ShowMsg(Toast::Key("notavailable_castle")) : chosen();
    });
}

void GuildCastleParticipantItem::Set(const CastleBattleBidDetail* bid, int32_t place, bool bidding,
                                     bool isOwner) {
    const GuildSimpleInfo* const info = bid ? bid->guildInfo.get() : nullptr;
    // Without a guild the row stays as a free place during bidding and vanishes afterwards.
    object()->setActive(info || bidding);
    objWaiting->setActive(!info);
    EngineHelper::setActive(guild, info);
    objOwnerMark->setActive(info && isOwner);
    objBidInfo->setActive(info && !isOwner);
    objBgMyGuild->setActive(info && info->id == DataStore::myGuildId());
    // From here on bid is not null either, since info came out of it.
    if (!info) return;
    guild->Set(*info, place);
    GUIHelper::setInt(tmp_bid, bid->bid, true);
}

} // namespace game
