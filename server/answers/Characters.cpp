// The characters of an account.
#include <algorithm>
#include <set>

#include "core/log/Logger.h"
#include "core/text/BadWordMain.h"
#include "core/time/TimeUtil.h"
#include "data/characters/ChrTable.h"
#include "data/characters/presets/MonsterInitialCostumeTable.h"
#include "data/field/FieldTable.h"
#include "data/framework/Data.h"
#include "data/items/ItemData.h"
#include "data/parameters/GameParameters.h"
#include "messages/character/Settings.h"
#include "messages/login/Ping.h"
#include "messages/login/SelectTeam.h"
#include "messages/login/Teams.h"
#include "records/events/EventUserInfo.h"
#include "records/team/SimpleTeamInfo.h"
#include "records/team/TeamGenerator.h"
#include "server/Answers.h"
#include "server/GameServer.h"
#include "server/Pace.h"
#include "server/Player.h"
#include "server/State.h"
#include "server/accounts/Accounts.h"
#include "server/accounts/NewCharacter.h"
#include "server/battle/deaths/PlayerKills.h"
#include "server/battle/ways/Tickets.h"
#include "server/battle/ways/WaysBack.h"
#include "server/subjects/Beginners.h"
#include "server/subjects/FieldGuide.h"
#include "server/subjects/FishedGold.h"
#include "server/subjects/FormerNames.h"
#include "server/subjects/GivenUpAccounts.h"
#include "server/subjects/Greetings.h"
#include "server/subjects/WrongClock.h"
#include "server/subjects/contests/MissedPrizes.h"
#include "server/subjects/contests/Stakes.h"
#include "server/subjects/events/AchievementProgress.h"
#include "server/subjects/events/LiveEvents.h"
#include "server/subjects/guilds/Castles.h"
#include "server/subjects/guilds/Guilds.h"
#include "server/subjects/operators/ClosedContents.h"
#include "server/subjects/operators/GoneThings.h"
#include "server/subjects/operators/Operators.h"
#include "server/subjects/operators/TablePatches.h"
#include "server/subjects/social/Families.h"
#include "server/subjects/social/Friends.h"
#include "server/subjects/social/Mailbox.h"
#include "server/subjects/social/Parties.h"
#include "server/subjects/store/PlatformPurchases.h"
#include "server/subjects/store/Purchases.h"
#include "server/subjects/store/Purse.h"
#include "state/TeamRows.h"
#include "state/companions/MountStrength.h"
#include "sync/SynchronizerMem.h"

