/*
 * Parses a template's text into a tree of nodes in one pass over the lines, with a stack of the
 * objects that are still open. The first fault ends the pass and is kept with its line; roots()
 * throws it at each call, so a faulty file can still be loaded and stored.
 */
#include "engine/templates/TemplateText.h"

#include "core/text/Format.h"
#include "core/text/TextUtil.h"
#include "engine/templates/Authored.h"

namespace game {

static constexpr std::size_t maxDepth = 100; // far more than any template needs

TemplateText::TemplateText(std::string text) : text_(std::move(text)) {
    try {
        std::string_view rest = text_;
        if (rest.starts_with("\xEF\xBB\xBF")) rest.remove_prefix(3); // a byte-order mark
        for (const std::string_view line : split(rest, '\n')) {
            ++line_;
            readLine(line);
        }
        if (roots_.empty()) throw FormatException("no object");
    } catch (const Exception& e) {
        fault_ = format("line {0}: {1}", line_, e.what());
    }
    // Its pointers into the tree serve only while lines are read.
    levels_ = {};
}

const std::vector<TemplateText::Node>& TemplateText::roots() const {
    if (!fault_.empty()) throw FormatException(fault_);
    return roots_;
}

// Names may begin with "#3" and the like.
static bool isComment(std::string_view line) {
    return line[0] == '#' && (line.size() == 1 || line[1] < '0' || line[1] > '9');
}

// Closes each level that is indented as far as this line or further; what remains on top is the
// parent. With levels at 0, 2 and 4, a line at 2 closes those at 4 and 2 and belongs to the one at
// 0.
void TemplateText::readLine(std::string_view line) {
    const std::size_t indent = line.find_first_not_of(' ');
    const std::string_view content = trim(line);
    if (content.empty() || isComment(content)) return;
    if (line[indent] == '\t') throw FormatException("a tab; blanks tell the depth");
    while (!levels_.empty() && levels_.back().indent >= indent) levels_.pop_back();

    const std::size_t end = std::min(content.find(' '), content.size());
    const std::string_view word = content.substr(0, end), rest = trim(content.substr(end));
    // A colon at the end of the first word makes an object, anything else is a field of the
    // innermost open one.
    if (!word.ends_with(':')) {
        if (levels_.empty()) throw FormatException("a field without an object");
        levels_.back().node->fields.push_back({line_, word, rest});
        return;
    }
    if (levels_.size() == maxDepth) throw FormatException("too deep");
    // A node's siblings are complete when the next one begins, so those above it stay in place.
    auto& siblings = levels_.empty() ? roots_ : levels_.back().node->children;
    siblings.push_back(readNode(word.substr(0, word.size() - 1), rest));
    levels_.push_back({indent, &siblings.back()});
}

// After the name stands either "@" with a template or a list of classes parted by commas. An
// abstract class is refused like an unknown one, since it has no make.
TemplateText::Node TemplateText::readNode(std::string_view name, std::string_view rest) const {
    Node node{line_, name, {}, {}, {}, {}};
    if (rest.starts_with('@')) {
        node.source = trim(rest.substr(1));
    } else if (!rest.empty()) {
        for (const std::string_view each : split(rest, ',')) {
            const ComponentType* type = ComponentTypes::find(trim(each));
            if (!type || !type->make) throw FormatException("no component " + std::string(trim(each)));
            node.components.push_back(type);
        }
    }
    return node;
}

} // namespace game
