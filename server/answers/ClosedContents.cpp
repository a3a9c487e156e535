/*
 * Keeps the locks on game contents in one map per server, keyed by what each lock's key() yields,
 * and answers from it whether a content is closed. A change runs through set, which marks the
 * matching table row, updates the map and then tells the players. The table rows carry a mark of
 * their own beside the map, and closeNewRows brings the two together again by sending the locks
 * back through set. The checks for players read the map and refuse a request with
 * "contents.closed", while fieldOrTown picks another place instead of refusing.
 */
#include "server/subjects/operators/ClosedContents.h"

#include <algorithm>

#include "core/generic/EnumUtil.h"
#include "core/log/Logger.h"
#include "core/text/Format.h"
#include "data/field/FieldTable.h"
#include "data/framework/Data.h"
#include "data/parameters/GameParameters.h"
#include "data/parameters/TeamParameter.h"
#include "data/quests/ContentType.h"
#include "data/quests/ContentsUnlockTable.h"
#include "messages/achievements/ContentsLocks.h"
#include "records/base/SyncRows.h"
#include "records/locks/ContentLockUtil.h"
#include "server/Answers.h"
#include "server/GameServer.h"
#include "server/Player.h"
#include "server/subjects/Announcements.h"
#include "server/subjects/guilds/Guilds.h"
#include "server/subjects/store/StoreLocks.h"

