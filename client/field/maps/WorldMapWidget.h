#pragma once

#include <functional>
#include <string>
#include <vector>

#include "client/field/maps/WorldMapPointWidget.h"
#include "client/ui/drag/ZoomGestures.h"
#include "client/ui/windows/WidgetBase.h"
#include "engine/ui/ScrollView.h"

namespace game {

// The picture of the world with its fields. The player moves it by dragging and by keys, and zooms by the
// wheel, with two fingers, or by dragging with the shift key.
class WorldMapWidget : public WidgetBase {
public:
    // --- Set by its template ---
    Ref<ScrollView> scroll;
    Ref<Rect> contents;   // as large as the picture is shown
    Ref<Rect> bg;         // the picture, which has the points. It is shown mirrored: its left is at the right
    float zoomInTime = 1; // seconds
    float maxZoom = 1.6f, minZoom = 1;      // scales
    float zoomRate = 1;                     // between them, from 0 to 1
    float zoomSpeedRate = 0.3f;             // for a unit of wheel or fingers
    float zoomMouseScrollWheelSpeed = 1500; // times that, for the wheel
    float worldMapMoveSpeed = 10;           // in a frame, by keys
    bool fillsWindow = false;               // on any screen, which may take a larger scale

    // The player has chosen a field.
    std::function<void(const std::string& fieldId, bool initShow, const Vector3& position)> onPointClicked;

    std::vector<WorldMapPointWidget*> Points() const;
    WorldMapPointWidget* FindPointByStageId(const std::string& fieldId) const; // or null
    const std::string& selectedFieldId() const { return _selectedFieldId; }
    // Moves the field into the middle, as far as the map's edges allow. An unknown field changes nothing.
    void Select(const std::string& fieldId);
    void OnPointClicked(const WorldMapPointWidget& point);
    Routine doFocus(Vector2 npos); // moves there slowly: a position of the scroll view

    void processZoom3(float wheel);
    void DoInvalidate() override;
    void onFrame() override;
    COMPONENT

private:
    void focus(const WorldMapPointWidget& point);
    float scale() const;
    void zoomBy(float change);
    void clampScroll();
    void moveByKeys();

    std::string _selectedFieldId;
    bool _setFocus = false;
    ZoomGestures gestures_;
};

} // namespace game
