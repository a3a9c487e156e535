#pragma once

namespace game {

class MonsterInfo;
class Player;

// The best characters of a ranking have a title, and what TopRankBuffTable gives with it. Whoever is the last
// one has none. It does not count in fields that servers share.
namespace Titles {

void strengthen(const Player& player, MonsterInfo& hero);
void tell(Player& player); // call it when he enters a field: his client has forgotten them

} // namespace Titles
} // namespace game