namespace game {

static std::shared_ptr<ContentsLockInfoScheme> lockOf(ContentLockType type, const std::string& subInfo,
                                                      ContentsLockInfoScheme::LockType state) {
    const auto lock = std::make_shared<ContentsLockInfoScheme>();
    lock->contentLockType = type;
    lock->lockSubInfo = subInfo;
    lock->lockType = static_cast<int32_t>(state);
    return lock;
}

// A second lock with the same key replaces the first, so one content never has two states at once.
void ClosedContents::add(ContentLockType type, const std::string& subInfo, LockType state) {
    const auto lock = lockOf(type, subInfo, state);
    locks[lock->key()] = lock;
}

// Only the locks themselves are synchronized, not their keys. After reading, the map is built anew
// with key() of each lock, and of two rows with the same key the later one stays. When writing,
// the map is left as it is.
void ClosedContents::sync(ISynchronizer& s) {
    std::vector<std::shared_ptr<ContentsLockInfoScheme>> all;
    for (const auto& [key, lock] : locks) all.push_back(lock);
    syncRows(s, "locks", all);
    if (!s.reading()) return;
    locks.clear();
    for (const auto& lock : all) locks[lock->key()] = lock;
}

template <class News>
static void tell(GameServer& server, const std::shared_ptr<ContentsLockInfoScheme>& lock) {
    News news;
    news.lockInfo = lock;
    tellAll(server, news);
}

// Closes a content, or opens it when the state is None. An opened content leaves no entry behind:
// isClosed asks only whether the key is there, so a stored lock with the state None would still
// count as closed.
void ClosedContents::set(GameServer& server, ContentLockType type, const std::string& subInfo,
                         LockType state) {
    const auto lock = lockOf(type, subInfo, state);
    ClosedContents& closed = closedContents.of(server);
    // A lock may have no row in a table. Then the map alone knows of it, and the players are still
    // told.
    if (const ILockableData* const row = ContentLockUtil::GetLockableData(*lock))
        row->SetContentLock(ContentLockUtil::GetDisableOverrideValue(state != LockType::None, *lock));
    if (state == LockType::None) {
        closed.locks.erase(lock->key());
        return tell<NetMsg::ContentsUnLock>(server, lock);
    }
    closed.add(type, subInfo, state);
    tell<NetMsg::ContentsLock>(server, lock);
}

// Marks table rows that do not carry their lock although the map has it. Rows that are marked
// already are passed over, so their locks are not announced again.
void ClosedContents::closeNewRows(GameServer& server) {
    // This is a copy because set writes to the same map during the loop. The copy also keeps each
    // old lock alive while set still refers to its sub info.
    const auto all = closedContents.seenBy(server).locks;
    for (const auto& [key, lock] : all) {
        const ILockableData* const row = ContentLockUtil::GetLockableData(*lock);
        if (row && !row->IsContentLocked())
            set(server, lock->contentLockType, *lock->lockSubInfo, LockType{lock->lockType});
    }
}

// Writes one warning that lists the closed contents and stores, or nothing when the list stays
// empty. The first entry starts with a space and later ones with a comma, as in ": Map 12, Store
// abc".
void ClosedContents::tellOperators(GameServer& server) {
    std::string all;
    for (const auto& [key, lock] : closedContents.seenBy(server).locks) {
        // Locks that a newly made ClosedContents holds as well are left out, since the warning is
        // about what was closed afterwards.
        if (ClosedContents().locks.contains(key)) continue;
        all += (all.empty() ? " " : ", ") + toText(lock->contentLockType);
        if (lock->lockSubInfo != "0") all += " " + *lock->lockSubInfo;
    }
    for (const auto& lock : storeLocks.seenBy(server).locks)
        all += (all.empty() ? " Store " : ", Store ") + *lock->storeId;
    if (!all.empty()) Logger::Warning("Game masters have closed this, and have to open it:" + all);
}

// The state None only fills the lock that is built for its key. This relies on key() not depending
// on the state, as does the erasing in set.
bool ClosedContents::isClosed(const Player& player, ContentLockType type, const std::string& subInfo) {
    return closedContents.seenBy(player).locks.contains(lockOf(type, subInfo, LockType::None)->key());
}

// For a part of a content that a request may use or not. If it is not used, a lock on that part
// does not matter and the rest of the request goes on.
void ClosedContents::needOpen(const Player& player, ContentLockType part, bool isUsed) {
    require(!isUsed || !isClosed(player, part), "contents.closed");
}

// A battle is closed by any one of three locks: on its map by id, on its content type by number,
// or on the competition of the same name. For example, a content type called "Battle_X" is also
// looked up as "Competition_X".
bool ClosedContents::isClosed(const Player& player, const FieldData& battle) {
    constexpr std::string_view battles = "Battle_";
    const ContentType content = battle.GetContentType();
    ContentLockType competition{}; // None for others
    if (const std::string name = toText(content); name.starts_with(battles))
        EnumUtil<ContentLockType>::TryParse("Competition_" + name.substr(battles.size()), false, competition);
    return isClosed(player, ContentLockType::Map, battle.id) ||
           isClosed(player, ContentLockType::Battle, toText(static_cast<int32_t>(content))) ||
           (competition != ContentLockType::None && isClosed(player, competition));
}

// The content of that name in the table says who has reached it.
void Answers::needOpen(const Player& player, ContentLockType content) {
    // None stands for answers that belong to no content, so there is nothing to check.
    if (content == ContentLockType::None) return;
    require(!ClosedContents::isClosed(player, content), "contents.closed");
    const auto* const contents = Data::GetTable<ContentsUnlockTable>();
    if (!contents || !player.team) return;
    const auto rows = contents->GetAll();
    // The table and the locks use different enums, so the rows are matched by the text of their
    // names and not by number. A content without a row has no condition to meet.
    const auto row = std::ranges::find_if(
        rows, [name = toText(content)](const ContentsUnlockData* each) { return toText(each->id) == name; });
    if (row == rows.end()) return;
    const auto membership = guilds.seenBy(player).membershipOf(player.team->Id());
    UnlockParamType lacks{};
    require(ContentsUnlockTable::checkState(*player.team, membership.get(), *row, lacks), "contents.notyet");
}

// Gives the field itself if it is an open one of the type Field. From a tutorial dungeon the way
// leads to the initial field if that is open, otherwise to the first open town in the order of
// townIds. If no town is open either, the field comes back unchanged, so a caller can't take the
// result as proof that it is open.
std::string ClosedContents::fieldOrTown(const Player& player, const std::string& field) {
    const auto isOpen = [&](const std::string& each) {
        const FieldData* const row = Data::FieldTable()->Get(each);
        return row && row->type == BattleType::Field && !isClosed(player, ContentLockType::Map, each);
    };
    if (isOpen(field)) return field;
    const FieldData* const last = Data::FieldTable()->Get(field);
    const std::string& first = Data::LoadedTable<TeamParameter>().initialFieldId;
    if (last && last->type == BattleType::TutorialDungeon && isOpen(first)) return first;
    const auto& towns = Data::LoadedTable<GameParameters>().townIds;
    const auto town = std::ranges::find_if(towns, isOpen);
    return town == towns.end() ? field : *town;
}

namespace {

using namespace NetMsg;

void getList(Player& player, const GetContentsLockList&, GetContentsLockList::Result& reply) {
    for (const auto& [key, lock] : closedContents.seenBy(player).locks) reply.infolist.edit().push_back(lock);
}

const Answers answers(getList);

} // namespace
} // namespace game
