/*
 * Keeps the guilds and carries out what happens to their members. Lookups on Guilds go through
 * firstOf, which records each guild it hands out; changedParts later turns that record into the
 * parts that may have changed. GuildLife builds on these lookups to check rights, let characters
 * in and out, and tell the members. A guild's list of members holds applicants too, so belonging
 * is a matter of rank, not of being listed. Waiting times and similar marks are kept per
 * character, outside the guild, and so outlast his membership.
 */
#include "server/subjects/guilds/Guilds.h"

#include <algorithm>
#include <tuple>
#include <utility>

#include "core/time/TimeUtil.h"
#include "data/framework/Data.h"
#include "data/parameters/GameParameters.h"
#include "messages/guild/GuildManagement.h"
#include "messages/guild/GuildMembership.h"
#include "messages/guildlife/GuildFunds.h"
#include "records/guild/AvatarGuildSchema.h"
#include "records/guild/GuildChatItem.h"
#include "records/guild/GuildItemSchema.h"
#include "server/Answers.h"
#include "server/GameServer.h"
#include "server/Player.h"
#include "server/accounts/Accounts.h"
#include "server/subjects/Beginners.h"
#include "server/subjects/contests/MissedPrizes.h"
#include "server/subjects/events/Deeds.h"
#include "server/subjects/events/RewardsOfDay.h"
#include "server/subjects/guilds/GuildUnions.h"
#include "server/subjects/guilds/SampleGuilds.h"
#include "server/subjects/social/ChatGroups.h"
#include "server/subjects/social/Mailbox.h"

