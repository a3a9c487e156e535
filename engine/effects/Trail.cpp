/*
 * Keeps a queue of timed places, oldest first, and rebuilds the line from it on each late frame.
 */
#include "engine/effects/Trail.h"

#include "engine/loop/FrameLoop.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(Trail, Component, duration)

void Trail::onEnable() {
    // Otherwise the line could jump from where the object was last disabled.
    places_.clear();
    object()->need<Line>().points.clear();
}

void Trail::onLateFrame() {
    const double now = FrameLoop::time();
    while (!places_.empty() && places_.front().time < now - duration) places_.pop_front();
    places_.push_back({now, object()->position()});
    Line& line = object()->need<Line>();
    line.inWorld = true;
    line.points.clear();
    for (const Place& each : places_) line.points.push_back(each.position);
}

} // namespace game
