#pragma once

#include <map>
#include <string>
#include <string_view>

#include "engine/look/Sign.h"
#include "engine/look/Style.h"

namespace game {

// What templates/Data/Look.txt says: the look of the whole interface. It is read when somebody first asks.
class Look {
public:
    // For the last word of a name or path that has one; "icons/items/FineSword" is a sword, and fine. None
    // for none.
    static Sign signOf(std::string_view name);

    static Look& instance();

    // The numbers of a style, which stay in place. None for one that the file lacks; without a file each
    // style is a plain dark box.
    const Style::Data* find(std::string_view name);
    static const Style::Data& unknown();

private:
    void read();

    std::string from_; // the program's folder, of which each test has its own
    std::map<std::string, Style::Data, std::less<>> styles_;
    std::map<std::string, std::string, std::less<>> pictures_; // of signs, by word
    std::map<std::string, Sign, std::less<>> traits_;          // what other words change in them
    bool found_ = false;                                       // there is a file
};

} // namespace game
