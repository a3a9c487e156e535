#pragma once

#include <memory>
#include <string>

#include "engine/ui/Pointer.h"

namespace game {

class Character;
class MonsterInfo;

// The place in a scene where a ModelViewer puts its model, in front of the scene's camera.
class ModelViewerHelper : public Component {
public:
    Ref<SceneObject> modelPos; // turned as the player has turned it
    COMPONENT
};

// Shows a character as he is, on the scene's ModelViewerHelper. Dragging across the viewer turns him.
class ModelViewer : public Component, public IPointerDrag {
public:
    float ModelRotateSpeed = 250; // how far a drag turns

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
    void onDestroy() override { Cleanup(); }
    COMPONENT

private:
    void show(bool shown);
    bool isThere() const;

    std::unique_ptr<Character> model_;
    std::shared_ptr<const MonsterInfo> shown_; // as it was then
};

} // namespace game
