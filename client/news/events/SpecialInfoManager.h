#pragma once

#include <cstdint>
#include <memory>
#include <optional>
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
class EventAchievementChangeNotify;
class SpecialInfoList;
} // namespace NetMsg

// The events that open a chapter of special quests or a recipe for a while. Without the module there are
// none.
class SpecialInfoManager : public ModuleBase<SpecialInfoManager> {
public:
    struct SpecialInfoUnit {
        int32_t linkId = 0; // the chapter
        std::string title;
        uint64_t eventId = 0;
        ItemType linkItemType = ItemType::None; // what the recipe makes

        // None for an event that opens neither.
        static std::optional<SpecialInfoUnit> Coverter(const EventDataInfo& event);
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

    std::shared_ptr<EventDataInfo> getSpecialEventData(uint64_t eventId) const; // null for none
    void reqSpecialInfoList(); // it does so by itself in each field
    void updateAllspecialInfoList(const List<std::shared_ptr<EventDataInfo>>& events);

    Routine DoInit(TaskToken taskToken) override;
    void DoRelease() override {}
    void OnBattleStageInit(const FieldData&) override { reqSpecialInfoList(); }

private:
    void onList(const NetMsg::SpecialInfoList& news);
    void processEventAchievementChangeNotify(const NetMsg::EventAchievementChangeNotify& news);

    std::vector<std::shared_ptr<EventDataInfo>> specialInfoEventData_; // those that open something
};

} // namespace game
