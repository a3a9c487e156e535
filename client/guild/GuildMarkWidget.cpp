/*
 * Shows a guild's mark as a sprite whose file name has at least two digits: mark 7 gives
 * icon_guild_07.png. The guild's id is not used.
 */
#include "client/guild/GuildMarkWidget.h"

#include "client/ui/helpers/GUIHelper.h"
#include "core/text/Format.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(GuildMarkWidget, WidgetBase, sprite)

void GuildMarkWidget::Set(uint64_t /*guildId*/, uint64_t mark) {
    GUIHelper::setSprite(sprite, TexturePath(format("Icon/Guild_sprite/icon_guild_{0:00}.png", mark)));
}
void GuildMarkWidget::setAlpha(float alpha) {
    GUIHelper::setAlpha(sprite, alpha);
}

} // namespace game
