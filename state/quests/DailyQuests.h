#pragma once

namespace game {

class QuestTotalInfo;

// On a new game day: daily quests that the character has done can be done again. Errands pay once.
void reopenDailyQuests(QuestTotalInfo& log);

} // namespace game
