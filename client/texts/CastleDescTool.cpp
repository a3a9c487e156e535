/*
 * Looks up the text for a phase of the castle battle by its enumerator.
 */
#include "client/texts/CastleDescTool.h"

#include "client/ui/windows/Window.h"
#include "data/guild/CastlePhase.h"

namespace game {

std::string CastleDescTool::buildPhase(CastlePhase phase) {
    return textOf("castlephases", phase);
}

} // namespace game
