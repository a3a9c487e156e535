/*
 * Fills a grid with the numbers 1 to 1000 and lets PlayerRow show each as a player. The window
 * hands over just the numbers; a row gets its own through Set and keeps it for its button.
 */
#include <numeric>

#include "client/ui/helpers/GUIHelper.h"
#include "client/ui/lists/SmartGrid.h"
#include "client/ui/toasts/Toast.h"
#include "client/ui/windows/WindowManager.h"
#include "engine/templates/Authored.h"
#include "tools/Client/Sample.h"

namespace game {

class PlayerRow : public Component, public IView<int32_t> {
public:
    Ref<Label> name;
    Ref<Button> Btn_Greet;

    void Set(const int32_t& place, bool) override {
        name->setText("Player " + std::to_string(place));
        place_ = place;
    }
    void onCreate() override {
        // Registered once for the row, while Set may give it another number later. So the handler
        // reads place_ when the button is pressed.
        GUIHelper::AddButtonHandler(Btn_Greet,
                                    [this] { Toast::ShowMsg("Hello, player " + std::to_string(place_)); });
    }
    COMPONENT

private:
    int32_t place_ = 0;
};
AUTHORED(PlayerRow, Component, name, Btn_Greet)

// A thousand rows, of which only those in sight are there.
class PlayersWindow : public WidgetWindow {
public:
    Ref<Label> title;
    Ref<SmartGrid> grid;

    void DoInvalidate() override {
        title->setText("1,000 players");
        // The title states this size in a text of its own: change both together.
        std::vector<int32_t> places(1000);
        std::iota(places.begin(), places.end(), 1);
        grid->SetData<PlayerRow>(places);
    }
    COMPONENT
};
AUTHORED(PlayersWindow, WidgetWindow, title, grid)

static const Sample sample("Long list", [] { WindowManager::open<PlayersWindow>(true); });

} // namespace game
