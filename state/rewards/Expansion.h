#pragma once

namespace game {

class SystemSupport;
class TeamTable;

// Gives a character the places in its bag or its warehouse that a support brings. Other kinds bring none.
void expand(TeamTable& team, const SystemSupport& support);

} // namespace game
