#pragma once

#include <memory>
#include <string>

#include "client/battle/presentation/character/Character.h"
#include "core/assets/AssetPath.h"
#include "engine/ui/Pointer.h"

namespace game {

class MonsterInfo;

// The stage of a ModelViewer. The scene's own camera sees it.
class ModelViewerHelper : public Component {
public:
    Ref<SceneObject> modelPos; // where the model stands, turned as the player has turned it
    COMPONENT
};

// Shows a character as he is, in the scene behind the interface. Dragging across the viewer turns him.
class ModelViewer : public Component, public IPointerDrag {
public:
    ResourcePath helperRes;       // the stage's template, with its place in the scene
    float ModelRotateSpeed = 250; // how far a drag turns

    // Plays the sequence. Who wears the same things as before stays, with his place and turn.
    void LoadCharacter(const MonsterInfo& info, const std::string& seq);
    void Cleanup(); // nobody is shown

    // These do nothing while nobody is shown.
    void StartSequence(const std::string& seq);
    void SetIdleSeq(const std::string& seq); // plays when there is nothing else
    bool HasSequence(const std::string& seq) const { return model_ && model_->HasSequence(seq); }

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

    Ref<ModelViewerHelper> helper_;
    std::unique_ptr<Character> model_;
    std::shared_ptr<const MonsterInfo> shown_; // as it was then
};

} // namespace game
