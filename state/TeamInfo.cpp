#include "state/TeamInfo.h"

#include <algorithm>

#include "records/base/SyncRows.h"
#include "records/cash/PurchaseSchema.h"
#include "records/competition/WorldBossPersonalSchema.h"
#include "records/events/EventDataSchema.h"
#include "records/team/items/ItemSkillBuffSchema.h"
#include "records/team/pets/PetSchema.h"
#include "records/team/pets/VehicleSchema.h"
#include "records/team/skills/ShortcutSchema.h"
#include "records/tickets/TicketSchema.h"

namespace game {

void TeamInfo::sync(ISynchronizer& s) {
    s.syncenum("platform", platform);
    s.sync("cash", cash);
    s.sync("jpTradeInfo", jpTradeInfo);
    s.sync("userPoints", userPoints);
    s.sync("team", team);
    s.sync("options", options);
    s.sync("skillInfo", skillInfo);
    s.sync("achievement", achievement);
    s.sync("dailymission", dailymission);
    s.sync("quest", quest);
    s.sync("scrollQuest", scrollQuest);
    s.sync("arena", arena);
    s.sync("showDownSingle", showDownSingle);
    s.sync("inventory", inventory);
    s.sync("tempInventory", tempInventory);
    s.sync("warehouse", warehouse);
    s.sync("infTower", infTower);
    syncRows(s, "worldBoss", worldBoss);
    syncRows(s, "vehicleList", vehicleList);
    syncRows(s, "petList", petList);
    s.sync("collectings", collection);
    syncRows(s, "itemSkillBuffs", itemSkillBuffs);
    syncRows(s, "worldBoss", worldBoss); // a second time
    syncRows(s, "purchases", purchases);
    s.sync("blockUserInfo", blockUserInfo);
    syncRows(s, "shortcuts", shortcuts);
    s.sync("craft", craft);
    syncRows(s, "tickets", tickets);
    syncRows(s, "teamEvents", teamEvents);
    s.sync("fieldGuideInfo", fieldGuideInfo);
    s.sync("skillPresetChangeTime", skillPresetChangeTime);
    s.sync("dating", dating);
}

int32_t TeamInfo::getSkillPoint() const {
    return std::max(level() - skillInfo.GetTotalUsedSkillPoints(), 0);
}

std::shared_ptr<EventDataSchema> TeamInfo::findEventDataSchema(uint64_t eventId) const {
    const auto row = std::ranges::find(teamEvents, eventId, &EventDataSchema::eventId);
    return row == teamEvents.end() ? nullptr : *row;
}

} // namespace game
