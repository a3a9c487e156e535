#pragma once

#include <string>
#include <vector>

#include "engine/scene/Material.h"

namespace game {

class FacialAni;

// The pictures that follow each other on a face, again and again.
class FacialAnimation {
public:
    bool hasGroup() const;                  // one that is there
    void setGroup(const std::string& name); // whose animations it plays
    // An empty name is "idle". An unknown one shows nothing new.
    void play(const std::string& name, Material* face);
    void update(float deltaTime, Material* face);

private:
    void show(Material* face) const;

    std::string group_; // tables may change: it is looked up each time
    const FacialAni* playing_ = nullptr;
    std::size_t frame_ = 0;
    float elapsed_ = 0; // seconds of the frame
};

} // namespace game
