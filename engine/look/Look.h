#pragma once

#include <filesystem>
#include <map>
#include <string>
#include <string_view>

#include "engine/look/Style.h"

namespace game {

// What templates/Data/Look.txt says: the look of the whole interface. It is read when somebody first asks.
class Look {
public:
    static Look& instance();

    // The numbers of a style, which stay in place. None for one that the file lacks; without a file each
    // style is a plain dark box.
    const Style::Data* find(std::string_view name);
    static const Style::Data& unknown();

private:
    void read();

    std::filesystem::path from_; // the program's folder, of which each test has its own
    std::map<std::string, Style::Data, std::less<>> styles_;
    bool found_ = false; // there is a file
};

} // namespace game
