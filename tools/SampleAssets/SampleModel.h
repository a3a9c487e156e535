#pragma once

#include <string>
#include <vector>

#include "engine/scene/Model.h"

namespace game {

// A model of the sample game. Each is a static object in the file that makes it, so a new one changes no
// list:
//
//     static const SampleModel wolf("monsters/wolf/Wolf", [] { ... return sculptor.model("Body"); });
class SampleModel {
public:
    using Make = ModelContent (*)();
    SampleModel(const char* path, Make make);

    std::string path; // where tables and templates look for it, without extension
    Make make;

    static const std::vector<SampleModel>& all();
};

} // namespace game
