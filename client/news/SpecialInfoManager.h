#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "client/app/modules/ModuleBase.h"
#include "core/containers/Maybe.h"
#include "core/generic/Event.h"
#include "data/items/ItemType.h"

namespace game {

class EventDataInfo;
class QuestData;
namespace NetMsg {
class SpecialInfoList;
}

// The events that open a chapter of special quests or a recipe for a while. Without the module there are
// none.
class SpecialInfoManager : public ModuleBase<SpecialInfoManager> {
public:
    struct SpecialInfoUnit {
        int32_t linkId = 0; // the chapter
        std::string title;
        uint64_t eventId = 0;
        ItemType linkItemType = ItemType::None; // what the recipe makes
    };
    std::vector<SpecialInfoUnit> specialInfoList_Quest, specialInfoList_Craft;
    static Event<ItemType> recipeChanged; // it opens or closes

    static const std::vector<SpecialInfoUnit>& getSpecialQuestList();
    static bool isAbleSpecialQuest() { return !getSpecialQuestList().empty(); }
    static const SpecialInfoUnit* getSpecialQuest(int32_t chapterId); // null for none
    // The character has taken today's reward of such a quest.
    static bool isClearedQuest(const QuestData& quest);

    static bool isAbleSpecialCraft() { return Instance && !Instance->specialInfoList_Craft.empty(); }
    static bool isAbleSpecialCraft(ItemType itemType); // the recipe for it is open
    // Of the first event that has opened a recipe of a category; empty for none.
    static std::string getSpecialCraftTitle(std::string_view category);

    void updateAllspecialInfoList(const List<std::shared_ptr<EventDataInfo>>& events);

    Routine DoInit(TaskToken taskToken) override;
    void DoRelease() override {}
    void OnBattleStageInit(const FieldData& fieldData) override;

private:
    void onList(const NetMsg::SpecialInfoList& news);
};

} // namespace game
