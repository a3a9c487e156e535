/*
 * Plays clips by name and poses the objects below the component. play() gives a state weight and
 * takes it from the others, at once or by fades. Each frame onLateFrame() moves the times on and
 * sends the events passed, then starts a queued clip, changes the weights and ends with sample(),
 * which mixes all states that have weight. Events run other code that may stop or restart a clip,
 * so run_ is compared after them. States hold indexes into the component's bones_, so both lists
 * must be cleared together.
 */
#include "engine/animation/Animation.h"

#include <algorithm>
#include <limits>

#include "engine/loop/FrameLoop.h"
#include "engine/objects/SceneObject.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED_RECORD(Animation::Clip, name, clip)
AUTHORED(Animation, Component, clips, startClip, startMode, speed)

// --- One clip ---

float AnimationState::normalizedTime() const {
    // Without a length there is nothing to divide by: such a state is at its end, 1, while it
    // plays and at 0 afterwards.
    if (const float whole = length(); whole > 0) return static_cast<float>(time / whole);
    return playing_;
}

// play() uses this too, to begin anew. weight_ and shown_ stay, so that the last pose can still be
// shown or fade out.
void AnimationState::end() {
    playing_ = false;
    time = 0;
    ++run_;
}

// --- What is there ---

AnimationClip* Animation::clipNamed(std::string_view name) const {
    for (const Clip& each : clips) {
        if (each.clip && (each.name.empty() ? each.clip->name() : each.name) == name) return each.clip;
    }
    return nullptr;
}

AnimationState* Animation::known(std::string_view name) const {
    for (const auto& each : states_) {
        if (each->name == name) return each.get();
    }
    return nullptr;
}

// Makes a state even for a name without a clip, and looks the clip up again at each call. Bone
// indexes belong to one clip, so another clip drops them and pose() binds anew.
AnimationState& Animation::need(std::string_view name) {
    AnimationState* state = known(name);
    if (!state) state = states_.emplace_back(new AnimationState(std::string(name))).get();
    if (AnimationClip* clip = clipNamed(name); clip != state->clip_) {
        state->clip_ = clip;
        state->bones_.clear();
    }
    return *state;
}

AnimationState* Animation::state(std::string_view name) {
    // Asking for a missing clip makes no state, but finds one that play() has left.
    return has(name) ? &need(name) : known(name);
}

void Animation::add(AnimationClip* clip, std::string name) {
    if (name.empty()) name = clip->name();
    std::erase_if(clips, [&](const Clip& each) { return !each.clip || each.clip == clipNamed(name); });
    clips.push_back({name, clip});
    if (known(name)) need(name);
}

float Animation::length(std::string_view name) const {
    const AnimationClip* found = clipNamed(name);
    return found ? found->length : 0;
}

bool Animation::playing() const {
    return std::ranges::any_of(states_, [](const auto& each) { return each->playing_; });
}
bool Animation::playing(std::string_view name) const {
    const AnimationState* found = known(name);
    return found && found->playing_;
}
Wait Animation::ended() const {
    return until([self = Ref(this)] { return !self || !self->playing(); });
}

// --- Beginning and ending ---

AnimationState* Animation::play(std::string_view name, WrapMode mode, float blend) {
    AnimationState& state = need(name);
    queue_.clear();
    // Asked before any weight changes. When nothing is shown there is nothing to fade from, and
    // the clip gets its full weight at once.
    const bool blends =
        blend > 0 && std::ranges::any_of(states_, [](auto& each) { return each->weight_ > 0; });
    for (const auto& each : states_) {
        if (each.get() == &state) continue;
        if (each->playing_) each->end();
        // With a blend of 0.5 a weight of 1 gets the fade -2 and is gone after half a second,
        // while a new state rises from 0 by 2 per second.
        each->fade_ = blends ? -each->weight_ / blend : 0;
        if (!blends) each->weight_ = 0;
    }
    state.fade_ = blends ? (1 - state.weight_) / blend : 0;
    if (!blends) state.weight_ = 1;
    state.wrapMode = mode;
    // A repeated or clamped clip that plays already keeps its time and only wins back its weight.
    if (mode == WrapMode::Once || !state.playing_) {
        state.end();
        state.playing_ = true;
    }
    return &state;
}

void Animation::queue(std::string_view name, WrapMode mode, float blend) {
    queue_.push_back({std::string(name), mode, blend});
}

void Animation::playNext() {
    // play() clears the queue, so the rest is held aside and put back afterwards. The queue must
    // not be empty here.
    std::vector<Queued> rest = std::exchange(queue_, {});
    const Queued next = std::move(rest.front());
    rest.erase(rest.begin());
    play(next.name, next.mode, next.blend);
    queue_ = std::move(rest);
}

