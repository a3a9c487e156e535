/*
 * Turns a JSON file of guilds and their people into Guild records, and acts for their masters
 * while the server runs. No table ties ids to people: an id is worked out from the places of the
 * guild and the person in the file, so moving an entry gives its id to somebody else. create() and
 * castleBids() ask the file for its list, while character() goes by the list kept in the shared
 * state and makes a person when he is first asked for. Two chores let in applicants and raise
 * givers in rank, but just in guilds for which decidesFor() holds.
 */
#include "server/subjects/guilds/SampleGuilds.h"

#include <algorithm>
#include <functional>

#include "core/time/TimeUtil.h"
#include "data/characters/ChrTable.h"
#include "data/field/FieldTable.h"
#include "data/framework/Data.h"
#include "data/parameters/GameParameters.h"
#include "records/castle/CastleBattleBid.h"
#include "records/guild/AvatarGuildSchema.h"
#include "records/guild/GuildJoinStateSchema.h"
#include "records/guild/GuildNewsSchema.h"
#include "server/Chore.h"
#include "server/GameServer.h"
#include "server/Player.h"
#include "server/accounts/Accounts.h"
#include "server/accounts/NewCharacter.h"
#include "server/subjects/ServerFile.h"
#include "server/subjects/contests/Rivals.h"
#include "server/subjects/guilds/GuildDungeons.h"
#include "server/subjects/guilds/GuildPlaces.h"
#include "server/subjects/guilds/GuildRanks.h"

namespace game {
namespace {

using JoinType = GuildSchema::JoinType;

bool isClass(const RaceType& race) {
    return std::ranges::count(Data::ChrTable()->heroDatas, race) > 0;
}

struct Person {
    Text name;
    RaceType race; // his class
    int32_t level = 1;
    JSON_MEMBERS(name, race, level)
};
struct Sample {
    Text name;
    uint64_t mark = 1;
    int32_t exp = 0;
    JoinType joinType = JoinType::Open;
    int32_t joinLevel = 1, activity = 0;
    Text castle; // the field that it owns, none for most
    int32_t castleBid = 0;
    std::vector<Person> people; // first its master, then the next in rank, and an elder
    JSON_MEMBERS(name, mark, exp, joinType, joinLevel, activity, castle, castleBid, people)
};
constexpr uint64_t idsOfGuild = 100; // the first guild's people have the ids from 100 on

struct GuildFile {
    std::vector<Sample> guilds;
    JSON_MEMBERS(guilds)

