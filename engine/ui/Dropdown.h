#pragma once

#include <string>
#include <vector>

#include "core/generic/Event.h"
#include "engine/assets/Texture.h"
#include "engine/ui/Control.h"

namespace game {

class Dropdown;
class Image;
class Label;

// A line of an open list.
class DropdownItem : public Component, public IPointerClick {
public:
    Ref<Label> label;
    Ref<Image> picture;    // may be absent
    Ref<SceneObject> mark; // shown on the chosen one; may be absent
    Ref<Dropdown> dropdown;
    int32_t index = 0;

    void onPointerClick(PointerEvent&) override;
    void bare() override;
    COMPONENT
};

// One of several options, chosen from a list that a click opens. It closes with the choice, with a second
// click, and when something else is pressed.
class Dropdown : public Control, public IPointerClick {
public:
    struct Option {
        std::string text;
        Ref<Texture> picture;
        void authored(Authored& fields);
    };

    Ref<Label> label;       // shows the chosen one
    Ref<SceneObject> list;  // the model of the list, with an item in it; never shown itself
    Event<int32_t> changed; // by the player

    const std::vector<Option>& options() const { return kept_.options; }
    void setOptions(std::vector<Option> options);
    void addOptions(const std::vector<std::string>& texts);
    void clearOptions() { setOptions({}); }

    // The place of the chosen one, the nearest there is; 0 without options.
    int32_t value() const { return kept_.value; }
    void setValue(int32_t value) { setQuietly(value); }
    void setQuietly(int32_t value);
    void setLoudly(int32_t value); // with the event, when it changes

    void open();
    void close();
    SceneObject* openList() const { return open_; }

    void onCreate() override;
    void onDisable() override;
    void onDeselect() override { close(); }
    void onPointerClick(PointerEvent&) override;
    void bare() override;
    COMPONENT

protected:
    // A list of its own with all options.
    virtual SceneObject* createList(SceneObject& model);

private:
    // What a template sets and a copy takes over.
    struct Kept {
        std::vector<Option> options;
        int32_t value = 0;
        void authored(Authored& fields);
    };

    Kept kept_;
    Ref<SceneObject> open_;
};

} // namespace game
