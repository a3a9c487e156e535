/*
 * Rebuilds the quest chains after a load and answers questions about them. OnPostLoadData empties
 * the chain fields and goes through the rows once, where addToChain files a quest either as the
 * successor of its preQuest or as the start of a chain in its category. The getters for chains
 * turn the stored ids into rows through Get, while several others search all rows on each call.
 */
#include "data/quests/QuestTable.h"

#include <algorithm>

#include "core/log/Logger.h"
#include "core/text/Format.h"
#include "data/framework/Data.h"
#include "data/quests/ContentsUnlockTable.h"
#include "sync/ISynchronizer.h"

namespace game {

namespace {

// A chapter is under development only if its content row has an UnderDevelop parameter. Without
// the table or the row it is not, so its daily quests stay available.
bool isUnderDevelopment(int32_t chapter) {
    const ContentsUnlockTable* const contents = Data::ContentsUnlockTable();
    const ContentsUnlockData* const content =
        contents ? contents->Get(ContentTypeUtil::GetContentTypeByQuestChapter(chapter)) : nullptr;
    return content && std::ranges::find(content->param, UnlockParamType::UnderDevelop, &UnlockParam::type) !=
                          content->param.end();
}

} // namespace

// Keeps the order of the ids and drops those without a row, so the result holds no null but may be
// shorter than ids.
QuestTable::Quests QuestTable::rowsOf(const std::vector<int32_t>& ids) const {
    Quests quests;
    for (const int32_t id : ids) {
        if (const QuestData* const quest = Get(id)) quests.push_back(quest);
    }
    return quests;
}

QuestTable::Quests QuestTable::InitQuests_Daily(int32_t level) const {
    if (level < 1 || level > Data::GetMaxLevel()) return {};
    Quests quests = rowsOf(initQuests_Daily);
    std::erase_if(quests, [&](const QuestData* quest) {
        return !quest->checkLevel(level) || isUnderDevelopment(quest->chapter);
    });
    return quests;
}

std::vector<int32_t> QuestTable::getWeeklyQuests(int32_t level) const {
    std::vector<int32_t> ids;
    for (const QuestData* quest : InitQuests_Weekly()) {
        if (quest->checkLevel(level)) ids.push_back(quest->id);
    }
    return ids;
}

const QuestData* QuestTable::getNextQuest(int32_t questId) const {
    const int32_t* const next = nextQuestTable.find(questId);
    return next ? Get(*next) : nullptr;
}

// questId itself counts: with main quests 10, 20 and 30, asking from 20 gives 20 and asking from
// 21 gives 30. The rows need not be sorted by id, as all of them are compared.
int32_t QuestTable::GetNextAviliableMainQuest(int32_t questId) const {
    int32_t next = INT32_MAX;
    for (const QuestData* quest : GetAll()) {
        if (quest->category == QuestCategory::Main && quest->id >= questId) next = std::min(next, quest->id);
    }
    return next;
}

QuestTable::Quests QuestTable::getQuestsByChapter(int32_t chapter, QuestCategory category) const {
    Quests quests;
    for (const QuestData* quest : GetAll()) {
        if (quest->category == category && quest->chapter == chapter) quests.push_back(quest);
    }
    return quests;
}

bool QuestTable::HasQuestsByChapter(int32_t chapter, QuestCategory category) const {
    return !getQuestsByChapter(chapter, category).empty();
}

bool QuestTable::HasQuestsByCategory(QuestCategory category) const {
    return GetDataCount([&](int32_t, const QuestData& quest) { return quest.category == category; }) > 0;
}

int32_t QuestTable::getSpecialQuestFirst(int32_t chapter) const {
    const auto first = firstSpecialQuests.find(chapter);
    return first == firstSpecialQuests.end() ? 0 : first->second;
}

// firstSpecialQuests is not synced, so getSpecialQuestFirst gives 0 until OnPostLoadData has
// filled it.
void QuestTable::sync(ISynchronizer& s) {
    s.checkVersion(1);
    DataTable::sync(s);
    s.sync("initQuest_Main", initQuest_Main);
    s.sync("initQuests_Daily", initQuests_Daily);
    s.sync("initQuests_Weekly", initQuests_Weekly);
    s.sync("initQuests_Scroll", initQuests_Scroll);
    s.sync("nextQuestTable", nextQuestTable);
}

void QuestTable::OnPostLoadData(bool loadFromTable) {
    // sync may have filled these already. addToChain appends to the lists and refuses a preQuest
    // that it knows, so old contents would double the starts and report each link as duplicated.
    initQuest_Main = 0;
    initQuests_Daily.clear();
    initQuests_Weekly.clear();
    initQuests_Scroll.clear();
    nextQuestTable = {};
    firstSpecialQuests.clear();
    for (const QuestData* quest : GetAll()) {
        addToChain(*quest);
        if (quest->category != QuestCategory::Special) continue;
        // try_emplace leaves an id that is already there, and min then lowers it: the ids 30 and
        // 12 of one chapter store 30 first, then 12. A special quest counts here even if it has a
        // preQuest.
        int32_t& first = firstSpecialQuests.try_emplace(quest->chapter, quest->id).first->second;
        first = std::min(first, quest->id);
    }
    DataTable::OnPostLoadData(loadFromTable);
}

void QuestTable::addToChain(const QuestData& quest) {
    if (quest.preQuest != 0) {
        // A quest can open only one other. The first that names it keeps the place; a later one is
        // logged and becomes neither a successor nor the start of a chain.
        if (nextQuestTable.contains(quest.preQuest)) {
            Logger::Error(
                format("preQuest is duplicated, this is not supported (preQuest:{0}", quest.preQuest));
            return;
        }
        if (!quest.getTask(0)) Logger::Error("no task in quest " + toText(quest.id));
        nextQuestTable.add(quest.preQuest, quest.id);
        return;
    }
    switch (quest.category) {
        case QuestCategory::Main:
            // There is room for one start only, so of several main quests without a preQuest the
            // last row counts.
            initQuest_Main = quest.id;
            break;
        case QuestCategory::Daily:
            initQuests_Daily.push_back(quest.id);
            break;
        case QuestCategory::Weekly:
            initQuests_Weekly.push_back(quest.id);
            break;
        case QuestCategory::Scroll:
            initQuests_Scroll.push_back(quest.id);
            break;
        default:
            break;
    }
}

} // namespace game
