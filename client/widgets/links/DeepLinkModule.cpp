/*
 * Keeps the item named by an opened link in the save data and later opens the shop at that item.
 * Receiving and acting are separate: onDeepLinkActivated() only stores the id, and
 * actionDeepLink() takes it out and starts openStore().
 */
#include "client/widgets/links/DeepLinkModule.h"

#include <utility>

#include "client/app/storage/ClientSaveData.h"
#include "client/field/loading/LoadingUI.h"
#include "client/ui/buttons/ButtonHandler.h"
#include "client/ui/windows/IMainUI.h"
#include "core/text/TextUtil.h"
#include "data/framework/Data.h"
#include "data/store/StoreData.h"
#include "data/store/StoreTable.h"
#include "engine/device/Application.h"
#include "engine/objects/Scenes.h"

namespace game {

Routine DeepLinkModule::DoInit(TaskToken) {
    listen(Application::linkOpened, onDeepLinkActivated);
    // The link that started the application is handled here, and taken out so that it counts only
    // once.
    onDeepLinkActivated(std::exchange(Application::startLink, {}));
    co_return;
}

void DeepLinkModule::onDeepLinkActivated(const std::string& url) {
    const auto parts = split(url, '?');
    // Only a link with exactly one part after the question mark counts: "x?pack1" stores "pack1".
    if (parts.size() == 2) ClientSaveData::DeepLinkItemID.set(std::string(parts[1]));
}

// The id is taken by value, because the routine outlives the caller's local string while it waits.
static Routine openStore(std::string id) {
    co_await until([] { return IMainUI::instance && !Scenes::find<LoadingUI>(); });
    const auto* const table = Data::StoreTable();
    const StoreData* const entry = table ? table->Get(id) : nullptr;
    if (entry && !entry->menu.empty()) ButtonHandler::DoGoToShop(entry->menu[0], entry);
}

void DeepLinkModule::actionDeepLink() {
    const std::string id = ClientSaveData::DeepLinkItemID.get();
    // Without an Instance the id stays stored for a later call.
    if (!Instance || id.empty()) return;
    // Cleared before the shop opens, so the same link does not open it again.
    ClientSaveData::DeepLinkItemID.set("");
    Instance->startForLife(openStore(id));
}

} // namespace game
