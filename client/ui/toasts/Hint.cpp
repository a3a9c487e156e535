/*
 * Replaces a key by ToastKey::Null when its category has no such string, so that the toast stays
 * away.
 */
#include "client/ui/toasts/Hint.h"

#include "client/assets/text/LocalStringMgr.h"

namespace game {

ToastKey hint(ToastKey key) {
    const bool isThere = LocalStringMgr::hasString(key.category.empty() ? "toasts" : key.category, key.key);
    return isThere ? std::move(key) : ToastKey::Null;
}
ToastKey hint(std::string key) {
    return hint(ToastKey(std::move(key)));
}

} // namespace game
