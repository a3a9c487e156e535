/*
 * Registers the row types of the social records with the binder in one call, so a new type has to
 * join one of its lists to be bound here.
 */
#include "records/social/BlockUserSchema.h"
#include "records/social/DatingSchema.h"
#include "records/social/FamilySchema.h"
#include "records/social/FriendSchema.h"
#include "records/social/PartySchema.h"
#include "records/social/PhotoSchema.h"
#include "records/social/WhisperScheme.h"
#include "sync/registry/SerializerBinder.h"

namespace game {

void bindSocialRecords(SerializerBinder& binder) {
    binder.bind<FriendSchema, FamilySchema, BlockUserSchema, DatingSchema>();
    binder.bind<PartySchema, WhisperScheme, PhotoSchema>();
}

} // namespace game
