#pragma once

#include <memory>
#include <string>

#include "engine/scene/Camera.h"
#include "engine/scene/Lighting.h"
#include "engine/scene/RenderTexture.h"
#include "engine/ui/Pointer.h"

namespace game {

class Character;
class MonsterInfo;
class Rect;

// The place where a ModelViewer puts its model. A scene may have one in front of its own camera; the others
// are made from Ui/ModelViewerHelper, far from everything else, and have cameras of their own.
class ModelViewerHelper : public Component {
public:
    Ref<SceneObject> modelPos; // turned as the player has turned it
    Ref<Camera> viewerCamera;
    Lighting light; // in which that one sees him

    void onEnable() override;
    COMPONENT

private:
    Lighting sceneLight_;
};

// Shows a character as he is: on the stage of the scene or, where that has none, as a picture in the viewer.
// Dragging across the viewer turns him.
class ModelViewer : public Component, public IPointerDrag {
public:
    float ModelRotateSpeed = 250; // how far a drag turns
    Vector2 texSize{900, 900};    // of the picture, in pixels

    ModelViewer();
    ~ModelViewer() override;

    // Plays the sequence. Who wears the same things as before stays as he was turned.
    void LoadCharacter(const MonsterInfo& info, const std::string& seq);
    void Cleanup(); // nobody is shown

    // These do nothing while nobody is shown.
    void StartSequence(const std::string& seq);
    void SetIdleSeq(const std::string& seq); // plays when there is nothing else

    // Whether the second one looks otherwise than the first: another race or other things, of whatever
    // strength.
    static bool HasModelChanged(const MonsterInfo& a, const MonsterInfo& b);

    void onFrame() override;
    void onDrag(PointerEvent& event) override;
    void onEnable() override { show(true); }
    void onDisable() override { show(false); }
    void onDestroy() override;
    COMPONENT

private:
    void show(bool shown);
    bool isThere() const;
    ModelViewerHelper* stage();
    void makeStage();
    void fitPicture();

    Ref<ModelViewerHelper> ownStage_; // none while the scene's is there
    std::unique_ptr<RenderTexture> picture_;
    Ref<Rect> frame_; // that of the picture
    std::unique_ptr<Character> model_;
    std::shared_ptr<const MonsterInfo> shown_; // as it was then
};

} // namespace game
