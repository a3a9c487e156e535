#pragma once

#include <AL/alc.h>

#include <atomic>
#include <map>
#include <memory>
#include <vector>

#include "engine/audio/AudioSource.h"
#include "engine/screen/sound/Samples.h"

namespace game {

// Plays what the scene's sources play, where they are in their sounds, as the listener hears it. It keeps
// nothing but the sounds' samples.
class Loudspeaker {
public:
    Loudspeaker(); // throws when there is no device
    ~Loudspeaker();
    Loudspeaker(const Loudspeaker&) = delete;
    Loudspeaker& operator=(const Loudspeaker&) = delete;

    bool hasDevice() const; // false once the device has gone: only another Loudspeaker is heard then
    // Plays what has begun. Call it once a frame.
    void play();

private:
    // Samples that another thread makes.
    struct Decoding {
        Samples samples; // empty for a damaged file
        std::atomic<bool> done = false;
    };
    struct Sent {
        Ref<AudioClip> clip;
        std::shared_ptr<Decoding> decoding;
        unsigned buffer = 0; // 0 until it is there
    };
    struct Voice {
        Ref<AudioSource> from;
        Ref<AudioClip> clip;
        unsigned source = 0;
        unsigned buffer = 0;
    };
    using Key = std::pair<int32_t, bool>; // a clip's id; as one channel

    unsigned bufferOf(AudioClip& clip, bool mixed);
    void tidy(const std::vector<AudioSource*>& playing);
    void placeListener();
    void play(AudioSource& from);
    Voice* voiceOf(AudioSource& from);
    static void place(const AudioSource& from, unsigned source);

    std::unique_ptr<ALCdevice, ALCboolean (*)(ALCdevice*)> device_{nullptr, alcCloseDevice};
    std::unique_ptr<ALCcontext, void (*)(ALCcontext*)> context_{nullptr, alcDestroyContext};
    std::map<Key, Sent> sent_;
    std::vector<Voice> voices_;
};

} // namespace game
