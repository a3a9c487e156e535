/*
 * Fills the panel for one raid boss: the outer Set shows either the sign that it has been called
 * or the sky-light gauge, and the inner Set works out that gauge from the guild's stock and the
 * amount required.
 */
#include "client/guild/dungeons/GuildRaidStoneWidget.h"

#include <algorithm>

#include "client/ui/windows/Window.h"
#include "data/field/FieldInfoTable.h"
#include "data/presentation/ImgTable.h"
#include "records/guild/GuildSchema.h"

namespace game {

AUTHORED(GuildRaidStoneItem, Component, icon, num, slider)
AUTHORED(GuildRaidStoneWidget, Component, summonned, monster, item)

void GuildRaidStoneItem::Set(const GuildSchema& guild, int32_t required) {
    const bool isEnough = guild.hasSkylight(required);
    num->setText(format("{0}/{1}", guild.skylight, required));
    num->color = isEnough ? enoughColor : notenoughColor;
    // A requirement of 0 or less fills the bar and avoids a division by zero. A stock of 30 for
    // 120 gives 0.25, while 150 gives 1.25, which the clamp cuts to 1.
    const float share = required > 0 ? static_cast<float>(guild.skylight) / static_cast<float>(required) : 1;
    slider->setQuietly(std::clamp(share, 0.0f, 1.0f));
    GUIHelper::setGrayScale(icon, !isEnough);
}

void GuildRaidStoneWidget::Set(const GuildSchema& guild, const FieldInfoData& fieldInfo, bool activated) {
    summonned->setActive(activated);
    GUIHelper::setSprite(monster, Data::ImgTable()->getFieldImg(fieldInfo.id));
    item->object()->setActive(!activated);
    item->Set(guild, fieldInfo.reqSkylight);
}

} // namespace game
