/*
 * Gives two static events their storage, constant-initialized so that they are ready before any
 * dynamic initializer runs.
 */
#include "client/social/SystemMsgStore.h"

namespace game {

constinit Event<const GainExpInfo&> SystemMsgStore::gotExp;
constinit Event<const GetItemInfo&> SystemMsgStore::gotItem;

} // namespace game