    static constexpr const char* file = "Guilds.json";
    static GuildFile full() {
        Sample guild;
        guild.people.emplace_back();
        return {{guild}};
    }
    // Goes on after a fault, so that one reading names them all. The text stays empty when there
    // is none.
    std::string faults() const {
        std::string faults;
        for (const Sample& guild : guilds) {
            const std::string its = " " + guild.name.get() + " has ";
            if (guild.people.empty() || guild.people.size() > idsOfGuild)
                faults += its + format("{0} people, not 1 to {1}", guild.people.size(), idsOfGuild);
            const FieldData* const castle = Data::FieldTable()->Get(guild.castle);
            // A field that exists but is of another battle type is a fault too.
            if (!guild.castle.empty() && (!castle || castle->type != BattleType::CastleBattle))
                faults += its + "no castle " + guild.castle.get();
            for (const Person& each : guild.people) {
                if (!isClass(each.race)) faults += its + "no class " + each.race.rtype();
                if (each.level < 1) faults += its + "no level for " + each.name.get();
            }
        }
        return faults;
    }
};
const ServerFile<GuildFile> guildFile;

// Null for nobody. Ids go by the places in the file.
const Person* personOf(const std::vector<Sample>& all, uint64_t teamId) {
    // For 203 this gives guild 1 and person 3, both counted from 0: the fourth person of the
    // second guild. An id below 100 gives 0 - 1, which wraps around to the largest number and
    // fails the next test, so it is nobody's.
    const uint64_t guild = teamId / idsOfGuild - 1, person = teamId % idsOfGuild;
    if (guild >= all.size() || person >= all[guild].people.size()) return nullptr;
    const Person& one = all[guild].people[person];
    // Somebody with an unknown class or a level below 1 counts as nobody but keeps his place, so
    // the ids of those after him do not shift.
    return isClass(one.race) && one.level >= 1 ? &one : nullptr;
}

GuildMemberType rankOf(uint64_t person) {
    using enum GuildMemberType;
    return person == 0 ? Master : person == 1 ? SubMaster : person == 2 ? Elder : Member;
}

// Null for one without a master.
std::shared_ptr<Guild> create(const std::vector<Sample>& all, std::size_t index) {
    const Sample& sample = all[index];
    const auto guild = std::make_shared<Guild>();
    GuildSchema& info = guild->info;
    // Goes by the place in the file, not by how many guilds were made: one that is left out leaves
    // a gap. The first guild has the id 1 and the master 100, the second 2 and 200.
    info.Id = index + 1;
    info.masterId = info.Id * idsOfGuild;
    // Past this test people[0] is sure to exist, which the master's name below relies on.
    if (!personOf(all, info.masterId)) return nullptr;
    info.guildName = sample.name;
    info.mark = sample.mark;
    info.joinType = sample.joinType;
    info.joinReqLevel = sample.joinLevel;
    info.createDate = TimeUtil::GetCurrentUSec();
    info.masterName = sample.people[0].name;
    info.activePoint = sample.activity;
    info.activePointDay = TimeUtil::getGameDay();
    guild->castleOwned = sample.castle;
    guild->AddExp(sample.exp);
    guild->news.push_back(GuildNewsSchema::create(info.Id, GuildNewsType::Create, 0, 0, 0, sample.name));
    // The limit keeps ids apart: in guild 1 a person at index 100 would get 200, the id of the
    // next guild's master.
    for (uint64_t i = 0; i < std::min<uint64_t>(sample.people.size(), idsOfGuild); ++i) {
        const uint64_t teamId = info.masterId + i;
        if (!personOf(all, teamId)) continue;
        // The master has no line for joining, as the one for the founding is already there.
        if (i > 0) {
            guild->news.push_back(GuildNewsSchema::create(info.Id, GuildNewsType::Join, teamId, 0, 0,
                                                          sample.people[i].name.get()));
        }
        guild->members.push_back(std::make_shared<GuildJoinStateSchema>(info, teamId, rankOf(i)));
    }
    return guild;
}

// --- Its people ---

struct People {
    // Read once, when this state is made, so that an id means the same person as long as the state
    // lasts. The map beside it has just those who were asked for.
    const std::vector<Sample> guilds = guildFile.read().guilds;
    std::map<uint64_t, std::shared_ptr<TeamInfo>> all;
};
const SharedState<People> people("samplepeople");

std::shared_ptr<TeamInfo> createPerson(const Person& person, uint64_t teamId) {
    const auto made = createCharacter(person.name.get(), person.race, person.level);
    // Must be the id worked out from the file, since the guild's list of members names him by it.
    made->team.Id = teamId;
    return made;
}

// Has the masters of these guilds let in who has applied, once they have thought it over.
void answerApplicants(GameServer& server) {
    constexpr uint32_t thinking = 20; // seconds
    const uint32_t now = TimeUtil::GetCurrentUSec();
    for (const auto& guild : guilds.seenBy(server).all) {
        if (!SampleGuilds::decidesFor(*guild) || guild->getWaitingCount() == 0) continue;
        // A copy, so that the loop stays valid when letting somebody in changes the guild's own
        // list.
        for (const auto& member : std::vector(guild->members)) {
            // Who applied at 1000 is passed over until 1020.
            if (member->isMember(GuildMemberType::Member) || now < member->joined + thinking) continue;
            const auto team = SampleGuilds::character(server, member->teamId);
            // An applicant without a place is not refused: he keeps waiting and is looked at again
            // in the next round.
            if (team && hasPlaceFor(server, *guild, *team)) GuildLife::takeIn(server, *guild, *member);
        }
    }
}

// Has the masters make elders of those who have given raid stones. They never open a raid themselves, so all
// that members give would be lost.
void thankGivers(GameServer& server) {
    for (const auto& guild : guilds.seenBy(server).all) {
        if (!SampleGuilds::decidesFor(*guild)) continue;
        for (const auto& member : guild->members) {
            const bool isPlain = GuildMemberType{member->memberType} == GuildMemberType::Member;
            if (!isPlain || member->totalSkylight == 0) continue;
            // Stands after the tests, so that a guild in which nobody rises is not marked as
            // changed in each round.
            guilds.of(server).willChange(*guild);
            GuildRanks::set(server, *guild, *member, GuildDungeons::mayOpen);
            const auto card = GuildLife::cardOf(server, member->teamId);
            GuildLife::report(server, *guild, GuildNewsType::ChangeMemberType, member->teamId,
                              card ? *card->teamName : "", static_cast<int32_t>(GuildDungeons::mayOpen));
        }
    }
}
const Chore answers(answerApplicants, Chore::onceInSecond);
const Chore thanks(thankGivers, Chore::onceInSecond);

} // namespace

std::vector<std::shared_ptr<Guild>> SampleGuilds::create() {
    const auto samples = guildFile.read().guilds;
    std::vector<std::shared_ptr<Guild>> all;
    for (std::size_t i = 0; i < samples.size(); ++i) {
        // Needs the game:: in front: within this function the plain name finds
        // SampleGuilds::create, which takes no arguments.
        if (const auto guild = game::create(samples, i)) all.push_back(guild);
    }
    return all;
}

std::vector<CastleBattleBid> SampleGuilds::castleBids() {
    const auto samples = guildFile.read().guilds;
    std::vector<CastleBattleBid> bids;
    for (std::size_t i = 0; i < samples.size(); ++i) {
        // The id is the place plus one, as create() gives it, so that a bid belongs to the right
        // guild. A bid of 0 means none.
        if (samples[i].castleBid > 0) bids.push_back({i + 1, samples[i].castleBid});
    }
    // Equal bids come in no fixed order, as this sort is not stable.
    std::ranges::sort(bids, std::greater(), &CastleBattleBid::bid);
    return bids;
}

// Compares with the master's id that create() has set. Once somebody else leads the guild this is
// false, and both chores leave it alone.
bool SampleGuilds::decidesFor(const Guild& guild) {
    return guild.info.masterId == guild.Id() * idsOfGuild;
}

// People of the file come first, then characters of accounts, then rivals. The login time is set
// anew in each call, one to seven hours back by the id: 104 % 7 is 6, which makes seven hours.
std::shared_ptr<TeamInfo> SampleGuilds::character(GameServer& server, uint64_t teamId) {
    const Person* const person = personOf(people.seenBy(server).guilds, teamId);
    if (!person) {
        const auto played = server.accounts.character(teamId);
        return played ? played : metRivals.seenBy(server).find(teamId);
    }
    auto& one = people.of(server).all[teamId];
    if (!one) one = createPerson(*person, teamId);
    // The people of these guilds seem to play each day. Otherwise members could take over the guild, its
    // castle and its crystals.
    one->team.lastLoginTime = TimeUtil::GetCurrentUSec() - 3600 * static_cast<uint32_t>(1 + teamId % 7);
    return one;
}

} // namespace game
