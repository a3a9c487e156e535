/*
 * Looks up the names of collections and of their types, each in a text category of its own.
 */
#include "client/widgets/texts/CollectionDescTool.h"

#include "client/ui/windows/Window.h"
#include "data/collections/CollectionType.h"

namespace game {

std::string CollectionDescTool::BuildName(int32_t id) {
    return textOf("collectionnames", id);
}
std::string CollectionDescTool::BuildTypeName(CollectionType type) {
    return textOf("collectiontypes", type);
}

} // namespace game
