#pragma once

#include <cstdint>
#include <memory>
#include <vector>

#include "core/containers/HashSet.h"
#include "state/quests/QuestInfo.h"
#include "sync/ISyncObject.h"

namespace game {

class QuestSchema;
class QuestScrollSchema;

// The quests of a character. It may work on several tasks of a quest, with an entry for each. What finds an
// entry gives null for none.
class QuestTotalInfo : public ISyncObjectNullable {
public:
    std::vector<std::shared_ptr<QuestInfo>> quests; // that it works on
    HashSet<int32_t> completeds;                    // the ids of completed daily and NPC quests

    QuestTotalInfo() = default;
    // The scrolls tell which daily quests are completed.
    QuestTotalInfo(const QuestSchema& schema, const std::vector<std::shared_ptr<QuestScrollSchema>>& scrolls);

    void AddCompleted(int32_t questId) { completeds.add(questId); }
    // Leaves out a quest without a row. Does not sort.
    void AddQuest(int32_t questId, int32_t task, int32_t cur);
    // Leaves only the beginning of the story.
    void initQuest();

    // The main quest that it has come to.
    std::shared_ptr<QuestInfo> mainQuest() const;
    int32_t mainQuestId() const; // 0 for none
    std::shared_ptr<QuestInfo> findQuest(int32_t id) const;
    std::shared_ptr<QuestInfo> findQuest(int32_t id, int32_t taskIdx) const;
    // The special quest of a chapter that it has come to. 0 for none.
    int32_t getSpecialQuestId(int32_t chapterId) const;

    // These two sort the list: see QuestInfo::compare.
    void setQuestList(std::vector<std::shared_ptr<QuestInfo>> quests);
    // Takes over the progress of a task, or adds the entry.
    void setQuest(const std::shared_ptr<QuestInfo>& info);
    std::shared_ptr<QuestInfo> removeQuest(int32_t questId);

    bool HasDailyQuest() const { return countDailyQuests() > 0; }
    bool HasSpecialQuest() const;
    int32_t countDailyQuests() const;
    // Whether it is through with a main, daily or special quest. False for all others: see isQuestDone.
    bool HasCleared(const QuestData& questData) const;
    // Whether it can begin a special quest: it works on none of that chapter.
    bool IsSpecialQuestAble(const QuestData& questData) const;

    void sync(ISynchronizer& s) override;

private:
    int32_t count(QuestCategory category) const;
};

} // namespace game
