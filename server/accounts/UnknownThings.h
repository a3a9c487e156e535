#pragma once

namespace game {

class QuestTotalInfo;
class States;
class TeamInfo;

// What a character owns that no table names now, also in his warehouse, and the quests that he has begun. A
// wrong table would take it from him for good, so it is set aside, and comes back when a table names it
// again.
namespace UnknownThings {

// Of the states where it is kept.
inline constexpr const char *subject = "unknownthings", *otherSubject = "unknownothers";

void setAside(TeamInfo& team, States& states); // when there is any
void bringBack(TeamInfo& team, States& states);
// A table may have made a material of what was none, or the reverse: such stacks change to where new ones go.
// Else the character would have two of a type, and could pay with neither what they make together.
void sortStacks(TeamInfo& team);
// Leads to a step that counts again when the tables have changed one that was begun: it may ask for less than
// is done, or be no longer there.
void continueTasks(QuestTotalInfo& log);
// Gives a character without a quest of the story one again. If the tables have lost his, that is the next
// one. Otherwise it is the last of all, with which players wait for the next chapter.
void continueStory(QuestTotalInfo& log);

} // namespace UnknownThings
} // namespace game
