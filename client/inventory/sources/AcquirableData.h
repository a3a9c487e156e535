#pragma once

#include <cstdint>
#include <string>
#include <utility>

#include "core/values/RaceType.h"
#include "data/craft/ResourceTable.h"
#include "data/items/GradeType.h"
#include "data/items/ItemType.h"
#include "data/quests/ContentType.h"
#include "sync/ISyncObject.h"

namespace game {

class CraftData;
class FieldBossPointData;
class FieldData;
class NpcPointData;
class SpawnPointData;
class StoreData;

// One way to get an item, a pet or a vehicle: a store entry, a recipe, a field where it is found.
class AcquirableData : public ISyncObjectNullable {
public:
    ContentType contentType = ContentType::None;
    const StoreData* storeData = nullptr; // does not travel, nor does the grade
    ItemType craftId = ItemType::None;    // the item that the recipe makes
    RaceType fieldBossRaceType;           // the boss that has it
    Text npcId;                           // who sells it in the field
    ResourceData::ResourceType resourceType = ResourceData::ResourceType::none; // what is gathered for it
    bool recipe = false;               // the NPC sells how to make it
    GradeType grade = GradeType::None; // of pets and vehicles that are combined from lower ones
    const FieldData* fieldData = nullptr;

    AcquirableData() = default;
    explicit AcquirableData(ContentType contentType) : contentType(contentType) {}
    explicit AcquirableData(const CraftData& craft);
    explicit AcquirableData(const StoreData& storeData);
    explicit AcquirableData(const FieldData& field);
    AcquirableData(const FieldData& field, const SpawnPointData& point);
    AcquirableData(const FieldData& field, const FieldBossPointData& boss);
    AcquirableData(const FieldData& field, const NpcPointData& npc, bool recipe);
    AcquirableData(const FieldData& field, const ResourceData& resource);

    const CraftData* craft() const; // these may be null
    const NpcPointData* npc() const;

    std::string BuildString() const; // "Wolf Meadow"
    void OnClick() const;            // takes the player there, or tells why not
    bool isAvailable() const;        // for the player's character

    // By content and then by text, below 0 when x comes first. Lists sort by the keys.
    static int32_t Compare(const AcquirableData& x, const AcquirableData& y);
    std::pair<ContentType, std::string> sortKey() const;

    bool operator==(const AcquirableData& other) const; // recipe or not
    void sync(ISynchronizer& s) override;

private:
    std::string craftText() const;
    std::string storeText() const;
    std::string fieldText() const;
    std::string placeText() const;
    void openCraft() const;
    bool openStore() const;
};

} // namespace game
