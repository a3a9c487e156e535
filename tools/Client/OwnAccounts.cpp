/*
 * Gives guest accounts that were made on another device to this one, by rewriting their device and
 * number in accounts.db. An account is taken if its number is what the present guest key gives
 * together with the device stored beside it; others stay as they are.
 */
#include "tools/Client/OwnAccounts.h"

#include <string>

#include "client/login/processes/PlatformProcess.h"
#include "client/platform/PlatformUtil.h"
#include "server/accounts/Database.h"

namespace game {

void takeAccountsAlong(const std::filesystem::path& folder) {
    const std::filesystem::path file = folder / "accounts.db";
    if (!std::filesystem::exists(file)) return;
    const auto numberOn = [key = PlatformUtil::getGuestKey()](const std::string& device) {
        return localUserNid({.accountType_authed = AccountType::Guest, .accountId = device, .guestKey = key});
    };
    const std::string& here = PlatformUtil::deviceId();
    try {
        Database accounts(file);
        // If this device has an account already, nothing is taken over.
        if (!accounts.select<uint64_t>("SELECT id FROM accounts WHERE device = ?", here).empty()) return;
        for (const auto& [id, device, number] : accounts.select<uint64_t, std::string, uint64_t>(
                 "SELECT id, device, number FROM accounts ORDER BY id")) {
            if (number == numberOn(device))
                accounts.run("UPDATE accounts SET device = ?, number = ? WHERE id = ?", here, numberOn(here),
                             id);
        }
        // Reached only when all updates have gone through; an exception on the way skips it.
        accounts.commit();
    } catch (const std::exception&) { // in use by another client, or damaged, which the server sees to
    }
}

} // namespace game
