/*
 * Two kinds of buttons that keep the value given to Set and pass it to a callback when tapped. The
 * tap handler is added once on creation and reads the fields at the time of the tap, so Set may be
 * called again with another value.
 */
#include "client/login/characters/CreateButtons.h"

#include "client/texts/MonsterDescTool.h"
#include "client/ui/helpers/EngineHelper.h"
#include "client/ui/helpers/GUIHelper.h"
#include "data/characters/ChrData.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(LobbyChrBtn, WidgetBase, img, selected)
AUTHORED(SelectRaceTypeBtn, Component, txt, txt_selected, selected)

void LobbyChrBtn::onCreate() {
    GUIHelper::AddButtonHandler(object(), [this] {
        if (callback_) callback_(tex_);
    });
}
void LobbyChrBtn::Set(TexturePath newTex, bool isSelected,
                      std::function<void(const TexturePath&)> newCallback) {
    tex_ = std::move(newTex);
    callback_ = std::move(newCallback);
    selected->setActive(isSelected);
    // Reads the member, because the parameter has been moved from.
    GUIHelper::setSprite(img, tex_);
}

void SelectRaceTypeBtn::onCreate() {
    GUIHelper::AddButtonHandler(object(), [this] {
        // The pointer is null until Set, but so is the callback, which guards it.
        if (callback_) callback_(*chrData_);
    });
}
void SelectRaceTypeBtn::Set(const ChrData& newChrData, bool isSelected,
                            std::function<void(const ChrData&)> newCallback) {
    // Keeps the address, so the data has to outlive the button.
    chrData_ = &newChrData;
    callback_ = std::move(newCallback);
    selected->setActive(isSelected);
    EngineHelper::setActive(txt_selected, isSelected);
    const std::string name = MonsterDescTool::BuildName(newChrData.id);
    txt->setText(name);
    txt_selected->setText(name);
}

} // namespace game
