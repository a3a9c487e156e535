// The store as all other windows reach it.
#include "client/guild/window/GuildWindow.h"
#include "client/inventory/storage/ExpentionWindow.h"
#include "client/net/stores/IStore.h"
#include "client/store/window/StoreWindow.h"
#include "client/ui/windows/Window.h"

namespace game {
namespace {

// Passes each request on to the window or panel that can answer it, and keeps no state of its own.
class Store : public IStore {
public:
    void offerPlaces() override { ExpentionWindow::Offer(ExpentionWindow::bag); }
    bool sells(StoreMenuCategory menu) override { return !StorePanel::isEmpty(menu); }
    StoreMenuCategory FindMenuCategory(RewardType type, StoreMenuCategory otherwise) override {
        return StoreWindow::FindMenuCategory(type, otherwise);
    }
    StoreMenuCategory FindMenuCategory(ItemType type, StoreMenuCategory otherwise) override {
        return StoreWindow::FindMenuCategory(type, otherwise);
    }
    bool open(StoreMenuCategory menu, const StoreData* entry) override {
        // An entry takes precedence over the menu. StoreWindow::openParam casts to exactly these
        // two types, const StoreData* and StoreMenuCategory, so a value wrapped as another type
        // would be ignored there.
        const std::any param = entry ? std::any(entry) : std::any(menu);
        const auto* const window = WindowManager::open<StoreWindow>(false, param);
        return window && window->isOpened(false);
    }
    bool openGuild(const StoreData* entry) override {
        // A guildLevel of -1 marks an entry of the castle store. Without an entry the guild window
        // just opens, and the result tells whether there is a window.
        const bool isForCastles = entry && entry->guildLevel == -1;
        GuildWindow* const window = GuildWindow::open();
        if (window && entry) isForCastles ? window->showCastlStore(*entry) : window->showGuildStore(*entry);
        return window;
    }
} store;

} // namespace
} // namespace game
