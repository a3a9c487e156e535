/*
 * Reads the rows that say when a content opens and tests a character against them. checkState goes
 * through the conditions of a row in order and asks holds about each; the first that fails decides
 * the type reported. The other methods of the table find a row by content, slot or field and have
 * a fixed answer when there is none. The numbers in conditions are kept as text and parsed at each
 * use, so a wrong one throws then and not while the row is read.
 */
#include "data/quests/ContentsUnlockTable.h"

#include <algorithm>

#include "core/generic/EnumUtil.h"
#include "core/text/NumberText.h"
#include "data/csv/CSVCells.h"
#include "data/field/FieldTable.h"
#include "data/framework/Data.h"
#include "data/quests/QuestData.h"
#include "records/guild/GuildJoinStateSchema.h"
#include "state/TeamInfo.h"
#include "sync/ISynchronizer.h"

namespace game {

namespace {

constexpr int32_t paramCount = 3;
constexpr int32_t defaultAttackSlot = 99;
constexpr int32_t neverOpens = 999;

bool holds(const UnlockParam& condition, const TeamInfo& team, const GuildJoinStateSchema* guildJoinState) {
    switch (condition.type) {
        case UnlockParamType::Level:
            return team.level() >= condition.getInt();
        case UnlockParamType::HasGuild:
        case UnlockParamType::HasRaid: // comes with a guild
            return GuildJoinStateSchema::hasJoinedGuild(guildJoinState, GuildSchema::MemberType::Member);
        case UnlockParamType::QuestChapter: {
            const std::shared_ptr<QuestInfo> quest = team.quest.mainQuest();
            // Without a main quest the chapter counts as 0, so a condition that asks for chapter 1
            // or later does not hold.
            return (quest ? quest->data()->chapter : 0) >= condition.getInt();
        }
        case UnlockParamType::Quest:
            return team.quest.mainQuestId() >= condition.getInt();
        case UnlockParamType::AdultOnly:
            return team.isAdult;
        // Maintenance and UnderDevelop come here, so no character gets past them, whatever their
        // value says.
        default:
            return false; // closed for all
    }
}

} // namespace

int32_t UnlockParam::getInt() const {
    return parse<int32_t>(val);
}

void UnlockParam::sync(ISynchronizer& s) {
    s.syncenum("type", type);
    s.sync("val", val);
}

int32_t ContentsUnlockData::getParamInt(int32_t index) const {
    const bool present =
        index >= 0 && index < std::ssize(param) && param[index].type != UnlockParamType::None;
    return present ? param[index].getInt() : 0;
}

int32_t ContentsUnlockData::getParamInt(UnlockParamType paramType) const {
    const auto found = std::ranges::find(param, paramType, &UnlockParam::type);
    // A type that is not found gives the index one past the last, which the other overload answers
    // with 0.
    return getParamInt(static_cast<int32_t>(found - param.begin()));
}

bool ContentsUnlockData::cells(CSVCells& c) {
    c(id);
    if (id == ContentType::None) return false;
    // The calls follow the order of the columns, with the type and the value of a condition side
    // by side.
    c.multi(param, paramCount, [&](UnlockParam& condition) {
        c(condition.type);
        c(condition.val);
    });
    c(icon);
    c(ticketType);
    c(defaultTickets);
    c(rechargeableTime);
    c(maxRechargeCount);
    c(rechargePriceType);
    c(rechargePrice);
    return true;
}

void ContentsUnlockData::sync(ISynchronizer& s) {
    s.syncenum("id", id);
    s.sync("param", param);
    s.sync("icon", icon);
    s.syncenum("ticketType", ticketType);
    s.sync("defaultTickets", defaultTickets);
    s.sync("rechargeableTime", rechargeableTime);
    s.sync("maxRechargeCount", maxRechargeCount);
    s.syncenum("rechargePriceType", rechargePriceType);
    s.sync("rechargePrice", rechargePrice);
}

bool ContentsUnlockTable::isUnlockable(ContentType contentType) const {
    const ContentsUnlockData* const data = Get(contentType);
    // A single condition of type None is enough for false, and so is a content without a row.
    return data && data->param.present() &&
           std::ranges::find(data->param, UnlockParamType::None, &UnlockParam::type) == data->param.end();
}

int32_t ContentsUnlockTable::getSkillSlotUnlockLevel(int32_t slot) const {
    if (slot == defaultAttackSlot) return 0;
    if (slot < defaultAttackSlot) return neverOpens;
    // Slots from 100 up count by their last two digits: 102 gives 400 + 2, which is SkillSlot_03.
    // Those digits have to be 0 to 5 for a slot, as 6 is already SkillSlotPanel2.
    return getSkillSlotUnlockLevel(ContentType{static_cast<int32_t>(ContentType::SkillSlot_01) + slot % 100});
}

int32_t ContentsUnlockTable::getSkillSlotUnlockLevel(ContentType contentType) const {
    const ContentsUnlockData* const data = Get(contentType);
    if (!data || data->param.empty()) return neverOpens;
    const auto level = std::ranges::find(data->param, UnlockParamType::Level, &UnlockParam::type);
    // A row with conditions but none on the level counts as open from level 1, unlike a row
    // without conditions, which gives 999 above.
    return level == data->param.end() ? 1 : level->getInt();
}

int32_t ContentsUnlockTable::GetDefaultTicket(ContentType contentType) const {
    const ContentsUnlockData* const data = Get(contentType);
    return data ? data->defaultTickets : 0;
}

int32_t ContentsUnlockTable::GetRechargeableTime(ContentType contentType) const {
    const ContentsUnlockData* const data = Get(contentType);
    return data ? data->rechargeableTime : 0;
}

bool ContentsUnlockTable::IsEntranceTicketType(ContentType contentType) const {
    const ContentsUnlockData* const data = Get(contentType);
    return data && data->ticketType == TicketType::Entrance;
}

const ContentsUnlockData* ContentsUnlockTable::GetByFieldId(std::string_view fieldId) const {
    const FieldTable* const fields = Data::FieldTable();
    const FieldData* const field = fields ? fields->Get(fieldId) : nullptr;
    return field ? Get(field->GetContentType()) : nullptr;
}

bool ContentsUnlockTable::checkState(const TeamInfo& teamInfo, const GuildJoinStateSchema* guildJoinState,
                                     const ContentsUnlockData* data, UnlockParamType& lockedType) {
    // Reset first, so that the caller finds None for a missing row or one without conditions.
    lockedType = UnlockParamType::None;
    if (!data) return true;
    for (const UnlockParam& condition : data->param) {
        if (condition.type == UnlockParamType::None) continue;
        lockedType = condition.type; // it stays behind when the content is open, too
        // One that this program does not know opens the content, whatever else it asks for.
        if (!EnumUtil<UnlockParamType>::IsValid(static_cast<int32_t>(condition.type))) return true;
        // Has to come after the test for unknown types, since holds answers false for those. With
        // Level 10 and Quest 30, a character of level 12 at quest 20 passes the first, fails the
        // second and gets Quest as lockedType.
        if (holds(condition, teamInfo, guildJoinState)) continue;
        // holds tests HasRaid by the guild alone, so what is lacking is reported as the guild.
        if (lockedType == UnlockParamType::HasRaid) lockedType = UnlockParamType::HasGuild;
        return false;
    }
    return true;
}

std::pair<bool, UnlockParamType> ContentsUnlockTable::getSkillPresetUnlock(const TeamInfo& teamInfo) const {
    // Just the level condition of this row counts here, and others in it are not tested. Without
    // the row or such a condition the answer is closed, with UnderDevelop.
    const ContentsUnlockData* const data = Get(ContentType::SkillSlotPanel2);
    if (data) {
        const auto level = std::ranges::find(data->param, UnlockParamType::Level, &UnlockParam::type);
        if (level != data->param.end()) {
            // Level is named whether it is reached or not, so only the first value tells if the
            // slots are open.
            return {teamInfo.level() >= level->getInt(), UnlockParamType::Level};
        }
    }
    return {false, UnlockParamType::UnderDevelop};
}

} // namespace game
