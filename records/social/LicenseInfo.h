#pragma once

#include "core/containers/Maybe.h"
#include "sync/ISyncObject.h"

namespace game {

class TeamTable;

// The profile card of a character.
class LicenseInfo : public ISyncObjectNullable {
public:
    uint64_t teamId = 0;
    Text license; // the card's text
    uint64_t photoUid = 0;
    int8_t gender = 0; // -1 when not given
    int8_t nation = 0; // -1 when not given
    uint8_t age = 0;
    Text address;
    List<uint8_t> prefs; // preferences, 0 from the end of them on

    LicenseInfo() = default;
    explicit LicenseInfo(const TeamTable& team);
    void writeTo(TeamTable& team) const; // what the character has registered

    int32_t getPrefsCount() const;

    void sync(ISynchronizer& s) override;
};

} // namespace game
