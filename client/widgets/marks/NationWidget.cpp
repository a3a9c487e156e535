#include "client/widgets/marks/NationWidget.h"

#include "client/ui/helpers/GUIHelper.h"
#include "data/framework/Data.h"
#include "data/social/NationTable.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(NationWidget, WidgetBase, img)

static const NationData* rowOf(Nationality nation) {
    const auto* const table = Data::GetTable<NationTable>();
    return table ? table->Get(nation) : nullptr;
}

void NationWidget::Set(Nationality nation) {
    const NationData* const row = rowOf(nation);
    object()->setActive(row);
    if (row) GUIHelper::setSprite(img, row->icon);
}
void NationWidget::SetRoundIcon(Nationality nation) {
    const NationData* const row = rowOf(nation);
    object()->setActive(row);
    if (row) GUIHelper::setSprite(img, row->iconRound);
}

} // namespace game
