/*
 * Charges players for the time that they spend in fields with tickets of time. The start of a stay
 * is noted on entering, and end turns the span since then into used ticket time and a deed. In
 * between a chore reckons from the same start whether the ticket would be used up, gives a warning
 * in resource dungeons, and sends the player home when nothing is left.
 */
#include "server/battle/ways/Stays.h"

#include <algorithm>
#include <utility>

#include "core/definitions/ResourceDungeonDefinition.h"
#include "core/time/TimeUtil.h"
#include "data/field/FieldTable.h"
#include "data/framework/Data.h"
#include "data/quests/ContentsUnlockTable.h"
#include "messages/dungeons/ResourceDungeon.h"
#include "messages/tickets/Tickets.h"
#include "server/Chore.h"
#include "server/GameServer.h"
#include "server/Player.h"
#include "server/State.h"
#include "server/battle/Course.h"
#include "server/battle/FieldBattle.h"
#include "server/subjects/DungeonNews.h"
#include "server/subjects/events/Deeds.h"

namespace game {

namespace {

struct Stay {
    ContentType content = ContentType::None; // none while he is elsewhere
    uint32_t since = 0;                      // USec
    bool isWarned = false;
};
const CharacterState<Stay> stays("stays");

// Whether it takes the time that players are there.
bool isPaidByTime(const FieldData& field) {
    const ContentsUnlockData* const row =
        Data::LoadedTable<ContentsUnlockTable>().Get(field.GetContentType());
    return row && row->ticketType == TicketType::Time;
}

} // namespace

void Stays::begin(Player& player) {
    const FieldData* const field = Data::FieldTable()->Get(player.fieldId);
    const bool isPaid = field && !player.visit.watches && isPaidByTime(*field);
    // Any other field is noted as None, at which end and watchStay stop at once. Replacing the
    // whole stay also makes a new warning possible.
    stays.of(player) = {isPaid ? field->GetContentType() : ContentType::None, TimeUtil::GetCurrentUSec()};
}

void Stays::end(Player& player) {
    // The stay is cleared as it is read, so a second call charges nothing.
    const Stay stay = std::exchange(stays.of(player), {});
    if (stay.content == ContentType::None) return;
    // A stay that begins and ends at second 1000 is charged up to 1001. This also keeps the end
    // after the start if the clock was set back, as the unsigned difference below would wrap
    // around.
    const uint32_t end = std::max(TimeUtil::GetCurrentUSec(), stay.since + 1); // parts of seconds count, too
    NetMsg::TicketUsedNotify notify;
    notify.ticket = player.team->UseTimedTicket(stay.content, stay.since, end).first;
    player.push(notify);
    using enum AchievementTaskType;
    // Whole minutes only: 150 seconds count as 2, and 59 as none, for which no deed is told.
    const auto minutes = static_cast<int32_t>((end - stay.since) / 60);
    const auto task =
        stay.content == ContentType::Battle_ResourceDungeon ? ResourceDungeonTime : NormalDungeonTime;
    if (minutes > 0) Deed{task, {}, minutes}.tell(player);
}

static void watchStay(Player& player) {
    Stay& stay = stays.of(player);
    if (stay.content == ContentType::None) return;
    const auto warning = static_cast<uint32_t>(ResourceDungeonDefinition::ALARM_TIMELEFT_COUNT);
    const bool isResource = stay.content == ContentType::Battle_ResourceDungeon;
    // Asks as if it were `ahead` seconds later; 0 asks about now.
    const auto isOver = [&](uint32_t ahead) {
        return player.team->IsOutOfTimedTicket(stay.content, stay.since, TimeUtil::GetCurrentUSec() + ahead);
    };
    const bool isNearlyOver = isOver(warning);
    // Holds the result of the last check, so the warning is sent once when the time gets short,
    // and again if it gets short after he has bought more.
    const bool wasWarned = std::exchange(stay.isWarned, isNearlyOver); // he may buy more time
    if (isResource && isNearlyOver && !wasWarned) player.push(NetMsg::ResourceDungeon_Alarm_TimeLeft());
    if (!isOver(0)) return;
    if (isResource) player.push(NetMsg::ResourceDungeon_Alarm_KickOut());
    // Copied before he goes home, so that the message names the dungeon he was in.
    const std::string field = player.fieldId;
    player.goHome();
    if (!isResource) tellOfDungeon(player, field, "timeup");
}
static void watchStays(GameServer& server) {
    for (const auto& [id, player] : server.players) {
        const Course* const course = player->battle ? player->battle->course.get() : nullptr;
        // After the course is over he is neither warned nor sent home, but end still charges the
        // time until he leaves.
        if (course && !course->isOver()) watchStay(*player); // else he reads the result
    }
}
static const Chore stayed(watchStays);

} // namespace game
