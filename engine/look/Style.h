#pragma once

#include <string>
#include <string_view>

#include "core/values/Color.h"

namespace game {

class Authored;

// How a box or a text looks, by a name of templates/Data/Look.txt:
//
//     image->style = "main";
//
// The element's own colour tints it.
class Style {
public:
    // Lengths are in units of the interface.
    struct Data {
        std::string name;
        Color top{0, 0, 0, 0}, bottom{0, 0, 0, 0}; // of a box: what it is filled with
        Color edge{0, 0, 0, 0};
        float radius = 0; // of its corners
        float line = 1, shadow = 0;
        Color text{0, 0, 0, 0}; // of letters; transparent for that of the box they stand on
        float size = 0;         // of letters
        bool bold = false;
        bool outlined = false; // with a dark rim, to be read on pictures
        void authored(Authored& fields);
    };

    Style() = default; // none
    // One that the file lacks is a plain dark box, with a line in the log.
    Style(std::string_view name);
    Style(const char* name) : Style(std::string_view(name)) {}
    // For templates: throws FormatException for such a one.
    static Style Parse(std::string_view name);

    explicit operator bool() const { return data_; }
    const Data* operator->() const { return data_; }
    const Data& operator*() const { return *data_; }
    bool operator==(const Style&) const = default;

private:
    const Data* data_ = nullptr;
};

} // namespace game
