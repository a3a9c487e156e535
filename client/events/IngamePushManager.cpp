#include "client/events/IngamePushManager.h"

namespace game {

constinit Event<PushType, const GetItemInfo&> IngamePushManager::pushed;
constinit Event<PushType> IngamePushManager::removed;

} // namespace game
