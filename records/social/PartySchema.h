/*
 * Ties a character to a party by id: the constructor passes teamId to the base, and doSync adds
 * the partyId.
 */
#pragma once

#include "records/base/TeamComponentSchemaBase.h"
#include "sync/ISynchronizer.h"

namespace game {

// The party of a character.
class PartySchema : public TeamComponentSchemaBase {
public:
    uint64_t partyId = 0;

    PartySchema() = default;
    PartySchema(uint64_t teamId, uint64_t partyId) : TeamComponentSchemaBase(teamId), partyId(partyId) {}

protected:
    void doSync(ISynchronizer& s) override { s.sync("partyId", partyId); }
};

} // namespace game
