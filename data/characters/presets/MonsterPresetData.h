#pragma once

#include <cstdint>
#include <memory>
#include <string>

#include "core/containers/Maybe.h"
#include "core/json/JsonMembers.h"
#include "core/values/RaceType.h"
#include "data/characters/presets/PresetInfo.h"
#include "data/framework/IData.h"
#include "data/items/ItemType.h"
#include "data/quests/ContentType.h"
#include "data/skills/MonsterSkillInfo.h"
#include "data/skills/ShortcutSlotIdx.h"
#include "data/states/SkillBuffUnit.h"

namespace game {

class GuildJoinStateSchema;
class MonsterInfo;
class TeamInfo;

// An item that a ready-made character wears.
class MonsterItemPreset {
public:
    ItemType itemType = ItemType::None;
    uint8_t strengthen = 0;
    uint8_t tier = 0;
    JSON_MEMBERS(itemType, strengthen, tier)

    void sync(ISynchronizer& s);
};

// An item in one of its quick slots.
class MonsterShortcutPreset {
public:
    ShortcutSlotIdx slot = ShortcutSlotIdx::QuickSlot0;
    ItemType itemType = ItemType::None;
    int32_t count = 0;
    JSON_MEMBERS(slot, itemType, count)

    void sync(ISynchronizer& s);
};

// A ready-made character, for contents that put all players on equal terms. Each is a JSON file.
class MonsterPresetData : public IData<std::string> {
public:
    std::string id;
    List<ContentType> contentTypes; // that offer it
    RaceType raceType;
    int32_t level = 0;
    List<MonsterItemPreset> itemInfos;
    List<SkillBuffUnit> abilities;
    bool usePresetShortcut = false; // the quick slots are these, not the player's own
    List<MonsterShortcutPreset> shorcuts;
    JSON_MEMBERS(id, contentTypes, raceType, level, itemInfos, abilities, usePresetShortcut, shorcuts)

    // The player's character as it enters such a content, with the skills that the player chose for it and
    // new items. Null, and a log line, for a class that ChrTable lacks. The guild state may be null.
    std::shared_ptr<MonsterInfo> CreateMonsterInfo(const TeamInfo& teamInfo,
                                                   const GuildJoinStateSchema* guildJoinStateSchema,
                                                   const PresetInfo& presetInfo) const;
    // The chosen skills at their highest levels. Absent for an empty slot.
    std::vector<Maybe<MonsterSkillInfo>> CreateSkillInfos(const PresetInfo& presetInfo) const;

    std::string GetId() const override { return id; }
    void SetId(std::string value) override { id = std::move(value); }
    void sync(ISynchronizer& s) override;
};

} // namespace game
