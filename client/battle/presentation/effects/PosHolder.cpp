/*
 * Tells an effect where to attach: "_center", "_bottom" and "_top" make it stay on, at heights 1,
 * 0 and 2, and other names get height 0.
 */
#include "client/battle/presentation/effects/PosHolder.h"

namespace game {

bool PosHolder::getSpawnArgs(const std::string& attachto, SpawnArgs& args) {
    args = {.parent = parent_, .localAddPos = startPos_, .isShadowBone = attachto == "shadow"};
    args.stayOn = attachto == "_center" || attachto == "_bottom" || attachto == "_top";
    args.height = attachto == "_center" ? 1 : attachto == "_top" ? 2 : 0;
    return true;
}

} // namespace game
