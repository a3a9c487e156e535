/*
 * Shows what a craft has brought: a grid of icons and a line with the tries and successes.
 * SetResults fills both, and clicks from the button and from InnerPanel end in OnClick. While the
 * time begun by startEff runs, OnClick only notes the wish in isClosing_, and waitForEffect closes
 * the window afterwards.
 */
#include "client/upgrade/craft/ItemCraftResultWindow.h"

#include "client/ui/windows/InnerPanel.h"
#include "client/ui/windows/Window.h"

namespace game {

AUTHORED(ItemCraftResultWindow, WidgetWindow, btnClose, rows<ItemIconWidget>(grid), tmp_resultCount)

void ItemCraftResultWindow::onCreate() {
    onClick(btnClose, [this] { OnClick(); });
    InnerPanel::on(this, [this] { OnClick(); });
}

void ItemCraftResultWindow::clearPrevData(int64_t tryCount) {
    grid->Clear();
    GUIHelper::setFormat(tmp_resultCount, tryCount, 0);
}

static void show(ItemIconWidget& icon, const ItemCraftResultWindow::Thing& thing) {
    std::visit(
        [&](const auto& row) {
            // With const auto& the declared type of row is a const reference, so the comparison
            // must name one too. A plain shared_ptr type would not match, and each thing would
            // fall to the last branch.
            if constexpr (std::is_same_v<decltype(row), const std::shared_ptr<ItemSchema>&>) {
                icon.Set(row, true);
            } else if constexpr (std::is_same_v<decltype(row), const std::shared_ptr<MaterialSchema>&>) {
                icon.Set(row, -1, true);
            } else {
                icon.Set(row);
            }
        },
        thing);
}

void ItemCraftResultWindow::SetResults(int64_t tryCount, int32_t succeedCount,
                                       const std::vector<Thing>& things) {
    grid->SetData2<ItemIconWidget>(things,
                                   [](const Thing& each, ItemIconWidget& icon, bool) { show(icon, each); });
    GUIHelper::setFormat(tmp_resultCount, tryCount, succeedCount);
}

// --- Its effects ---

void ItemCraftResultWindow::startEff(float delay) {
    isClosing_ = false;
    isEffecting_ = true;
    start(waitForEffect(delay));
}
Routine ItemCraftResultWindow::waitForEffect(float delay) {
    struct Effecting {
        Ref<ItemCraftResultWindow> window;
        // Runs also when the routine is destroyed in mid-wait, so the flag cannot stay set and
        // hold back later clicks.
        ~Effecting() {
            if (window) window->isEffecting_ = false;
        }
    };
    {
        const Effecting effecting{this};
        co_await seconds(delay);
    }
    if (isClosing_) Close();
}
void ItemCraftResultWindow::onMessage(std::string_view name, const std::any& argument) {
    // The pointer form gives null for another type instead of throwing, so even a double is
    // ignored.
    const auto* const delay = std::any_cast<float>(&argument);
    if (name == "startEff" && delay) startEff(*delay);
}

void ItemCraftResultWindow::OnClick() {
    if (!isEffecting_) {
        Close();
    } else {
        isClosing_ = true;
    }
}

} // namespace game
