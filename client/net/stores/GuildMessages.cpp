/*
 * Turns the server's messages about guilds, their members and raids, and about other characters
 * into state, and then into events and push news. The constructor registers one handler for each
 * kind of message. A handler looks up the guild in the store, which may not have it loaded, and
 * writes the change there; what concerns the player's own membership goes into
 * Session::guildJoinState as well. Handlers that end the membership must settle first whatever
 * they still need from it, because isMine() says no from then on.
 */
#include "battle/monsters/Monster.h"
#include "client/net/session/CurrentBattle.h"
#include "client/net/session/Session.h"
#include "client/net/stores/DataStore.h"
#include "client/net/stores/IGuildWindow.h"
#include "client/net/stores/StoreMessages.h"
#include "client/news/IngamePushManager.h"
#include "client/ui/toasts/Hint.h"
#include "client/ui/toasts/Toast.h"
#include "client/ui/windows/IMainUI.h"
#include "data/field/FieldData.h"
#include "messages/character/Profile.h"
#include "messages/friends/SocialMembers.h"
#include "messages/guild/GuildManagement.h"
#include "messages/guild/GuildMembership.h"
#include "messages/guildbattles/GuildExpDungeons.h"
#include "messages/guildbattles/GuildRaids.h"
#include "messages/guildlife/GuildFunds.h"
#include "messages/guildlife/GuildMemberContributionNotify.h"
#include "records/team/items/ItemSchema.h"
#include "records/units/MonsterInfo.h"

namespace game {

using namespace NetMsg;

namespace {

// The player's membership, or null.
GuildJoinStateSchema* myMembership() {
    // The session keeps ownership. The pointer is good only until guildJoinState is replaced, so
    // it is fetched anew for each use and not stored.
    return Session::instance() ? Session::instance()->guildJoinState.get() : nullptr;
}

void endMyMembership() {
    if (Session::instance()) Session::instance()->guildJoinState = nullptr;
}

// The hero in the field carries a guild id of its own, which does not follow the membership and
// has to be set beside it. Without a hero there is nothing to do.
void setGuildOfHero(uint64_t guildId) {
    if (Monster* hero = CurrentBattle::hero()) hero->getInfo()->guildId = guildId;
}

// Guilds, their members and raids; and the details of other characters.
class GuildMessages final : public Object {
public:
    // The kind of message follows from the parameter of each handler, so a new handler needs no
    // more than a line here, and without one it is never called. The handlers are bound to this
    // object's address, so it must not move. onGuildInfo is the exception that the store hears
    // itself.
    GuildMessages(DataStore& store, PacketHandler& messages) : store_(store) {
        const auto hear = [&](auto operation) { messages.Add(this, operation); };
        messages.Add(&store, &DataStore::onGuildInfo);
        hear(&GuildMessages::onGuildDestroy);
        hear(&GuildMessages::onGuildMarkChanged);
        hear(&GuildMessages::onGuildChangeOption);
        hear(&GuildMessages::onGuildChangeMemberClassType);
        hear(&GuildMessages::onGuildRequestJoin);
        hear(&GuildMessages::onGuildLeave);
        hear(&GuildMessages::onGuildBanMember);
        hear(&GuildMessages::onGuildInfoChanged);
        hear(&GuildMessages::onMemberOnline);
        hear(&GuildMessages::onMemberOffline);
        hear(&GuildMessages::onGuildDonate);
        hear(&GuildMessages::onGuildAttendance);
        hear(&GuildMessages::onGuildNews);
        hear(&GuildMessages::onGuildMemberContribution);
        hear(&GuildMessages::onGuildSkylightNotify);
        hear(&GuildMessages::onRaidCreated);
        hear(&GuildMessages::onRaidList);
        hear(&GuildMessages::onRaidClosed);
        hear(&GuildMessages::onGuildExpDungeonCreated);
        hear(&GuildMessages::onOtherCharInfoReceived);
    }

private:
    std::shared_ptr<GuildRecord> guildOf(const GuildMsgResult& message) const {
        return store_.getGuild(message.guildId);
    }
    // Tests for a membership first, so that a message with guild id 0 does not pass as the
    // player's when there is none.
    static bool isMine(const GuildMsgResult& message) {
        return myMembership() && message.guildId == DataStore::myGuildId();
    }

