#pragma once

#include "core/containers/Maybe.h"
#include "data/abilities/AttributeType.h"

namespace game {

class CSVLineReader;
class CSVWriter;
class ISynchronizer;

// The damage that an operation does at once.
class SkillDamageOpData {
public:
    AttributeType attrType = AttributeType::NoDamage; // Physical or a magic one
    float dmgRate = 0;
    float bloodsuckingRate = 0; // the part of the damage that heals the attacker
    bool blowaway = false;      // whom it kills is blown away

    // 4 cells. Absent without an attribute.
    static Maybe<SkillDamageOpData> read(CSVLineReader& reader);
    static void write(CSVWriter& writer, const Maybe<SkillDamageOpData>& damage);

    bool empty() const { return attrType == AttributeType::NoDamage; }

    void sync(ISynchronizer& s);
};

} // namespace game
