/*
 * Lists the united guilds and lets the player mute each one's chat. Rows are drawn at once and
 * again when the guilds' details have loaded; the muting itself is kept in DataStore.
 */
#include "client/social/chat/GuildUnionFilterWidget.h"

#include "client/net/stores/DataStore.h"
#include "client/ui/windows/Window.h"
#include "client/widgets/marks/GuildMarkWidget.h"

namespace game {

AUTHORED(GuildUnionFilterWidget, WidgetBase, rows<GuildUnionFilterListItem>(unionListGrid))
AUTHORED(GuildUnionFilterListItem, TabMenu, mark)

void GuildUnionFilterWidget::DoInvalidate() {
    guilds_.load(this, [this] { DoInvalidate(); });
    unionListGrid->SetData<GuildUnionFilterListItem>(
        UnionGuilds::ids(),
        [this](uint64_t id, GuildUnionFilterListItem& row) { row.Set(id, guilds_.find(id)); });
}

void GuildUnionFilterListItem::onCreate() {
    TabMenu::onCreate();
    callback = [this](TabMenu&) { OnClicked(); };
}

void GuildUnionFilterListItem::Set(uint64_t newGuildId, std::shared_ptr<GuildSchema> newInfo) {
    guildId = newGuildId;
    info = std::move(newInfo);
    // Selected is the opposite of muted. Without info the row still works by its id, with no name
    // or mark.
    setSelected(!DataStore::instance().IsUnionChatMuted(guildId));
    setText(info ? info->guildName.get() : "");
    if (EngineHelper::setActive(mark, info != nullptr)) mark->Set(info->Id, info->mark);
}

void GuildUnionFilterListItem::OnClicked() {
    setSelected(!selected());
    // Reads the state after the flip: a row just deselected is muted.
    DataStore::instance().SetUnionChatMuted(guildId, !selected());
}

} // namespace game
