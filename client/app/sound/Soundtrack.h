#pragma once

#include <string>
#include <vector>

#include "core/assets/AssetPath.h"
#include "engine/audio/AudioClip.h"
#include "engine/objects/Component.h"

namespace game {

class FieldData;

// Which music is heard: a tune, and ambient tracks that follow one another. The game has one that all of it
// shares; playing another soundtrack gives that a new name and content. A scene may have one of its own, with
// tracks that are played as soon as it appears.
class Soundtrack : public Component {
public:
    using Clips = std::vector<Ref<AudioClip>>;

    // --- For one that stands in a scene ---
    std::vector<SoundPath> clipPaths;
    bool playRandom = false;
    bool playOnAwake = false;

    bool lastClipLoop = false; // not all tracks are repeated but the last one; until others are set

    static Soundtrack& GetSoundTrackInstance(const std::string& name); // the shared one
    static Soundtrack& PlaySoundTrack(const std::string& trackName, Clips clips, bool bRandom);
    // The same with those that there are.
    static Soundtrack& PlaySoundTrack(const std::string& trackName, const std::vector<SoundPath>& paths,
                                      bool bRandom);
    // The music of a field, under the field's id.
    static Soundtrack& PlaySoundTrack(const FieldData& fieldData);

    const std::string& trackName() const;
    void SetFieldData(const FieldData& fieldData);
    void Set(Clips bgms, bool randomPlay); // one after the other, without a pause
    void Play();                           // from the beginning
    void Stop() { routine_.stop(); }       // after the piece that is heard now

    void onEnable() override;
    COMPONENT

private:
    Routine play();
    std::size_t getNextAmbientIndex();
    bool isRepeated() const; // the present track, at once

    inline static Ref<Soundtrack> instance_;
    Ref<AudioClip> bgmTrack_; // the tune, or none
    Clips ambientTracks_;
    int32_t ambientIndex_ = -1; // of the last one; -1 before the first
    bool randomPlay_ = false, bgmLoop_ = false;
    float ambientInterval_ = 0; // seconds of silence between them
    Running routine_;
};

} // namespace game
