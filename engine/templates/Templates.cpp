/*
 * Finds template texts by path and turns them into objects, scenes or data. The inner functions
 * makeInactive, makeOne and makeBare leave their objects inactive and report faults by exceptions.
 * Both forms of make log a FormatException, return none, and activate an object only when it is
 * complete. missingParts and readData let faults through to the caller, for whom the message
 * matters.
 */
#include "engine/templates/Templates.h"

#include <map>
#include <set>

#include "core/log/Logger.h"
#include "core/text/Format.h"
#include "core/text/TextUtil.h"
#include "engine/assets/Assets.h"
#include "engine/assets/FolderFiles.h"
#include "engine/device/Folders.h"
#include "engine/objects/Scenes.h"
#include "engine/templates/TemplatePath.h"
#include "engine/templates/TemplateReader.h"

namespace game {

// --- Files ---

// By path in small letters, without extension.
static std::map<std::string, std::unique_ptr<TemplateText>> added;

// "Ui/Windows/store/StoreWindow.txt" becomes "ui/windows/storewindow": the subject folder goes,
// then the capitals, then all from the first dot of the name. A dot in a folder's name does not
// count.
static std::string keyOf(std::string_view file) {
    const std::string path = toLower(templatePath(file));
    return path.substr(0, path.find('.', path.rfind('/') + 1));
}

// The files in the program's folder.
static AssetStore& ownFiles() {
    static std::filesystem::path folder;
    static std::unique_ptr<AssetStore> store;
    // Made at the first use, and again when the program's folder has changed since.
    if (!store || folder != Folders::program) {
        folder = Folders::program;
        store =
            std::make_unique<AssetStore>(std::make_shared<FolderFiles>(folder / "templates", templatePath));
    }
    return *store;
}

// Added files come first and so hide those of the same key in bundles, which in turn hide those of
// the program's folder.
TemplateText* Templates::find(std::string_view path) {
    const std::string key = keyOf(path);
    if (const auto at = added.find(key); at != added.end()) return at->second.get();
    if (auto* text = Assets::findInBundles<TemplateText>(key)) return text;
    return ownFiles().load<TemplateText>(key);
}

// A second file of the same key replaces and destroys the first, so a pointer that find gave for
// it must not be kept. A faulty text is accepted here and throws only when its roots are asked
// for.
void Templates::addFile(std::string_view path, std::string text) {
    added[keyOf(path)] = std::make_unique<TemplateText>(std::move(text));
}
void Templates::removeAddedFiles() {
    added.clear();
}

// --- From files ---

static std::vector<TemplateRoot> readFile(std::string_view path, const TemplateText& text,
                                          TemplateReader& reader) {
    try {
        return reader.read(text);
    } catch (const FormatException& e) {
        throw FormatException(format("{0}, {1}", path, e.what()));
    }
}

static void logFault(const FormatException& fault) {
    Logger::Error(format("Faulty template: {0}", fault.what()));
}

// For places where exactly one object is expected. With several roots, all are destroyed before
// the throw, so nothing stays below the parent.
static TemplateRoot makeOne(std::string_view path, const TemplateText& text, SceneObject* parent) {
    TemplateReader reader(parent);
    const auto roots = readFile(path, text, reader);
    if (roots.size() == 1) return roots[0];
    for (const auto& root : roots) root.object->destroyNow();
    throw FormatException(format("{0} has several objects at its top", path));
}

SceneObject* TemplateText::make(SceneObject* parent) const {
    try {
        const TemplateRoot made = makeOne(name(), *this, parent);
        if (made.active) made.object->setActive(true);
        return made.object;
    } catch (const FormatException& e) {
        logFault(e);
        return nullptr;
    }
}

// Without a file, the last part of the path is tried as a class: "Ui/Label" asks for "label". An
// abstract or unknown class gives a null object and no exception; the callers decide what that
// means.
TemplateRoot Templates::makeInactive(std::string_view path, SceneObject* parent) {
    if (const TemplateText* text = find(path)) return makeOne(path, *text, parent);
    const std::string key = keyOf(path);
    const ComponentType* type = ComponentTypes::find(key.substr(key.rfind('/') + 1));
    return type && type->make ? makeBare(*type, parent) : TemplateRoot{nullptr, false};
}

SceneObject* Templates::make(std::string_view path, SceneObject* parent) {
    TemplateRoot made{nullptr, false};
    try {
        made = makeInactive(path, parent);
        if (!made.object) Logger::Error(format("No template and no class: {0}", path));
    } catch (const FormatException& e) {
        logFault(e);
    }
    // After a fault, made still holds its first value, inactive and null, so nothing is touched.
    // Activation stands outside the try, which is there for faults of the template.
    if (made.active) made.object->setActive(true);
    return made.object;
}

SceneObject* Templates::makeWidget(const ComponentType& type, SceneObject* parent) {
    const std::string path = "Ui/Widgets/" + type.name;
    try {
        // The test for a file comes first, because makeInactive would otherwise fall back to a
        // bare object of the class.
        return find(path) ? makeInactive(path, parent).object : nullptr;
    } catch (const FormatException& e) {
        logFault(e);
        return nullptr;
    }
}

// Returns what type.as gives, not the component's own address, since make<T> casts this void
// pointer straight to T.
static void* findOn(const SceneObject& object, const ComponentType& type) {
    for (Component* component : object.components()) {
        if (void* found = type.as(*component)) return found;
    }
    return nullptr;
}

// Logs the path once, and not for the mere name of a class.
static void logBare(std::string_view path) {
    // Kept while the program runs, so a path that is made again and again gives one line.
    static std::set<std::string> known;
    if (path.find('/') == path.npos || !known.emplace(path).second) return;
    Logger::Info(format("No template, so bare parts: {0}", path));
}

// The object must have the class on itself, not on a child. One without it is destroyed, and the
// throw lands in the handler below, so the caller gets null and the log the reason.
void* Templates::make(std::string_view path, SceneObject* parent, const ComponentType& type) {
    try {
        const bool exists = find(path);
        if (!exists) logBare(path);
        const auto [object, active] = exists ? makeInactive(path, parent) : makeBare(type, parent);
        if (void* const found = findOn(*object, type)) {
            if (active) object->setActive(true);
            return found;
        }
        object->destroyNow();
        throw FormatException(format("{0} has no {1} at its top", path, type.name));
    } catch (const FormatException& e) {
        logFault(e);
        return nullptr;
    }
}

// Builds the template without a parent just to let the reader collect the names, and destroys the
// objects at once. None of them is activated here.
std::vector<std::string> Templates::missingParts(std::string_view path) {
    const TemplateText* text = find(path);
    if (!text) throw ArgumentException(format("No template: {0}", path));
    TemplateReader reader(nullptr);
    for (const auto& root : readFile(path, *text, reader)) root.object->destroyNow();
    return reader.missing();
}

// --- Bare ones ---

TemplateRoot Templates::makeBare(const ComponentType& type, SceneObject* parent) {
    // There is nothing to construct for an abstract class, so only a file can say which derived
    // one is meant.
    if (!type.make) throw InvalidOperationException(type.name + " is abstract: a file says what it is");
    auto* object = new SceneObject(type.name, parent, false);
    object->addBare(type.make());
    return {object, true};
}

// --- Data ---

bool Templates::readData(std::string_view path, const Authored::Record& data) {
    // Only the first root counts, and its name does not matter. False means that there is no file;
    // data then keeps its values.
    const TemplateText* text = find(path);
    if (!text) return false;
    // Handed to setRecord, so that the handler can name the line.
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

// Keeps the path and not the text, and looks the file up at each make, so a file that was replaced
// in between counts. The roots stay inactive until all are read.
class SceneTemplate : public SceneSource {
public:
    explicit SceneTemplate(std::string path) : path_(std::move(path)) {}
    void make() override {
        const TemplateText* text = Templates::find(path_);
        if (!text) throw InvalidOperationException(path_ + " has gone");
        TemplateReader reader(nullptr);
        for (const auto& [object, active] : readFile(path_, *text, reader)) {
            // Activating one root can run code that destroys a later one, hence the question
            // whether it is alive.
            if (active && object->alive()) object->setActive(true);
        }
    }

private:
    std::string path_;
};

} // namespace

std::unique_ptr<SceneSource> Templates::scene(const std::string& name) {
    std::string path = "Scenes/" + name;
    // Asks only whether the file exists; a fault in it shows when the scene is made.
    return find(path) ? std::make_unique<SceneTemplate>(std::move(path)) : nullptr;
}

} // namespace game
