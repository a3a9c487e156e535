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
        [this](uint64_t id, GuildUnionFilterListItem& row) { row.Set(id, guilds_.find(id).get()); });
}

void GuildUnionFilterListItem::Set(uint64_t guildId, const GuildSchema* info) {
    setSelected(!DataStore::instance().IsUnionChatMuted(guildId));
    setText(info ? info->guildName.get() : "");
    if (EngineHelper::setActive(mark, info)) mark->Set(info->Id, info->mark);
    callback = [guildId](TabMenu& row) {
        row.setSelected(!row.selected());
        DataStore::instance().SetUnionChatMuted(guildId, !row.selected());
    };
}

} // namespace game
