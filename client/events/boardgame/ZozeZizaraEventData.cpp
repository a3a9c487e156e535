/*
 * Finds the board widget for an event's check value and takes an instance of it from the resource
 * pool. It holds one instance at a time and gives it back when another board is asked for.
 */
#include "client/events/boardgame/ZozeZizaraEventData.h"

#include "client/battle/presentation/pools/BattleResourcePool.h"
#include "client/events/boardgame/ZozeZizaraEventWidget.h"

namespace game {

AUTHORED_RECORD(ZozeZizaraEventData::ZozeZizaraData, checkValue, widgetTemplatePath)
AUTHORED_RECORD(ZozeZizaraEventData, moveUpTime, moveDownTime, moveDelay, jumpXRate, jumpYRate, rollDiceTime,
                rollDiceSpeed, defaultEventBgImg, zozeZizaraDataList)

ZozeZizaraEventWidget* ZozeZizaraEventData::GetZozeZizaraData(int32_t checkValue, SceneObject* parent) {
    for (const ZozeZizaraData& each : zozeZizaraDataList) {
        if (each.checkValue != checkValue) continue;
        // The former board goes back only once an entry matches; an unknown value leaves it in
        // place.
        BattleResourcePool::poolResource(currentWidget_);
        currentWidget_ =
            BattleResourcePool::getAvailableInstance(ResourcePath(each.widgetTemplatePath), parent);
        auto* const widget = currentWidget_ ? currentWidget_->get<ZozeZizaraEventWidget>() : nullptr;
        // If the instance cannot be had or lacks the widget, the search goes on to a later entry
        // with the same value.
        if (widget) return widget;
    }
    return nullptr;
}

std::vector<int32_t> ZozeZizaraEventData::GetAvailableCheckValue() const {
    std::vector<int32_t> values;
    for (const ZozeZizaraData& each : zozeZizaraDataList) values.push_back(each.checkValue);
    return values;
}

} // namespace game
