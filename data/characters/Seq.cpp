#include "data/characters/Seq.h"

namespace game {

void Seq::sync(ISynchronizer& s) {
    s.sync("name", name);
    s.sync("ani", ani);
    s.sync("preload", preload);
    s.syncenum("aniType", aniType);
    s.sync("facialani", facialani);
    s.sync("loop", loop);
    s.sync("clamp", clamp);
    s.sync("playspeed", playspeed);
    s.sync("sound1", sound1);
    s.sync("volume1", volume1);
    s.sync("soundDelay1", soundDelay1);
    s.sync("sound2", sound2);
    s.sync("volume2", volume2);
    s.sync("soundDelay2", soundDelay2);
    s.sync("sound3", sound3);
    s.sync("volume3", volume3);
    s.sync("soundDelay3", soundDelay3);
    s.sync("sound4", sound4);
    s.sync("volume4", volume4);
    s.sync("soundDelay4", soundDelay4);
    s.sync("effPath", effPath);
}

} // namespace game
