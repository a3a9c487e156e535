#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "engine/assets/Asset.h"
#include "engine/objects/Component.h"

namespace game {

// One template file as it is written: objects by indentation, each with its components and their fields.
// Its texts point into the file's, which is kept here.
class TemplateText : public Asset {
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
