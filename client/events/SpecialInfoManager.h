#pragma once

#include <memory>
#include <vector>

#include "client/app/modules/ModuleBase.h"
#include "data/items/ItemType.h"
#include "messages/events/EventNotices.h"

namespace game {

// What events open for a time: recipes.
class SpecialInfoManager : public ModuleBase<SpecialInfoManager> {
public:
    static bool isAbleSpecialCraft(ItemType itemType); // whether the recipe for it is open now

    void updateAllspecialInfoList(const List<std::shared_ptr<EventDataInfo>>& events);

    Routine DoInit(TaskToken) override;
    void DoRelease() override {}
    void OnBattleStageInit(const FieldData&) override; // asks for the events

private:
    void onEvents(const NetMsg::SpecialInfoList& message);

    std::vector<ItemType> specialCrafts_;
};

} // namespace game
