/*
 * Lists the united guilds whose records are known and redraws itself when load brings more.
 */
#include "client/social/panels/UnionWidget.h"

#include "client/ui/windows/Window.h"
#include "client/widgets/marks/GuildMarkWidget.h"

namespace game {

AUTHORED(UnionWidget, DropDownPanel, rows<UnionListItem>(unionSmartGrid))
AUTHORED(UnionListItem, Component, guildMark, tmpGuildName)

void UnionWidget::DoInvalidate() {
    if (!isOpened()) return;
    // The redraw on arrival comes through here again, but each id is asked for once per opening,
    // so the round ends.
    guilds_.load(this, [this] { DoInvalidate(); });
    std::vector<std::shared_ptr<GuildSchema>> known;
    for (const uint64_t id : UnionGuilds::ids()) {
        if (auto guild = guilds_.find(id)) known.push_back(std::move(guild));
    }
    unionSmartGrid->SetData<UnionListItem>(known, [](const auto& guild, UnionListItem& row) {
        row.guildMark->Set(guild->Id, guild->mark);
        row.tmpGuildName->setText(guild->guildName.get());
    });
    unionSmartGrid->setPos(0);
    // Judged by the ids and not by the known guilds, so the panel stays open while records are
    // still on their way.
    if (UnionGuilds::ids().empty()) Show(false);
}

} // namespace game
