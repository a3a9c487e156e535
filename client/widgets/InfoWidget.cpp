#include "client/widgets/InfoWidget.h"

#include "engine/templates/Authored.h"

namespace game {

AUTHORED(InfoWidget, WidgetBase, desc, scroll)

void InfoWidget::Set(std::shared_ptr<MonsterInfo> info, bool resetScroll) {
    if (resetScroll) scroll->setNormalizedPosition({1, 1});
    desc->Set(std::move(info));
    Invalidate();
}

} // namespace game
