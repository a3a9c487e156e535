#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "client/widgets/ModelViewerHelper.h"
#include "core/generic/Enum.h"
#include "engine/animation/Animation.h"
#include "engine/scene/RenderTexture.h"
#include "engine/ui/Pointer.h"

namespace game {

class MonsterInfo;
class PetSchema;
class Rect;
class VehicleSchema;

// Shows a character, a pet or a vehicle as it is: on the stage of the scene or, where that has none, on one
// of its own. Dragging across the viewer turns the model.
//
//     modelViewer->LoadCharacter(*mine().CreateHero(), "LobbyAni_stand");
class ModelViewer : public Component, public IPointerDrag {
public:
    // How its own stage is seen.
    GAME_NESTED_ENUM(ModelRenderType, RenderToTexture, // in a picture, which the viewer shows
                     Render3D) // on the screen itself, over the scene and below the whole interface

    // --- From the template ---
    std::string helperRes = "Ui/ModelViewerHelper"; // the template of its stage
    Ref<SceneObject> rawimageHolder;                // where the picture lies; none for the viewer itself
    Vector2 texSize{900, 900};                      // of the picture, in pixels
    Color ambientColor{0.5f, 0.5f, 0.5f, 1};        // the light from above on its stage
    float ModelRotateSpeed = 250;                   // how far a drag turns
    float autoRotateSpeed = 30;                     // degrees per second
    ModelRenderType m_modelRenderType{};
    // For Render3D: the camera's place on the stage, the part of the screen that it fills (0 to 1, from the
    // lower left corner) and its order among the cameras.
    bool m_modelCameraOrthographic = false;
    Vector3 m_modelCameraPosition;
    Vector2 m_modelViewportRectXY, m_modelViewportRectWH{1, 1};
    int32_t m_modelCameraDepth = 0;

    bool autoRotate = false; // the model turns by itself

    ModelViewer();
    ~ModelViewer() override;

    // --- Who is shown. What is there already and looks the same stays, turned as it is ---
    void LoadCharacter(const MonsterInfo& info, const std::string& seq); // which plays in any case
    void LoadPet(const PetSchema& pet);
    void LoadVehicle(const VehicleSchema& vehicle);
    void LoadNull(); // nobody, on a stage that is ready
    void Cleanup();  // nobody, and the stage is gone

    // Whether the second one looks otherwise than the first: another race or other things, of whatever
    // strength.
    static bool HasModelChanged(const MonsterInfo& a, const MonsterInfo& b);

    // --- What the model does. Nothing while there is none ---
    void StartSequence(const std::string& seq);
    void SetIdleSeq(const std::string& seq); // plays when there is nothing else
    bool HasSequence(const std::string& seq) const;
    // It stands, and every few seconds it does one of the others, until the player turns it. They are
    // numbered from 1 to 8 ("LobbyAni_idle_{0}") or named; from the first on that the model does not have,
    // they are left out.
    void StartLobbyAni(const std::string& stand, const std::string& idleFormat);
    void StartLobbyAni(const std::string& stand, std::vector<std::string> idles);
    void changeStandAnimation(); // the clip "Stand_1" of whatever stands on its stage

    void Show();
    void Hide();

    // Of its own stage; none without one.
    Animation* GetAnimator() const;
    Timeline* getPlayableDirector() const { return ownStage_ ? ownStage_->director.get() : nullptr; }

    float dragDistance() const override { return 4; } // it follows the finger at once
    void onDragBegin(PointerEvent&) override;
    void onDrag(PointerEvent& event) override;
    void onDragEnd(PointerEvent&) override { modelDragging_ = false; }
    void onFrame() override;
    void onEnable() override;
    void onDisable() override { activate(false); }
    void onDestroy() override { Cleanup(); }
    COMPONENT

private:
    class IModel;
    class ChrModel;
    class VehicleModel;

    bool isThere() const;
    bool clearStage();
    bool load(const MonsterInfo& info, const std::string& idle,
              const std::function<void(SceneObject& model)>& place);
    void activate(bool active);
    void turn(float degrees);
    ModelViewerHelper* stage();
    void makeStage();
    void drawOnScreen(Camera& camera) const;
    void drawInPicture(Camera& camera);
    void fitPicture();
    Routine PlayRandomLobbyAni(std::vector<std::string> idles);

    std::unique_ptr<IModel> model_;
    Ref<ModelViewerHelper> ownStage_; // none while the scene's is there
    Ref<SceneObject> pivot_;          // below which the model stands
    std::unique_ptr<RenderTexture> picture_;
    Ref<Rect> frame_; // that of the picture
    bool modelDragging_ = false;
    Running aniRoutine_;
};

} // namespace game
