#pragma once

#include <functional>
#include <vector>

#include "engine/ui/Graphic.h"
#include "engine/ui/Label.h"

namespace game {

class DungeonDifficulty;

// A button that chooses one difficulty of a dungeon.
class DungeonDifficultyBtn : public Component {
public:
    Ref<SceneObject> over; // it is chosen
    // --- These may be absent ---
    Ref<Label> tmp_text, tmp_battlePower; // its name, and the recommended battle power
    std::vector<Ref<Image>> areaDots;     // the more, the harder

    std::function<void(int32_t difficulty)> callback;

    void Set(const DungeonDifficulty& data);
    bool selected() const { return over->activeSelf(); }
    void setSelected(bool selected) { over->setActive(selected); }

    void onCreate() override;
    COMPONENT

private:
    int32_t difficulty_ = 0;
};

} // namespace game
