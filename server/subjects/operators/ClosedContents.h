#pragma once

#include <map>
#include <memory>
#include <string>

#include "records/locks/ContentsLockInfoScheme.h"
#include "server/State.h"

namespace game {

class FieldData;

// What the operators have closed, for all who play on the server.
struct ClosedContents {
    using LockType = ContentsLockInfoScheme::LockType;
    std::map<std::string, std::shared_ptr<ContentsLockInfoScheme>> locks; // by their keys

    // Some are switches: this one lets players see where others are who have killed them.
    ClosedContents() { add(ContentLockType::ShowPlayerLocationOnPKLog, "0", LockType::Lock); }
    void add(ContentLockType type, const std::string& subInfo, LockType state);

    // None opens it again. The subInfo is "0" for the whole content. All who play hear of it.
    static void set(GameServer& server, ContentLockType type, const std::string& subInfo, LockType state);
    // Rows that a table has got since they were closed by name.
    static void closeNewRows(GameServer& server);
    static bool isClosed(const Player& player, ContentLockType type, const std::string& subInfo = "0");
    // Refuses who makes use of a part of a content that is closed.
    static void needOpen(const Player& player, ContentLockType part, bool isUsed);
    // The battle there: that field, or all of its kind.
    static bool isClosed(const Player& player, const FieldData& battle);
    // That field, or a town when it is closed or no longer there: for who comes back to it.
    static std::string fieldOrTown(const Player& player, const std::string& field);
};
inline const SharedState<ClosedContents> closedContents("closedcontents");

} // namespace game
