/*
 * Fills two labels of a collection, one with the period in which it can be had or how long it
 * lasts, the other with the time that remains.
 */
#include "client/collections/parts/PeriodLabels.h"

#include "client/ui/helpers/EngineHelper.h"
#include "client/ui/helpers/GUIHelper.h"
#include "client/ui/time/UITimeUpdater.h"
#include "core/time/TimeUtil.h"
#include "data/collections/CollectionPeriod.h"

namespace game {

void PeriodLabels::show(Label* period, Label* remainTime, const CollectionPeriod& data, uint32_t end) {
    if (!period) return;
    const bool isEvent = data.IsEventCollection();
    EngineHelper::setActive(period, isEvent || data.duration.present());
    // An event's dates go before a duration, should the data have both.
    if (isEvent) {
        GUIHelper::setText(period, TimeUtil::GetPeriodString(data.eventStartTime, data.eventEndTime));
    } else if (data.duration.present()) {
        GUIHelper::setDuration(period, data.duration, true);
    }
    // Independent of the period: a running end is shown even where the first label is hidden.
    EngineHelper::setActive(remainTime, end != 0);
    if (end != 0) UITimeUpdater::SetRemainTime(remainTime, end, false, true);
}

} // namespace game
