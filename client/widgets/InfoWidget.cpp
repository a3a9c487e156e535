#include "client/widgets/InfoWidget.h"

#include "engine/templates/Authored.h"

namespace game {

AUTHORED(InfoWidget, WidgetBase, scroll, desc)

void InfoWidget::Set(std::shared_ptr<MonsterInfo> info, const GuildJoinStateSchema* guild, bool resetScroll) {
    if (resetScroll) scroll->setNormalizedPosition({1, 1});
    desc->Set(std::move(info), guild);
}

void InfoWidget::Set(Monster& unit, const GuildJoinStateSchema* guild, bool resetScroll) {
    if (resetScroll) scroll->setNormalizedPosition({1, 1});
    desc->Set(unit, guild);
}

} // namespace game
