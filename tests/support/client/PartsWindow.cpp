/*
 * Builds a tree of UI objects from indented text, one part a line. Reader goes through the lines
 * once with a shared position: readParts makes an object for each line, make gives it its
 * components and calls readParts again for what is nested. Values are set at once and also noted
 * in values_, from which a list later fills its rows.
 */
#include "tests/support/client/PartsWindow.h"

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
    // The lines are views, so the text must outlive the reader.
    explicit Reader(std::string_view text) : lines_(split(text, '\n')) {}

    void readParts(SceneObject& parent, std::size_t above) {
        while (next_ < lines_.size()) {
            const std::string_view line = lines_[next_];
            const std::size_t indent = line.find_first_not_of(' ');
            // The line is left unread for the caller, whose level it may belong to. Below a group
            // indented by 4, a line indented by 6 is read and one indented by 4 ends the group. At
            // the top, where above is 0, a line without indent ends everything.
            if (indent != line.npos && indent <= above) return;
            ++next_;
            if (indent == line.npos) continue;
            std::string_view rest = trim(line);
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

    // A kind that is not named here, such as mark, gives a bare object with a Rect.
    void make(std::string_view kind, SceneObject& part, std::string_view value, std::size_t indent) {
        if (kind == "label") part.need<Label>();
        if (kind == "image") part.need<Image>();
        if (kind == "button") part.need<Button>();
        if (kind == "tab") part.need<TabMenu>().setSelected(!value.empty());
        if (kind == "toggle") part.need<Toggle>();
        if (kind == "input") part.need<TextInput>();
        if (kind == "slider") part.need<Slider>();
        if (kind == "group") PartGroup::addTo(part);
        if (kind == "pane") AutoLayout::addTo(part);
        if (kind == "group" || kind == "pane") readParts(part, indent);
        if (kind == "list") return makeList(part, std::string(value), indent);
        if (!value.empty())
            values_.push_back({part.name, [all = std::string(value)](SceneObject& part, int32_t i) {
                                   set(part, turn(all, i));
                               }});
        set(part, turn(value, 0));
    }

    static std::string_view turn(std::string_view all, int32_t i) {
        const auto each = split(all, '|');
        // Row 4 of "Anna | Bren | Lio" takes 4 % 3 = 1, so Bren.
        return trim(each[static_cast<std::size_t>(i) % each.size()]);
    }
    static void set(SceneObject& part, std::string_view value) {
        if (auto* slider = part.get<Slider>()) return slider->setValue(parse<float>(value));
        if (auto* label = part.get<Label>()) return label->setText(std::string(value));
        auto* image = part.get<Image>();
        // An image that has children keeps its sign, whatever the value.
        if (image && part.children().empty()) image->sign = Look::signOf(value);
    }

    void makeList(SceneObject& part, const std::string& counts, std::size_t indent) {
        part.need<SmartGrid>();
        auto* row = new SceneObject("item", &part, false);
        Rect::of(*row);
        AutoLayout::addTo(*row);
        // Set aside, so that values_ gathers only the parts of this row. They come back once show
        // has taken the row's own.
        std::vector<Value> outer = std::exchange(values_, {});
        ++lists_;
        readParts(*row, indent);
        --lists_;
        const auto show = [values = std::exchange(values_, std::move(outer))](int32_t i, SceneObject& cell,
                                                                              bool) {
            for (const Value& each : values) each.show(*cell.find(each.part), i);
        };
        const auto fill = [=](SceneObject& list, int32_t i) {
            list.get<SmartGrid>()->SetData3([count = parse<int32_t>(turn(counts, i))] { return count; },
                                            show);
        };
        // For a list within a row, this is how the outer row fills it: with counts "2 | 3", outer
        // row 0 gets 2 inner rows and outer row 1 gets 3.
        values_.push_back({part.name, fill});
        if (lists_ == 0) fill(part, 0); // else those of each row
    }

    struct Value {
        std::string part;
        std::function<void(SceneObject& part, int32_t i)> show;
    };
    // Looked up by part name in each cell, so a row's parts need names of their own.
    std::vector<Value> values_; // of the row that is being read
    int lists_ = 0;             // around what is read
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
