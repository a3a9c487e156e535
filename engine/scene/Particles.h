#pragma once

#include "core/generic/Enum.h"
#include "engine/scene/Renderer.h"

namespace game {

// Sends out particles for a time; each lives a little longer. Its time runs without a screen too.
//
// What it does includes the particles of all objects below its own, unless it is told not to.
class Particles : public Renderer {
public:
    // From a point and a box they go forwards, from a cone upwards, from all others outwards.
    GAME_NESTED_ENUM(Shape, Point, Sphere, Cone, Box, Mesh, SkinnedMesh)

    float duration = 5; // for so many seconds they come
    float life = 5;     // seconds of each
    float delay = 0;    // seconds before the first
    bool loop = true;   // they come until it is stopped
    bool emits = true;
    bool playOnEnable = true;
    // Its object is destroyed once none are left, those of the objects below it included. Whoever keeps it
    // for another time turns that off.
    bool destroyAtEnd = false;
    float speed = 1; // of its time

    float rate = 10; // how many come in a second
    int32_t maxCount = 1000;
    // In the units of the scene, as the speed, whatever the scale of their object. Only x counts unless each
    // axis has its own.
    Vector3 startSize = Vector3::one;
    bool startSize3D = false;
    float startSpeed = 5;
    Color startColor{1, 1, 1, 1};
    Color endColor{1, 1, 1, 1};
    bool shapeEnabled = true; // else they come from one point
    Shape shape = Shape::Cone;
    Vector3 shapeSize = Vector3::one;
    Ref<Renderer> shapeRenderer; // whose mesh they come from

    // Begins anew once it has ended or was stopped; before that it goes on.
    void play(bool withChildren = true);
    // No more come; those that are there live on.
    void stop(bool withChildren = true);
    // Those that are there are gone.
    void clear(bool withChildren = true);
    // Jumps to a time since its beginning.
    void setTime(float seconds, bool withChildren = true);
    float time() const { return static_cast<float>(time_); }
    bool playing() const { return time_ < end_; }
    // Whether any are there or still to come; never while it is switched off.
    bool alive(bool withChildren = true) const;

    // Its own that are there now, by their numbers: each has the next one for good. From the first to before
    // the end.
    struct Living {
        int64_t first = 0, end = 0;
    };
    Living living() const;
    float ageOf(int64_t number) const { // seconds
        return static_cast<float>(time_ - delay - static_cast<double>(number) / pace());
    }

    void onEnable() override;
    void onFrame() override;
    COMPONENT

private:
    double lastBirth() const { return std::min(time_, end_); }
    bool lives() const;
    double pace() const; // how many come in a second

    double time_ = 0;
    double end_ = 0;      // from then on none come
    double cleared_ = -1; // those from before that are gone
};

} // namespace game
