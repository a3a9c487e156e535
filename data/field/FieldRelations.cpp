/*
 * Gives the relation queries of FieldData and of several field kinds bodies that throw
 * NotImplementedException, so a call through the base class or a kind ends in an exception and
 * never yields a Relation.
 */
#include "core/generic/Exception.h"
#include "data/field/kinds/CastleBattleData.h"
#include "data/field/kinds/GlobalMobaData.h"
#include "data/field/kinds/GuildFieldData.h"
#include "data/field/kinds/ShowDownSingleData.h"

namespace game {

// FieldDataRelations.cpp defines this member too, as well as getRelation, getRelationByTeam and
// getRelationByGuild of FieldData. A program may hold one definition of each, so only one of the
// two files can be linked into it.
std::unique_ptr<IUnionChecker> FieldData::unionChecker;

Relation FieldData::getRelation(const Monster&, const Monster&) const {
    throw NotImplementedException();
}
Relation FieldData::getRelationByTeam(const Monster&, const Monster&) {
    throw NotImplementedException();
}
Relation FieldData::getRelationByGuild(const Monster&, const Monster&) {
    throw NotImplementedException();
}
Relation CastleBattleData::getRelation(const Monster&, const Monster&) const {
    throw NotImplementedException();
}
Relation GlobalMobaData::getRelation(const Monster&, const Monster&) const {
    throw NotImplementedException();
}
Relation MobaData::getRelation(const Monster&, const Monster&) const {
    throw NotImplementedException();
}
Relation GuildBattleFieldData::getRelation(const Monster&, const Monster&) const {
    throw NotImplementedException();
}
Relation ShowDownFieldData::getRelation(const Monster&, const Monster&) const {
    throw NotImplementedException();
}

} // namespace game
