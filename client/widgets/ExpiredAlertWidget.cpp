/*
 * Switches a badge between time with or without icon, icon alone, and hidden. Set and ShowOnlyIcon
 * each settle the icon, the label and the object, so they can follow each other in any order.
 */
#include "client/widgets/ExpiredAlertWidget.h"

#include "client/ui/helpers/EngineHelper.h"
#include "client/ui/time/UITimeUpdater.h"
#include "engine/templates/Authored.h"
#include "records/team/IPeriodItem.h"

namespace game {

AUTHORED(ExpiredAlertWidget, Component, tmp_remain, icon)

void ExpiredAlertWidget::Set(uint32_t endSec, bool showIcon) {
    EngineHelper::setActive(icon, showIcon);
    tmp_remain->object()->setActive(true);
    object()->setActive(true);
    UITimeUpdater::SetRemainTimePlane(tmp_remain, endSec, true, "!!!!!");
}

void ExpiredAlertWidget::ShowOnlyIcon() {
    EngineHelper::setActive(icon, true);
    tmp_remain->object()->setActive(false);
    object()->setActive(true);
}

void ExpiredAlertWidgetUtil::SetSafe(ExpiredAlertWidget* widget, const IPeriodItem& item, bool showIcon) {
    if (!widget) return;
    // Hides all of it, so a widget that is used again does not keep the time of the last item.
    if (!IPeriodItemUtil::hasPeriod(item)) return widget->object()->setActive(false);
    widget->Set(item.periodEndTime, showIcon);
}

} // namespace game
