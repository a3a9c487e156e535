/*
 * Fills a one-line view of a guild from a GuildSimpleInfo, whichever of its parts the layout has.
 */
#include "client/guild/list/GuildSimpleInfoWidget.h"

#include "client/ui/windows/Window.h"
#include "client/widgets/marks/GuildMarkWidget.h"
#include "state/guild/GuildSimpleInfo.h"

namespace game {

AUTHORED(GuildSimpleInfoWidget, Component, optional(listPos), optional(mark), optional(guildName),
         optional(level), optional(memberCount), textsByFormat)

void GuildSimpleInfoWidget::Set(const GuildSimpleInfo& info, int32_t posNum) {
    if (EngineHelper::setActive(listPos, posNum > 0)) GUIHelper::setInt(listPos, posNum);
    // The mark is dereferenced here, so it needs its own check for a layout without one.
    if (mark) mark->Set(info.id, info.mark);
    GUIHelper::setLevel(level, info.level);
    if (textsByFormat) {
        GUIHelper::setFormat(guildName, *info.name);
        GUIHelper::setFormat(memberCount, info.memberCount);
    } else {
        GUIHelper::setText(guildName, *info.name);
        GUIHelper::setInt(memberCount, info.memberCount);
    }
    // Switched on last, so a line that was hidden appears with its parts already filled.
    object()->setActive(true);
}

} // namespace game