namespace game {

using namespace NetMsg;

// --- What is kept ---

void Guild::sync(ISynchronizer& s) {
    GuildInfo::sync(s);
    s.sync("chatNotice", chatNotice);
    s.sync("castleOwned", castleOwned);
}

Guilds::Guilds() : all(SampleGuilds::create()) {
    // Counts the sample guilds as handed out, so that the first changedParts includes them.
    for (const auto& guild : all) found_.insert(guild->Id());
}

// Writes nothing of the guilds themselves: each is a part of its own, under its id.
void Guilds::sync(ISynchronizer& s) {
    if (s.reading()) all.clear(); // the sample guilds may have ended
}
std::map<uint64_t, ISyncObject*> Guilds::parts() {
    std::map<uint64_t, ISyncObject*> parts;
    for (const auto& guild : all) parts[guild->Id()] = guild.get();
    return parts;
}
// Whoever looked a guild up may have changed it through the pointer, so each recorded id counts as
// changed. Ids 3 and 5 recorded, with 5 ended since, give 3 with its guild and 5 with null. The
// exchange empties the record, so the next call starts afresh.
std::map<uint64_t, ISyncObject*> Guilds::changedParts() {
    std::map<uint64_t, ISyncObject*> parts;
    for (const uint64_t id : std::exchange(found_, {})) parts[id] = nullptr; // it may have ended
    for (const auto& guild : all) {
        const auto part = parts.find(guild->Id());
        if (part != parts.end()) part->second = guild.get();
    }
    return parts;
}
void Guilds::readPart(ISynchronizer& s) {
    const auto guild = std::make_shared<Guild>();
    guild->sync(s);
    std::erase_if(all, [&](const auto& each) { return each->Id() == guild->Id(); }); // of the sample game
    all.push_back(guild);
}

// Records the guild even when the caller only reads it, as this cannot be known here. Code that
// walks `all` directly leaves no such record.
std::shared_ptr<Guild> Guilds::firstOf(const std::function<bool(const Guild&)>& test) const {
    const auto found = std::ranges::find_if(all, [&](const auto& each) { return test(*each); });
    if (found == all.end()) return nullptr;
    found_.insert((*found)->Id());
    return *found;
}

std::shared_ptr<Guild> Guilds::find(uint64_t guildId) const {
    return firstOf([=](const Guild& each) { return each.Id() == guildId; });
}
std::shared_ptr<Guild> Guilds::find(std::string_view name) const {
    return firstOf([=](const Guild& each) { return each.Name() == name; });
}

Guilds::Membership Guilds::membershipOf(uint64_t teamId) const {
    // Finds applicants as well as members, in the first guild that lists the character.
    const auto guild = firstOf([=](const Guild& each) { return each.findMember(teamId) != nullptr; });
    return guild ? guild->findMember(teamId) : nullptr;
}
std::shared_ptr<Guild> Guilds::of(uint64_t teamId) const {
    const Membership state = membershipOf(teamId);
    // An applicant has a membership but no guild, so he gets null here.
    const bool isIn = GuildJoinStateSchema::hasJoinedGuild(state.get(), GuildMemberType::Member);
    return isIn ? find(state->guildId) : nullptr;
}

void Guilds::rank() {
    // Reorders the list itself. Being stable, it leaves guilds with equal experience in their
    // former order, and they still get different places: 50, 90 and 50 become ranks 2, 1 and 3.
    std::ranges::stable_sort(all, std::greater(), [](const auto& each) { return each->Exp(); });
    for (std::size_t i = 0; i < all.size(); ++i) {
        all[i]->info.ranking = static_cast<int32_t>(i + 1);
        all[i]->info.totalGuildNum = static_cast<int32_t>(all.size());
    }
}

// --- Rules and rights ---

const GuildParameters& GuildLife::rules() {
    return Data::LoadedTable<GameParameters>().guildParameters;
}

Guild& GuildLife::need(const Player& player, GuildMemberType atLeast) {
    const Guilds& all = guilds.of(player);
    const auto guild = all.of(player.team->Id());
    // Has to come before the next check, which uses the guild. That check can use findMember's
    // result at once, since `of` gives only a guild that lists the player.
    require(guild != nullptr, "guild.none");
    require(guild->findMember(player.team->Id())->isMember(atLeast), "guild.noright");
    return *guild;
}

// --- What members hear ---

static bool isMember(const GuildJoinStateSchema& state) {
    return state.isMember(GuildMemberType::Member);
}

void GuildLife::tellMembers(GameServer& server, const Guild& guild, const NetMsgResult& message,
                            const Player* except) {
    guilds.of(server).willChange(guild); // what its members hear of has changed it
    std::vector<Player*> there;
    for (const auto& member : guild.members) {
        // Applicants and members who are not on the server are passed over.
        Player* const player = isMember(*member) ? server.findPlayer(member->teamId) : nullptr;
        if (player) there.push_back(player);
    }
    pushToAll(there, message, except);
}

// What a member has got of the guild's funds. It adds up: else whoever shares them out would take them in
// equal parts, and the others would read of one.
static bool isShare(const GuildNewsSchema& news) {
    return news.type == GuildNewsType::CastleTaxDistributedWithType;
}

static int64_t sumOf(const GuildNewsSchema& one, const GuildNewsSchema& other) {
    // Widened first, so that two large int32_t amounts cannot overflow before repeats compares the
    // sum with INT32_MAX.
    return int64_t{one.narg0} + other.narg0;
}

// Whether the line repeats an earlier one of the last hour. It then replaces that, so that one player cannot
// drive out all other news.
static bool repeats(const GuildNewsSchema& news, const GuildNewsSchema& before) {
    constexpr uint32_t recently = 3600; // seconds
    const auto told = [](const GuildNewsSchema& each) {
        return std::tie(each.type, each.idArg, each.strArg, each.narg1);
    };
    // Shares match whatever their amounts, as long as the sum still fits; other lines need the
    // same narg0.
    const bool isSame = isShare(news) ? sumOf(news, before) <= INT32_MAX : news.narg0 == before.narg0;
    // The hour is exclusive: a line from 1000 is repeated by one at 4599, but not by one at 4600.
    return told(news) == told(before) && isSame && news.time < before.time + recently;
}

// Drops the oldest line of the kind of which there are most. Else a leader would write many of one kind, such
// as other levels for who may join, until nobody reads what he has taken.
static void makeRoom(Guild& guild) {
    constexpr std::size_t most = 50;
    auto& news = guild.news;
    if (news.size() <= most) return;
    // Lines are added at the back and max_element gives the first of equals, so the oldest line of
    // the commonest kind goes. With 30 of 51 lines of one kind, the first of those 30 is dropped.
    // When two kinds are equally common, the one whose first line is older loses it.
    news.erase(std::ranges::max_element(news, {}, [&](const auto& line) {
        return std::ranges::count(news, line->type, [](const auto& each) { return each->type; });
    }));
}

void GuildLife::report(GameServer& server, Guild& guild, GuildNewsType type, uint64_t about, std::string name,
                       int32_t number, int32_t secondNumber) {
    const auto line = GuildNewsSchema::create(guild.Id(), type, about, number, secondNumber, std::move(name));
    const auto before =
        std::ranges::find_if(guild.news, [&](const auto& each) { return repeats(*line, *each); });
    const bool isKnown = before != guild.news.end();
    // An earlier share of 100 and a new one of 50 become one line of 150. The cast cannot cut
    // anything off, because repeats has checked the sum.
    if (isKnown && isShare(*line)) line->narg0 = static_cast<int32_t>(sumOf(*line, **before));
    if (isKnown) guild.news.erase(before);
    // The merged line carries the new time, so each repeat starts the hour again.
    guild.news.push_back(line);
    makeRoom(guild);
    // Clients would list it once more. That is right only for who has left in between, or come back.
    const bool comesOrGoes = type == GuildNewsType::Join || type == GuildNewsType::Leave;
    GuildNewsNotify notify;
    if (!isKnown || comesOrGoes) notify.news = line;
    // Goes out even when the line itself is held back, so clients still get the present
    // experience.
    notify.totalExp = guild.Exp();
    tell(server, guild, notify);
}

void GuildLife::gainExp(GameServer& server, Guild& guild, int32_t exp) {
    const int32_t before = guild.Level;
    guild.AddExp(exp);
    // However many levels one gain brings, this makes one line, with the level reached.
    if (guild.Level != before) report(server, guild, GuildNewsType::GuildLevelUp, 0, {}, guild.Level);
}

void GuildLife::tellFunds(GameServer& server, const Guild& guild, const Player* except) {
    GuildSkylightNotify funds;
    funds.skylight = guild.info.skylight;
    funds.crystal = guild.info.crystal;
    funds.gold = guild.info.gold;
    funds.topaz = guild.info.topaz;
    tell(server, guild, funds, except);
}

// --- Who comes and goes ---

namespace {

// Until when a character may not join a guild. The default 0 means no wait, since no time is below
// it.
struct LeftGuild {
    uint32_t mayJoinFrom = 0; // USec
    void sync(ISynchronizer& s) { s.sync("mayJoinFrom", mayJoinFrom); }
};
const CharacterState<LeftGuild> leftGuild("leftguild");

// From when a member takes part in what the guild does. It is kept apart from the wait to join, as
// the two run for different lengths.
struct Newcomer {
    uint32_t takesPartFrom = 0; // USec
    void sync(ISynchronizer& s) { s.sync("takesPartFrom", takesPartFrom); }
};
const CharacterState<Newcomer> newcomers("guildnewcomers");

// Which guild sent a character away, and the time from which he took part there, so that takeBack
// can restore it.
struct SentAway {
    uint64_t by = 0;           // the guild; 0 for none
    uint32_t tookPartFrom = 0; // USec, there
    void sync(ISynchronizer& s) {
        s.sync("by", by);
        s.sync("tookPartFrom", tookPartFrom);
    }
};
const CharacterState<SentAway> sentAway("sentawaybyguild");

void takeBack(GameServer& server, const Guild& guild, uint64_t teamId) {
    // Applies only when the guild that sent him away is the one that takes him back. He then takes
    // part as if he had not been gone, while in another guild the new wait stays.
    if (!server.accounts.isThere(teamId) || sentAway.of(server, teamId).by != guild.Id()) return;
    newcomers.of(server, teamId).takesPartFrom = sentAway.of(server, teamId).tookPartFrom;
}

} // namespace

void GuildLife::holdBack(GameServer& server, uint64_t teamId, int32_t toJoin, int32_t toTakePart,
                         uint64_t sentAwayBy) {
    const uint32_t now = TimeUtil::GetCurrentUSec();
    leftGuild.of(server, teamId).mayJoinFrom = now + static_cast<uint32_t>(toJoin);
    uint32_t& takesPartFrom = newcomers.of(server, teamId).takesPartFrom;
    // Has to save the old time before the next line overwrites it through the reference. With an
    // old time of 1000, now 5000 and a wait of 600, tookPartFrom is 1000 and takesPartFrom becomes
    // 5600. Leaving without being sent away passes 0, which clears the earlier guild.
    sentAway.of(server, teamId) = {sentAwayBy, takesPartFrom};
    takesPartFrom = now + static_cast<uint32_t>(toTakePart);
}
void GuildLife::endWaits(const Player& player) {
    // Clears both waits but keeps the record of who sent him away.
    leftGuild.of(player) = {};
    newcomers.of(player) = {};
}
bool GuildLife::mustWaitToTakePart(const Player& player) {
    return TimeUtil::GetCurrentUSec() < newcomers.of(player).takesPartFrom;
}
void GuildLife::needTimeToJoin(const Player& player, uint64_t guildId) {
    const uint64_t sentAwayBy = sentAway.of(player).by; // then it takes much longer
    // The guild that sent him away may have him back at once: sent away by 7, he can join 7 now
    // but has to wait for 8.
    const bool waits = TimeUtil::GetCurrentUSec() < leftGuild.of(player).mayJoinFrom && sentAwayBy != guildId;
    require(!waits, sentAwayBy != 0 ? "guild.waitaday" : "guild.wait");
}

// Gives the guild experience for a new member, but only once a day for the same player, who could leave and
// come back all day.
static void growByMember(GameServer& server, Guild& guild, const TeamInfo& team) {
    // The beginner test stands first, so that a beginner does not use up his one count of the day.
    if (!isBeginner(team) && rewardsOfDay.of(server, team.Id()).take("new member", 1))
        GuildLife::gainExp(server, guild, GuildLife::rules().exp_newMember);
}

Guilds::Membership GuildLife::enter(GameServer& server, Guild& guild, const TeamInfo& team,
                                    GuildMemberType rank) {
    const auto state = std::make_shared<GuildJoinStateSchema>(guild.info, team.Id(), rank);
    guild.members.push_back(state);
    GuildRequestJoin::Notify notify;
    notify.memberInfo = lineOf(server, *state);
    // The newcomer himself is left out of this message.
    tell(server, guild, notify, server.findPlayer(team.Id()));
    // An applicant is only listed, and a master who enters brings no deed, experience or news
    // here.
    if (isMember(*state) && rank != GuildMemberType::Master) {
        if (Player* const player = server.findPlayer(team.Id()))
            Deed{AchievementTaskType::GuildJoin}.tell(*player);
        growByMember(server, guild, team);
        report(server, guild, GuildNewsType::Join, team.Id(), *team.Name());
    }
    return state;
}

std::shared_ptr<GuildSchema> GuildLife::rowOf(const Guild& guild) {
    const auto row = std::make_shared<GuildSchema>(guild.info);
    row->GetActivePoint(TimeUtil::getGameDay());
    return row;
}

void GuildLife::describe(const Player& player, const Guild& guild, GuildGetBasicInfo::Result& info) {
    info.guildInfo = rowOf(guild);
    // Only a member's own guild shows him its chat notice. `of` gives an applicant null, so he
    // does not see it.
    const bool isMine = guilds.of(player).of(player.team->Id()).get() == &guild;
    if (guild.chatNotice && isMine) info.chatNotice = guild.chatNotice->msg;
    for (const auto& member : guild.members) info.members.edit().push_back(lineOf(player.server, *member));
    info.news = guild.news;
    auto& inventory = info.inventory.edit();
    for (const auto& material : guild.materials) inventory[material->type()] = material->num;
    info.castleOwned = guild.castleOwned;
}

namespace {

// The saved mark says that a character taken in while away still has his joining to be counted by
// begin. The time serves wasJustTakenIn and matters for seconds only, so losing it at a restart
// does no harm.
struct TakenIn {
    bool isUncounted = false; // he was away
    uint32_t at = 0;          // USec; not saved
    void sync(ISynchronizer& s) { s.sync("isUncounted", isUncounted); }
};
const CharacterState<TakenIn> takenIn("guildtakenin");

// Tells an applicant who is away that he is a member now.
void welcomeAbsent(GameServer& server, const Guild& guild, uint64_t teamId) {
    constexpr auto title = "<en>Your guild has taken you in<ko>길드에 가입되었습니다";
    if (!server.accounts.isThere(teamId)) return;
    Mailbox::sendToAbsent(server, Mailbox::write(teamId, MailType::Notice, title, guild.Name()));
    // For a player who is here, takeIn has told the deed already; marking him too would count it
    // twice.
    if (!server.findPlayer(teamId)) takenIn.of(server, teamId).isUncounted = true;
}

} // namespace

bool GuildLife::wasJustTakenIn(const Player& player) {
    constexpr uint32_t onItsWay = 5; // seconds
    // Taken in at 1000, he counts as new up to 1004.
    return TimeUtil::GetCurrentUSec() < takenIn.of(player).at + onItsWay;
}

void GuildLife::begin(Player& player) {
    // The exchange clears the mark while reading it, so that the deed counts once and not at each
    // start.
    if (std::exchange(takenIn.of(player).isUncounted, false))
        Deed{AchievementTaskType::GuildJoin}.tell(player);
}

// Turns an applicant into a member in place: his entry stays in the list and only its rank and
// time change. Clients see him go and then come, so the first message has to precede the welcome.
void GuildLife::takeIn(GameServer& server, Guild& guild, GuildJoinStateSchema& applicant) {
    GuildLeave::Result gone; // clients add a member without looking for the applicant
    gone.memberId = applicant.teamId;
    tell(server, guild, gone);
    // Has to be set before tellMembership and describe, which both give the guild's own details
    // only to somebody with this rank.
    applicant.memberType = static_cast<int32_t>(GuildMemberType::Member);
    applicant.joined = TimeUtil::GetCurrentUSec();
    if (server.findPlayer(applicant.teamId)) takenIn.of(server, applicant.teamId).at = applicant.joined;
    // Comes before tellMembership, so that his restored time already holds when he hears that he
    // is in.
    takeBack(server, guild, applicant.teamId);
    tellMembership(server, applicant.teamId);
    GuildRequestJoin::Notify welcome;
    welcome.memberInfo = lineOf(server, applicant);
    tell(server, guild, welcome);
    if (Player* const player = server.findPlayer(applicant.teamId)) {
        GuildGetBasicInfo::Result info; // with all others who have come since he looked at it
        describe(*player, guild, info);
        player->push(info);
        Deed{AchievementTaskType::GuildJoin}.tell(*player);
    }
    welcomeAbsent(server, guild, applicant.teamId);
    const auto team = SampleGuilds::character(server, applicant.teamId);
    if (team) growByMember(server, guild, *team);
    // When the character cannot be found, the guild gains no experience and the line has an empty
    // name.
    report(server, guild, GuildNewsType::Join, applicant.teamId, team ? *team->Name() : "");
}

void GuildLife::remove(GameServer& server, Guild& guild, uint64_t teamId) {
    // Runs while he is still in the list of members.
    MissedPrizes::keepOfFlags(server, guild, teamId);
    guild.RemoveMember(teamId);
    if (Player* const player = server.findPlayer(teamId)) player->changed();
}

void GuildLife::tellMembership(GameServer& server, uint64_t teamId) {
    Player* const player = server.findPlayer(teamId);
    if (!player) return;
    GuildInfoChangedNotify notify;
    notify.memberId = teamId;
    notify.joinState = guilds.of(server).membershipOf(teamId);
    // An applicant gets his joinState but no guild id, name or mark. One who has left everything
    // gets a null joinState, which tells his client that he is in no guild.
    if (notify.joinState && isMember(*notify.joinState)) {
        notify.guildId = notify.joinState->guildId;
        notify.guildName = notify.joinState->guildName;
        notify.mark = notify.joinState->mark;
    }
    player->push(notify);
    player->push(GuildUnions::listFor(*player));
    player->changed();
}

// Gives exactly two different guilds for a battle, and needs at least one player, as it takes the
// state from the first. Those of the players who do not just watch come first. If both belong to
// guild 5, `add` refuses the second 5, and guild 1 fills the place if it exists. Blank guilds fill
// what is still open, so callers can use both entries without a null check.
std::vector<std::shared_ptr<Guild>> GuildLife::opponents(const std::vector<Player*>& players) {
    constexpr std::size_t most = 2;
    std::vector<std::shared_ptr<Guild>> found;
    const auto add = [&](const std::shared_ptr<Guild>& guild) {
        if (guild && found.size() < most && std::ranges::count(found, guild) == 0) found.push_back(guild);
    };
    const Guilds& all = guilds.of(*players.front());
    for (const Player* const player : players) {
        if (!player->visit.watches) add(all.of(player->team->Id()));
    }
    for (uint64_t id = 1; id <= most; ++id) add(all.find(id));              // those that were there first
    for (const auto& guild : all.all) add(guild);                           // unless they have ended
    while (found.size() < most) found.push_back(std::make_shared<Guild>()); // there are no others
    return found;
}

// --- How others see a character ---

static std::shared_ptr<AvatarGuildSchema> cardWith(GameServer& server, uint64_t teamId,
                                                   const std::function<Guilds::Membership()>& membership) {
    // A player who is here is shown with his live data, anybody else with what is stored. The
    // membership comes as a function so that it is looked up only once the character is known to
    // exist; otherwise the card is null.
    const Player* const player = server.findPlayer(teamId);
    const auto team = player ? player->team : SampleGuilds::character(server, teamId);
    if (!team) return nullptr;
    const auto card = team->getAvatar(membership().get());
    card->online = player != nullptr;
    // Stands after the last change to the card.
    card->RecalcHash();
    return card;
}

std::shared_ptr<AvatarGuildSchema> GuildLife::cardOf(GameServer& server, uint64_t teamId) {
    return cardWith(server, teamId, [&] { return guilds.seenBy(server).membershipOf(teamId); });
}

// A guild has many of them: nobody looks for each among all guilds.
std::shared_ptr<GuildMemberInfo> GuildLife::lineOf(GameServer& server, const GuildJoinStateSchema& member) {
    // Hands over the entry it already has instead of searching the guilds. A deleted character
    // gets a substitute card, so the line is never null, and callers such as stillComes use it
    // unchecked.
    const auto card =
        cardWith(server, member.teamId, [&] { return std::make_shared<GuildJoinStateSchema>(member); });
    return std::make_shared<GuildMemberInfo>(&member, card ? card : AvatarGuildSchema::CreateDeleted(0));
}

// --- What the chat knows of guilds ---

namespace {

// Answers 0 for a player without a guild, which includes applicants.
const ChatGroups::Told ofPlayer(ChatGroups::guildOf, [](const Player& player) -> uint64_t {
    const auto guild = guilds.seenBy(player).of(player.team->Id());
    return guild ? guild->Id() : 0;
});
// A guild that has ended has an empty list, and applicants are left out, so they do not read the
// guild's chat.
const ChatGroups::Told ofGuild(ChatGroups::guildMembers, [](GameServer& server, uint64_t guildId) {
    ChatGroups::Members members;
    const auto guild = guilds.seenBy(server).find(guildId);
    if (!guild) return members;
    for (const auto& each : guild->members) {
        if (isMember(*each)) members.push_back(each->teamId);
    }
    return members;
});

} // namespace
} // namespace game
