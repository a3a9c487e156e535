#pragma once

#include <memory>
#include <vector>

#include "core/containers/Maybe.h"
#include "core/json/JsonMembers.h"

namespace game {

class EventDataSchema;
class ISynchronizer;

// Event contents, such as a starter pack, that a reward opens for the character.
class ContentOpen {
public:
    List<std::shared_ptr<EventDataSchema>> eventSchemas = std::vector<std::shared_ptr<EventDataSchema>>();
    JSON_MEMBERS(eventSchemas)

    bool hasContents() const { return !eventSchemas.empty(); }
    // Adds the row unless it is null or one of the same event is there.
    void insertEventSchemas(const std::shared_ptr<EventDataSchema>& row);
    void Merge(const ContentOpen& other);

    void sync(ISynchronizer& s);
};

} // namespace game
