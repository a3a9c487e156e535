#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "engine/objects/Component.h"

namespace game {

// One template file as it is written: objects by indentation, each with its components and their fields.
// Its texts point into the file's, which is kept here.
class TemplateText {
public:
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

    // Throws FormatException with the line of the fault.
    explicit TemplateText(std::string text);
    TemplateText(const TemplateText&) = delete;

    const std::vector<Node>& roots() const { return roots_; }

private:
    void readLine(std::string_view line);
    Node readNode(std::string_view name, std::string_view rest) const;

    std::string text_;
    std::vector<Node> roots_;

    // --- While it is read ---
    struct Level {
        std::size_t indent;
        Node* node;
    };
    int32_t line_ = 0;
    std::vector<Level> levels_; // of the line before, outermost first
};

} // namespace game
