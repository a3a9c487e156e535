#pragma once

#include "client/hud/popups/deaths/ReviveChoicePopUp.h"
#include "engine/ui/Graphic.h"

namespace game {

class WidgetWindow;

// Asks in the open fields where the hero shall live again. It also has advice on how to become stronger, and
// leads to where that is done; when the player comes back from there it is shown again, unless his hero
// lives.
class DieHelpPopUp : public ReviveChoicePopUp {
public:
    Ref<Button> btnStrengthen, btnCollection, btnGotoPackage;
    Ref<Image> mainImg;
    Ref<Label> mainTitle, helpInfoBody;

    void Show() override;
    // Hides this until the player has closed that window. Does nothing when the window is none, or not open.
    void ShowWindowAndReopenOnClosed(WidgetWindow* window);
    void onCreate() override;
    void onFrame() override;
    COMPONENT

protected:
    // Whom players have killed too often lives again elsewhere.
    bool mayReviveImmediately() const override { return !IsPkPenaltyDie(); }
    void OnReviveAndMoveRecommendedField() override;

private:
    static bool IsPkPenaltyDie();
    void refreshHelp();
    void giveWay();

    Ref<WidgetWindow> behind_; // what was open when the hero fell
};

} // namespace game
