/*
 * Registers both event record types with the binder in a single call.
 */
#include "records/events/EventDataSchema.h"
#include "records/events/EventDataUserSchema.h"
#include "sync/registry/SerializerBinder.h"

namespace game {

void bindEventRecords(SerializerBinder& binder) {
    binder.bind<EventDataSchema, EventDataUserSchema>();
}

} // namespace game
