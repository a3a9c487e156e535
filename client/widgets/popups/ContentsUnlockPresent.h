#pragma once

#include <vector>

#include "client/ui/lists/SmartGrid.h"
#include "client/widgets/popups/TimedPopUp.h"

namespace game {

enum class ContentType : int32_t;

// Tells which contents have just become open to the character: in a row.
class ContentsUnlockPresent : public TimedPopUp {
public:
    Ref<SmartGrid> grid;                       // of UnlockPresentItem
    Ref<SceneObject> trans_txt_1, trans_txt_2; // left and right of the row

    void Set(const std::vector<ContentType>& contentTypes); // nothing for none
    void TextSpacingAdjustment();                           // the row has another length
    COMPONENT

private:
    bool isSavePos_ = false;
    float savePosX_txt1_ = 0, savePosX_txt2_ = 0; // beside an empty row
};

} // namespace game
