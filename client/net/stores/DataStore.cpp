/*
 * Holds what the server has told about guilds, their unions, castles and the queue for a castle
 * battle. The constructor hooks the store up to its messages; lookups then read the maps and
 * return a shared pointer, or null for an unknown id, while static events tell the rest of the
 * client about changes. init replaces the whole store and connects it to the client and the battle
 * rules. Clear empties the maps for a character and loads the guilds whose union chat that
 * character has muted.
 */
#include "client/net/stores/DataStore.h"

#include <algorithm>

#include "battle/monsters/Monster.h"
#include "client/app/storage/HeroDependency.h"
#include "client/net/GameClient.h"
#include "client/net/session/Session.h"
#include "client/net/stores/StoreMessages.h"
#include "core/containers/ContainerExtention.h"
#include "core/text/NumberText.h"
#include "core/text/StringExtention.h"
#include "core/text/TextUtil.h"
#include "core/time/TimeUtil.h"
#include "data/field/FieldData.h"
#include "records/guild/AvatarGuildSchema.h"
#include "records/guild/GuildJoinStateSchema.h"

namespace game {

// The events are static, so subscribers stay connected when init replaces the store.
constinit Event<bool> DataStore::GuildInfoChanged;
constinit Event<> DataStore::GuildMasterChanged;
constinit Event<const DataStore::Members&> DataStore::onGuildMemberChangeEvent;
constinit Event<> DataStore::guildRelationsChanged;
constinit Event<CastleInfo::Phase, CastleInfo::Phase, const DataStore::Castle&> DataStore::CastleStateChanged;
constinit Event<GuildPvPSeasonPhase> DataStore::GuildPvPStateChanged;
constinit Event<int32_t> DataStore::FieldguideStateChanged;

namespace {

constexpr const char* MutedUnionGuilds = "mutedUnionGuilds";

// Tells the rules of battles which guilds are allied.
class UnionChecker final : public IUnionChecker {
public:
    bool IsUnion(const Monster& m1, const Monster& m2) const override {
        // The store is looked up on each call, because a reference kept here would dangle after
        // the next init.
        return DataStore::instance().areUnited(m1.getGuildId(), m2.getGuildId());
    }
};

template <class Key, class T>
std::shared_ptr<T> valueOf(const Dictionary<Key, std::shared_ptr<T>>& values, const Key& key) {
    // The pointer is returned by value, so the caller's object stays alive even if the entry is
    // removed later.
    const auto* value = values.find(key);
    return value ? *value : nullptr;
}

// The store is created on first use, so instance() works even before init. The reference to the
// unique_ptr is what lets init put a new store in its place.
std::unique_ptr<DataStore>& theStore() {
    static std::unique_ptr<DataStore> store = std::make_unique<DataStore>();
    return store;
}

} // namespace

DataStore::DataStore() {
    listeners_.push_back(hearGuildMessages(*this, messages_));
    listeners_.push_back(hearUnionMessages(*this, messages_));
    listeners_.push_back(hearSeasonMessages(*this, messages_));
}

DataStore& DataStore::instance() {
    return *theStore();
}

DataStore& DataStore::init() {
    // This destroys the former store, so references obtained from instance() earlier must not be
    // used afterwards. The filter is added after it, in order to register the new store.
    theStore() = std::make_unique<DataStore>();
    if (GameClient::Instance) GameClient::Instance->addReceiveFilter(&instance());
    FieldData::unionChecker = std::make_unique<UnionChecker>();
    return instance();
}

void DataStore::Clear(uint64_t teamId) {
    DataStore& store = instance();
    store.guilds.clear();
    store.castles.clear();
    store.otherCharInfo.clear();
    store.guildUnions.clear();
    store.mutedUnionGuilds_.clear();
    const std::string saved = ClientSaveData::HeroDependency::Get(teamId, MutedUnionGuilds);
    // The pieces are views into saved, which therefore has to outlive the loop. A piece that is no
    // number is skipped: "12;x;40" mutes 12 and 40.
    for (const std::string_view piece : split(saved, ';')) {
        uint64_t guildId = 0;
        if (tryParse(piece, guildId)) store.mutedUnionGuilds_.push_back(guildId);
    }
}

std::shared_ptr<DetailTeamInfo> DataStore::getOtherChar(uint64_t teamId) const {
    return valueOf(otherCharInfo, teamId);
}

// --- Guilds ---

uint64_t DataStore::myGuildId() {
    return Session::instance() ? Session::instance()->guildId() : 0;
}

std::shared_ptr<DataStore::Guild> DataStore::getGuild(uint64_t guildId) const {
    return valueOf(guilds, guildId);
}

const DataStore::Members& DataStore::getGuildMembers(uint64_t guildId) const {
    // The list is static because a reference is returned. For a known guild the reference points
    // into the stored object, so it is good only while that guild exists, and it shows the new
    // members after the next onGuildInfo.
    static const Members nobody = std::vector<std::shared_ptr<GuildMemberInfo>>();
    const auto* guild = guilds.find(guildId);
    return guild ? (*guild)->members : nobody;
}

GuildMemberType DataStore::GetGuildMemberType(uint64_t memberId) const {
    const auto guild = getMyGuild();
    const auto member = guild ? guild->getMember(memberId) : nullptr;
    return member ? GuildMemberType{member->memberType} : GuildMemberType::None;
}

template <class T>
static List<std::shared_ptr<T>> withoutNull(List<std::shared_ptr<T>> list) {
    // Null entries are dropped here so that readers of the list need not check for them; an absent
    // list stays absent.
    if (list.present()) ContainerExtention::Compact(list.edit());
    return list;
}

void DataStore::onGuildInfo(const NetMsg::GuildGetBasicInfo::Result& result) {
    if (!result.guildInfo) return;
    auto& guild = guilds[result.guildInfo->Id];
    // A known guild is refilled in place, so whoever holds it from getGuild sees the new data too.
    // The event below comes last, when each field has been replaced, and only for the player's own
    // guild.
    if (!guild) guild = std::make_shared<Guild>();
    guild->info = result.guildInfo;
    guild->chatNotice = result.chatNotice;
    guild->members = withoutNull(result.members);
    guild->news = withoutNull(result.news);
    guild->inventory = result.inventory;
    guild->castleOwned = result.castleOwned;
    if (guild->Id() == myGuildId()) onGuildMemberChangeEvent(guild->members);
}

void DataStore::updateGuildInfoChanged(uint64_t guildId, uint64_t memberId,
                                       const GuildJoinStateSchema& joinState) {
    const auto guild = getGuild(guildId);
    const auto member = guild ? guild->getMember(memberId) : nullptr;
    if (!member) return;
    member->LoadFrom(joinState);
    GuildInfoChanged(false);
}

void DataStore::SetOnline(uint64_t teamId, bool online) {
    for (const auto& [id, guild] : guilds) {
        const auto member = guild->getMember(teamId);
        // A member without an avatar is passed over and the search goes on; it ends at the first
        // guild where the flag could be set.
        if (!member || !member->avatar) continue;
        member->avatar->online = online;
        member->avatar->RecalcHash();
        return;
    }
}

void DataStore::onGuildMemberContributionChanged(uint64_t memberId, int32_t point) {
    const Session* const session = Session::instance();
    // Only the player's own points are added to the session, under the current game week. The
    // event is raised for other members as well.
    if (session && session->guildJoinState && memberId == Session::teamId())
        session->guildJoinState->AddContribution(TimeUtil::getGameWeek(), point);
    GuildInfoChanged(false);
}

// --- Unions of guilds ---

std::shared_ptr<GuildUnionSchema> DataStore::GetUnion(uint64_t unionUid) const {
    return valueOf(guildUnions, unionUid);
}

std::shared_ptr<GuildUnionSchema> DataStore::GetUnion(uint64_t myguildid, uint64_t targetGuildId) const {
    using enum GuildUnionSchema::UnionType;
    for (const auto& [uid, each] : guildUnions) {
        // The direction matters: a request from guild 5 to guild 7 is found for (5, 7), not for
        // (7, 5). Unions of other types are passed over.
        const bool isOpen = each->unionType == Request || each->unionType == Complete;
        if (isOpen && each->fromGuildId == myguildid && each->toGuildId == targetGuildId) return each;
    }
    return nullptr;
}

bool DataStore::areUnited(uint64_t guildId1, uint64_t guildId2) const {
    // Id 0 stands for no guild, so two characters without one must not pass as allies.
    return guildId1 != 0 && guildId2 != 0 && std::ranges::any_of(guildUnions, [&](const auto& entry) {
               return entry.second->CheckUnionComplete(guildId1, guildId2);
           });
}

bool DataStore::IsUnion(uint64_t targetGuildId) const {
    const uint64_t mine = myGuildId();
    if (mine == 0) return false;
    // For the player's own guild the question is whether it has a completed union at all.
    return targetGuildId == mine ? !GetUnionGuildUnionIdList(mine).empty() : areUnited(mine, targetGuildId);
}

static std::vector<uint64_t> unionsOf(const DataStore& store, uint64_t guildId,
                                      GuildUnionSchema::UnionType type) {
    std::vector<std::shared_ptr<GuildUnionSchema>> unions;
    for (const auto& [uid, each] : store.guildUnions) {
        const bool takesPart = each->fromGuildId == guildId || each->toGuildId == guildId;
        if (takesPart && each->unionType == type) unions.push_back(each);
    }
    // The oldest change comes first: if unions 1, 2 and 3 changed at 30, 10 and 20, the result is
    // 2, 3, 1. Equal times keep the order of the map.
    std::ranges::stable_sort(unions, {}, &GuildUnionSchema::changeTime);
    std::vector<uint64_t> uids;
    for (const auto& each : unions) uids.push_back(each->unionUid);
    return uids;
}

std::vector<uint64_t> DataStore::GetUnionGuildUnionIdList(uint64_t guildid) const {
    if (guildid == 0) return {};
    return unionsOf(*this, guildid, GuildUnionSchema::UnionType::Complete);
}

List<uint64_t> DataStore::GetUnionRequestUnionIdList(uint64_t guildId) const {
    if (guildId == 0) return {};
    return unionsOf(*this, guildId, GuildUnionSchema::UnionType::Request);
}

uint64_t DataStore::GetUnionTargetGuildId(uint64_t unionUid) const {
    const auto found = GetUnion(unionUid);
    const uint64_t mine = myGuildId();
    if (!found || mine == 0) return 0;
    // Returns the other side: for a union from guild 5 to guild 7, a player in 7 gets 5, one in 5
    // gets 7, and one in 9 gets 0.
    if (found->toGuildId == mine) return found->fromGuildId;
    return found->fromGuildId == mine ? found->toGuildId : 0;
}

std::shared_ptr<GuildUnionSchema> DataStore::DeleteUnion(uint64_t unionUid) {
    // It is fetched before the removal so that the caller can still read the union that is gone;
    // null if there was none.
    const auto deleted = GetUnion(unionUid);
    guildUnions.remove(unionUid);
    return deleted;
}

bool DataStore::IsUnionChatMuted(uint64_t targetGuildId) const {
    return std::ranges::find(mutedUnionGuilds_, targetGuildId) != mutedUnionGuilds_.end();
}

void DataStore::SetUnionChatMuted(uint64_t guildId, bool muted) {
    if (muted) {
        ContainerExtention::AddUnique(mutedUnionGuilds_, guildId);
    } else {
        std::erase(mutedUnionGuilds_, guildId);
    }
    // The whole list is written anew after each change, as "12;40" for two guilds. Clear splits at
    // the same separator, so both have to change together.
    const std::string text = StringExtention::JoinStr(mutedUnionGuilds_, ";");
    ClientSaveData::HeroDependency::Set(Session::teamId(), MutedUnionGuilds, text);
}

// --- Castles ---

std::shared_ptr<DataStore::Castle> DataStore::getCastle(const std::string& castleId) const {
    return valueOf(castles, castleId);
}

bool DataStore::isOwnerOfCastle(uint64_t guildId) const {
    return guildId != 0 && std::ranges::any_of(castles, [&](const auto& castle) {
               return castle.second->ownerGuild && castle.second->ownerGuild->id == guildId;
           });
}

bool DataStore::isBidderOfCastle(uint64_t guildId) const {
    const auto isMine = [mine = myGuildId()](const auto& bid) {
        return bid && bid->guildInfo && bid->guildInfo->id == mine;
    };
    return guildId != 0 && std::ranges::any_of(castles, [&](const auto& castle) {
               return std::ranges::any_of(castle.second->bidList, isMine);
           });
}

// A battle goes from Idle to WaitStart with the queue ticket, then to CountDown once the start
// time is known, and back to Idle through cancelCastleBattle, which also sets ticket and start
// time to 0.
void DataStore::enterCastleBattle(int32_t queueTicket) {
    castleBattleQueueTicketNumber_ = queueTicket;
    castleBattleSeq_ = CastleInfo::BattleSeq::WaitStart;
}

void DataStore::countDownCastleBattle(int64_t startTime) {
    castleBattleStartTime_ = startTime;
    castleBattleSeq_ = CastleInfo::BattleSeq::CountDown;
}

void DataStore::cancelCastleBattle() {
    castleBattleStartTime_ = 0;
    castleBattleQueueTicketNumber_ = 0;
    castleBattleSeq_ = CastleInfo::BattleSeq::Idle;
}

void DataStore::sceneChangeCastleBattle(BattleType battleType) {
    // During the countdown a scene change of whatever type ends the wait. In WaitStart only one of
    // type CastleBattle does, so the player keeps the queue ticket while moving through other
    // scenes.
    if (battleType == BattleType::CastleBattle || castleBattleSeq_ == CastleInfo::BattleSeq::CountDown) {
        cancelCastleBattle();
    }
}

} // namespace game
