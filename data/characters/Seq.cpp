/*
 * Reads, writes and synchronizes one animation sequence: its animation names, playback settings
 * and four sounds. Cells have no names in a line, so Set and Write must go through the fields in
 * the same order, and a new column has to be added to both at the same place. The synchronizer
 * gets a name with each field and follows an order of its own.
 */
#include "data/characters/Seq.h"

#include "data/csv/CSVLineReader.h"
#include "data/csv/CSVWriter.h"
#include "sync/ISynchronizer.h"

namespace game {

bool Seq::Set(CSVLineReader& reader) {
    name = reader.ParseString();
    // A line without a name is refused before any other field is touched.
    if (name.empty()) return false;
    ani = reader.ParseString();
    facialani = reader.ParseString();
    preload = reader.ParseBool();
    aniType = reader.ParseEnum(AniType::None);
    loop = reader.ParseBool();
    clamp = reader.ParseBool();
    // Falls back to 1, normal speed, where the other floats take the reader's own default.
    playspeed = reader.ParseFloat(1);

    // Each sound takes three cells in a row: path, volume, delay. The captured reader moves on
    // with each call, so the calls below must stay in the order of the columns.
    const auto readSound = [&](SoundPath& sound, float& volume, float& delay) {
        sound = reader.ParseSound();
        volume = reader.ParseFloat();
        delay = reader.ParseFloat();
    };
    readSound(sound1, volume1, soundDelay1);
    readSound(sound2, volume2, soundDelay2);
    readSound(sound3, volume3, soundDelay3);
    readSound(sound4, volume4, soundDelay4);
    return true;
}

void Seq::Write(CSVWriter& writer) const {
    writer.ParseString(name);
    writer.ParseString(ani);
    writer.ParseString(facialani);
    writer.ParseBool(preload);
    writer.ParseEnum(aniType);
    writer.ParseBool(loop);
    writer.ParseBool(clamp);
    writer.ParseFloat(playspeed);

    const auto writeSound = [&](const SoundPath& sound, float volume, float delay) {
        writer.ParseSound(sound);
        writer.ParseFloat(volume);
        writer.ParseFloat(delay);
    };
    writeSound(sound1, volume1, soundDelay1);
    writeSound(sound2, volume2, soundDelay2);
    writeSound(sound3, volume3, soundDelay3);
    writeSound(sound4, volume4, soundDelay4);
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
    // Travels only here: neither Set nor Write has a column for it.
    s.sync("effPath", effPath);
}

} // namespace game