    // --- The guild ---

    void onGuildDestroy(const GuildDestroy::Result& destroyed) {
        store_.guilds.remove(destroyed.guildId);
        // Has to be read before endMyMembership(), after which the same question gets a no, and
        // the news and the last event below would be lost.
        const bool wasMine = isMine(destroyed);
        if (wasMine) {
            endMyMembership();
            store_.guildUnions.clear();
            if (IGuildWindow::instance) IGuildWindow::instance->clearUnions();
        }
        DataStore::GuildInfoChanged(false);
        if (!wasMine) return;
        IngamePushManager::Push(PushType::Guild_Destroy);
        // The empty braces pass an absent list, which tells listeners that the guild is gone and
        // not merely without members.
        DataStore::onGuildMemberChangeEvent({});
    }

    void onGuildMarkChanged(const GuildChangeMark::Result& changed) {
        if (const auto guild = guildOf(changed)) guild->info->mark = changed.idx;
        // The mark is kept twice, in the guild and in the membership. Each is set on its own, as
        // the player's guild need not be loaded.
        if (isMine(changed)) myMembership()->mark = changed.idx;
        DataStore::GuildInfoChanged(false);
    }

    void onGuildChangeOption(const GuildChangeOption::Result& changed) {
        const auto guild = guildOf(changed);
        if (!guild) return;
        guild->info->joinType = changed.joinType;
        guild->info->joinReqLevel = changed.limitLevel;
        guild->info->notice = changed.notice;
        guild->chatNotice = changed.chatNotice;
        DataStore::GuildInfoChanged(false);
    }

    void onGuildNews(const GuildNewsNotify& notify) {
        if (const auto guild = guildOf(notify)) {
            if (notify.news) guild->addNews(notify.news);
            // A total, not a gain, so it replaces the old value, and it counts even when the
            // message brings no news entry.
            guild->info->exp = notify.totalExp;
        }
        DataStore::GuildInfoChanged(false);
    }

    void onGuildSkylightNotify(const GuildSkylightNotify& funds) {
        // These are the new balances and overwrite the old ones; a message that comes twice does
        // no harm.
        if (const auto guild = guildOf(funds)) {
            guild->info->skylight = funds.skylight;
            guild->info->crystal = funds.crystal;
            guild->info->gold = funds.gold;
            guild->info->topaz = funds.topaz;
        }
        DataStore::GuildInfoChanged(false);
    }

    void onGuildDonate(const GuildDonate::Result& donated) {
        if (const auto guild = guildOf(donated)) {
            for (const auto& each : donated.mat) {
                if (each) guild->addMaterial(each->type(), each->num);
            }
        }
        DataStore::GuildInfoChanged(false);
    }

    // --- Its members ---

    // Whoever hands the guild over may do it while its next master is somewhere else.
    static void setMyRank(int32_t type) {
        // Needs a membership, which the caller has checked. The old rank is kept for the
        // comparison, so a repeated message that says Master again shows no second toast.
        const int32_t before = std::exchange(myMembership()->memberType, type);
        if (type != before && GuildMemberType{type} == GuildMemberType::Master)
            Toast::ShowMsg(hint("guild.leads"));
    }

    void onGuildChangeMemberClassType(const GuildChangeMemberClassType::Result& changed) {
        const bool isPlayer = changed.memberId == Session::teamId();
        const auto type = static_cast<int32_t>(changed.type);
        const auto guild = guildOf(changed);
        if (const auto member = guild ? guild->getMember(changed.memberId) : nullptr) {
            // Read before memberType is overwritten below, as afterwards nothing tells that the
            // player was the master.
            const bool wasMaster = GuildMemberType{member->memberType} == GuildMemberType::Master;
            if (isPlayer && wasMaster && changed.type != GuildMemberType::Master)
                DataStore::GuildMasterChanged();
            member->memberType = type;
            // Only the message about the new master touches these two fields. The one that takes
            // the rank from the old master leaves them alone, so the two may arrive in either
            // order.
            if (changed.type == GuildMemberType::Master) {
                guild->info->masterId = member->teamId;
                guild->info->masterName = member->GetName();
            }
        }
        DataStore::GuildInfoChanged(false);
        if (isPlayer && myMembership()) setMyRank(type);
        // The rest concerns the player's own guild only: its list of members, the hero's guild id,
        // and then the relations, which come after that id so that listeners find it in place.
        if (!isMine(changed)) return;
        DataStore::onGuildMemberChangeEvent(store_.getGuildMembers(changed.guildId));
        setGuildOfHero(changed.guildId);
        DataStore::guildRelationsChanged();
    }

