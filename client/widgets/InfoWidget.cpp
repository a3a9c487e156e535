#include "client/widgets/InfoWidget.h"

#include "engine/templates/Authored.h"

namespace game {

AUTHORED(InfoWidget, WidgetBase, scroll, desc)

void InfoWidget::begin() {
    scroll->setNormalizedPosition({1, 1});
    desc->Set(nullptr); // nor does it tell of the skill that he last read about
}

void InfoWidget::Set(std::shared_ptr<MonsterInfo> info, const GuildJoinStateSchema* guild, bool resetScroll) {
    if (resetScroll) begin();
    desc->Set(std::move(info), guild);
}

void InfoWidget::Set(Monster& unit, const GuildJoinStateSchema* guild, bool resetScroll) {
    if (resetScroll) begin();
    desc->Set(unit, guild);
}

} // namespace game
