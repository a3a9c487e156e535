#pragma once

namespace game {

class Player;
class QuestData;

// Quests that an event opens. The player accepts the first one of a chapter, the others follow by themselves,
// and he does them once a day.
namespace SpecialQuests {

bool isOfToday(const Player& player, const QuestData& quest); // he may begin it
void finish(Player& player, const QuestData& quest);
void giveUp(Player& player, const QuestData& quest);
void forgetLaterDays(const Player& player); // the clock has been wrong when he did them

} // namespace SpecialQuests
} // namespace game
