#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/templates/Authored.h"

namespace game {

class SceneSource;
class TemplateText;
struct TemplateRoot;

// Makes objects from templates: text files of a bundle or of the program's folder "templates", or, where a
// class has none, the bare parts that it names. Paths compare without letter case and extension. A faulty
// file gives none, with its path and line in the log.
class Templates {
public:
    // From the file. Where there is none it is a bare T, and the log names the path, once.
    template <class T>
    static T* make(std::string_view path, SceneObject* parent) {
        return static_cast<T*>(make(path, parent, T::classType()));
    }
    // None, and a line in the log, for a path that is neither a file nor ends in the name of a class.
    static SceneObject* make(std::string_view path, SceneObject* parent);

    // The file itself; none without one.
    static TemplateText* find(std::string_view path);

    // A part of that class, still inactive, from its own template in Ui/Widgets/, which all windows and lists
    // share; none without one.
    static SceneObject* makeWidget(const ComponentType& type, SceneObject* parent);

    // A scene is a template with several roots, below Scenes/. None for an unknown name; a faulty one is
    // empty.
    static std::unique_ptr<SceneSource> scene(const std::string& name);

    // Settings, an effect or other data that an AUTHORED_RECORD line names: sets the fields that its file
    // has. False when there is no file; a faulty one throws FormatException with path and line.
    template <class T>
    static bool read(std::string_view path, T& data) {
        return readData(
            path, {&data, [](void* data, Authored& visitor) { static_cast<T*>(data)->authored(visitor); }});
    }

    // With all components that the object has now and their authored fields. References into the copied tree
    // point into the copy, all others stay.
    static SceneObject* copy(const SceneObject& from, SceneObject* parent);

    // For tools and tests: a file that is nowhere else.
    static void addFile(std::string_view path, std::string text);
    static void removeAddedFiles();
    // The parts that a file neither names nor has a place for ("..."). The game makes them bare. Throws for a
    // missing or faulty file.
    static std::vector<std::string> missingParts(std::string_view path);

private:
    friend class TemplateReader;
    static TemplateRoot makeInactive(std::string_view path, SceneObject* parent);
    static TemplateRoot makeBare(const ComponentType& type, SceneObject* parent);
    static void* make(std::string_view path, SceneObject* parent, const ComponentType& type);
    static bool readData(std::string_view path, const Authored::Record& data);
};

} // namespace game
