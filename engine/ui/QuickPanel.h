#pragma once

#include <functional>
#include <string>
#include <vector>

#include "core/math/Vector2.h"
#include "engine/objects/SceneObject.h"

namespace game {

// A plain panel for tools, in a corner over everything else. It needs no template: whoever draws
// it names all that it shows in each frame, from top to bottom, and hears at once what the player did with
// it.
//
// Its elements are usual ones, named after their texts: a test finds and clicks them below root().
class QuickPanel {
public:
    Vector2 corner{0, 1}; // of the screen: x 0 left, y 1 top
    float fontSize = 20;  // of what follows
    Vector2 buttonSize{}; // at least, of those that follow

    void label(const std::string& text);
    // True once after each click.
    bool button(const std::string& text);
    // True when the player has changed the text.
    bool field(const std::string& name, std::string& text);
    // One beside the other.
    void row(const std::function<void()>& draw);
    // Through a view of that size. The position counts from the upper left corner; the caller may change it.
    void scroll(const std::string& name, Vector2 size, Vector2& position, const std::function<void()>& draw);

    void setScale(Vector2 scale);
    Vector2 area() const;                       // of the screen, in its units
    SceneObject* root() const { return root_; } // none before it was drawn

private:
    friend class PanelTool;
    class Item;
    struct Level {
        SceneObject* parent;
        std::size_t next;
    };
    void draw(const std::function<void()>& draw);
    void close();
    void fill(SceneObject& parent, const std::function<void()>& draw);
    Item& next(const std::string& name, int32_t kind, void (*make)(SceneObject& object));

    Ref<SceneObject> root_;
    std::vector<Level> levels_;
};

// A component with such a panel, shown while it is active.
class PanelTool : public Component {
public:
    // In each frame.
    virtual void onPanel(QuickPanel& panel) = 0;
    QuickPanel& panel() { return panel_; }

    void onLateFrame() override;
    void onDisable() override { panel_.close(); }

private:
    QuickPanel panel_;
};

} // namespace game
