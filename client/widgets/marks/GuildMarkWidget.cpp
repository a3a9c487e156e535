#include "client/widgets/marks/GuildMarkWidget.h"

#include "client/ui/helpers/EngineHelper.h"
#include "client/ui/helpers/GUIHelper.h"
#include "client/widgets/pictures/TextureUpDownLoader.h"
#include "core/text/Format.h"
#include "engine/templates/Authored.h"
#include "records/guild/GuildSchema.h"

namespace game {

AUTHORED(GuildMarkWidget, WidgetBase, sprite)

void GuildMarkWidget::Set(uint64_t guildId, uint64_t mark) {
    TextureUpDownLoader* const pictures = TextureUpDownLoader::Instance;
    if (mark > GuildSchema::CustomMarkIdx) {
        if (pictures) pictures->LoadGuildMark(sprite, guildId, mark);
        return;
    }
    if (pictures) pictures->Forget(sprite);
    EngineHelper::setActive(sprite, true);
    GUIHelper::setSprite(sprite, TexturePath(format("Icon/Guild_sprite/icon_guild_{0:00}.png", mark)));
}
void GuildMarkWidget::setAlpha(float alpha) {
    GUIHelper::setAlpha(sprite, alpha);
}

} // namespace game
