#include "server/subjects/guilds/SampleGuilds.h"

#include <algorithm>
#include <array>

#include "core/time/TimeUtil.h"
#include "data/framework/Data.h"
#include "data/parameters/GameParameters.h"
#include "records/guild/GuildJoinStateSchema.h"
#include "records/guild/GuildNewsSchema.h"
#include "server/Chore.h"
#include "server/GameServer.h"
#include "server/Player.h"
#include "server/accounts/Accounts.h"
#include "server/accounts/NewCharacter.h"
#include "server/subjects/guilds/GuildPlaces.h"

namespace game {
namespace {

using JoinType = GuildSchema::JoinType;

struct Sample {
    const char* name;
    uint64_t mark;
    int32_t exp, people;
    JoinType joinType;
    int32_t reqLevel, activePoint;
};
// The first two meet in the arena of the servers.
constexpr std::array<Sample, 8> samples{{
    {"Wanderers", 1, 2600, 5, JoinType::Open, 1, 72},
    {"Night Watch", 8, 2100, 7, JoinType::NeedAllow, 1, 55},
    {"Dawnbringers", 15, 4600, 8, JoinType::Open, 10, 91},
    {"Iron Hearth", 22, 900, 10, JoinType::Open, 1, 40},
    {"Silver Oak", 29, 1200, 4, JoinType::InviteOnly, 1, 18},
    {"Lantern Road", 5, 800, 3, JoinType::Open, 1, 30},
    {"Red Foxes", 12, 350, 3, JoinType::Open, 1, 12},
    {"Stormcallers", 34, 90, 2, JoinType::NeedAllow, 5, 5},
}};

constexpr std::array firstNames{"Aldric", "Mirabel", "Brom",   "Elsbeth", "Corvin", "Tamsin",  "Osric",
                                "Linnea", "Hadrian", "Sorrel", "Godwin",  "Isolde", "Piran",   "Wilda",
                                "Lorcan", "Maren",   "Edric",  "Yrsa",    "Falk",   "Odette",  "Torben",
                                "Rowena", "Leif",    "Signe",  "Anselm",  "Bryony", "Cedric",  "Delia",
                                "Egon",   "Freya",   "Gareth", "Hilde",   "Ivo",    "Jorun",   "Kendrew",
                                "Lavena", "Magnus",  "Nesta",  "Orrin",   "Petra",  "Quentin", "Runa"};
constexpr uint64_t idsOfGuild = 100; // the first guild's people have the ids from 100 on

int32_t nameOf(std::size_t guild, int32_t person) {
    int32_t before = 0;
    for (std::size_t i = 0; i < guild; ++i) before += samples[i].people;
    return before + person;
}

GuildMemberType rankOf(int32_t person) {
    using enum GuildMemberType;
    return person == 0 ? Master : person == 1 ? SubMaster : person == 2 ? Elder : Member;
}

std::shared_ptr<Guild> create(std::size_t index) {
    const Sample& sample = samples[index];
    const auto guild = std::make_shared<Guild>();
    GuildSchema& info = guild->info;
    info.Id = index + 1;
    info.guildName = sample.name;
    info.mark = sample.mark;
    info.joinType = sample.joinType;
    info.joinReqLevel = sample.reqLevel;
    info.createDate = TimeUtil::GetCurrentUSec();
    info.masterId = (index + 1) * idsOfGuild;
    info.masterName = firstNames[nameOf(index, 0)];
    info.activePoint = sample.activePoint;
    info.activePointDay = TimeUtil::getGameDay();
    guild->AddExp(sample.exp);
    guild->news.push_back(GuildNewsSchema::create(info.Id, GuildNewsType::Create, 0, 0, 0, sample.name));
    for (int32_t i = 0; i < sample.people; ++i) {
        if (i > 0) {
            const char* const name = firstNames[nameOf(index, i)];
            guild->news.push_back(
                GuildNewsSchema::create(info.Id, GuildNewsType::Join, info.masterId + i, 0, 0, name));
        }
        guild->members.push_back(std::make_shared<GuildJoinStateSchema>(info, info.masterId + i, rankOf(i)));
    }
    if (guild->Name() == "Dawnbringers") guild->castleOwned = "OldCastle";
    return guild;
}

// --- Its people ---

struct People {
    std::map<uint64_t, std::shared_ptr<TeamInfo>> all;
};
const SharedState<People> people("samplepeople");

std::shared_ptr<TeamInfo> createPerson(std::size_t guild, int32_t person) {
    constexpr std::array races{"Crusader", "ShadowArrow", "DarkWizard"};
    const int32_t name = nameOf(guild, person);
    const int32_t level = 4 + samples[guild].reqLevel + (name * 5) % 9 - std::min(person, 3);
    const auto made = createCharacter(firstNames[name], RaceType(races[name % races.size()]), level);
    made->team.Id = (guild + 1) * idsOfGuild + person;
    return made;
}

// Their masters let in who has applied, once they have thought it over.
void answerApplicants(GameServer& server) {
    constexpr uint32_t thinking = 20; // seconds
    const uint32_t now = TimeUtil::GetCurrentUSec();
    for (const auto& guild : guilds.seenBy(server).all) {
        if (!SampleGuilds::decidesFor(*guild) || guild->getWaitingCount() == 0) continue;
        for (const auto& member : std::vector(guild->members)) {
            if (member->isMember(GuildMemberType::Member) || now < member->joined + thinking) continue;
            const auto team = SampleGuilds::character(server, member->teamId);
            if (team && hasPlaceFor(server, *guild, *team)) GuildLife::takeIn(server, *guild, *member);
        }
    }
}
const Chore masters(answerApplicants, Chore::onceInSecond);

} // namespace

std::vector<std::shared_ptr<Guild>> SampleGuilds::create() {
    std::vector<std::shared_ptr<Guild>> all;
    for (std::size_t i = 0; i < samples.size(); ++i) all.push_back(game::create(i));
    return all;
}

bool SampleGuilds::decidesFor(const Guild& guild) {
    return guild.Id() <= samples.size();
}

std::shared_ptr<TeamInfo> SampleGuilds::character(GameServer& server, uint64_t teamId) {
    const uint64_t guild = teamId / idsOfGuild - 1, person = teamId % idsOfGuild;
    if (guild >= samples.size() || person >= static_cast<uint64_t>(samples[guild].people))
        return server.accounts.character(teamId);
    auto& one = people.of(server).all[teamId];
    if (!one) one = createPerson(guild, static_cast<int32_t>(person));
    // They come each day: else others would take over their guild, its castle and its crystals.
    one->team.lastLoginTime = TimeUtil::GetCurrentUSec() - 3600 * static_cast<uint32_t>(1 + teamId % 7);
    return one;
}

} // namespace game
