#include "server/subjects/ClosedContents.h"

#include <algorithm>

#include "data/field/FieldTable.h"
#include "data/framework/Data.h"
#include "data/parameters/GameParameters.h"
#include "messages/achievements/ContentsLocks.h"
#include "server/Answers.h"
#include "server/GameServer.h"
#include "server/Player.h"

namespace game {

static std::shared_ptr<ContentsLockInfoScheme> lockOf(ContentLockType type, const std::string& subInfo,
                                                      ContentsLockInfoScheme::LockType state) {
    const auto lock = std::make_shared<ContentsLockInfoScheme>();
    lock->contentLockType = type;
    lock->lockSubInfo = subInfo;
    lock->lockType = static_cast<int32_t>(state);
    return lock;
}

void ClosedContents::add(ContentLockType type, const std::string& subInfo, LockType state) {
    const auto lock = lockOf(type, subInfo, state);
    locks[lock->key()] = lock;
}

template <class News>
static void tell(GameServer& server, const std::shared_ptr<ContentsLockInfoScheme>& lock) {
    News news;
    news.lockInfo = lock;
    for (const auto& [id, player] : server.players) {
        if (player->team) player->push(news);
    }
}

void ClosedContents::set(GameServer& server, ContentLockType type, const std::string& subInfo,
                         LockType state) {
    const auto lock = lockOf(type, subInfo, state);
    ClosedContents& closed = closedContents.of(server);
    if (state == LockType::None) {
        closed.locks.erase(lock->key());
        return tell<NetMsg::ContentsUnLock>(server, lock);
    }
    closed.add(type, subInfo, state);
    tell<NetMsg::ContentsLock>(server, lock);
}

bool ClosedContents::isClosed(const Player& player, ContentLockType type, const std::string& subInfo) {
    return closedContents.of(player).locks.contains(lockOf(type, subInfo, LockType::None)->key());
}

std::string ClosedContents::fieldOrTown(const Player& player, const std::string& field) {
    const auto isOpen = [&](const std::string& each) {
        return Data::FieldTable()->Get(each) && !isClosed(player, ContentLockType::Map, each);
    };
    if (isOpen(field)) return field;
    const auto& towns = Data::LoadedTable<GameParameters>().townIds;
    const auto town = std::ranges::find_if(towns, isOpen);
    return town == towns.end() ? field : *town;
}

namespace {

using namespace NetMsg;

void getList(Player& player, const GetContentsLockList&, GetContentsLockList::Result& reply) {
    for (const auto& [key, lock] : closedContents.of(player).locks) reply.infolist.edit().push_back(lock);
}

const Answers answers(getList);

} // namespace
} // namespace game