namespace game {
namespace {

using namespace NetMsg;

Account& accountOf(Player& player) {
    require(player.isPlaying, "signin.expired");
    return *player.account;
}

std::shared_ptr<TeamInfo> find(const Account& account, uint64_t teamId) {
    const auto found =
        std::ranges::find_if(account.teams, [&](const auto& team) { return team->Id() == teamId; });
    require(found != account.teams.end(), "character.notfound");
    return *found;
}

// Removes characters that were deleted long enough ago, so that others can have their places and names. By
// the name of one the operators may have silenced the account, so that one stays as long as they say.
void forgetGone(Player& player) {
    Account& account = accountOf(player);
    const uint64_t wait = Data::LoadedTable<GameParameters>().chrDeleteWaitTime;
    for (const auto& team : std::vector(account.teams)) {
        uint32_t& deleted = team->team.deletedTime;
        deleted = std::min(deleted, TimeUtil::GetCurrentUSec()); // the clock may have been wrong
        if (deleted == 0 || deleted + wait >= TimeUtil::GetCurrentUSec()) continue;
        if (Operators::bansName(player.server, team->Name())) continue;
        const auto heir = std::ranges::find_if(account.teams, [&](const auto& each) { return each != team; });
        if (heir != account.teams.end()) Purse::moveTo(account, **heir);
        if (Purse::isEmpty(*team)) player.server.accounts.remove(account, team->Id());
    }
}

List<std::shared_ptr<SimpleTeamInfo>> listOf(Player& player) {
    forgetGone(player);
    std::vector<std::shared_ptr<SimpleTeamInfo>> list;
    for (const auto& team : player.account->teams) {
        list.push_back(SimpleTeamInfo::create(team->team, *team->inventory.equips));
    }
    return list;
}

void getTeamList(Player& player, const GetTeamList&, GetTeamList::Result& reply) {
    reply.teamlist = listOf(player);
    reply.selectedTeamId = player.account->lastTeam;
}

// --- New ones, and those that go ---

// Whether a new character of that class may choose these costumes, one for each slot.
bool areOffered(const List<ItemType>& costumes, const RaceType& race) {
    const auto* const offered = Data::LoadedTable<MonsterInitialCostumeTable>().getItems(race);
    std::set<ItemSlotType> slots;
    return std::ranges::all_of(costumes, [&](ItemType type) {
        const ItemData* const row = Data::GetItemData(type);
        return row && offered && std::ranges::count(*offered, type) > 0 && slots.insert(row->slot).second;
    });
}

// The first mail in its mailbox.
void welcome(GameServer& server, uint64_t teamId) {
    const Greetings greetings = Greetings::read();
    const auto mail =
        Mailbox::write(teamId, MailType::Notice, greetings.letterTitle.get(), greetings.letter.get());
    mail->chestid = "Mail_Welcome";
    Mailbox::send(server, mail);
}

// Sends a newcomer to the field of the first lessons. He comes back there until he has gone on to an open
// field.
void learnFirst(TeamInfo& newcomer) {
    const auto& fields = Data::FieldTable()->GetAll();
    const auto lessons = std::ranges::find(fields, BattleType::TutorialDungeon, &FieldData::type);
    if (lessons != fields.end()) newcomer.team.savedFieldId = (*lessons)->id;
}

void createTeam(Player& player, const CreateTeam& request, CreateTeam::Result& reply) {
    forgetGone(player); // his client has counted their days, too
    auto& teams = accountOf(player).teams;
    const auto most = static_cast<std::size_t>(Data::LoadedTable<GameParameters>().maxTeamCount);
    const auto& classes = Data::ChrTable()->heroDatas;
    Text badWord;
    require(!Operators::keepFromBeginning(player.server, *player.account), "signin.nonewcharacters");
    if (!player.server.badWords().isValidTeamname(request.teamname, badWord)) {
        reply.error = CreateTeam::Error::InvalidName;
    } else if (player.server.accounts.character(request.teamname) ||
               player.server.accounts.lookalike(request.teamname) ||
               isFormerNameOfAnother(player, request.teamname.get()) ||
               Operators::bansName(player.server, request.teamname)) {
        reply.error = CreateTeam::Error::TeamNameExist;
    } else if (std::ranges::count(classes, request.raceType) == 0 || teams.size() >= most ||
               !areOffered(request.initialCostumes, request.raceType)) {
        reply.error = CreateTeam::Error::CreateFailed;
    } else {
        const bool isOneOfMany =
            !hasPlayed(*player.account) && !newBeginners.of(player).allows(mostNewBeginners, 3600);
        require(!isOneOfMany || teams.empty(), "signin.nonewcharacters"); // he has another one
        player.account->isOnTrial = isOneOfMany;
        teams.push_back(createCharacter(request.teamname, request.raceType, 1, request.initialCostumes));
        welcome(player.server, teams.back()->Id());
        if (!request.skipTutorial) learnFirst(*teams.back());
    }
    reply.teamlist = listOf(player);
}

void deleteTeam(Player& player, const DeleteTeam& request, DeleteTeam::Result& reply) {
    const auto team = find(accountOf(player), request.teamId);
    require(team->level() >= Data::LoadedTable<GameParameters>().chrDeletableLevel, "character.toolow");
    Operators::needVoice(player); // they know him by the names of his characters
    if (team->team.deletedTime == 0) {
        if (player.team == team) player.leaveCharacter();
        team->team.deletedTime = TimeUtil::GetCurrentUSec();
        Logger::Info(format("account {0} has deleted {1}", player.account->id, team->Name()),
                     player.connection.sessionIdx());
        GivenUpAccounts::leaveOthers(player.server, request.teamId);
    }
    reply.teamlist = listOf(player);
}

// --- Playing one ---

bool isForLessons(const FieldData* field) { // null for none
    return field && field->type == BattleType::TutorialDungeon;
}

// The field in which the character appears after signing in: the last one, unless other players have killed
// him there too often or it is closed.
std::string placeOf(const Player& player) {
    const std::string last = player.team->team.savedFieldId.get();
    const FieldData* const field = Data::FieldTable()->Get(last);
    if (isForLessons(field)) return last; // he still learns
    const std::string elsewhere =
        field && player.condition.wasDead ? placeOfPenalty(player, *field) : std::string();
    return elsewhere.empty() ? ClosedContents::fieldOrTown(player, last) : elsewhere;
}

void begin(Player& player) {
    const bool isAwaited = WaysBack::isOpen(player);
    const std::string before = Condition::restore(player, !isAwaited);
    if (isAwaited) return WaysBack::lead(player);
    const std::string place = placeOf(player);
    const bool isAlone = isForLessons(Data::FieldTable()->Get(place)); // else he would be in his party's
    player.goTo(place, {}, isAlone ? player.team->Id() : 0);
    player.visit.staysInPlace = player.fieldId == before;
}

// Sends the character in pieces, since it is more than a packet holds.
void sendCharacter(Player& player) {
    constexpr std::size_t pieceSize = 30000; // of 65535 bytes
    const std::vector<uint8_t> bytes = SynchronizerMem::Save(*player.team);
    for (std::size_t at = 0; at < bytes.size(); at += pieceSize) {
        SelectTeam::ResultTeamInfo piece;
        piece.buf = std::vector(bytes.data() + at, bytes.data() + std::min(at + pieceSize, bytes.size()));
        player.push(piece);
    }
}

const AccountState<Pace> selectionPace("selectionpace"); // each time it goes, and comes to its field again

void needPlayable(Player& player, const TeamInfo& team) {
    require(team.team.deletedTime == 0, "character.deleted");
    require(!GivenUpAccounts::contains(player.server, *player.account), "signin.givenup");
    require(selectionPace.of(player).allows(20, 60), "request.toooften"); // some lines fail all the time
    PlatformPurchases::needPaid(player);                                  // his client shows him where
}

// What other subjects have for a character who comes: first what he has paid or is owed, then what is new
// since he was here. He reads all of it as his own, so it comes before sendCharacter.
void catchUp(Player& player, int32_t fishingPoint) {
    Purse::moveTo(*player.account, *player.team);
    platformPurchases.of(player).countSpent(*player.team);
    FishedGold::land(player, fishingPoint);
    const GoneThings before(player);
    Stakes::giveBack(player);
    Tickets::comeBack(player);
    before.tell(player, "SelectTeam");
    FieldGuide::begin(player);
    FamilyLife::begin(player);
    LiveEvents::begin(player);
    MissedPrizes::send(player);
    AchievementProgress::begin(player);
    GuildLife::begin(player);
    Siege::begin(player);
}

void selectTeam(Player& player, const SelectTeam& request, SelectTeam::Result& reply) {
    const auto team = find(accountOf(player), request.teamId);
    needPlayable(player, *team);
    player.leaveCharacter();
    for (const auto& patch : tablePatches.of(player).all) player.push(patch);
    player.choose(team);
    forgetWrongClock(player);
    MountStrength::count(*team, nullptr, TimeUtil::NowTicks()); // they have rested while he was away
    player.account->lastTeam = request.teamId;
    team->platform = request.platform;
    team->team.userNid = player.account->id;
    team->team.lastLoginTime = TimeUtil::GetCurrentUSec();
    catchUp(player, request.fishingPoint);
    sendCharacter(player);
    reply.guildJoinState = guilds.seenBy(player).membershipOf(request.teamId);
    reply.eventUserInfo = std::make_shared<EventUserInfo>(LiveEvents::ofAccount(player));
    forgetGoneFriends(player);
    reply.friends = friends.of(player).list;
    reply.userPurchaseInfo = std::make_shared<UserPurchaseInfo>(purchases.of(player));
    player.server.parties.comeBack(player);
    begin(player);
    Logger::Info(format("{0} has come, a character of account {1}. Players now: {2}", team->Name(),
                        player.account->id, player.server.byCharacter.size()),
                 player.connection.sessionIdx());
}

void goToSelectChr(Player& player, const GoToSelectChr&, GoToSelectChr::Result&) {
    player.leaveCharacter();
}

void goToLogin(Player& player, const GoToLogin&, GoToLogin::Result&) {
    player.leaveCharacter();
}

void changeOption(Player& player, const ChangeOption& request, ChangeOption::Result&) {
    if (!request.options) throw InvalidOperationException("No options");
    player.team->options = *request.options;
}

// Changes nothing: who looks at another program for a moment plays on.
void pauseApp(Player&, const AppPauseState&) {}

const Answers characters(getTeamList, createTeam, deleteTeam, selectTeam, goToSelectChr, goToLogin,
                         changeOption, pauseApp);

} // namespace
} // namespace game
