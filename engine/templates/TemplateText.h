#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "engine/assets/ObjectAsset.h"
#include "engine/objects/Component.h"

namespace game {

// One template file as it is written: objects by indentation, each with its components and their fields.
//
//     page: TitledPage, Image       one that is named after a part has the part's class anyway
//       box left 24 width 420       by its edges: two stretch, one anchors, none centres
//       Image.color 1 0 0           with the class where several components have such a field
//       footer hint                 binds a part to an object, else to the nearest one of its name
//       tabs key Skill, button a    one more element of a list, with its fields
//       active false
//       panel: @Ui/Panel            from another template; below stands what differs
//         title:
//           text Hello
//       ...:                        holds all parts that the file does not name
//     # A remark. A "#" before a digit is part of a name.
//
// Its texts point into the file's, which is kept here.
class TemplateText : public ObjectAsset {
public:
    static constexpr std::string_view extensions[] = {"txt"};
    static std::string read(const AssetFile& file) { return {file.bytes.begin(), file.bytes.end()}; }

    struct Field {
        int32_t line;
        std::string_view name, value;
    };
    struct Node {
        int32_t line;
        std::string_view name;
        std::string_view source; // the template that it comes from: "@Ui/WideButton" without the "@"
        std::vector<const ComponentType*> components;
        std::vector<Field> fields;
        std::vector<Node> children;
    };

    explicit TemplateText(std::string text);

    // Throws FormatException with the line of the fault, if there is one.
    const std::vector<Node>& roots() const;

    // None for a faulty file and for one with several objects at its top, with a line in the log.
    SceneObject* make(SceneObject* parent) const override;

private:
    void readLine(std::string_view line);
    Node readNode(std::string_view name, std::string_view rest) const;

    std::string text_;
    std::vector<Node> roots_;
    std::string fault_;

    // --- While it is read ---
    struct Level {
        std::size_t indent;
        Node* node;
    };
    int32_t line_ = 0;
    std::vector<Level> levels_; // of the line before, outermost first
};

} // namespace game
