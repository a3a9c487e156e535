/*
 * Leads a player who lacks something to the place in the store that sells it. Most offers choose a
 * menu and a message key and end in the OnGoToShop that asks yes or no; a Yes later calls
 * DoGoToShop, which tests the locks and opens the store. The returned bool feeds
 * Checker::OnFailed: true means the refusal has been dealt with, false lets its toast follow. The
 * overload that takes a store id skips the question.
 */
#include "client/net/session/Session.h"
#include "client/net/stores/DataStore.h"
#include "client/net/stores/IStore.h"
#include "client/ui/buttons/ButtonHandler.h"
#include "client/ui/buttons/ContentLocks.h"
#include "client/ui/messages/MessageWindow.h"
#include "client/ui/toasts/Toast.h"
#include "core/generic/EnumUtil.h"
#include "core/log/Logger.h"
#include "data/framework/Data.h"
#include "data/store/StoreTable.h"
#include "records/guild/GuildJoinStateSchema.h"

namespace game {

using Menu = StoreMenuCategory;

bool ButtonHandler::OnGoToShop(const std::string& msgKey, Menu menuCategory) {
    Logger::Log(format(">>> OnGoToShop : menuCategory={0}", menuCategory));
    // The answer comes later, so the menu is captured by value and the function returns true for
    // having asked, whatever the player then chooses.
    MessageWindow::ShowYesNo(msgKey, [menuCategory](MessageWindowResultType answer) {
        if (answer == MessageWindowResultType::Yes) DoGoToShop(menuCategory, nullptr);
    });
    return true;
}

bool ButtonHandler::OnGoToShop_Gold() {
    Menu menu = Menu::Gold;
    // If the Gold menu is not sold, another menu that offers gold is looked for; None as the
    // fallback shows that there is none.
    if (!IStore::get().sells(menu)) menu = IStore::get().FindMenuCategory(RewardType::Gold, Menu::None);
    if (menu != Menu::None) return OnGoToShop("gotoshop_gold", menu);
    Toast::ShowMsg(Toast::Key("no_menucategory"));
    return false;
}

bool ButtonHandler::OnGoToShop_Consumption(int32_t msgKeyNum, Menu menuCategory) {
    // The number becomes part of the message key: 2 gives gotoshop_consumption_2.
    return OnGoToShop(format("gotoshop_consumption_{0}", msgKeyNum), menuCategory);
}

bool ButtonHandler::OnGoToShop_Material(ItemType itemType) {
    // Consumption is the menu to fall back on when none is found for the item.
    return OnGoToShop_Material(IStore::get().FindMenuCategory(itemType, Menu::Consumption));
}

bool ButtonHandler::OnGoToShop_Point(const std::string& msgKey, RewardType type) {
    switch (type) {
        case RewardType::Gold:
        // Topaz leads to the Gold menu here, whereas OnGoToShop for a RewardType sends it to the
        // Topaz menu.
        case RewardType::Topaz:
            return OnGoToShop(msgKey, Menu::Gold);
        case RewardType::Crystal:
            return OnGoToShop(msgKey, Menu::Crystal);
        default:
            return OnGoToShop(msgKey, IStore::get().FindMenuCategory(type, Menu::Consumption));
    }
}

bool ButtonHandler::OnGoToShop(RewardType type) {
    switch (type) {
        case RewardType::Gold:
            return OnGoToShop_Gold();
        case RewardType::Crystal:
            return OnGoToShop_Crystal();
        case RewardType::Topaz:
            return OnGoToShop_Topaz();
        case RewardType::WarpPoint:
            return OnGoToShop_Consumption(2, Menu::Consumption);
        case RewardType::Material:
            return OnGoToShop_Material(Menu::Consumption);
        default:
            // Types without an offer return false, so a checker shows its toast instead.
            return false;
    }
}

bool ButtonHandler::OnGoToShop(const StorePriceInfo& priceInfo) {
    // Only the kind of payment matters for the way to the store, not the amount.
    return OnGoToShop(priceInfo.paymentType);
}

bool ButtonHandler::OnExpandInventory() {
    IStore::get().offerPlaces();
    return true;
}

bool ButtonHandler::OnGoToShop(const std::string& storeId) {
    const auto* table = Data::StoreTable();
    const StoreData* entry = table ? table->Get(storeId) : nullptr;
    // The first menu of the entry is opened, or None if it lists no menu. The result tells whether
    // the entry exists, not whether the store opened.
    if (entry) DoGoToShop(entry->menu.empty() ? Menu::None : entry->menu[0], entry);
    return entry;
}

static bool openGuildStore(const StoreData* entry) {
    const auto refuse = [](const char* why) {
        Toast::ShowMsg(Toast::Key(why));
        return false;
    };
    const Session* session = Session::instance();
    const bool locked = ContentLocks::get().isLock(ContentLockType::Guild, true);
    const bool isMember = session && GuildJoinStateSchema::hasJoinedGuild(session->guildJoinState.get(),
                                                                          GuildMemberType::Member);
    if (locked || !isMember) return refuse("gotoshop.notguildmember");
    const auto guild = DataStore::instance().getMyGuild();
    // A guildLevel of -1 marks an entry for castle owners, so it must be handled before the
    // comparison of levels, which it would pass.
    if (entry && entry->guildLevel == -1) {
        // The castles themselves are known only to who has looked at them.
        if (!guild || !guild->isCastleOwner()) return refuse("gotoshop.notcastleowner");
    } else if (entry && entry->guildLevel > (guild ? guild->Level() : -1)) {
        return refuse("gotoshop.guildlevel");
    }
    return IStore::get().openGuild(entry);
}

bool ButtonHandler::DoGoToShop(Menu menuCategory, const StoreData* storeData) {
    // The guild store has its own conditions and branches off before the lock on the general store
    // is asked.
    if (menuCategory == Menu::Guild) return openGuildStore(storeData);
    if (ContentLocks::get().isLock(ContentLockType::Store, true)) return false;
    return IStore::get().open(menuCategory, storeData);
}

} // namespace game
