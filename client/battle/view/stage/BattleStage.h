#pragma once

#include <string>
#include <vector>

#include "core/settings/BuildStage.h"
#include "core/values/Color.h"
#include "core/values/Tuple2.h"
#include "data/field/points/PosRot.h"
#include "engine/objects/SceneObject.h"

namespace game {

class BattleSceneParam;
class FieldSettingArea;

// The stage of one field in the scene of its map. Below it stands what belongs to that field alone, also its
// BattleSceneParam. BattleStageSelector starts the one that is wanted.
class BattleStage : public Component {
public:
    std::string fieldId;
    std::vector<BuildStage> buildStages; // the editions that have it; none for all
    std::vector<Color> rimColors;        // its mood: see MoodConfig
    Color ambientLight;
    bool applyAmbientLight = true;
    Tuple2 size{12, 20}; // of its grid, in cells of one metre

    // --- What its author has set for the field's row: the game reads it there ---

    std::string minimapPath;
    float minimapX = 0, minimapY = 0, minimapRot = 0, minimapScale = 0;
    std::string reward, reward1, reward2, reward3, reward4;
    std::string bgmId;
    bool loopBgm = false;
    std::vector<std::string> ambientId;
    float ambientInterval = 0;

    static BattleStage* instance() { return instance_; } // the started one
    void startStage();
    BattleSceneParam* sceneParam() const;
    bool IsAvailableOnCurrentBuildStage() const;
    FieldSettingArea* findArea(int32_t area) const; // what its author has set for that wave, or none

    // --- Its grid, which lies around its place and is turned as it is ---

    int32_t gridWidth() const { return size.x; }
    int32_t gridHeight() const { return size.y; }
    Vector3 worldCenter() const { return object()->position(); }
    float worldAngle() const { return object()->rotation().eulerAngles().y; } // yaw in degrees
    PosRot getCenterPos() const;
    Vector3 convertToScreenPos(int32_t x, int32_t y) const; // the middle of a cell
    Tuple2 convertToGridPos(const Vector3& pos) const;
    COMPONENT

private:
    Vector3 worldMin() const; // a corner, from its middle

    inline static Ref<BattleStage> instance_;
};

} // namespace game
