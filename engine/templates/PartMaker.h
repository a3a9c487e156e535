#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "engine/templates/Authored.h"
#include "engine/templates/TemplateText.h"

namespace game {

// Binds the parts of an object's components to the nearest objects below that have their names, and makes
// those that are missing: "Btn_Ok" becomes a button that says "Ok".
//
// First the components are visited, then finish() does it.
class PartMaker : public Authored {
public:
    // The template file that the objects come from.
    struct File {
        struct Entry {
            const TemplateText::Node* node;
            bool complete; // it comes from another template, which made its parts
        };
        std::unordered_map<const SceneObject*, Entry> objects;
        std::vector<SceneObject*> rests;  // "...": they take the parts that the file does not name
        std::vector<std::string> missing; // parts that it neither names nor has a place for
    };

    explicit PartMaker(SceneObject& object, File* file = nullptr);
    void part(std::string_view name, const Part& part) override;
    void list(std::string_view name, const List& list) override;
    void record(std::string_view name, const Record& record) override;
    void finish();

    // Gives a component that was just added a plain look and all its parts.
    static void furnish(Component& component, File* file = nullptr);
    // Whatever is below an element of the interface is one too, with a rectangle.
    static void joinInterface(SceneObject& object);

private:
    // A part, or a record of a list, whose parts are below an object of their own.
    struct Wanted {
        std::string name;
        std::optional<Part> part;
        Record record{};
        SceneObject* object = nullptr; // once it was found or made
    };
    struct Below {
        SceneObject* object;
        std::size_t above; // its place in the list; none for a child
        bool asked = false;
        std::vector<std::string> parts; // that its components have themselves, once they were asked
    };

    bool isSet(std::string_view name) const;
    void listBelow();
    bool belongsToAnother(const Below& one, std::string_view name);
    void bind(Wanted& wanted, SceneObject& object, File* file);
    void make(const Wanted& wanted);
    std::unique_ptr<Component> makeComponent(const ComponentType& type) const;
    static void add(SceneObject& object, std::unique_ptr<Component> component, File* file);
    void addRow(SceneObject& list, const ComponentType& type, File* file);
    SceneObject& parentOf(const Wanted& wanted);
    SceneObject& rest();

    SceneObject& object_;
    File* file_;
    const File::Entry* entry_ = nullptr; // of the object, when the file has it
    std::vector<Wanted> wanted_;
    std::vector<Below> below_;    // nearer ones first
    SceneObject* rest_ = nullptr; // holds the parts that are made
    bool inList_ = false;
};

} // namespace game
