#include "client/texts/DeletedName.h"

#include "client/assets/text/LocalStringMgr.h"

namespace game {

std::string deletedName() {
    const Text name = LocalStringMgr::getString("chat", "deleted", true); // operators' texts may lack it
    return name.empty() ? "Deleted" : name.get();
}

} // namespace game
