/*
 * Puts the smaller id of a pair first, and turns the type round when that swaps them. Lookups for
 * a pair go through the same sorting, so either order of the ids finds the row.
 */
#include "records/social/FriendSchema.h"

#include <utility>

#include "records/base/DbTable.h"
#include "records/base/RowCondition.h"
#include "sync/ISynchronizer.h"

namespace game {

// FriendSchema(9, 5, Parent) is stored as teamId 5, friend_ 9 and Child.
FriendSchema::FriendSchema(uint64_t id1, uint64_t id2, FriendType type) {
    const bool swapped = getSortedId(id1, id2);
    teamId = id1;
    friend_ = id2;
    this->type = swapped ? getReversedType(type) : type;
}

bool FriendSchema::getSortedId(uint64_t& id1, uint64_t& id2) {
    if (id1 <= id2) return false;
    std::swap(id1, id2);
    return true;
}

FriendType FriendSchema::getReversedType(FriendType type) {
    switch (type) {
        case FriendType::Requesting:
            return FriendType::Requested;
        case FriendType::Requested:
            return FriendType::Requesting;
        case FriendType::Parent:
            return FriendType::Child;
        case FriendType::Child:
            return FriendType::Parent;
        // None, Friend, Lover, Married, Guild and Block come back unchanged.
        default:
            return type;
    }
}

RowCondition FriendSchema::QueryWhere() const {
    return Column("teamId") == teamId && Column("friend") == friend_;
}

RowCondition FriendSchema::BuildUniqueWhere(uint64_t id1, uint64_t id2) {
    // The type has no part in the condition; None just fills the parameter.
    return FriendSchema(id1, id2, FriendType::None).QueryWhere();
}

RowCondition FriendSchema::BuildAllWhere(uint64_t id) {
    return Column("teamId") == id || Column("friend") == id;
}

DbTable FriendSchema::dbTable() {
    return {.keys = {"teamId", "friend"}};
}

void FriendSchema::sync(ISynchronizer& s) {
    s.sync("teamId", teamId);
    s.sync("friend", friend_);
    s.syncenum("type", type);
}

} // namespace game
