#pragma once

namespace game {

class CollectionMaterial;
class ItemSchema;
class MaterialSchema;
class PetSchema;
class TeamInfo;
class VehicleSchema;

// The materials of collections of which the character has had something to give, so that nobody needs to
// search the whole bag for each of them. Whoever finds that there is nothing any more removes one.
namespace CollectionNotifierCache {

void OnInit(const TeamInfo& teamInfo); // another character plays

// The character has got something, or may give it now. A new material lights the badge of collections.
void OnAdded(const ItemSchema& item, const TeamInfo& teamInfo);
void OnAdded(const MaterialSchema& material, const TeamInfo& teamInfo);
void OnAdded(const PetSchema& pet, const TeamInfo& teamInfo);
void OnAdded(const VehicleSchema& vehicle, const TeamInfo& teamInfo);

bool IsCached(const CollectionMaterial& material);
void Remove(const CollectionMaterial& material);

} // namespace CollectionNotifierCache

} // namespace game
