#pragma once

#include <string>

#include "engine/look/Style.h"

namespace game {

class Authored;

// What makes a box or letters more than a plane, by a line of templates/Data/Look.txt. Only who draws them
// needs to know. Lengths are in units of the interface.
struct Relief {
    std::string styles; // that have it
    float lip = 0;      // how high the darker foot of a box or of outlined letters is
    float rim = 0;      // how far within its edge a fine second line runs, with a stud in each corner

    static const Relief& of(const Style::Data& style); // flat for those that no line names
    void authored(Authored& fields);
};

} // namespace game
