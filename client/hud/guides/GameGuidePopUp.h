#pragma once

#include "client/news/GameGuideType.h"
#include "client/widgets/popups/PopUpBase.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"

namespace game {

// A few pages that explain something new. A tap turns the page. The last one closes it.
class GameGuidePopUp : public PopUpBase {
public:
    Ref<Button> closeBtn, prevPage;
    Ref<Label> textDesc;

    void Show(GameGuideType type, bool repeatable); // from its first page, unless it is shown
    void Hide() { DoClose(); }

    void onCreate() override;
    void DoClose() override;
    COMPONENT

private:
    Text textOf(int32_t page) const; // absent when there is no such page
    void turn(int32_t delta);
    void close();
    void refresh();

    GameGuideType curType_ = GameGuideType::None; // while it is shown
    int32_t curPageNumber_ = 0;
    bool repeatable_ = false;
};

} // namespace game