    void onGuildRequestJoin(const GuildRequestJoin::Notify& notify) {
        if (!notify.memberInfo) return;
        if (const auto guild = guildOf(notify)) guild->members.edit().push_back(notify.memberInfo);
        // The entry joins the list whatever its type. The player hears of it only when it is his
        // own and says Member, not for another type such as that of an applicant.
        const bool isIn = GuildMemberType{notify.memberInfo->memberType} == GuildMemberType::Member;
        if (isIn && notify.memberInfo->teamId == Session::teamId())
            IngamePushManager::Push(PushType::Guild_JoinConfirm);
        DataStore::GuildInfoChanged(false);
    }

    void removeMember(const GuildMsgResult& message, uint64_t memberId) {
        const auto guild = guildOf(message);
        // A list that was never loaded stays absent, so it cannot be mistaken for a guild without
        // members.
        if (!guild || guild->members.absent()) return;
        std::erase_if(guild->members.edit(), [&](const auto& each) { return each->teamId == memberId; });
    }

    void onGuildLeave(const GuildLeave::Result& left) {
        removeMember(left, left.memberId);
        if (left.memberId == Session::teamId()) {
            endMyMembership();
            store_.guilds.remove(left.guildId);
        }
        DataStore::GuildInfoChanged(false);
        // If it was the player who left, the membership has ended above and this is skipped; it
        // serves those who stay.
        if (isMine(left)) DataStore::onGuildMemberChangeEvent(store_.getGuildMembers(left.guildId));
    }

    void onGuildBanMember(const GuildBanMember::Result& banned) {
        removeMember(banned, banned.memberId);
        const bool isPlayer = banned.memberId == Session::teamId();
        // Comes before the event, so that listeners who are told of the ban already find the
        // membership and the unions gone.
        if (isPlayer) leaveBanned();
        DataStore::GuildInfoChanged(isPlayer);
        if (isMine(banned)) DataStore::onGuildMemberChangeEvent(store_.getGuildMembers(banned.guildId));
    }

    // State goes first, then the windows that show it, then the event and the news. The relations
    // are announced only once the hero has guild 0 and no union is left, since listeners may judge
    // friend and enemy by both.
    void leaveBanned() {
        endMyMembership();
        setGuildOfHero(0);
        store_.guildUnions.clear();
        if (IGuildWindow::instance) {
            IGuildWindow::instance->clearUnions();
            IGuildWindow::instance->invalidateUnions();
        }
        if (IMainUI::instance) IMainUI::instance->invalidateMainMenu();
        DataStore::guildRelationsChanged();
        IngamePushManager::Push(PushType::Guild_Ban);
    }

    void onGuildInfoChanged(const GuildInfoChangedNotify& changed) {
        if (changed.memberId == Session::teamId() && Session::instance()) {
            // Taken over even when it is null, which ends the membership or application. With a
            // state, the work goes on in updateGuildInfoChanged below, which runs for other
            // members too and finds the player's session already up to date.
            Session::instance()->guildJoinState = changed.joinState;
            if (IGuildWindow::instance) IGuildWindow::instance->Refresh();
            if (!changed.joinState) DataStore::GuildInfoChanged(false); // nobody tells him of a refusal
        }
        if (changed.joinState) {
            store_.updateGuildInfoChanged(changed.guildId, changed.memberId, *changed.joinState);
        }
    }

    void onMemberOnline(const SocialMemberEnterNotify& entered) {
        if (entered.member) store_.SetOnline(entered.member->teamId, true);
    }
    void onMemberOffline(const SocialMemberLeaveNotify& left) { store_.SetOnline(left.teamId, false); }

