#pragma once

#include "client/ui/lists/SmartGrid.h"
#include "client/widgets/MonsterClassWidget.h"

namespace game {

class ItemData;

// Each class of players, and whether it can wear a thing.
class ItemAvailableClassesDetailWindow : public Component {
public:
    Ref<SmartGrid> smartGrid;

    // Opens the one window for this beside the button, as far as the screen allows, until the player taps
    // elsewhere.
    static void Show(SceneObject& button, const ItemData& itemData);
    void DoShow(const ItemData& itemData);
    void onLateFrame() override;
    COMPONENT

private:
    Ref<SceneObject> button_;
    inline static Ref<ItemAvailableClassesDetailWindow> instance_;
};

class ItemAvailableClassesDetailElem : public Component {
public:
    static constexpr Color color_available{0, 0.6f, 0.8f, 1}, color_notavailable{1, 0.6f, 0.8f, 1};

    Ref<MonsterClassWidget> classWidget;
    Ref<Label> tmp_available;

    void Set(const RaceType& raceType, bool available);
    COMPONENT
};

} // namespace game
