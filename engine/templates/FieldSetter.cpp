#include "engine/templates/FieldSetter.h"

#include <set>

#include "core/log/Logger.h"
#include "core/text/Format.h"
#include "core/text/TextUtil.h"

namespace game {

// Lists show many copies of one fault, so each is logged once.
static void leaveOut(const std::string& fault) {
    static std::set<std::string> known;
    if (!FieldSetter::leavesOutNewer) throw FormatException(fault);
    if (known.insert(fault).second)
        Logger::Warning(format("This program is older than the game's templates: {0}", fault));
}

void FieldSetter::miss(std::string_view name) {
    leaveOut("no field " + std::string(name));
}

bool FieldSetter::isIt(std::string_view name) {
    if (done_ || name != name_) return false;
    return done_ = true;
}

void FieldSetter::value(std::string_view name, const Value& value) {
    if (!isIt(name)) return;
    try {
        value.type.read(text_, value.value);
    } catch (const std::exception& e) {
        leaveOut(e.what());
        isLeftOut_ = true;
    }
}

void FieldSetter::part(std::string_view name, const Part& part) {
    if (!isIt(name)) return;
    SceneObject* found = nullptr;
    for (std::size_t i = 0; i < near_.size() && !found; ++i) found = near_[i]->find(text_);
    if (!found || !part.bind(*found)) throw FormatException("no such part: " + std::string(text_));
}

void FieldSetter::list(std::string_view name, const List& list) {
    if (done_ || name != name_) return;
    const std::size_t size = list.size();
    list.resize(size + 1);
    list.visit(size, name, *this);
    if (isLeftOut_) list.resize(size); // a blank one would stand for another thing
}

// "key Skill, button Tab_Skill, curve 0 0, 0.5 1": what begins with a number belongs to the field before it.
void FieldSetter::record(std::string_view name, const Record& record) {
    if (!isIt(name)) return record.visit(*this); // it may be one of its fields
    for (std::string_view rest = text_; !rest.empty();) {
        std::size_t end = rest.find(',');
        const auto goesOn = [&] {
            const std::size_t next = rest.find_first_not_of(' ', end + 1);
            return next != rest.npos && std::string_view("-.0123456789").find(rest[next]) != rest.npos;
        };
        while (end != rest.npos && goesOn()) end = rest.find(',', end + 1);
        const std::string_view one = trim(rest.substr(0, end));
        rest.remove_prefix(std::min(end, rest.size() - 1) + 1);

        const std::size_t space = std::min(one.find(' '), one.size());
        FieldSetter field(one.substr(0, space), trim(one.substr(space)), near_);
        record.visit(field);
        if (!field.done()) miss(one.substr(0, space));
    }
}

// --- Records ---

namespace {

class RecordSetter : public Authored {
public:
    RecordSetter(const TemplateText::Node& node, int32_t& line) : node_(node), line_(line) {}
    bool done = false;

    void list(std::string_view name, const List& list) override {
        if (name != node_.name) return;
        const std::size_t size = list.size();
        list.resize(size + 1);
        list.visit(size, name, *this);
    }
    void record(std::string_view name, const Record& record) override {
        if (name != node_.name) return;
        setRecord(record, node_, line_);
        done = true;
    }

private:
    const TemplateText::Node& node_;
    int32_t& line_;
};

} // namespace

void setRecord(const Authored::Record& record, const TemplateText::Node& node, int32_t& line) {
    static const FieldSetter::Objects nowhere; // a record has no parts
    for (const TemplateText::Field& field : node.fields) {
        line = field.line;
        FieldSetter setter(field.name, field.value, nowhere);
        record.visit(setter);
        if (!setter.done()) FieldSetter::miss(field.name);
    }
    for (const TemplateText::Node& child : node.children) {
        line = child.line;
        RecordSetter setter(child, line);
        record.visit(setter);
        if (!setter.done) FieldSetter::miss(child.name);
    }
}

} // namespace game
