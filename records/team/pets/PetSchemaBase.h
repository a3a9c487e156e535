#pragma once

#include "core/json/JsonMembers.h"
#include "data/framework/CachedData.h"
#include "records/team/pets/IRebuyable.h"

namespace game {

class PetData;

// A pet, which a character can send out to search for things.
class PetSchemaBase : public IRebuyable {
public:
    uint32_t searchEndTime = 0; // in USec, 0 when it is not searching
    Text customName;            // given by the player
    JSON_MEMBERS(Id, teamId, type, level, exp, searchEndTime, customName, periodEndTime, flag)

    using IRebuyable::IRebuyable;

    // The row of its type, or null. It is looked up once: only CopyFrom changes the type after that.
    const PetData* data() const;
    bool IsRebuyable() const override;

    bool isSearching() const { return searchEndTime != 0; }
    bool isSearchingFinished() const;
    void stopSearching() { searchEndTime = 0; }
    float calcSearch() const; // how much it finds

    // Takes over everything but the ids of the pet and its owner.
    void CopyFrom(const PetSchemaBase& other) { copyAllButIds(other, *this); }
    std::string ToString() const;

protected:
    void doSync(ISynchronizer& s) override;

private:
    CachedData<std::string, PetData> data_;
};

} // namespace game