void Animation::stop() {
    queue_.clear();
    for (const auto& each : states_) stop(each->name);
}
void Animation::stop(std::string_view name) {
    AnimationState* found = known(name);
    if (!found) return;
    found->end();
    found->weight_ = 0;
}

// --- Each frame ---

int Animation::frameOrder() const {
    return FrameOrder::tweens;
}

void Animation::onEnable() {
    bones_.clear(); // others may have taken their place
    for (const auto& each : states_) each->bones_.clear();
    if (startClip.empty()) return;
    // Without this a loop that still plays would go on from its old time.
    stop(startClip);
    play(startClip, startMode);
}

void Animation::onLateFrame() {
    const float seconds = FrameLoop::deltaTime() * speed;
    for (std::size_t i = 0; i < states_.size(); ++i) { // events may add others
        // States lie behind pointers, so this reference holds while the list grows.
        AnimationState& each = *states_[i];
        if (each.playing_) {
            advance(each, seconds);
        } else if (each.fade_ < 0) {
            // end() has set its time to 0, so a clip that fades out moves on by shown_ alone.
            each.shown_ += seconds * each.speed;
        } else {
            each.weight_ = 0; // its end was shown
        }
    }
    if (!running()) return; // an event ended it
    if (!queue_.empty() && !playing()) playNext();
    for (const auto& each : states_) {
        if (each->fade_ == 0) continue;
        // This is the plain frame time: speed changes how fast clips run, not how long a blend
        // takes.
        each->weight_ = std::clamp(each->weight_ + each->fade_ * FrameLoop::deltaTime(), 0.0f, 1.0f);
        if (each->weight_ == 0 || each->weight_ == 1) each->fade_ = 0;
    }
    sample();
}

// A clip played once stops exactly at its length: in one of 1 second a step of 0.1 from 0.95 leads
// to 1, not 1.05. A state without a clip has the length 0 and ends with its first step forward.
void Animation::advance(AnimationState& state, float seconds) {
    const uint32_t run = state.run_;
    const double from = state.time;
    const bool ends = state.wrapMode == WrapMode::Once && from + seconds * state.speed >= state.length();
    state.time = ends ? state.length() : from + seconds * state.speed;
    state.shown_ = state.time; // also once it has ended
    // The range leaves out its upper bound, so an event right at the end needs an infinite one.
    sendEvents(state, from, ends ? std::numeric_limits<double>::infinity() : state.time);
    // An event may have played this clip again, and that new run must go on.
    if (ends && state.run_ == run) state.end();
}

// Sends all events from one time up to another, in order; of more than a whole round each one once.
void Animation::sendEvents(const AnimationState& state, double from, double to) {
    if (!state.clip_ || state.clip_->events.empty()) return;
    const double length = state.length();
    std::vector<std::pair<double, AnimationClip::Event>> passed;
    for (const AnimationClip::Event& event : state.clip_->events) {
        double time = event.time;
        if (state.wrapMode == WrapMode::Loop && length > 0 && time < from) {
            // Moves the event to its first round not before the start: with a length of 2, an
            // event at 0.5 seen from 3.9 goes ceil(3.4 / 2) = 2 rounds on, to 4.5.
            time += std::ceil((from - time) / length) * length;
        }
        if (time >= from && time < to) passed.emplace_back(time, event);
    }
    // Moved events can belong behind later ones: with a length of 2, the event at 0.1 becomes 2.1
    // and follows the one at 1.9.
    std::ranges::stable_sort(passed, {}, [](const auto& each) { return each.first; });
    const uint32_t run = state.run_;
    for (const auto& [time, event] : passed) {
        object()->send(event.name, event.argument);
        if (!alive() || state.run_ != run) return;
    }
}

// --- Poses ---

