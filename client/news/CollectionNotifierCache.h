#pragma once

#include <cstdint>

#include "core/containers/Maybe.h"
#include "data/collections/CollectionType.h"

namespace game {

class CollectionData;
class ItemSchema;
class MaterialSchema;
class PetSchema;
class TeamInfo;
class VehicleSchema;

// The materials of collections of which the character has had something to give, so that nobody needs to
// search the whole bag for each of them.
namespace CollectionNotifierCache {

void OnInit(const TeamInfo& teamInfo); // another character plays
void Clear();

// Something has come into the bag, left it or may be given now: bought, stored, unlocked, made better.
void OnBagChanged(const TeamInfo& teamInfo);
// The character has got this, or may give it now. A new material lights the badge of collections.
void OnAdded(const ItemSchema& item, const TeamInfo& teamInfo);
void OnAdded(const MaterialSchema& material, const TeamInfo& teamInfo);
void OnAdded(const PetSchema& pet, const TeamInfo& teamInfo);
void OnAdded(const VehicleSchema& vehicle, const TeamInfo& teamInfo);

bool IsCached(const CollectionData& data, int32_t matIdx);

// Whether a collection that the player is offered can take something now, or be completed: one of any kind,
// or of that under which it is listed. It forgets the materials for which there is nothing any more.
bool hasCompletable(const TeamInfo& mine, Maybe<CollectionType> type = {});

} // namespace CollectionNotifierCache

} // namespace game
