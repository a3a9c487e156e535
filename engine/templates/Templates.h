#pragma once

#include <string>
#include <vector>

#include "engine/templates/Authored.h"

namespace game {

// Makes objects from templates: text files, or, where a class has none, the bare parts that it names. Paths
// compare without letter case and extension.
class Templates {
public:
    static void addFile(const std::string& path, std::string text); // replaces one of that path
    static bool hasFile(const std::string& path);

    // From the file, else a bare T.
    template <class T>
    static T* make(const std::string& path, SceneObject* parent) {
        return static_cast<T*>(make(path, parent, T::classType()));
    }
    // None, and a line in the log, for a path that is neither a file nor ends in the name of a class. A
    // faulty file throws FormatException and leaves nothing behind.
    static SceneObject* make(const std::string& path, SceneObject* parent);
    // The same for a file with several roots.
    static std::vector<SceneObject*> makeAll(const std::string& path, SceneObject* parent);

    // With all authored fields. References into the copied tree point into the copy, all others stay.
    static SceneObject* copy(const SceneObject& from, SceneObject* parent);

private:
    static void* make(const std::string& path, SceneObject* parent, const ComponentType& type);
    static SceneObject* makeBare(const ComponentType& type, SceneObject* parent);
};

} // namespace game
