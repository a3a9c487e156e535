#pragma once

namespace game {

class QuestData;
class QuestTotalInfo;

// On a new game day: daily quests that the character has done can be done again. Errands pay once.
void reopenDailyQuests(QuestTotalInfo& log);

// Whether the character has done a quest and cannot do it again now. The log itself calls no errand cleared.
bool isQuestDone(const QuestTotalInfo& log, const QuestData& quest);

} // namespace game
