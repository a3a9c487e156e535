#pragma once

#include <cstdint>
#include <string_view>
#include <utility>

#include "core/assets/AssetPath.h"
#include "data/csv/CSVTableData.h"
#include "data/framework/DataTable.h"
#include "data/items/ItemType.h"
#include "data/quests/ContentType.h"

namespace game {

class GuildJoinStateSchema;
class TeamInfo;

// What a character needs for a content. The numbers are levels, chapters and quests of the main story.
GAME_ENUM(UnlockParamType, None, Level, Maintenance, UnderDevelop, HasGuild = 11, HasRaid, QuestChapter = 21,
          Quest, AdultOnly)

// What the tickets of a content count: seconds of play or entries.
GAME_ENUM(TicketType, None, Time, Entrance)

// One condition that opens a content.
class UnlockParam {
public:
    UnlockParamType type = UnlockParamType::None;
    Text val;

    // Throws FormatException for a value that is no number.
    int32_t getInt() const;
    const Text& getStr() const { return val; }

    void sync(ISynchronizer& s);
};

// When a content opens for a character, and the terms of its tickets.
class ContentsUnlockData : public CSVTableData, public IData<ContentType> {
public:
    ContentType id = ContentType::None;
    List<UnlockParam> param; // all must hold
    TexturePath icon;
    TicketType ticketType = TicketType::None;
    int32_t defaultTickets = 0;   // free on each game day
    int32_t rechargeableTime = 0; // seconds that a recharge adds
    int32_t maxRechargeCount = 0; // on each game day
    ItemType rechargePriceType = ItemType::None;
    int32_t rechargePrice = 0;

    // The value of a condition, by its place or its type. 0 when there is none.
    int32_t getParamInt(int32_t index) const;
    int32_t getParamInt(UnlockParamType paramType) const;

    ContentType GetId() const override { return id; }
    void SetId(ContentType value) override { id = value; }
    bool cells(CSVCells& c) override;
    void sync(ISynchronizer& s) override;
};

class ContentsUnlockTable : public DataTable<ContentsUnlockData, ContentType> {
public:
    // Whether the content has as many conditions as it can have.
    bool isUnlockable(ContentType contentType) const;
    // The level that opens a slot, one of ShortcutSlotIdx, or a content. 999 for what never opens.
    int32_t getSkillSlotUnlockLevel(int32_t slot) const;
    int32_t getSkillSlotUnlockLevel(ContentType contentType) const;

    // Both are 0 for a content without a row.
    int32_t GetDefaultTicket(ContentType contentType) const;
    int32_t GetRechargeableTime(ContentType contentType) const;
    bool IsEntranceTicketType(ContentType contentType) const;
    // The content that a field belongs to. Null for none.
    const ContentsUnlockData* GetByFieldId(std::string_view fieldId) const;

    // Whether a content is open for a character. If it is not, lockedType tells which condition does not
    // hold. The row is the table's or one that the server sent instead; without one the content is open.
    // guildJoinState is null for a character without a guild. Throws FormatException for a condition whose
    // value should be a number.
    static bool checkState(const TeamInfo& teamInfo, const GuildJoinStateSchema* guildJoinState,
                           const ContentsUnlockData* data, UnlockParamType& lockedType);
    // Whether the second set of skill slots is open, and the condition that decides.
    std::pair<bool, UnlockParamType> getSkillPresetUnlock(const TeamInfo& teamInfo) const;
};

} // namespace game
