#pragma once

#include <optional>
#include <string>

namespace game {

class ItemSchemaBase;
class MailRewardItem;
class RewardInfo;

// Items as the log names them, with what was done to them: "FineSword_A +12 tier 2 slots 3 options 11/4",
// where the options are ids of the ItemOptionListTable. "bound" follows for one that he cannot trade, "days
// 3" for one that he has no longer. Operators copy such a name into a letter, and the player has all of it
// again.
namespace LoggedItems {

std::string nameOf(const ItemSchemaBase& item);
std::optional<MailRewardItem> read(const std::string& name); // none when there can be no such item
// All that a reward gives, as "500 Gold, 3 HerbTea, FineSword_A +12".
std::string namesIn(const RewardInfo& reward);

} // namespace LoggedItems
} // namespace game
