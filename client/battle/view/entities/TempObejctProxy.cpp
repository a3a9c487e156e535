/*
 * Builds the view of an object placed by an item, taking the model's path from the table row of
 * its target type.
 */
#include "client/battle/view/entities/TempObejctProxy.h"

#include "data/framework/Data.h"
#include "data/items/ItemTempObjectTable.h"

namespace game {

TempObejctProxy* TempObejctProxy::create(TempObject& tempObject, SceneObject* parent,
                                         WorldProxy& worldProxy) {
    const auto* const table = Data::GetTable<ItemTempObjectTable>();
    const ItemTempObjectData* const row = table ? table->Get(tempObject.getTargetType()) : nullptr;
    auto* const made = make<TempObejctProxy>("TempObject", tempObject, parent);
    // Without a table or row the path is empty, but the view is still tied to its entity and
    // placed.
    made->init(tempObject, worldProxy, row ? ResourcePath(row->resourcePath) : ResourcePath());
    return made;
}

} // namespace game
