/*
 * Fills the records of a sign-in from server replies and answers questions about the accounts,
 * servers and characters they hold. Some constructors also write outside their record, to the
 * saved data or the log's keys. Characters enter the list through Set, which drops null entries;
 * lookups by id, time or deletion dereference the entries unchecked and rely on that. The chosen
 * character leaves the sign-in when play hands it to the Session.
 */
#include "client/net/login/LoginStep.h"

#include <algorithm>

#include "client/app/log/LogWriter.h"
#include "client/app/storage/ClientSaveData.h"
#include "client/net/session/Session.h"
#include "core/time/TimeUtil.h"
#include "data/framework/Data.h"
#include "data/parameters/GameParameters.h"
#include "state/TeamInfo.h"

namespace game {

// --- Accounts ---

LoginStep::PlatformSvr_PGSList::PlatformSvr_PGSList(const std::vector<AccountPgsTokenSubidListData>& list,
                                                    std::string userName)
    : PGSUserName(std::move(userName)) {
    // A guest with id 0 is dropped, while any other account type stays even with id 0. The type is
    // parsed for each entry, so a single bad one ends the whole construction.
    std::ranges::copy_if(list, std::back_inserter(subid_list), [](const auto& each) {
        const bool isGuest = AccountType{parse<int32_t>(each.account_type)} == AccountType::Guest;
        return !isGuest || each.getUserNid() != 0;
    });
}

LoginStep::User::User(const NetMsg::Auth::Result& reply)
    : gameServerList(reply.gameServerList),
      characterList(reply.characterList),
      userNid(reply.userNid),
      isManager(reply.isManager || reply.isTestServer),
      recommendServerIdx(reply.recommendServerIdx) {
    // A test server makes isManager true in this record but is not remembered. A reply without the
    // manager flag leaves an earlier mark as it is.
    if (reply.isManager) ClientSaveData::WasManager.set(true);
}

int32_t LoginStep::User::selectedGameServerIdx() {
    return ClientSaveData::SelectedGameServerIdx.get();
}
void LoginStep::User::setSelectedGameServerIdx(int32_t idx) {
    ClientSaveData::SelectedGameServerIdx.set(idx);
}

LoginStep::User::ServerStatus LoginStep::User::GetSelectedServerStatus(int32_t targetServerIdx) const {
    ServerStatus status;
    const auto server = std::ranges::find_if(
        *gameServerList, [=](const auto& each) { return each && each->idx == targetServerIdx; });
    // Without a match the default stays, so an unknown server forbids new characters.
    if (server != gameServerList->end()) status.restrictChrCreate = (*server)->rectrictChrCreate;
    std::ranges::copy_if(*characterList, std::back_inserter(status.chrListInServer),
                         [=](const auto& each) { return each && each->serverIdx == targetServerIdx; });
    return status;
}

// --- The game server ---

LoginStep::SelectedGameServer::SelectedGameServer(std::string address) : addr(std::move(address)) {
    LogWriter::SetCustomKey("SelectedGameServer", addr);
}

LoginStep::SelectedTeamInfo::SelectedTeamInfo(std::shared_ptr<TeamInfo> team) : teamInfo(std::move(team)) {
    // Reads the member, because the parameter has been moved from by now. The team must not be
    // null.
    LogWriter::SetCustomKey("teamId", toText(teamInfo->Id()));
}
void LoginStep::SelectedTeamInfo::play() const {
    Session::instance()->setTeamInfo(teamInfo, eventUserInfo, guildJoinState, friends, userPurchaseInfo);
}

// --- Characters ---

using Team = LoginStep::TeamList::Team;

void LoginStep::TeamList::Set(const List<Team>& list) {
    teamlist = *list;
    std::erase(teamlist, nullptr);
    if (Count() <= Data::LoadedTable<GameParameters>().maxTeamCount) return;
    std::ranges::stable_sort(teamlist, std::ranges::greater(), &SimpleTeamInfo::level);
    // Searched after the sort, which moves the entries. The rotation brings the one played last to
    // the front and keeps the order of the rest: levels 50, 40, 30 with 30 played last become 30,
    // 50, 40.
    const auto last = std::ranges::find(teamlist, lastLoggedInTeam());
    std::rotate(teamlist.begin(), last, last + 1);
}

void LoginStep::TeamList::Replace(Team info) {
    const auto known = std::ranges::find(teamlist, info->teamId, &SimpleTeamInfo::teamId);
    if (known == teamlist.end()) {
        teamlist.push_back(std::move(info));
    } else {
        *known = std::move(info);
    }
}

bool LoginStep::TeamList::RemoveDeletedTeams() {
    const int64_t wait = Data::LoadedTable<GameParameters>().chrDeleteWaitTime;
    // With a wait of 100 and a deletedTime of 50, a character stays at time 150 and goes at 151.
    return std::erase_if(teamlist, [=](const Team& each) {
        return each->deletedTime != 0 && wait + each->deletedTime < TimeUtil::GetCurrentUSec();
    });
}

Team LoginStep::TeamList::lastLoggedInTeam() const {
    const auto last = std::ranges::max_element(teamlist, {}, &SimpleTeamInfo::lastLoginTime);
    return last == teamlist.end() ? nullptr : *last;
}

// Compares pointers, so another object with the same teamId does not count.
bool LoginStep::TeamList::Contains(const Team& entry) const {
    return std::ranges::find(teamlist, entry) != teamlist.end();
}

std::vector<Team> LoginStep::TeamList::GetValidTeamList(uint64_t except) const {
    std::vector<Team> valid;
    std::ranges::copy_if(teamlist, std::back_inserter(valid),
                         [=](const Team& each) { return each->deletedTime == 0 && each->teamId != except; });
    return valid;
}

} // namespace game
