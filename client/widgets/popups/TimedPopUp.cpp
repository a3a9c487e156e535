#include "client/widgets/popups/TimedPopUp.h"

#include <algorithm>
#include <utility>
#include <vector>

#include "client/hud/MainUI.h"
#include "engine/templates/Authored.h"
#include "engine/ui/Rect.h"

namespace game {

AUTHORED(TimedPopUp, PopUpBase, closeDelay)
AUTHORED(BattleNewsPopUp, TimedPopUp)

void TimedPopUp::ShowForAWhile() {
    if (!isActive()) takePlace();
    DoShow();
    Close(closeDelay);
}

namespace {

// A rectangle below the same parent, in its own size whatever makes it pop up.
struct Space {
    explicit Space(const SceneObject& object) {
        const auto& rect = *object.get<Rect>();
        const Vector2 place = object.localPosition();
        low = place + rect.low();
        high = place + rect.high();
    }
    bool meets(const Space& other) const {
        return low.x < other.high.x && other.low.x < high.x && low.y < other.high.y && other.low.y < high.y;
    }
    Vector2 low, high;
};

} // namespace

void TimedPopUp::takePlace() {
    constexpr float gap = 8;
    Rect& rect = Rect::of(*object());
    rect.anchoredPosition.y += std::exchange(lowered_, 0.0f);
    const float home = rect.anchoredPosition.y;
    std::vector<Space> others;
    for (SceneObject* const each : object()->parent()->children()) {
        if (each != object() && each->activeSelf() && each->get<TimedPopUp>()) others.emplace_back(*each);
    }
    std::ranges::sort(others, std::ranges::greater(), [](const Space& other) { return other.high.y; });
    for (const Space& other : others) {
        const Space mine(*object());
        if (mine.meets(other)) lowered_ += mine.high.y - other.low.y + gap;
        rect.anchoredPosition.y = home - lowered_;
    }
}

void BattleNewsPopUp::onFrame() {
    const MainMenuWindow* const menu = MainUI::instance ? MainUI::instance->mainMenuWindow() : nullptr;
    if (!menu || !menu->isActive()) DoClose();
    TimedPopUp::onFrame();
}

} // namespace game
