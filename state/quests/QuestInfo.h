#pragma once

#include <cstdint>

namespace game {

class ISynchronizer;
class QuestData;
class QuestTask;
enum class QuestCategory : int32_t;

// A quest that a character works on.
class QuestInfo {
public:
    static constexpr int32_t customTaskQuestId = 99999999; // a quest that a battle makes on the spot

    int32_t questId = 0; // 0 for none
    int32_t taskIdx = 0; // its current task
    int32_t cur = 0;     // the progress of that task

    QuestInfo() = default;
    // At its first task. A quest that is in no table must outlive this.
    explicit QuestInfo(const QuestData& quest);
    // The same quest at another task.
    QuestInfo(const QuestInfo& other, int32_t taskIdx);

    // The quest's row and its current task. Null for none.
    const QuestData* data() const;
    const QuestTask* task() const;
    QuestCategory category() const; // NotUse without a row
    // Whether the current task is done, or there is none.
    bool completed() const;
    // Does the current task. A client does so while it waits for the server to end it.
    void setPreCompletedQuest();
    bool isPreCompleted() const { return isPreCompleted_; }

    // Whether `l` is listed before `r`: by category, then by id. Quests without a row come last.
    static bool compare(const QuestInfo& l, const QuestInfo& r);

    void sync(ISynchronizer& s);

private:
    const QuestData* quest_ = nullptr; // that it was made from
    bool isPreCompleted_ = false;
};

} // namespace game
