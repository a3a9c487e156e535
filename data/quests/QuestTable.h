#pragma once

#include <cstdint>
#include <unordered_map>
#include <vector>

#include "core/containers/Dictionary.h"
#include "data/framework/DataTable.h"
#include "data/quests/QuestData.h"

namespace game {

// The quests, and the chains that they form: a quest opens the one that names it as its preQuest.
class QuestTable : public DataTable<QuestData, int32_t> {
public:
    using Quests = std::vector<const QuestData*>;

    // Where the story begins. Null for none.
    const QuestData* InitQuest_Main() const { return Get(initQuest_Main); }
    // Where the chains of a category begin, in the table's order. Of the daily ones those that a character of
    // that level may get: there are none in a chapter that is still under development.
    Quests InitQuests_Daily(int32_t level) const;
    Quests InitQuests_Weekly() const { return rowsOf(initQuests_Weekly); }
    Quests InitQuests_Scroll() const { return rowsOf(initQuests_Scroll); }
    std::vector<int32_t> getWeeklyQuests(int32_t level) const; // ids

    // Null at the end of a chain.
    const QuestData* getNextQuest(int32_t questId) const;
    // The first main quest from that id on. 2147483647 for none.
    int32_t GetNextAviliableMainQuest(int32_t questId) const;

    // All of a chapter, in the table's order.
    Quests getQuestsByChapter(int32_t chapter, QuestCategory category) const;
    Quests GetChaptersDailyQuestList(int32_t chapter) const {
        return getQuestsByChapter(chapter, QuestCategory::Daily);
    }
    bool HasQuestsByChapter(int32_t chapter, QuestCategory category) const;
    bool HasQuestsByCategory(QuestCategory category) const;
    // The lowest id of the chapter's special quests, 0 for none.
    int32_t getSpecialQuestFirst(int32_t chapter) const;

    // The pack has the chains behind the rows, though they are made anew from these.
    void sync(ISynchronizer& s) override;
    void OnPostLoadData(bool loadFromTable) override;

private:
    Quests rowsOf(const std::vector<int32_t>& ids) const;
    void addToChain(const QuestData& quest);

    int32_t initQuest_Main = 0;
    std::vector<int32_t> initQuests_Daily;
    std::vector<int32_t> initQuests_Weekly;
    std::vector<int32_t> initQuests_Scroll;
    Dictionary<int32_t, int32_t> nextQuestTable;             // from a quest to the next
    std::unordered_map<int32_t, int32_t> firstSpecialQuests; // by chapter
};

} // namespace game
