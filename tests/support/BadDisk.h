/*
 * Makes reads of the characters table fail by renaming it away, and puts it back when the object
 * ends.
 */
#pragma once

#include "core/text/Format.h"
#include "server/GameServer.h"
#include "server/accounts/Accounts.h"
#include "server/accounts/Database.h"

namespace game {

// While it lives, nobody finds a character in the accounts: that one alone, or any.
class BadDisk {
public:
    explicit BadDisk(const GameServer& server, uint64_t lost = 0) : accounts_(server.accounts.database()) {
        accounts_.run("ALTER TABLE characters RENAME TO unreadable");
        // A view takes the table's name and answers as before, except that the account of the lost
        // id needs the absolute value of the lowest 64-bit integer, which overflows.
        if (lost != 0)
            accounts_.run(
                format("CREATE VIEW characters AS SELECT id, name, isDeleted, row,"
                       " CASE id WHEN {0} THEN abs(-9223372036854775807 - 1) ELSE account END"
                       " AS account FROM unreadable",
                       static_cast<int64_t>(lost)));
        accounts_.commit();
    }
    ~BadDisk() {
        // Ends whatever a failed read left open. The view must then go before the table can have
        // its name again.
        accounts_.rollback();
        accounts_.run("DROP VIEW IF EXISTS characters");
        accounts_.run("ALTER TABLE unreadable RENAME TO characters");
        accounts_.commit();
    }
    BadDisk(const BadDisk&) = delete;
    BadDisk& operator=(const BadDisk&) = delete;

private:
    Database& accounts_;
};

} // namespace game
