#pragma once

#include <optional>
#include <string>

#include "client/field/maps/MinimapWidget.h"
#include "client/ui/windows/Parts.h"
#include "core/generic/Event.h"
#include "engine/animation/Ease.h"

namespace game {

class FieldInfoWidget;

// The map of one field: a click sends the hero to that place, through as many fields as lie between, and one
// on a gate of another field takes him there at once, for warp points. WorldMapWindow has it.
class RegionMapWindow : public WidgetWindow {
public:
    // --- Set by its template ---
    Ref<Label> tmp_fieldName, tmp_movePoint; // the second one has the character's warp points
    Ref<FieldInfoWidget> info;
    Ref<MinimapWidget> minimap;
    Ref<Button> Btn_Prev, Btn_Next; // to the field of the quests before and after
    Ref<Button> Btn_MyPosition, Btn_WarpPoint;
    Ref<Image> pkMark;
    float transitionDuration = 0.5f; // 0 for none
    Vector3 transitionScaleFrom{0.1f, 0.1f, 0.1f};
    Ease transitionEaseType = Ease::InQuad;

    void Set(const std::string& fieldId, bool enforce);
    const FieldData* fieldData() const { return fieldData_; } // null before
    void showTarget(const Vector3& place);                    // until the hero is there
    void Transition(const Vector3& from);                     // the map comes from a place of the world

    inline static Ref<RegionMapWindow> shown;
    // The player asks what lives there. What tells it closes with that object.
    static void ShowMonsterToolTip(const std::string& spawnInfoId, SceneObject* linked) {
        monsterChosen(spawnInfoId, linked);
    }
    static Event<const std::string& /*spawnInfoId*/, SceneObject* /*linked*/> monsterChosen;

    // Shows or hides its parent, too. The map of an open field follows only with the next Set.
    void Show(bool show) override;
    bool isActive() const override { return object()->active(); }
    void DoInvalidate() override;
    void onCreate() override;
    void onEnable() override;
    void onDisable() override;
    COMPONENT

private:
    void OnMinimapClicked();
    void OnMinimapMark(const MinimapMark& mark);
    void warpTo(const NpcPointData& gate) const;
    void goTo(const Vector3& place, float dist);
    void OnWarpPoint();
    void OnEntityList();

    const FieldData* fieldData_ = nullptr;
    std::string prevField_, nextField_;    // empty for none
    std::optional<Vector3> minimapOriPos_; // where the map rests, once it has moved
};

} // namespace game
