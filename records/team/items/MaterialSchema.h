#pragma once

#include "records/team/items/MaterialSchemaBase.h"

namespace game {

// A stack that a character has, or that a mail, reward or message holds.
class MaterialSchema : public MaterialSchemaBase {
public:
    using MaterialSchemaBase::MaterialSchemaBase;
};

} // namespace game
