#pragma once

#include <string_view>

#include "client/widgets/popups/deaths/ReviveChoicePopUp.h"
#include "engine/ui/Graphic.h"

namespace game {

// In the open fields. It also has advice on how to become stronger, and leads to where that is done; when the
// player comes back from there it is shown again, unless his hero lives.
class DieHelpPopUp : public ReviveChoicePopUp {
public:
    Ref<Button> btnStrengthen, btnCollection, btnGotoPackage;
    Ref<Image> mainImg;
    Ref<Label> mainTitle, helpInfoBody;

    void Show() override;
    // The player is at that window, which is open: until he has closed it this is hidden.
    void ShowWindowAndReopenOnClosed(std::string_view window);
    void onCreate() override;
    COMPONENT

protected:
    // Whom players have killed too often lives again elsewhere.
    bool mayReviveImmediately() const override { return !IsPkPenaltyDie(); }
    void OnReviveAndMoveRecommendedField() override;

private:
    static bool IsPkPenaltyDie();
    void refreshHelp();
};

} // namespace game
