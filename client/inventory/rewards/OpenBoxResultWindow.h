#pragma once

#include <memory>

#include "client/ui/windows/Parts.h"

namespace game {

class RewardInfo;

// What was in boxes, with buttons for more boxes of the kind. Any other reward can be shown as well:
//
//     OpenBoxResultWindow::RequestOpenBox(this, boxId, 1, false); // opens one, and shows what was in it
//     WindowManager::open<OpenBoxResultWindow>(false, reward);    // a std::shared_ptr<RewardInfo>
//
// It does not open for one that has nothing to show.
class OpenBoxResultWindow : public ModalWindow {
public:
    static constexpr int32_t mostAtOnce = 100;

    Ref<SmartGrid> smartGrid;
    Ref<Layout> points;
    Ref<Button> objNextBtn, objOpenAllBtn, Btn_Close;
    Ref<Label> tmp_nextCount, tmp_allCount; // how many boxes are left, and how many of them open at once

    // Whether the bag has a place for what is in a box. Else the player reads it.
    static bool HasRoom();
    // Asks for the window or component. With showToast the player also reads how many were opened.
    static void RequestOpenBox(Component* who, int32_t boxId, int32_t count, bool showToast);

    void SetBoxId(int32_t mattype); // the kind that its buttons open: they are there while the bag has some
    void SetOnlyResult();           // without them

    void Show(bool show) override;
    void DoInvalidate() override;
    void onCreate() override;
    COMPONENT

private:
    void OnClickOpenNextBox();
    void OnClickAllOpenBox();

    std::shared_ptr<RewardInfo> reward_, lastreward_; // to show, and shown
    int32_t boxId_ = 0;
};

} // namespace game
