/*
 * Pulls times that lie too far ahead back to what the present clock allows, for one character. Pet
 * searches and the preset change are capped one by one, letters are shifted together, and the
 * waits of guild and gathering end only if the last login lies in the future. So this has to run
 * before that login time is overwritten.
 */
#include "server/subjects/WrongClock.h"

#include <algorithm>

#include "core/time/TimeUtil.h"
#include "data/framework/Data.h"
#include "data/pets/PetUpgradeTable.h"
#include "records/team/pets/PetSchema.h"
#include "server/Player.h"
#include "server/battle/Gathering.h"
#include "server/subjects/events/SpecialQuests.h"
#include "server/subjects/guilds/Guilds.h"
#include "server/subjects/social/Mailbox.h"
#include "state/TeamInfo.h"

namespace game {

// Clients do not ask for letters of tomorrow. They stay in their order, each with a second of its own.
static void bringLetters(Mailbox& mailbox, uint32_t now) {
    constexpr uint32_t asked = 600; // seconds ahead, for which clients ask
    uint32_t ahead = 0;
    // The largest lead of a letter. Taking the maximum with now makes it 0 for past ones, where
    // the unsigned difference would wrap.
    for (const auto& mail : mailbox.mails) ahead = std::max(ahead, std::max(mail->createSec, now) - now);
    if (ahead < asked) return;
    for (const auto& mail : mailbox.mails) {
        if (mail->createSec <= now) continue;
        // All move by the same amount: with now at 10000, letters of 13600 and 13590 become 10000
        // and 9990. The expiry moves along, so each letter lasts as long as before.
        mail->createSec -= ahead;
        if (mail->expireSec != 0) mail->expireSec -= ahead;
    }
}

void forgetWrongClock(const Player& player) {
    TeamInfo& team = *player.team;
    const uint32_t now = TimeUtil::GetCurrentUSec();
    const auto search = static_cast<uint32_t>(Data::LoadedTable<PetUpgradeTable>().searchDuration *
                                              TimeUtil::Const_SecPerMinute);
    for (const auto& pet : team.petList) pet->searchEndTime = std::min(pet->searchEndTime, now + search);
    team.skillPresetChangeTime = std::min(team.skillPresetChangeTime, TimeUtil::Now());
    bringLetters(mailboxes.of(player), now);
    SpecialQuests::forgetLaterDays(player);
    if (team.team.lastLoginTime <= now) return;
    GuildLife::endWaits(player);
    Gathering::forgetWaits(player);
}

} // namespace game
