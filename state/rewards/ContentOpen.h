#pragma once

#include <memory>
#include <vector>

#include "core/containers/Maybe.h"
#include "core/json/JsonMembers.h"

namespace game {

class EventDataSchema;

// Event contents, such as a starter pack, that a reward opens for the character.
class ContentOpen {
public:
    List<std::shared_ptr<EventDataSchema>> eventSchemas = std::vector<std::shared_ptr<EventDataSchema>>();
    JSON_MEMBERS(eventSchemas)

    bool hasContents() const { return !eventSchemas.empty(); }
};

} // namespace game
