#include "sync/codec/CodecSettings.h"

namespace game {

CodecSettings& CodecSettings::current() {
    static CodecSettings settings;
    return settings;
}

} // namespace game
