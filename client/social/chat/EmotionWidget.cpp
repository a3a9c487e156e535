/*
 * Shows the emotions of the selected tab in a grid and hands the picked one to the callback given
 * to init. OnTabChanged and Hide set selected_, and DoInvalidate then shows and fills the list, or
 * hides it when no tab is selected.
 */
#include "client/social/chat/EmotionWidget.h"

#include "client/battle/control/IBattleUI.h"
#include "client/ui/windows/InnerPanel.h"
#include "client/ui/windows/Window.h"
#include "data/characters/looks/EmotionTable.h"

namespace game {

AUTHORED(EmotionWidget, WidgetBase, Tab_Ani, Tab_Emoticon, BgImage, rows<EmotionBtn>(grid))
AUTHORED(EmotionBtn, Component, bg, icon)

void EmotionWidget::onCreate() {
    menu_.init({Tab_Ani, Tab_Emoticon});
    menu_.OnTabChanged = [this](TabMenu& tab) { OnTabChanged(tab); };
    InnerPanel::on(BgImage, [this] { Hide(); });
    Hide();
}

void EmotionWidget::fill() {
    const auto count = [this] { // whole rows
        // At least 1, as it is a divisor. Ten emotions at four in a row give (10 + 3) / 4 * 4 = 12
        // cells, the last two of them empty.
        const int32_t inRow = std::max(grid->calcCountPerLine(), 1);
        const auto emotions = static_cast<int32_t>(datas().size());
        return (emotions + inRow - 1) / inRow * inRow;
    };
    grid->SetData3(count, [this](int32_t idx, SceneObject& cell, bool) {
        const auto place = static_cast<std::size_t>(idx);
        cell.get<EmotionBtn>()->Set(place < datas().size() ? datas()[place] : nullptr, callback_);
    });
}

void EmotionWidget::init(Callback onPicked) {
    callback_ = [picked = std::move(onPicked)](const EmotionData& emotion) {
        const bool rides = mine().team.selectedVehicleId != 0;
        // Getting off comes before the pick is passed on, and only for animations; emoticons leave
        // the rider mounted.
        if (emotion.type == EmotionData::Type::Ani && rides && IBattleUI::instance) {
            IBattleUI::instance->dismount();
        }
        picked(emotion);
    };
}

const std::vector<const EmotionData*>& EmotionWidget::datas() const {
    const EmotionTable& emotions = *Data::EmotionTable();
    return selected_ == Tab_Ani ? emotions.anis : emotions.emoticons;
}

void EmotionWidget::OnTabChanged(TabMenu& tab) {
    // selected_ still holds the tab of the click before, which is how a second click on it is
    // known.
    if (selected_ == &tab) return Hide();
    selected_ = &tab;
    DoInvalidate();
    grid->setPos(0);
}

void EmotionWidget::Hide() {
    // isOpen reads the menu and the list reads selected_, so both are cleared together.
    menu_.setSelected(nullptr);
    selected_ = nullptr;
    DoInvalidate();
}

void EmotionWidget::DoInvalidate() {
    EngineHelper::setActive(BgImage, selected_);
    if (EngineHelper::setActive(grid, selected_)) fill();
}

void EmotionBtn::Set(const EmotionData* emotion, const EmotionWidget::Callback& callback) {
    if (EngineHelper::setActive(icon, emotion)) GUIHelper::setSprite(icon, emotion->icon);
    // Set for empty cells too, so that a reused cell loses its former emotion. The callback is
    // captured as a copy.
    onClick(this, [=] {
        if (emotion && callback) callback(*emotion);
    });
}

} // namespace game
