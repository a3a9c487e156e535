#pragma once

#include <map>
#include <memory>
#include <string>

#include "records/locks/ContentsLockInfoScheme.h"
#include "server/State.h"

namespace game {

class FieldData;

// What the operators have closed, for all who play on the server. It stays so over a restart: else the fault
// for which they have closed it would be open again.
struct ClosedContents {
    using LockType = ContentsLockInfoScheme::LockType;
    std::map<std::string, std::shared_ptr<ContentsLockInfoScheme>> locks; // by their keys

    // Some locks switch something on: with this one, players see the place of whoever has killed them.
    ClosedContents() { add(ContentLockType::ShowPlayerLocationOnPKLog, "0", LockType::Lock); }
    void add(ContentLockType type, const std::string& subInfo, LockType state);
    void sync(ISynchronizer& s);

    // Closes a content for all who play, and tells them. The state None opens it again. The subInfo names a
    // part of the content, "0" all of it.
    static void set(GameServer& server, ContentLockType type, const std::string& subInfo, LockType state);
    // Locks rows that a table has got since an operator closed them by name. Also when a server begins.
    static void closeNewRows(GameServer& server);
    static void tellOperators(GameServer& server); // what is closed, when anything is
    static bool isClosed(const Player& player, ContentLockType type, const std::string& subInfo = "0");
    // Refuses the request when it uses a part of a content that is closed.
    static void needOpen(const Player& player, ContentLockType part, bool isUsed);
    // Whether that field's battle is closed, by itself or with all of its kind.
    static bool isClosed(const Player& player, const FieldData& battle);
    // Where a player comes back to: that field, or a town when the field is closed or no longer exists. From
    // the first lessons he goes on to where heroes begin.
    static std::string fieldOrTown(const Player& player, const std::string& field);
};
inline const SharedState<ClosedContents> closedContents("closedcontents");

} // namespace game
