/*
 * Shows a guild's emblem: the loader supplies marks above CustomMarkIdx, while the others are
 * sprites named by their number. showAll fills a grid with the marks from 1 to MaxMarkNum, each a
 * cell to click.
 */
#include "client/widgets/marks/GuildMarkWidget.h"

#include <numeric>

#include "client/ui/lists/SmartGrid.h"
#include "client/ui/windows/Window.h"
#include "client/widgets/pictures/TextureUpDownLoader.h"
#include "core/text/Format.h"
#include "records/guild/GuildSchema.h"

namespace game {

AUTHORED(GuildMarkWidget, WidgetBase, sprite, optional(selected))

void GuildMarkWidget::Set(uint64_t guildId, uint64_t mark) {
    mark_ = mark;
    TextureUpDownLoader* const pictures = TextureUpDownLoader::Instance;
    if (mark > GuildSchema::CustomMarkIdx) {
        if (pictures) pictures->LoadGuildMark(sprite, guildId, mark);
        return;
    }
    // Called without a picture for its side effects: the loader forgets this image and the image
    // is switched on, before the sprite is set.
    SetTex(nullptr);
    GUIHelper::setSprite(sprite, TexturePath(format("Icon/Guild_sprite/icon_guild_{0:00}.png", mark)));
}
void GuildMarkWidget::SetTex(Texture* picture) {
    if (TextureUpDownLoader::Instance) TextureUpDownLoader::Instance->Forget(sprite);
    EngineHelper::setActive(sprite, true);
    if (picture) GUIHelper::setTexture(sprite, picture);
}
void GuildMarkWidget::setAlpha(float alpha) {
    GUIHelper::setAlpha(sprite, alpha);
}

void GuildMarkWidget::showAll(SmartGrid& grid, uint64_t guildId, uint64_t selected,
                              std::function<void(uint64_t mark)> onChosen) {
    std::vector<uint64_t> marks(MaxMarkNum);
    std::iota(marks.begin(), marks.end(), 1);
    // The ids and the callback are captured by value, since a click comes after this call has
    // returned.
    grid.SetData<GuildMarkWidget>(marks, [=](uint64_t mark, GuildMarkWidget& cell) {
        cell.Set(guildId, mark);
        EngineHelper::setActive(cell.selected, mark == selected);
        onClick(cell.object(), [=] { onChosen(mark); });
    });
}

} // namespace game
