// What players see of each other, and what they tell of themselves on their profile cards.
#include <set>

#include "core/text/BadWordMain.h"
#include "core/text/Format.h"
#include "data/framework/Data.h"
#include "data/parameters/GameParameters.h"
#include "data/presentation/LicenseAttrTable.h"
#include "data/quests/QuestTaskType.h"
#include "data/social/NationTable.h"
#include "messages/character/Photos.h"
#include "messages/character/Profile.h"
#include "messages/guild/Guilds.h"
#include "records/guild/AvatarGuildSchema.h"
#include "records/guild/GuildJoinStateSchema.h"
#include "records/social/LicenseInfo.h"
#include "records/units/MonsterInfo.h"
#include "server/Answers.h"
#include "server/GameServer.h"
#include "server/Pace.h"
#include "server/Player.h"
#include "server/accounts/Accounts.h"
#include "server/subjects/Announcements.h"
#include "server/subjects/Pictures.h"
#include "server/subjects/events/Deeds.h"
#include "server/subjects/guilds/Guilds.h"
#include "server/subjects/guilds/SampleGuilds.h"
#include "server/subjects/operators/Operators.h"
#include "server/subjects/social/Families.h"
#include "state/purse/Payment.h"

namespace game {
namespace {

using namespace NetMsg;

// --- Others ---

// Answers with null for a character that does not exist.
void getAvatarGuild(Player& player, const GetAvatarGuild& request, GetAvatarGuild::Result& reply) {
    reply.teamId = request.teamId;
    reply.avatar = GuildLife::cardOf(player.server, request.teamId);
}

// Builds what one player may see of another, for requests by id, by name and from the guild list.
// Callers hand over the result of their search unchecked, as null is refused here.
std::shared_ptr<DetailTeamInfo> detailOf(const Player& player, const std::shared_ptr<TeamInfo>& team) {
    require(team != nullptr, "character.notfound");
    const auto guild = guilds.seenBy(player).membershipOf(team->Id());
    const auto detail = std::make_shared<DetailTeamInfo>();
    DetailTeamInfo& info = *detail;
    info.teamId = team->Id();
    info.monsterInfo = team->CreateHero(guild.get());
    // CreateHero has been given the membership in any case, but the reply carries it only if it
    // counts as joined, from Member upwards. Otherwise guildJoinState stays empty.
    if (GuildJoinStateSchema::hasJoinedGuild(guild.get(), GuildMemberType::Member))
        info.guildJoinState = guild;
    info.license = std::make_shared<LicenseInfo>(team->team);
    info.lastLoginTime = team->team.lastLoginTime;
    info.allowCheckStat = team->options.allowCheckStat;
    info.avataFamilyStatus = FamilyLife::statusOf(player.server, team->Id());
    return detail;
}

// An id of 0 means that the character is looked for by name. Any other id wins, and the name is
// then ignored.
void getDetailTeamInfo(Player& player, const GetDetailTeamInfo& request, GetDetailTeamInfo::Result& reply) {
    reply.teamInfo = detailOf(player, request.id != 0 ? SampleGuilds::character(player.server, request.id)
                                                      : player.server.accounts.character(request.name));
}

// Tells about a member of the player's guild.
void getMemberInfo(Player& player, const GuildGetMemberInfo& request, GuildGetMemberInfo::Result& reply) {
    // Checked before the character is looked up, so this request tells nothing about characters
    // outside the guild.
    require(GuildLife::need(player).findMember(request.memberId) != nullptr, "guild.nomember");
    reply.teamInfo = detailOf(player, SampleGuilds::character(player.server, request.memberId));
}

// --- Photos ---

void registerPhoto(Player& player, const RegisterPhoto&, RegisterPhoto::Result& reply) {
    // Only reserves an id for a picture and leaves the card as it is. The card changes when
    // setPhoto or registerLicense names an id that Pictures has for this character.
    const TeamTable& team = player.team->team;
    reply.uid = Pictures(player.server).reserve(team.Id, team.photoUid);
}

// Limits how often a character changes its photo. Choosing the present photo again does not count,
// because setPhoto returns before it asks for the pace.
const CharacterState<Pace> photoPace("photopace");

// Others would see the old one for some minutes.
void tellPhoto(const Player& player) {
    // Reads the photo from the character and not from a request, so callers have to store the new
    // one first.
    SetPhoto::Notify news;
    news.teamId = player.team->Id();
    news.photoUid = player.team->team.photoUid;
    tellAll(player.server, news, &player);
}

// Sets the photo of the card. The first one costs nothing.
void setPhoto(Player& player, const SetPhoto& request, SetPhoto::Notify& reply) {
    TeamInfo& team = *player.team;
    Operators::needVoice(player); // a picture says as much as words
    require(Pictures(player.server).has(team.Id(), request.photoUid), "card.nophoto");
    reply.teamId = team.Id();
    reply.photoUid = request.photoUid;
    // The reply is already complete here, so choosing the same photo again succeeds without a
    // price, a pace or a message to others.
    if (team.team.photoUid == request.photoUid) return; // no news for anybody
    keepPace(player, photoPace);
    // A photoUid of 0 means that the card has no photo yet. Payment comes before the change, so
    // whoever cannot pay keeps the old one.
    if (team.team.photoUid != 0) {
        const StorePriceInfo& price = Data::LoadedTable<GameParameters>().licenseChangeCost;
        require(price.Check(team) > 0, "card.cannotpay");
        Payment::pay(team, price, 1, reply.points.edit());
    }
    team.team.photoUid = request.photoUid;
    tellPhoto(player);
}

// --- The profile card ---

bool arePrefs(const std::vector<uint8_t>& prefs) {
    // Accepts up to 5 different ids that all have a row in the table. A set drops duplicates, so
    // 3, 3, 7 leaves two of three and is refused. An empty list passes, since preferences are
    // optional.
    constexpr std::size_t most = 5;
    const auto& rows = Data::LoadedTable<LicenseAttrTable>();
    return prefs.size() <= most && std::set(prefs.begin(), prefs.end()).size() == prefs.size() &&
           std::ranges::all_of(prefs, [&](uint8_t id) { return rows.Get(id) != nullptr; });
}

// Whether it can be a place of residence. These are keys of the client's texts, but a changed client may send
// anything.
bool isPlace(const Player& player, const Text& address) {
    // A length of 40 still passes. The length is tested before the words, so that an overlong text
    // is never searched.
    constexpr std::size_t longest = 40;
    return !address.empty() && address->size() <= longest &&
           !player.server.badWords().checkBadWordNew(*address) && !BadWordMain::checkSpcharWord(*address);
}

// The number given to the latest profile card, shared by the characters. It only ever goes up, so
// that a number is not given twice.
struct Registered {
    uint32_t count = 0;
    void sync(ISynchronizer& s) { s.sync("count", count); }
};
const SharedState<Registered> registered("profilecards");

// Fills in the card once for each character: a license that is already there refuses the request.
// Unlike a later change in setPhoto, a photo chosen here costs nothing.
void registerLicense(Player& player, const RegisterLicense& request, RegisterLicense::Result& reply) {
    constexpr int8_t lastGender = 2;
    constexpr uint8_t lastAge = 9;
    TeamTable& team = player.team->team;
    if (request.photoUid != 0) Operators::needVoice(player);
    require(team.license.empty(), "card.exists");
    // Gender runs from 0 to 2 and is signed, so negative values have to be kept out too. Age runs
    // from 1 to 9, so 0 is refused. The nation needs a row in its table.
    require(request.gender >= 0 && request.gender <= lastGender && request.age >= 1 &&
                request.age <= lastAge && Data::LoadedTable<NationTable>().Get(Nationality{request.nation}) &&
                arePrefs(*request.prefs) && isPlace(player, request.address),
            "card.invalid");
    // A photo is optional, and 0 stands for none. Any other id must be one that Pictures has for
    // this character.
    require(request.photoUid == 0 || Pictures(player.server).has(team.Id, request.photoUid), "card.nophoto");

    // Counted after all checks, so that refused requests use up no number. The count is raised
    // before it is read: the first card is VC-00001 and the 42nd VC-00042. Beyond 99999 the number
    // simply grows longer.
    reply.license = format("VC-{0:00000}", ++registered.of(player).count);
    // Has to come before tellPhoto, which reads the photo from the character.
    request.card(reply.license).writeTo(team);
    if (request.photoUid != 0) tellPhoto(player);
    // The condition accepts every task of this type, since a card has no details that a quest
    // could ask for here.
    player.progress(QuestTaskType::RegisterLicense, [](const QuestInfo&, const QuestTask&) { return true; });
    Deed{AchievementTaskType::RegisterLicense}.tell(player);
}

const Answers cards(getAvatarGuild, getDetailTeamInfo, getMemberInfo, registerPhoto, setPhoto,
                    registerLicense);

} // namespace
} // namespace game
