#pragma once

namespace game {

class RewardItem;

// Whether the player's class gets that entry of a reward. The server gives it to no other.
bool isForMe(const RewardItem& item);

} // namespace game
