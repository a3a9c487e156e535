/*
 * Maps one animation sequence to the cells of a CSV line and to synchronized fields. The order of
 * the calls in cells() is the order of the columns, so a new column must be added at its place in
 * the line. The effect path has no cell and goes through sync() alone.
 */
#include "data/characters/looks/Seq.h"

#include "data/csv/CSVCells.h"
#include "sync/ISynchronizer.h"

namespace game {

bool Seq::cells(CSVCells& c) {
    c(name);
    // Rejected before the other cells are read, so the rest of such a line is ignored.
    if (name.empty()) return false;
    c(ani);
    c(facialani);
    c(preload);
    c(aniType);
    c(loop);
    c(clamp);
    c(playspeed, 1);

    // A sound takes path, volume and delay in a row, so the four calls below go through twelve
    // cells.
    const auto sound = [&](SoundPath& path, float& volume, float& delay) {
        c(path);
        c(volume);
        c(delay);
    };
    sound(sound1, volume1, soundDelay1);
    sound(sound2, volume2, soundDelay2);
    sound(sound3, volume3, soundDelay3);
    sound(sound4, volume4, soundDelay4);
    return true;
}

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
