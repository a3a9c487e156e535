#pragma once

#include <string_view>

#include "engine/templates/Authored.h"
#include "engine/templates/TemplateText.h"

namespace game {

// Sets one field from its text. To a list it adds an element. The text of a part is the name of another
// object of the template, of which the nearest is meant.
class FieldSetter : public Authored {
public:
    using Objects = std::vector<SceneObject*>;

    // `near` are those in which the parts are looked for, the nearest first.
    FieldSetter(std::string_view name, std::string_view text, const Objects& near)
        : name_(name), text_(text), near_(near) {}

    // Whether there was such a field.
    bool done() const { return done_; }
    // What becomes of a field that nobody has: it is a fault, or left out as below.
    static void miss(std::string_view name);

    // The templates may be newer than this program, as downloaded ones are. A field or value that it does not
    // know is left out, with a line in the log: else the player would not have that window at all.
    inline static bool leavesOutNewer = false;

    void value(std::string_view name, const Value& value) override;
    void part(std::string_view name, const Part& part) override;
    void list(std::string_view name, const List& list) override;
    void record(std::string_view name, const Record& record) override;

private:
    bool isIt(std::string_view name);

    std::string_view name_, text_;
    const Objects& near_;
    bool done_ = false;
    bool isLeftOut_ = false; // the value
};

// Sets the fields of a record from the lines of a node. Below it stand records and elements of lists with
// lines of their own. `line` is the one that is being read.
void setRecord(const Authored::Record& record, const TemplateText::Node& node, int32_t& line);

} // namespace game
