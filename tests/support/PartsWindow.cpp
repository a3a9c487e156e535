/*
 * Builds a window from indented text, where each line names a part's kind, its name and perhaps a
 * value. Deeper lines belong to the group, pane or list above them: one Reader goes through the
 * lines once and calls itself for each level. The lines below a list describe a single row, whose
 * values are kept and set anew for every cell that the grid shows.
 */
#include "tests/support/PartsWindow.h"

#include "client/ui/lists/SmartGrid.h"
#include "client/ui/tabs/TabMenu.h"
#include "core/text/NumberText.h"
#include "core/text/TextUtil.h"
#include "engine/look/AutoLayout.h"
#include "engine/look/Look.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "engine/ui/Slider.h"
#include "engine/ui/TextInput.h"
#include "engine/ui/Toggle.h"

namespace game {

namespace {

class Reader {
public:
    explicit Reader(std::string_view text) : lines_(split(text, '\n')) {}

    // Reads the lines that are indented deeper than above. The window starts with 0, so even its
    // outermost parts need a space in front; a line without one ends the reading.
    void readParts(SceneObject& parent, std::size_t above) {
        while (next_ < lines_.size()) {
            const std::string_view line = lines_[next_];
            const std::size_t indent = line.find_first_not_of(' ');
            // The line is not consumed, so an outer level can take it. With a group at 4 and its
            // parts at 8, the next line at 4 ends the group's level and is read by the window's.
            // Blank lines have no indent and end nothing.
            if (indent != line.npos && indent <= above) return;
            ++next_;
            if (indent == line.npos) continue;
            std::string_view rest = trim(line);
            // Declarators are evaluated from left to right, so the first word becomes the kind and
            // the second the name. What remains in rest is the value.
            const std::string_view kind = takeWord(rest), name = takeWord(rest);
            SceneObject* part = SceneObject::create(std::string(name), &parent);
            Rect::of(*part);
            make(kind, *part, rest, indent);
        }
    }

private:
    static std::string_view takeWord(std::string_view& text) {
        const std::string_view word = text.substr(0, text.find(' '));
        text = trim(text.substr(word.size()));
        return word;
    }

    void make(std::string_view kind, SceneObject& part, std::string_view value, std::size_t indent) {
        if (kind == "label") part.need<Label>();
        if (kind == "image") part.need<Image>();
        if (kind == "button") part.need<Button>();
        // Any value selects the tab; without one it is not selected.
        if (kind == "tab") part.need<TabMenu>().setSelected(!value.empty());
        if (kind == "toggle") part.need<Toggle>();
        if (kind == "input") part.need<TextInput>();
        if (kind == "slider") part.need<Slider>();
        if (kind == "group") PartGroup::addTo(part);
        if (kind == "pane") AutoLayout::addTo(part);
        if (kind == "group" || kind == "pane") readParts(part, indent);
        // A list's value is its number of rows, not something to show, so it leaves before the
        // value is kept or set.
        if (kind == "list") return makeList(part, parse<int32_t>(value), indent);
        if (!value.empty()) values_.push_back({part.name, std::string(value)});
        set(part, trim(value.substr(0, value.find('|'))));
    }

    static void set(SceneObject& part, std::string_view value) {
        if (auto* slider = part.get<Slider>()) return slider->setValue(parse<float>(value));
        if (auto* label = part.get<Label>()) return label->setText(std::string(value));
        auto* image = part.get<Image>();
        // An image that has parts upon it keeps its look; only one without children takes the
        // value as its sign.
        if (image && part.children().empty()) image->sign = Look::signOf(value);
    }

    void makeList(SceneObject& part, int32_t count, std::size_t indent) {
        auto& grid = part.need<SmartGrid>();
        auto* row = new SceneObject("item", &part, false);
        Rect::of(*row);
        AutoLayout::addTo(*row);
        // Parts outside any list have left their values here as well, and those are not in the
        // row.
        values_.clear();
        readParts(*row, indent);
        // The function outlives the Reader and the text it was given, so it takes the values along
        // as strings of its own, not as views.
        const auto show = [values = std::move(values_)](int32_t i, SceneObject& cell, bool) {
            for (const auto& [name, all] : values) {
                // The variants repeat when there are more rows than variants: with "a|b" row 4
                // takes 4 % 2 = 0 and shows a again.
                const auto each = split(all, '|');
                set(*cell.find(name), trim(each[static_cast<std::size_t>(i) % each.size()]));
            }
        };
        grid.SetData3([=] { return count; }, show);
    }

    struct Value {
        std::string part, value;
    };
    std::vector<Value> values_; // of the row that is being read
    std::vector<std::string_view> lines_;
    std::size_t next_ = 0;
};

} // namespace

SceneObject* makePartsWindow(std::string_view parts, SceneObject* parent) {
    SceneObject* window = SceneObject::create("window", parent);
    Rect::of(*window);
    AutoLayout::addTo(*window);
    Reader(parts).readParts(*window, 0);
    return window;
}

} // namespace game
