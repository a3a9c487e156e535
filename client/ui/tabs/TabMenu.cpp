/*
 * Runs a tab that shows one set of objects when selected and another when not. A click first
 * switches the state table, if the tab is bound to one, and then runs the callback. The table
 * answers through setSelected, so the tab doesn't select itself on a click. Text goes to all
 * labels found in the tab, and a tab without graphics gets a plain look.
 */
#include "client/ui/tabs/TabMenu.h"

#include "client/assets/text/LabelLocalFormat.h"
#include "client/ui/helpers/GUIHelper.h"
#include "client/ui/states/EnumTable.h"
#include "engine/look/PartLooks.h"
#include "engine/templates/Authored.h"
#include "engine/ui/Rect.h"
#include "engine/ui/layout/LayoutElement.h"

namespace game {

AUTHORED(INotifierWidget, Component)
AUTHORED(IImageMark, Component)
AUTHORED(IGradeMark, Component)
AUTHORED(TabMenu, UI::IStateTab, on, off, optional(notifier), imageMarks, kept_)
AUTHORED_RECORD(TabMenu::Kept, selected)

void TabMenu::onCreate() {
    // Applies the kept selection to the objects, which may not match it yet.
    setSelected(selected());
    GUIHelper::AddButtonHandler(object(), [this] { OnClick(); });
}

void TabMenu::setSelected(bool selected) {
    kept_.selected = selected;
    for (SceneObject* each : on) {
        if (each) each->setActive(selected);
    }
    for (SceneObject* each : off) {
        if (each) each->setActive(!selected);
    }
}

// --- Text ---

void TabMenu::setText(const std::string& txt) {
    for (Label* label : object()->allInTree<Label>(true)) {
        if (auto* text = label->object()->get<LabelLocalFormat>()) text->textSetByCode = true;
        label->setText(txt);
    }
}

std::string TabMenu::getText() const {
    // Reads just one label, which is enough after setText has given them all the same text;
    // without a label the result is empty.
    const auto* label = object()->getInTree<Label>();
    return label ? label->text : "";
}

void TabMenu::init(const ITabData& tabData) {
    const std::string txt = tabData.getText();
    for (IImageMark* mark : imageMarks) {
        if (mark) mark->OnApply(txt);
    }
    setText(txt);
}

// --- Clicks ---

void TabMenu::init(UI::EnumTable* enumTable, int32_t key) {
    enumTable_ = enumTable;
    key_ = key;
}

// The new state may have put the tab away, and the callback may replace itself.
void TabMenu::OnClick() {
    if (enumTable_) enumTable_->SetState(key_);
    const auto action = callback;
    if (alive() && action) action(*this);
}

void TabMenu::Toggle(TabMenu& tab) {
    // A tab that its table lists under this key is left alone, because the table decides its
    // selection and a flip here would put the two out of step.
    if (tab.enumTable_ && tab.enumTable_->GetTab(tab.key_) == &tab) return;
    tab.setSelected(!tab.selected());
}

// --- Its look: its name, on a field that lights up ---

void TabMenu::bare() {
    if (object()->getInTree<Graphic>(true)) return;
    object()->add<Image>()->style = "tab";
    SceneObject* light = SceneObject::create("on", object());
    Rect::of(*light).place("left 0 right 0 top 0 bottom 0");
    light->add<Image>()->style = "tab-on";
    // The light covers the whole tab, so it must not take a place beside the name in a layout.
    light->add<LayoutElement>()->ignoreLayout = true;
    // From here on setSelected shows the light with the selection and hides it without.
    on.emplace_back(light);
    PartLooks::addName(*object());
}

} // namespace game
