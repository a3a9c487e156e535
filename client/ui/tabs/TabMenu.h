#pragma once

#include <functional>
#include <string>
#include <vector>

#include "client/ui/states/IStateTab.h"
#include "client/ui/tabs/ITabData.h"
#include "client/ui/tabs/TabMarks.h"
#include "engine/objects/SceneObject.h"

namespace game {

// A tab, or a switch: it shows whether it is selected. By itself each click turns it; TabMenuGroup makes it
// one of several.
class TabMenu : public UI::IStateTab {
public:
    std::vector<Ref<SceneObject>> on, off; // shown while it is selected, and while it is not
    Ref<INotifierWidget> notifier;         // may be absent
    std::vector<Ref<IImageMark>> imageMarks;
    std::function<void(TabMenu&)> callback = Toggle; // what a click does; may be absent

    bool selected() const { return kept_.selected; }
    void setSelected(bool selected) override; // without the callback

    // Of all its labels.
    void setText(const std::string& txt);
    // Of the first one that is shown; empty without one.
    std::string getText() const;

    virtual void init(const ITabData& tabData);
    void init(UI::EnumTable* enumTable, int32_t key) override;
    virtual void OnClick();
    // A tab that its EnumTable marks is left to that.
    static void Toggle(TabMenu& tab);

    void onCreate() override;
    void bare() override;
    COMPONENT

private:
    // What a template sets and a copy takes over.
    struct Kept {
        bool selected = false;
        void authored(Authored& fields);
    } kept_;
    Ref<UI::EnumTable> enumTable_;
    int32_t key_ = 0;
};

} // namespace game
