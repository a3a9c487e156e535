#pragma once

#include <cstdint>
#include <vector>

#include "core/assets/AssetPath.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"

namespace game {

class LoginStoryData;

// A story in pictures for players who wait for a download. It goes from page to page by itself, and buttons
// lead back and forth.
class StoryWindow : public Component {
public:
    static constexpr const char* BundleName = "story"; // has the pages

    Ref<Button> Btn_Left, Btn_Right;
    Ref<SceneObject> initImg; // shown before the first page
    Ref<Label> text;

    void Init(std::vector<const LoginStoryData*> rows) { datas_ = std::move(rows); } // a row for each page
    void ShowBtns() { showBtns_ = true; }                                            // from the next page on
    // Loads the pages when that has not begun yet, and shows this one. While another is on its way nothing
    // happens.
    void PlayStep(int32_t stepIdx);
    void OnLeft();
    void OnRight();
    void clearStoryObject(); // all pages go

    void onCreate() override;
    void onDestroy() override { clearStoryObject(); }
    COMPONENT

private:
    Routine Prepare();
    Routine PrepareObject(ResourcePath path);
    Routine DoPlayStep(std::size_t stepIdx);
    void setPage(SceneObject* page);
    Routine playTextScroll(const LoginStoryData* data);

    std::vector<const LoginStoryData*> datas_;
    std::vector<Ref<SceneObject>> loadedObjs_; // the pages so far, each none if it is missing
    std::size_t stepIdx_ = 0;
    Ref<SceneObject> page_; // shown now
    bool showBtns_ = false;
    Running loading_, switching_, textRoutine_;
};

} // namespace game
