#include "engine/templates/TemplateReader.h"

#include <algorithm>

#include "core/text/Format.h"
#include "core/text/NumberText.h"
#include "core/text/TextUtil.h"
#include "engine/templates/PartMaker.h"
#include "engine/templates/Templates.h"
#include "engine/ui/Rect.h"

namespace game {

static std::pair<std::string_view, std::string_view> splitFirst(std::string_view text, char separator) {
    const auto at = text.find(separator);
    if (at == text.npos) return {trim(text), {}};
    return {trim(text.substr(0, at)), trim(text.substr(at + 1))};
}

std::vector<SceneObject*> TemplateReader::read(std::string_view text) {
    try {
        for (const std::string_view line : split(text, '\n')) {
            ++line_;
            readLine(line);
        }
        for (SceneObject* root : roots_) bindParts(*root);
        for (const Field& field : fields_) {
            line_ = field.line;
            setField(field);
        }
    } catch (const std::exception& e) {
        for (SceneObject* root : roots_) root->destroyNow();
        throw FormatException(format("line {0}: {1}", line_, e.what()));
    }
    for (SceneObject* root : roots_) root->setActive(true);
    return roots_;
}

// --- The tree ---

void TemplateReader::readLine(std::string_view line) {
    const std::size_t indent = line.find_first_not_of(' ');
    if (indent == line.npos || line[indent] == '#') return;
    while (!levels_.empty() && levels_.back().indent >= indent) levels_.pop_back();
    const auto [word, rest] = splitFirst(line.substr(indent), ' ');
    if (word.ends_with(':')) {
        beginObject(indent, word.substr(0, word.size() - 1), rest);
    } else if (levels_.empty()) {
        throw FormatException("a field without an object");
    } else {
        fields_.push_back({line_, levels_.back().object, word, rest});
    }
}

void TemplateReader::beginObject(std::size_t indent, std::string_view name, std::string_view rest) {
    const bool isRoot = levels_.empty();
    const bool included = !isRoot && levels_.back().included;
    SceneObject* above = isRoot ? parent_ : levels_.back().object;
    SceneObject* object = included ? above->find(name) : nullptr;
    if (rest.starts_with('@')) {
        object = Templates::make(std::string(rest.substr(1)), above);
        if (!object) throw FormatException("no template " + std::string(rest));
        object->name = name;
    } else {
        if (!object) object = new SceneObject(std::string(name), above, !isRoot);
        Rect::of(*object);
        addComponents(*object, rest);
    }
    if (isRoot) roots_.push_back(object);
    if (name == "...") rest_ = object;
    levels_.push_back({indent, object, included || rest.starts_with('@')});
}

void TemplateReader::addComponents(SceneObject& object, std::string_view names) {
    if (names.empty()) return;
    for (const std::string_view each : split(names, ',')) {
        const ComponentType* type = ComponentTypes::find(trim(each));
        auto component = type ? type->make() : nullptr;
        if (!component) throw FormatException("no component " + std::string(trim(each)));
        if (type != &Rect::classType()) object.add(std::move(component));
    }
}

void TemplateReader::bindParts(SceneObject& object) {
    PartMaker parts(object);
    if (std::ranges::count(roots_, &object)) parts.rest = rest_;
    for (const Field& field : fields_) {
        if (field.object == &object) parts.leave.emplace_back(field.name);
    }
    for (Component* component : object.components()) component->authored(parts);
    for (SceneObject* child : object.children()) bindParts(*child);
}

// --- Fields ---

namespace {

// Sets one field from its text.
class SetField : public Authored {
public:
    SetField(std::string_view name, std::string_view text, SceneObject& root)
        : name_(name), text_(text), root_(root) {}
    bool found = false;

    void value(std::string_view name, const Value& value) override {
        if (isIt(name)) std::visit([this](const auto& field) { read(field); }, value);
    }
    void part(std::string_view name, const Part& part) override {
        if (!isIt(name)) return;
        SceneObject* object = root_.find(text_);
        if (!object || !part.bind(*object)) throw FormatException("no such part: " + std::string(text_));
    }
    // Each line adds one element.
    void list(std::string_view name, const List& list) override {
        if (name != name_) return;
        const std::size_t size = list.size();
        list.resize(size + 1);
        list.visit(size, name, *this);
    }
    // "key Skill, button Tab_Skill"
    void record(std::string_view name, const Record& record) override {
        if (!isIt(name)) return;
        for (const std::string_view each : split(text_, ',')) {
            const auto [field, text] = splitFirst(trim(each), ' ');
            SetField one(field, text, root_);
            record.visit(one);
            if (!one.found) throw FormatException("no field " + std::string(field));
        }
    }

private:
    bool isIt(std::string_view name) {
        found |= name == name_;
        return name == name_;
    }
    void read(std::string* field) { *field = text_; }
    void read(bool* field) { *field = parse<bool>(text_); }
    void read(int32_t* field) { *field = parse<int32_t>(text_); }
    void read(float* field) { *field = parse<float>(text_); }
    void read(Vector2* field) { *field = {nextNumber(), nextNumber()}; }
    void read(Vector3* field) { *field = {nextNumber(), nextNumber(), nextNumber()}; }
    void read(Color* field) {
        *field = {nextNumber(), nextNumber(), nextNumber(), text_.empty() ? 1 : nextNumber()};
    }
    void read(const Enumeration& field) { *field.value = field.names->parse(text_, true); }
    float nextNumber() {
        const auto [number, rest] = splitFirst(text_, ' ');
        text_ = rest;
        return parse<float>(number);
    }

    std::string_view name_, text_;
    SceneObject& root_;
};

} // namespace

void TemplateReader::setField(const Field& field) {
    SceneObject& object = *field.object;
    if (field.name == "box") return Rect::of(object).place(field.value);
    if (field.name == "active") return object.setActive(parse<bool>(field.value));

    auto [type, name] = splitFirst(field.name, '.'); // "Label.color"
    if (name.empty()) std::swap(type, name);
    SceneObject* root = &object;
    while (root->parent() != parent_) root = root->parent();
    SetField set(name, field.value, *root);
    for (const auto& component : object.components()) {
        if (!set.found && (type.empty() || component->type().name == type)) component->authored(set);
    }
    if (!set.found) throw FormatException("no field " + std::string(field.name));
}

} // namespace game
