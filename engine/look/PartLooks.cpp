/*
 * Dresses texts, facts, marks and buttons for the places that a layout gives them. Calls may be
 * repeated: a style is replaced only while it is one of the usual ones, and parts that get added
 * are looked for first. The exception is addName(), which adds a group and a label at each call.
 * dressButtons() also sorts the list it is given, so it has to run before that list is placed.
 */
#include "engine/look/PartLooks.h"

#include <algorithm>

#include "engine/look/Look.h"
#include "engine/look/PartName.h"
#include "engine/look/Parts.h"
#include "engine/ui/Caption.h"
#include "engine/ui/Label.h"
#include "engine/ui/Rect.h"
#include "engine/ui/layout/LayoutElement.h"
#include "engine/ui/layout/LineGroup.h"

namespace game {

void PartLooks::addName(SceneObject& object) {
    auto* line = object.add<HorizontalGroup>();
    line->alignment = {0.5f, 0.5f};
    line->padding = {14, 14, 8, 8};
    SceneObject::create(object.name, &object)->need<Label>().setText(PartName::caption(object.name));
}

// Texts and buttons that wear one of these take another one.
static bool isUsual(const Style& style) {
    // "close" and "badge" are not among these, so a part that wears them is left as it is.
    static const Style usual[] = {"text", "quiet", "name", "title", "button", "main", "danger"};
    return std::ranges::count(usual, style) > 0;
}

static Label& inOneLine(SceneObject& text, const Style& style, LabelFit fit, float alignment) {
    Label& label = *text.get<Label>();
    const Style& own = label.style;
    if (!own || isUsual(own)) label.style = style;
    label.wraps = false;
    label.fit = fit;
    label.alignment = {alignment, 0.5f};
    return label;
}

void PartLooks::dress(SceneObject& text, const Style& style) {
    inOneLine(text, style, LabelFit::Dots, 0);
}

float PartLooks::factWidth(const SceneObject& fact) {
    constexpr float gap = 12, least = 60; // so that small changes move nothing
    // With a caption of 80 and a value of 40 the fact needs 80 + 12 + 60 = 152.
    const float value = std::max(least, fact.get<Label>()->preferredWidth());
    return Caption::measure(PartName::caption(fact.name), "quiet").width + gap + value;
}

void PartLooks::dressFact(SceneObject& fact, float width) {
    Label& value = inOneLine(fact, "text", LabelFit::Smaller, 1);
    // The name is set anew each time, so it returns when there is room again. The style comes
    // before the measuring, as the width of the value may depend on it.
    value.caption = PartName::caption(fact.name);
    if (factWidth(fact) <= width) return;
    value.caption = "";
    value.alignment.x = 0;
}

float PartLooks::dressMark(SceneObject& mark) {
    // A mark that already has a ground keeps it, and its own caption and style are measured.
    auto* ground = mark.get<Image>();
    if (!ground) {
        ground = mark.add<Image>();
        ground->style = "badge";
        ground->caption = PartName::caption(mark.name);
        ground->catchesPointer = false;
    }
    constexpr float ends = 22;
    return Caption::measure(ground->caption, ground->style).width + ends;
}

// --- Buttons ---

static int weightOf(const SceneObject* button) {
    // 0 takes something away, 1 is ordinary, 2 goes on. Taking away wins over the rest, and a word
    // that stops undoes one that goes on: "StopUpgrade" is 1. "Reset" alone is 1 too, while
    // "ResetSkills" is 0.
    const bool resets = Parts::says(*button, {"reset"}) && // and not only what was picked
                        Parts::says(*button, {"skillpoints", "skills", "mastery", "stats"});
    const bool takes = resets || Parts::says(*button, {"delete", "sell", "leave", "drop", "ban", "remove",
                                                       "destroy", "refuse", "break"});
    const bool goesOn =
        Parts::says(*button, {"ok", "yes", "confirm", "buy", "accept", "receive", "equip", "join", "send",
                              "revive", "save", "apply", "create", "start", "enter", "upgrade"});
    const bool stops = Parts::says(*button, {"cancel", "stop", "back"});
    return takes ? 0 : goesOn && !stops ? 2 : 1;
}

// Whoever gave it another style keeps that.
static void paint(SceneObject& button, const char* style) {
    auto* ground = button.get<Image>();
    if (ground && isUsual(ground->style)) ground->style = style;
}

void PartLooks::dressButtons(std::vector<SceneObject*>& buttons, bool inRow) {
    // Stable, so buttons of equal weight keep their order and repeated calls change nothing. Of
    // several with weight 2 only the last becomes "main".
    std::ranges::stable_sort(buttons, {}, weightOf);
    for (SceneObject* each : buttons) {
        const int weight = weightOf(each);
        const bool main = weight == 2 && each == buttons.back() && !inRow;
        paint(*each, weight == 0 ? "danger" : main ? "main" : "button");
    }
}

void PartLooks::dressClose(SceneObject& button) {
    auto* ground = button.get<Image>();
    // Once the style is "close" this returns early, so the cross is written only once.
    if (!ground || !isUsual(ground->style)) return;
    ground->style = "close";
    if (auto* name = button.getInTree<Label>()) name->setText("×");
}

void PartLooks::dressMenuButton(SceneObject& button) {
    auto* line = button.get<HorizontalGroup>();
    // Needs the group that addName() adds; the child "sign" shows that the button has been dressed
    // already.
    if (!line || button.child("sign")) return;
    line->alignment = {0.5f, 0};
    line->padding.bottom = 12;
    SceneObject* sign = SceneObject::create("sign", &button);
    // Left out of the group, or the picture would push the name aside. It ends at 12 + 48 = 60,
    // which leaves 44 for the name in the 104 that PagePlan gives a menu button.
    sign->add<LayoutElement>()->ignoreLayout = true;
    auto* picture = sign->add<Image>();
    picture->sign = Look::signOf(button.name);
    picture->catchesPointer = false;
    Rect::of(*sign).place("top 12 width 48 height 48");
}

} // namespace game
