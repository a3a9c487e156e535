#pragma once

#include <vector>

#include "engine/ui/Label.h"

namespace game {

// What the labels with a heading have in common: they fit into groups as their texts do, and may take their
// size.
class UILabelBase : public Component, public ILayoutElement {
public:
    Ref<Label> header;                                // or none
    bool layout_width = false, layout_height = false; // groups hear of the texts' sizes
    bool setWidth = false, setHeight = false;         // its own rectangle follows them

    // A text has changed. While it is not shown nothing happens: it does the same when it appears.
    void SetDirty();
    // From now on code sets the texts, and another language changes nothing.
    void updateSetTextByCode();

    void onEnable() override { SetDirty(); }
    void onParentChanged() override { SetDirty(); }
    COMPONENT

protected:
    virtual std::vector<Label*> texts() const = 0; // without the heading
    virtual float fit(float now, float wanted) const = 0;

private:
    bool updateLabelLocalFormat_ = false;
};

// A text, as a rule with a heading.
class UILabel : public UILabelBase {
public:
    Label* text() const; // the one that its template names, else the first at or below it

    LayoutSize layoutWidth() override;
    LayoutSize layoutHeight() override;
    int32_t layoutPriority() const override;
    COMPONENT

protected:
    std::vector<Label*> texts() const override;
    float fit(float, float wanted) const override { return wanted; }

private:
    mutable Ref<Label> text_;
};

// Several texts under a heading. It only grows.
class UILabelWithBodys : public UILabelBase {
public:
    std::vector<Ref<Label>> bodys;

    LayoutSize layoutWidth() override;
    LayoutSize layoutHeight() override;
    int32_t layoutPriority() const override;
    COMPONENT

protected:
    std::vector<Label*> texts() const override;
    float fit(float now, float wanted) const override { return std::max(now, wanted); }
};

} // namespace game
