#pragma once

#include <vector>

#include "client/widgets/points/InfoBarItem.h"
#include "engine/ui/Button.h"

namespace game {

// The character's points in a row at the upper edge, over the windows. There is one, and what is static does
// nothing before it is there. Windows with an OpenInfoBar choose what it shows; whoever changes points calls
// Refresh.
class InfoBar : public Component {
public:
    std::vector<Ref<InfoBarItem>> items;
    Ref<Button> Btn_ShowPurchaseInfo;
    Ref<SceneObject> btn_showAll;         // opens and closes the panel
    Ref<SceneObject> pointPanel;          // all points by their names; its first child is what players see
    Ref<SceneObject> pointPanelActiveEff; // while the panel is open
    Ref<SceneObject> desc;                // explains one kind of points
    Ref<Label> tmp_desc;
    float descDuration = 3; // seconds

    static void Refresh(); // unless it is hidden
    static void SetActive(bool val);
    static void Set(const std::vector<InfoBarItem::ValueType>& shows); // these and no others

    void Invalidate(); // also what is hidden
    void togglePointsPanel();
    void ShowDesc(InfoBarItem::ValueType valueType); // until the next press

    void onCreate() override;
    void onFrame() override;
    COMPONENT

private:
    void closePanel();
    void calcPointPanelPos();

    float descTime_ = 0; // for which it has been shown
    inline static Ref<InfoBar> instance_;
};

} // namespace game