namespace {

// Between which keys a time lies.
struct Place {
    std::size_t key, next;
    float part; // of the way from one to the other
    float span; // seconds
};

// The search finds the first key after the time, so span is above 0 even where keys share a time.
// With keys at 0, 0.5 and 2 the time 1 gives the places 1 and 2 and the part 0.5 / 1.5. Outside
// the keys both places are the same one.
Place placeOf(float time, const std::vector<float>& times) {
    const std::size_t next = std::ranges::upper_bound(times, time) - times.begin();
    if (next == 0) return {0, 0, 0, 0};
    if (next == times.size()) return {next - 1, next - 1, 0, 0};
    const float span = times[next] - times[next - 1];
    return {next - 1, next, (time - times[next - 1]) / span, span};
}

template <int size>
std::array<float, size> valueAt(const AnimationClip::Track& track, const Place& place) {
    using Line = AnimationClip::Line;
    std::array<float, size> value;
    const float t = place.part, back = 1 - t;
    if (track.line == Line::Cubic) {
        // Each key has three groups of floats, the value in the middle. With size 3 the value of
        // key 1 begins at 1 * 9 + 3 = 12 and its tangent behind at 15.
        const float* from = &track.values[place.key * size * 3 + size];
        const float* to = &track.values[place.next * size * 3 + size];
        const float* leaves = from + size;
        const float* arrives = to - size;
        for (int i = 0; i < size; ++i) {
            value[i] = back * back * ((1 + 2 * t) * from[i] + t * place.span * leaves[i]) +
                       t * t * ((1 + 2 * back) * to[i] - back * place.span * arrives[i]);
        }
        return value;
    }
    const float* from = &track.values[place.key * size];
    const float* to = &track.values[place.next * size];
    if (track.line == Line::Steps || t == 0) {
        std::copy_n(from, size, value.begin());
        return value;
    }
    float toShare = t;
    if constexpr (size == 4) { // the shorter way round
        // A quaternion and its negative are the same rotation, so the sign that lies nearer is
        // taken.
        if (from[0] * to[0] + from[1] * to[1] + from[2] * to[2] + from[3] * to[3] < 0) toShare = -t;
    }
    for (int i = 0; i < size; ++i) value[i] = back * from[i] + toShare * to[i];
    return value;
}

Vector3 vectorAt(const AnimationClip::Track& track, const Place& place) {
    const auto [x, y, z] = valueAt<3>(track, place);
    return {x, y, z};
}

Quaternion rotationAt(const AnimationClip::Track& track, const Place& place) {
    const auto [x, y, z, w] = valueAt<4>(track, place);
    // Mixing changes the length of a quaternion, and a rotation needs the length 1.
    const float length = std::sqrt(x * x + y * y + z * z + w * w);
    if (length == 0) return Quaternion::identity;
    const float scale = 1 / length;
    return {x * scale, y * scale, z * scale, w * scale};
}

} // namespace

void Animation::sample() {
    for (const auto& each : states_) {
        // Shows a time that was set from outside. Ended and fading states keep their own shown_.
        if (each->playing_) each->shown_ = each->time;
    }
    // A single state is posed in full whatever its weight, so no old pose mixes in.
    const auto count = std::ranges::count_if(states_, [](const auto& each) { return each->weight_ > 0; });
    if (count > 1) {
        for (Bone& bone : bones_) bone.weights = {};
    }
    for (const auto& each : states_) {
        if (each->weight_ > 0 && each->clip_) pose(*each, count == 1);
    }
}

void Animation::bind(AnimationState& state) {
    for (const std::string& name : state.clip_->bones) {
        SceneObject* object = this->object()->find(name);
        const auto known =
            std::ranges::find(bones_, object, [](const Bone& each) { return each.object.get(); });
        // Taken before the list grows: for a new object this is its size, the very place that
        // object gets. Clips that move the same object share the entry, as their weights are
        // summed there.
        state.bones_.push_back(static_cast<uint32_t>(known - bones_.begin()));
        if (known == bones_.end()) bones_.push_back({object, {}});
    }
}

// The value that the clip wants, as far as its share goes beside the present one.
template <class T>
static T blend(const T& present, const T& wanted, float share) {
    return share == 1 ? wanted : T::Lerp(present, wanted, share);
}

void Animation::pose(AnimationState& state, bool alone) {
    const AnimationClip& clip = *state.clip_;
    if (state.bones_.empty()) bind(state);
    const double whole = clip.length;
    const double time = state.wrapMode == WrapMode::Loop && whole > 0 ? std::fmod(state.shown_, whole)
                                                                      : std::min(state.shown_, whole);
    // One list for all calls, so only one pose may be worked out at a time.
    static std::vector<Place> places;
    places.clear();
    for (const auto& times : clip.times) places.push_back(placeOf(static_cast<float>(time), times));

    using Property = AnimationClip::Property;
    for (const AnimationClip::Track& track : clip.tracks) {
        Bone& bone = bones_[state.bones_[track.bone]];
        SceneObject* object = bone.object;
        if (!object) continue;
        const Place& place = places[track.times];
        float share = 1; // beside what others have made of it
        if (!alone) {
            float& weight = bone.weights[static_cast<std::size_t>(track.property)];
            weight += state.weight_;
            // A running average: the weights 0.5, 0.25 and 0.25 get the shares 1, 1/3 and 1/4,
            // which leaves each position its own part. The first share of 1 replaces the pose of
            // the last frame.
            share = state.weight_ / weight;
        }
        if (track.property == Property::Rotation) {
            object->setLocalRotation(blend(object->localRotation(), rotationAt(track, place), share));
        } else if (track.property == Property::Position) {
            object->setLocalPosition(blend(object->localPosition(), vectorAt(track, place), share));
        } else {
            object->setLocalScale(blend(object->localScale(), vectorAt(track, place), share));
        }
    }
}

} // namespace game