    void onGuildAttendance(const GuildAttendance::Result& attended) {
        const bool isPlayer = attended.memberId == Session::teamId();
        // The time is kept for the player alone; for others the message only raises the event.
        if (isPlayer && myMembership()) myMembership()->attendanceTime = attended.attendanceTime;
        DataStore::GuildInfoChanged(false);
    }

    void onGuildMemberContribution(const GuildMemberContributionNotify& notify) {
        const auto guild = guildOf(notify);
        if (!guild) return;
        // The values are totals and replace the old ones. Entries that are null or name somebody
        // not in the loaded list are passed over, and the event comes once, after all of them.
        for (const auto& each : notify.list) {
            const auto member = each ? guild->getMember(each->memberId) : nullptr;
            if (!member) continue;
            member->contributionOfWeek = each->contributionOfWeek;
            member->thisWeek = each->thisWeek;
            member->totalContribution = each->totalContribution;
            member->totalSkylight = each->totalSkylight;
        }
        DataStore::GuildInfoChanged(false);
    }

    // --- Its raids and dungeons ---

    void onRaidCreated(const CreateGuildRaid::Result& created) {
        if (!myMembership() || !created.info) return;
        // The raid is stored only in a loaded guild, but the news goes out either way.
        if (const auto guild = guildOf(created)) guild->addRaid(created.info);
        DataStore::GuildInfoChanged(false);
        IngamePushManager::Push(PushType::Guild_RaidOpen, created.info);
    }

    void onRaidList(const GetGuildRaidList::Result& result) {
        auto raids = result.list;
        // Works on a copy, since the message is const. Nulls have to go first because the guild is
        // read from the first entry; all raids are taken to belong to that one. If nothing is
        // left, no guild is known and the stored lists stay as they were.
        std::erase(raids.edit(), nullptr);
        const auto guild = raids.empty() ? nullptr : store_.getGuild(raids[0]->guildId);
        if (guild) guild->raidList = std::move(raids);
    }

    void onRaidClosed(const GuildRaidBattleResult& closed) {
        // The raid is taken out before the field is looked at, so this happens even where no news
        // is pushed.
        if (const auto guild = guildOf(closed)) {
            guild->removeRaid(closed.raidId);
            guild->info->exp = closed.newexp;
        }
        const FieldData* field = CurrentBattle::getFieldData();
        if (!field || field->type == BattleType::GuildRaid) return; // there the player sees it
        IngamePushManager::Push(
            closed.winTeamFlag == 0 ? PushType::Guild_RaidSuccess : PushType::Guild_RaidFail, closed.raidId);
    }

    void onGuildExpDungeonCreated(const CreateGuildExpDungeon::Result& created) {
        // Nothing is stored for a dungeon; it lives on only in the news.
        if (myMembership() && created.info) {
            IngamePushManager::Push(PushType::Guild_ExpDungeonOpen, created.info);
        }
    }

    // --- Other characters ---

    // Keeps the details of another player. When his rented things end is nobody's business.
    void onOtherCharInfoReceived(const GetDetailTeamInfo::Result& result) {
        if (!result.teamInfo) return;
        if (result.teamInfo->monsterInfo && result.teamInfo->monsterInfo->items) {
            for (const auto& item : *result.teamInfo->monsterInfo->items) {
                // Written into the message's own object, which is the one stored below, so no
                // reader of the store sees an end time.
                if (item) item->periodEndTime = 0;
            }
        }
        // Replaces what was known of that character; whoever holds the older details keeps them
        // unchanged.
        store_.otherCharInfo[result.teamInfo->teamId] = result.teamInfo;
    }

    // Not owned: the store has to outlive this object.
    DataStore& store_;
};

} // namespace

// The class is hidden in this file, so the caller gets it as a plain Object and has to keep it as
// long as the messages are to be heard.
std::unique_ptr<Object> hearGuildMessages(DataStore& store, PacketHandler& messages) {
    return std::make_unique<GuildMessages>(store, messages);
}

} // namespace game
