/*
 * Decides whether two monsters are friends, enemies or neutral. getRelation picks the rules by the
 * area: in a PK area different team flags make enemies and equal ones go on to getRelationInTeam,
 * while elsewhere the flags are read as pairs of opposing sides. The variants by team and by guild
 * know no neutral.
 */
#include "battle/monsters/Monster.h"
#include "data/field/FieldData.h"
#include "data/field/FieldInfoTable.h"
#include "data/states/MonsterStateType.h"
#include "records/units/MonsterInfo.h"

namespace game {

std::unique_ptr<IUnionChecker> FieldData::unionChecker;

namespace {

// Equal, and not none.
bool isSame(uint64_t id1, uint64_t id2) {
    return id1 != 0 && id1 == id2;
}

} // namespace

Relation FieldData::getRelationInTeam(const Monster& m1, const Monster& m2) {
    // Expects equal team flags, as getRelationByPkMode ensures, so testing m1's is enough. With
    // flag 0 the two need an id in common or a union.
    if (m1.teamFlag != 0 || isSame(m1.teamId(), m2.teamId()) || isSame(m1.getPartyId(), m2.getPartyId()) ||
        isSame(m1.getGuildId(), m2.getGuildId())) {
        return Relation::Friend;
    }
    if (unionChecker && unionChecker->IsUnion(m1, m2)) return Relation::Friend;
    // One of the two in the PK state is enough to make them enemies.
    const bool fights = m1.checkState(MonsterStateType::PK) || m2.checkState(MonsterStateType::PK);
    return fights ? Relation::Enemy : Relation::Neutral;
}

Relation FieldData::getRelation(const Monster& m1, const Monster& m2) const {
    return isPKArea() ? getRelationByPkMode(m1, m2) : getRelationByNormal(m1, m2);
}

Relation FieldData::getRelationByPkMode(const Monster& m1, const Monster& m2) const {
    if (&m1 == &m2) return Relation::Friend;
    return m1.teamFlag == m2.teamFlag ? getRelationInTeam(m1, m2) : Relation::Enemy;
}

Relation FieldData::getRelationByNormal(const Monster& m1, const Monster& m2) const {
    if (&m1 == &m2) return Relation::Friend;
    // Two flags with the same half oppose each other: 2 and 3 both halve to 1 and are enemies, but
    // 1 and 2 halve to 0 and 1 and are neutral.
    if (m1.teamFlag / 2 != m2.teamFlag / 2) return Relation::Neutral;
    if (m1.teamFlag % 2 != m2.teamFlag % 2) return Relation::Enemy;
    return isSame(m1.getInfo()->partyId, m2.getInfo()->partyId) ? Relation::Friend : Relation::Neutral;
}

Relation FieldData::getRelationByTeam(const Monster& m1, const Monster& m2) {
    return m1.teamFlag == m2.teamFlag ? Relation::Friend : Relation::Enemy;
}

Relation FieldData::getRelationByGuild(const Monster& m1, const Monster& m2) {
    // Unlike isSame, this takes two ids of 0 as equal.
    return m1.getGuildId() == m2.getGuildId() ? Relation::Friend : Relation::Enemy;
}

} // namespace game
