// Guilds as everybody sees them, how they begin and end, and their marks.
#include "server/subjects/guilds/Guilds.h"

#include "core/definitions/TextLength.h"
#include "core/ids/Uid.h"
#include "core/text/BadWordMain.h"
#include "core/text/TextUtil.h"
#include "core/time/TimeUtil.h"
#include "data/parameters/GuildParameters.h"
#include "messages/guild/GuildManagement.h"
#include "messages/guild/Guilds.h"
#include "records/guild/GuildChatItem.h"
#include "records/guild/GuildJoinStateSchema.h"
#include "server/Answers.h"
#include "server/GameServer.h"
#include "server/Pace.h"
#include "server/Player.h"
#include "server/accounts/Accounts.h"
#include "server/subjects/Pictures.h"
#include "server/subjects/events/Deeds.h"
#include "server/subjects/operators/Operators.h"

namespace game {
namespace {

using namespace NetMsg;

// --- Looking at them ---

void list(Player& player, const GuildGetList& request, GuildGetList::Result& reply) {
    constexpr std::size_t pageSize = 20;
    // Pages count from 0. A negative one must be refused here, as the cast to std::size_t below
    // would turn it into a huge number. A page past the end is no error: the reply just stays
    // empty.
    require(request.page >= 0, "guild.notfound");
    Guilds& all = guilds.of(player);
    all.rank();
    // An empty filter is found at the start of every name, so it lets all guilds through.
    const std::string filter = toLower(trim(request.filter.get()));
    std::size_t skipped = static_cast<std::size_t>(request.page) * pageSize;
    auto& page = reply.guilds.edit();
    for (const auto& guild : all.all) {
        if (toLower(guild->Name().get()).find(filter) == std::string::npos) continue;
        // Only guilds that match the filter count as skipped, since the filter comes first. For
        // page 2 skipped starts at 40: the first 40 matches each lower it by one, and the 41st to
        // 60th fill the page.
        if (skipped > 0 && skipped--) continue;
        page.push_back(GuildLife::rowOf(*guild));
        // Runs parallel to the guilds: the count at one index belongs to the guild at the same
        // index, so both must grow together.
        reply.guildMemberNums.edit().push_back(guild->getMemberCount());
        if (page.size() == pageSize) return;
    }
}

const CharacterState<Pace> infoPace("guildinfopace"); // each looks for all members

// Sends what is known of a guild. Only members get what members write for each other.
void info(Player& player, const GuildGetBasicInfo& request, GuildGetBasicInfo::Result& reply) {
    // Stands before the search, so that requests for guilds that don't exist use up the pace too.
    require(infoPace.of(player).allows(60, 10), "request.toooften");
    Guilds& all = guilds.of(player);
    // An id of 0 means that the client asks by name.
    const auto guild = request.id != 0 ? all.find(request.id) : all.find(request.guildName.get());
    require(guild != nullptr, "guild.notfound");
    all.rank();
    GuildLife::describe(player, *guild, reply);
}

// --- Beginning and end ---

bool isBuiltIn(uint64_t mark) {
    // 0 is not built in either. So found refuses it, and changeMark takes it for a sent picture,
    // which hasSent then denies.
    constexpr uint64_t last = 36;
    return mark >= 1 && mark <= last;
}

void requireName(const Player& player, const Text& name) {
    // The name is checked below by the rule for team names, which fits guilds only while both
    // lengths are equal.
    static_assert(TextLength::GuildName == TextLength::TeamName, "the same rule holds for both");
    Text badWord;
    Operators::needVoice(player);
    require(player.server.badWords().isValidTeamname(name.get(), badWord), "guild.badname");
    // A name is taken not only when it differs in nothing but upper and lower case, but also when
    // looksOf gives the same for both.
    const auto isSame = [&](const auto& guild) {
        const std::string& other = guild->Name().get();
        return equalsIgnoreCase(other, name.get()) ||
               BadWordMain::looksOf(other) == BadWordMain::looksOf(name.get());
    };
    require(std::ranges::none_of(guilds.of(player).all, isSame), "guild.nametaken");
}

// Gold and guild are saved together, so there is never one without the other.
void found(Player& player, const GuildCreate& request, GuildCreate::Result& reply) {
    const GuildParameters& rules = GuildLife::rules();
    TeamInfo& founder = *player.team;
    Guilds& all = guilds.of(player);
    // All conditions are checked before anything changes, so a refusal costs no gold and leaves no
    // half-made guild in the list.
    require(!all.membershipOf(founder.Id()), "guild.alreadyjoined");
    requireName(player, request.name);
    require(isBuiltIn(request.mark), "guild.badmark");
    require(founder.level() >= rules.createLimitLevel, "guild.lowlevel");
    require(founder.hasPoint(rules.createPrice), "guild.cannotpay");

    player.server.accounts.saveBeforeReplies();
    founder.reducePoint(rules.createPrice.type, rules.createPrice.point, reply.points.edit());
    const auto guild = all.all.emplace_back(std::make_shared<Guild>());
    guild->info.Id = Uid::genUnique();
    guild->info.guildName = request.name;
    guild->info.mark = request.mark;
    guild->info.masterId = founder.Id();
    guild->info.masterName = founder.Name();
    guild->info.joinReqLevel = 1;
    guild->info.createDate = TimeUtil::GetCurrentUSec();
    guild->info.activePointDay = TimeUtil::getGameDay();
    guild->RefreshLevel();
    // The founder enters only once the guild has its id, name, mark and master.
    reply.guildJoinState = GuildLife::enter(player.server, *guild, founder, GuildMemberType::Master);
    GuildLife::report(player.server, *guild, GuildNewsType::Create, founder.Id(), *founder.Name());
    player.changed();
    Deed{AchievementTaskType::GuildCreate}.tell(player);
}

// Ends the guild, once all other members have left.
void end(Player& player, const GuildDestroy&, GuildDestroy::Result& reply) {
    Guild& guild = GuildLife::need(player, GuildRights::own);
    // A count of 1 is the owner alone, who needn't leave first.
    require(guild.getMemberCount() < 2, "guild.notalone");
    // The id is copied before the guild ends, and nothing uses the reference after that.
    reply.guildId = guild.Id();
    GuildLife::end(player.server, guild, &player);
    const GuildParameters& rules = GuildLife::rules();
    GuildLife::holdBack(player.server, player.team->Id(), rules.cooltime_destroy_join,
                        rules.cooltime_destroy_contents);
}

// --- Its mark ---

// Whether the player has sent this picture as a mark. The photo of his own card does not count.
bool hasSent(const Player& player, uint64_t mark) {
    return mark > GuildSchema::CustomMarkIdx && mark != player.team->team.photoUid &&
           Pictures(player.server).has(player.team->Id(), mark);
}

void changeMark(Player& player, const GuildChangeMark& request, GuildChangeMark::Result& reply) {
    Guild& guild = GuildLife::need(player, GuildRights::lead);
    const GuildParameters& rules = GuildLife::rules();
    reply.guildId = guild.Id();
    reply.idx = request.idx;
    // Returns before the price is taken, so when two leaders choose the same mark, only the first
    // pays.
    if (guild.info.mark == request.idx) return; // another leader was faster
    const bool isSent = !isBuiltIn(request.idx);
    if (isSent) Operators::needVoice(player); // a picture says as much as words
    require(!isSent || hasSent(player, request.idx), "guild.badmark");
    const PriceInfo& price = isSent ? rules.changeCustomMarkPrice : rules.changeMarkPrice;
    require(player.team->hasPoint(price), "guild.cannotpay");

    player.team->reducePoint(price.type, price.point, reply.points.edit());
    // For a built-in mark 0 is passed in place of a picture.
    Pictures(player.server).give(isSent ? request.idx : 0, guild.Id());
    guild.info.mark = request.idx;
    GuildLife::tell(player.server, guild, reply, &player);
    // Each member's record holds its own copy of the mark, which must follow the guild's. Those
    // who are offline get it too; only players found on the server are also marked as changed.
    for (const auto& member : guild.members) {
        member->mark = request.idx;
        if (Player* const other = player.server.findPlayer(member->teamId)) other->changed();
    }
    GuildLife::report(player.server, guild, GuildNewsType::ChangeMark, player.team->Id(),
                      *player.team->Name());
}

const Answers views(list, info);
const Answers all(ContentLockType::Guild, found, end, changeMark);

} // namespace
} // namespace game
