#pragma once

#include <string>
#include <vector>

#include "engine/templates/Authored.h"

namespace game {

// Binds the parts of a component to the objects below it that have their names, and makes those that are
// missing: "Btn_Ok" becomes a button that says "Ok".
class PartMaker : public Authored {
public:
    explicit PartMaker(SceneObject& object) : object_(object) {}
    // Gives a component that was just added a plain look and all its parts.
    static void furnish(Component& component);

    // --- For what comes from a file ---
    SceneObject* rest = nullptr;    // holds the parts that it does not name
    std::vector<std::string> leave; // fields that it binds itself

    void part(std::string_view name, const Part& part) override;
    void list(std::string_view name, const List& list) override;

private:
    SceneObject* findPart(std::string_view name) const;
    SceneObject& makePart(std::string_view name);
    SceneObject& object_;
};

} // namespace game
