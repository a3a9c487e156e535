#pragma once

#include "core/assets/AssetPath.h"
#include "core/effects/EffectPath.h"
#include "core/generic/Enum.h"
#include "data/csv/CSVTableData.h"
#include "sync/ISyncObject.h"

namespace game {

GAME_ENUM(AniType, None, Move, Action)

// One named animation sequence of a character class, with up to four sounds.
class Seq : public CSVTableData, public ISyncObjectNullable {
public:
    Text name;
    Text ani; // the animation clip
    bool preload = false;
    AniType aniType = AniType::None;
    Text facialani;
    bool loop = false;
    bool clamp = false;
    float playspeed = 0;

    SoundPath sound1, sound2, sound3, sound4;
    float volume1 = 0, volume2 = 0, volume3 = 0, volume4 = 0;
    float soundDelay1 = 0, soundDelay2 = 0, soundDelay3 = 0, soundDelay4 = 0; // seconds

    EffectPath effPath; // the table that holds the sequence sets it

    // A line without a name is no sequence. Neither reads nor writes effPath.
    bool cells(CSVCells& c) override;

    void sync(ISynchronizer& s) override;
};

} // namespace game
