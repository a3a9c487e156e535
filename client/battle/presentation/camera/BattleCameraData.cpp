/*
 * Lists defaultViewConfig as the authored field of BattleCameraData.
 */
#include "client/battle/presentation/camera/BattleCameraData.h"

namespace game {

AUTHORED_RECORD(BattleCameraData, defaultViewConfig)

} // namespace game
