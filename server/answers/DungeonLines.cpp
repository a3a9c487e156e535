// The dungeons in which characters gather, and the field of the sky-light towers: each has a line before it.
#include "messages/dungeons/ResourceDungeon.h"
#include "messages/guildbattles/GuildBattleField.h"
#include "server/subjects/contests/DungeonLine.h"

namespace game {
namespace {

using namespace NetMsg;

// Settings for DungeonLine, which is a template and takes its messages, battle type and limits
// from these members at compile time. A new kind of line needs another struct with the same names.
struct Gathering {
    using GetStatus = ResourceDungeon_GetStatus;
    using Join = ResourceDungeon_StartBattle;
    using Leave = ResourceDungeon_Leave;
    using Starting = ResourceDungeon_StartingNotify;
    // Each line has a state name of its own, which keeps the two apart.
    static constexpr const char* state = "resourcelines";
    static constexpr BattleType type = BattleType::ResourceDungeon;
    static constexpr bool together = false;
    static constexpr std::size_t places = 20;
    static constexpr int64_t noticeSeconds = 5;
};
const DungeonLine<Gathering> gathering;

// Has the same 20 places as Gathering, but differs in together and gives 10 seconds of notice
// instead of 5.
struct Towers {
    using GetStatus = GuildBattleField_GetStatus;
    using Join = GuildBattleField_StartBattle;
    using Leave = GuildBattleField_Leave;
    using Starting = GuildBattleField_StartingNotify;
    static constexpr const char* state = "towerlines";
    static constexpr BattleType type = BattleType::GuildBattleField;
    static constexpr bool together = true;
    static constexpr std::size_t places = 20;
    static constexpr int64_t noticeSeconds = 10;
};
const DungeonLine<Towers> towers;

} // namespace
} // namespace game
