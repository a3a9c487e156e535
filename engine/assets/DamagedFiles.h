#pragma once

#include "core/generic/Event.h"
#include "engine/assets/AssetFiles.h"

namespace game {

// Tells of damaged files, for whoever can bring them anew.
class DamagedFiles {
public:
    // An asset cannot be read: it or the files that hold it may be damaged. Raised before the next frame.
    static constinit Event<const AssetFiles&> suspected;
};

} // namespace game
