#include "client/news/SystemMsgStore.h"

namespace game {

constinit Event<const GainExpInfo&> SystemMsgStore::gotExp;
constinit Event<const GetItemInfo&> SystemMsgStore::gotItem;
constinit Event<const FieldData&> SystemMsgStore::enteredField;
constinit Event<const NetMsg::PvpStateNotify&> SystemMsgStore::playerKilled;
constinit Event<const NetMsg::SystemMsgBase&> SystemMsgStore::announced;
constinit Event<> SystemMsgStore::cleared;

} // namespace game
