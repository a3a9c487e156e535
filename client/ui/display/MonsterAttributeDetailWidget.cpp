/*
 * Fills a grid with one row for each attribute of a character, setting its icon and its text. The
 * row class only holds the two controls, and alignImage is not used here.
 */
#include "client/ui/display/MonsterAttributeDetailWidget.h"

#include "client/ui/helpers/GUIHelper.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(MonsterAttributeDetailWidget, Component, rows<MonsterAttributeDetailElem>(grid))
AUTHORED(MonsterAttributeDetailElem, Component, icon, label)

void MonsterAttributeDetailWidget::Set(const ChrData& chrData) {
    grid->SetData2<MonsterAttributeDetailElem>(
        MonsterAttibuteUtil::GetAttributes(chrData),
        [](const MonsterAttibuteUtil::Attr& data, MonsterAttributeDetailElem& elem, bool) {
            GUIHelper::setSprite(elem.icon, data.tex);
            elem.label->setText(data.str);
        });
}

} // namespace game
