#include "engine/templates/Templates.h"

#include "core/log/Logger.h"
#include "core/text/Format.h"
#include "engine/templates/TemplateFiles.h"

namespace game {

// --- From files ---

static std::vector<TemplateReader::Root> readFile(std::string_view path, TemplateReader& reader) {
    const auto text = TemplateFiles::find(path);
    if (!text) throw ArgumentException(format("No template: {0}", path));
    try {
        return reader.read(*text);
    } catch (const FormatException& e) {
        throw FormatException(format("{0}, {1}", path, e.what()));
    }
}

TemplateReader::Root Templates::makeInactive(std::string_view path, SceneObject* parent) {
    if (TemplateFiles::has(path)) {
        TemplateReader reader(parent);
        const auto roots = readFile(path, reader);
        if (roots.size() == 1) return roots[0];
        for (const auto& root : roots) root.object->destroyNow();
        throw FormatException(format("{0} has several objects at its top", path));
    }
    const std::string key = TemplateFiles::keyOf(path);
    const ComponentType* type = ComponentTypes::find(key.substr(key.rfind('/') + 1));
    return type && type->make ? makeBare(*type, parent) : TemplateReader::Root{nullptr, false};
}

SceneObject* Templates::make(std::string_view path, SceneObject* parent) {
    const auto [object, active] = makeInactive(path, parent);
    if (!object) {
        Logger::Error(format("No template and no class: {0}", path));
    } else if (active) {
        object->setActive(true);
    }
    return object;
}

void* Templates::make(std::string_view path, SceneObject* parent, const ComponentType& type) {
    const auto [object, active] =
        TemplateFiles::has(path) ? makeInactive(path, parent) : makeBare(type, parent);
    for (Component* component : object->components()) {
        void* found = type.as(*component);
        if (!found) continue;
        if (active) object->setActive(true);
        return found;
    }
    object->destroyNow();
    throw FormatException(format("{0} has no {1} at its top", path, type.name));
}

std::vector<std::string> Templates::missingParts(std::string_view path) {
    TemplateReader reader(nullptr);
    for (const auto& root : readFile(path, reader)) root.object->destroyNow();
    return reader.missing();
}

static TemplateFiles& added() {
    static auto* added = new TemplateFiles;
    return *added;
}
void Templates::addFile(std::string_view path, std::string text) {
    added().add(path, std::move(text));
}
void Templates::removeAddedFiles() {
    added().clear();
}

// --- Bare ones ---

TemplateReader::Root Templates::makeBare(const ComponentType& type, SceneObject* parent) {
    if (!type.make) throw InvalidOperationException(type.name + " is abstract: a file says what it is");
    auto* object = new SceneObject(type.name, parent, false);
    object->addBare(type.make());
    return {object, true};
}

// --- Data ---

bool Templates::readData(std::string_view path, const Authored::Record& data) {
    const auto text = TemplateFiles::find(path);
    if (!text) return false;
    int32_t line = 0;
    try {
        setRecord(data, text->roots()[0], line);
        return true;
    } catch (const std::exception& e) {
        throw FormatException(format("{0}, line {1}: {2}", path, line, e.what()));
    }
}

// --- Scenes ---

namespace {

class SceneTemplate : public SceneSource {
public:
    explicit SceneTemplate(std::string path) : path_(std::move(path)) {}
    void make() override {
        TemplateReader reader(nullptr);
        for (const auto& [object, active] : readFile(path_, reader)) {
            if (active && object->alive()) object->setActive(true);
        }
    }

private:
    std::string path_;
};

} // namespace

std::unique_ptr<SceneSource> Templates::scene(const std::string& name) {
    std::string path = "Scenes/" + name;
    return TemplateFiles::has(path) ? std::make_unique<SceneTemplate>(std::move(path)) : nullptr;
}

} // namespace game
