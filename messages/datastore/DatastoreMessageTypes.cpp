/*
 * Binds the data store messages and the two reports, which have no Result to bind beside them.
 */
#include "messages/datastore/DataStore.h"
#include "messages/datastore/Reports.h"
#include "sync/registry/SerializerBinder.h"

namespace game {

using namespace NetMsg;

void bindDatastoreMessages(SerializerBinder& binder) {
    binder.bind<DataStore_Subscribe, DataStore_Unsubscribe, DataStore_DataNotify>();
    binder.bind<BadUserReport, GMConsoleUseReport>();
}

} // namespace game
