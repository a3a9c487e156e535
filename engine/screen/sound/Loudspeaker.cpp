/*
 * Matches OpenAL's sources to the scene's once a frame: it picks what is heard, drops voices and
 * samples that are no longer needed, places the listener, and then starts or corrects one voice
 * for each chosen source. Samples are decoded in the background and kept by clip and by whether
 * they are mixed to one channel, so a sound can begin some frames late, at the time its source has
 * reached by then. The background task only decodes; the OpenAL calls stay on the thread that
 * calls play().
 */
#include "engine/screen/sound/Loudspeaker.h"

#include <AL/al.h>
#include <AL/alext.h>

#include <algorithm>
#include <cmath>

#include "core/generic/Exception.h"
#include "core/log/Logger.h"
#include "engine/audio/AudioListener.h"
#include "engine/loop/Background.h"
#include "engine/objects/Scenes.h"
#include "engine/scene/Camera.h"

namespace game {

Loudspeaker::Loudspeaker() {
    device_.reset(alcOpenDevice(nullptr));
    if (!device_) throw InvalidOperationException("There is nothing to play sounds on");
    context_.reset(alcCreateContext(device_.get(), nullptr));
    if (!context_ || !alcMakeContextCurrent(context_.get())) {
        throw InvalidOperationException("The sound device does not answer");
    }
    alDistanceModel(AL_INVERSE_DISTANCE_CLAMPED);
}

Loudspeaker::~Loudspeaker() {
    // Sources go before buffers, since OpenAL does not delete a buffer that a source still holds.
    // Both need the context, so it is let go of last; the members then destroy it before the
    // device.
    for (const Voice& voice : voices_) alDeleteSources(1, &voice.source);
    for (const auto& [key, sent] : sent_) alDeleteBuffers(1, &sent.buffer);
    alcMakeContextCurrent(nullptr);
}

bool Loudspeaker::hasDevice() const {
    ALCint isThere = ALC_TRUE;
    alcGetIntegerv(device_.get(), ALC_CONNECTED, 1, &isThere);
    return isThere != ALC_FALSE;
}

// --- Samples ---

// 0 as long as they are being made, and for a damaged file.
unsigned Loudspeaker::bufferOf(AudioClip& clip, bool mixed) {
    Sent& sent = sent_[{clip.id(), mixed}];
    if (!sent.decoding) {
        sent.clip = &clip;
        sent.decoding = std::make_shared<Decoding>();
        // The task shares ownership of the decoding, so it may end after its entry in sent_ has
        // been erased.
        internal::runInBackground(
            [decoding = sent.decoding, sound = clip.sound(), name = clip.name(), mixed] {
                try {
                    const Samples samples = Samples::decode(sound);
                    decoding->samples = mixed ? samples.mixed() : samples;
                } catch (const std::exception& e) {
                    Logger::Error("The sound " + name + " cannot be played: " + e.what());
                }
                // Set last, and after a failure too: whoever reads true may read the samples
                // without a lock.
                decoding->done = true;
            });
    }
    // A damaged file stays here with done set and no values, so it keeps giving 0 and is not
    // decoded again.
    if (sent.buffer == 0 && sent.decoding->done && !sent.decoding->samples.values.empty()) {
        // OpenAL copies the values, so taking them out frees this memory at the end of the block.
        const Samples samples = std::exchange(sent.decoding->samples, {});
        alGenBuffers(1, &sent.buffer);
        alBufferData(sent.buffer, samples.channels == 1 ? AL_FORMAT_MONO16 : AL_FORMAT_STEREO16,
                     samples.values.data(), static_cast<ALsizei>(samples.values.size() * sizeof(int16_t)),
                     samples.frequency);
    }
    return sent.buffer;
}

// --- Each frame ---

void Loudspeaker::play() {
    constexpr std::size_t mostVoices = 64;
    std::vector<AudioSource*> playing = Scenes::all<AudioSource>();
    std::erase_if(playing, [](const AudioSource* each) {
        return !each->playing() || !each->played() || each->time() < 0;
    });
    // The lowest numbers come first and survive the cut; equal ones keep the order in which Scenes
    // gives them.
    std::ranges::stable_sort(playing, {}, &AudioSource::priority);
    if (playing.size() > mostVoices) playing.resize(mostVoices);
    // Comes before any new voice, so that the device's sources are free again for it.
    tidy(playing);
    placeListener();
    for (AudioSource* each : playing) play(*each);
}

void Loudspeaker::tidy(const std::vector<AudioSource*>& playing) {
    std::erase_if(voices_, [&](const Voice& voice) {
        // The list is searched first, so the voice's source is followed only when it is among
        // those playing.
        const bool over =
            !std::ranges::count(playing, voice.from.get()) || voice.from->played() != voice.clip;
        if (over) alDeleteSources(1, &voice.source);
        return over;
    });
    std::erase_if(sent_, [](const auto& each) {
        const bool gone = !each.second.clip;
        if (gone) alDeleteBuffers(1, &each.second.buffer);
        return gone;
    });
}

// OpenAL looks from the other side: its z grows towards the listener's back.
void Loudspeaker::placeListener() {
    const SceneObject* ear = nullptr;
    if (const auto* listener = AudioListener::current()) {
        ear = listener->object();
    } else if (const auto* camera = Camera::current()) {
        ear = camera->object();
    }
    // With neither a listener nor a camera the last place stays.
    if (!ear) return;
    const Vector3 at = ear->position(), ahead = ear->forward(), up = ear->rotation() * Vector3::up;
    // The first three numbers say where the listener looks, the others where up is. Looking along
    // (0, 0, 1) becomes (0, 0, -1).
    const float turned[] = {ahead.x, ahead.y, -ahead.z, up.x, up.y, -up.z};
    alListener3f(AL_POSITION, at.x, at.y, -at.z);
    alListenerfv(AL_ORIENTATION, turned);
}

Loudspeaker::Voice* Loudspeaker::voiceOf(AudioSource& from) {
    const auto known = std::ranges::find(voices_, &from, [](const Voice& each) { return each.from.get(); });
    if (known != voices_.end()) return &*known;
    unsigned source = 0;
    alGenSources(1, &source);
    if (alGetError() != AL_NO_ERROR) return nullptr; // the device has no more
    // The pointer leads into voices_ and holds only until a voice is added or erased.
    return &voices_.emplace_back(Voice{&from, from.played(), source, 0});
}

void Loudspeaker::play(AudioSource& from) {
    const unsigned buffer = bufferOf(*from.played(), from.spatialBlend > 0);
    Voice* voice = buffer == 0 ? nullptr : voiceOf(from);
    if (!voice) return;
    const unsigned source = voice->source;
    alSourcef(source, AL_GAIN, from.loudness());
    // OpenAL takes only pitches above zero.
    alSourcef(source, AL_PITCH, std::max(from.pitch, 0.01f));
    alSourcei(source, AL_LOOPING, from.loop);
    place(from, source);
    // A new voice has buffer 0, so it gets its samples here and starts at the source's present
    // time.
    if (voice->buffer != buffer) {
        voice->buffer = buffer;
        alSourcei(source, AL_BUFFER, static_cast<ALint>(buffer));
        alSourcef(source, AL_SEC_OFFSET, static_cast<float>(from.time()));
        alSourcePlay(source);
        return;
    }
    // The source's own time counts: it may have been set, and a slow frame must not shift music for good.
    constexpr float tolerance = 0.3f;
    float heard = 0;
    alGetSourcef(source, AL_SEC_OFFSET, &heard);
    const float length = from.played()->length();
    const float apart = std::abs(heard - static_cast<float>(from.time()));
    // Times on both sides of a loop's end are close together: with a length of 10, 9.9 heard and
    // 0.1 wanted, apart is 9.8, but the way round the end is 0.2, and nothing is moved.
    if (std::min(apart, std::abs(length - apart)) > tolerance) {
        alSourcef(source, AL_SEC_OFFSET, static_cast<float>(from.time()));
    }
}

// The less its place counts, the less it fades with the distance.
void Loudspeaker::place(const AudioSource& from, unsigned source) {
    // Such a sound sits on the listener itself and moves along with it.
    const bool everywhere = from.spatialBlend <= 0;
    const Vector3 at = everywhere ? Vector3::zero : from.object()->position();
    alSourcei(source, AL_SOURCE_RELATIVE, everywhere);
    alSource3f(source, AL_POSITION, at.x, at.y, -at.z);
    alSourcef(source, AL_REFERENCE_DISTANCE, from.minDistance);
    alSourcef(source, AL_MAX_DISTANCE, from.maxDistance);
    // At a distance of 4 with a minDistance of 1, a blend of 1 leaves 1 / (1 + 3) = 0.25 of the
    // loudness, and a blend of 0.5 leaves 1 / (1 + 1.5) = 0.4.
    alSourcef(source, AL_ROLLOFF_FACTOR, everywhere ? 0 : from.spatialBlend);
}

} // namespace game
