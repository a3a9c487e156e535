/*
 * Registers the soil's fields under their names, so that authored data can set them.
 */
#include "client/field/landscape/Soil.h"

#include "engine/templates/Authored.h"

namespace game {

AUTHORED_RECORD(Soil, low, high, rock, shine, cliffs, isBare)

} // namespace game
