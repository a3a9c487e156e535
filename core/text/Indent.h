#pragma once

#include <string>

namespace game {

// Indents the nested parts of a text dump: `Indent::space()` is empty inside one Indent and one tab longer
// inside each further one. Every thread counts its own.
class Indent {
public:
    Indent() { ++indent; }
    ~Indent() { --indent; }
    Indent(const Indent&) = delete;
    Indent& operator=(const Indent&) = delete;

    static std::string space() { return std::string(indent > 0 ? indent : 0, '\t'); }

private:
    static inline thread_local int indent = -1;
};

} // namespace game
