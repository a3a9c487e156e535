#pragma once

#include <cstdint>

#include "core/text/Format.h"
#include "server/accounts/Database.h"
#include "server/accounts/Row.h"
#include "server/accounts/States.h"

namespace game {

// What a character has of each subject (see server/State.h), or with character 0 its whole account, as it is
// saved: for who puts copies back while no server runs.
struct SavedStates {
    // The accounts themselves, and others that are attached to them.
    static constexpr const char *present = "", *copied = "copy.", *formerly = "former.";
    // The subjects, for SQL, that tell what others have of a character. They stay when it is deleted, and
    // when it comes back from a copy: it would have all that a second time.
    static constexpr const char* deals =
        "('soldthings', 'boughtthings', 'sentthings', 'sentparcels', 'paidpresents')";

    Database& accounts;
    uint64_t account, character;

    // A new one when there is none.
    template <class T>
    T read(const char* where, const char* subject) const {
        T state;
        const std::string sql =
            format("SELECT row FROM {0}states WHERE account = ? AND character = ? AND subject = ?", where);
        for (const auto& [row] : accounts.select<Bytes>(sql, account, character, subject))
            Row::read(row, [&](ISynchronizer& s) { state.sync(s); });
        return state;
    }
    template <class T>
    void write(const char* subject, T& state) const {
        Bytes row;
        Row::write(row, [&](ISynchronizer& s) { state.sync(s); });
        States::into(accounts, account, character)(subject, row);
    }
};

} // namespace game
