#pragma once

#include <string>
#include <vector>

#include "core/containers/Dictionary.h"
#include "engine/scene/Material.h"

namespace game {

class FacialAni;

// The pictures that follow each other on a face, again and again.
class FacialAnimation {
public:
    bool hasGroup() const { return group_ != nullptr; }
    void setGroup(const std::string& name); // whose animations it plays
    // An empty name is "idle". An unknown one shows nothing new.
    void play(const std::string& name, Material* face);
    void update(float deltaTime, Material* face);

private:
    void show(Material* face) const;

    const Dictionary<std::string, const FacialAni*>* group_ = nullptr;
    const FacialAni* playing_ = nullptr;
    std::size_t frame_ = 0;
    float elapsed_ = 0; // seconds of the frame
};

} // namespace game
