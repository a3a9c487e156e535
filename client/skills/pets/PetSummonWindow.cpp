/*
 * Lists the store entries that bring a new pet or vehicle for stones, and buys the one that is
 * tapped. DoInvalidate looks the ids up in the store table, show fills a card with the price and
 * the stones owned, and OnSummon checks for room before it hands over to DoBuy. Closing while the
 * player still owns none closes the window of pets or vehicles too.
 */
#include "client/skills/pets/PetSummonWindow.h"

#include "client/skills/pets/Companions.h"
#include "client/skills/pets/PetWindow.h"
#include "client/skills/pets/VehicleWindow.h"
#include "client/store/StoreLockManager.h"
#include "client/store/chances/StoreProbabilityWindow.h"
#include "client/store/rules/Purchase.h"
#include "client/ui/windows/Window.h"
#include "client/widgets/IconManager.h"
#include "data/store/StoreTable.h"

namespace game {

AUTHORED(PetSummonBtn, Component, img, title, stone, stoneLabel, Btn_Summon, Btn_Chances)
AUTHORED(CompanionSummonWindowBase, WidgetWindow, rows<PetSummonBtn>(grid))
AUTHORED(PetSummonWindow, CompanionSummonWindowBase)
AUTHORED(VehicleSummonWindow, CompanionSummonWindowBase)

// Entries that the store lacks, or that take no stone, are left out.
template <class Row>
void CompanionSummonWindow<Row>::DoInvalidate() {
    std::vector<const StoreData*> entries;
    for (const std::string& id : Companions<Row>::summonStoreIds()) {
        const StoreData* const entry = Data::LoadedTable<StoreTable>().Get(id);
        if (entry && !entry->priceInfo.materialItemTypes.empty()) entries.push_back(entry);
    }
    grid->SetData<PetSummonBtn>(entries,
                                [this](const StoreData* entry, PetSummonBtn& card) { show(*entry, card); });
}

template <class Row>
void CompanionSummonWindow<Row>::show(const StoreData& entry, PetSummonBtn& card) {
    const std::string kind = format("summon{0}", Companions<Row>::name);
    // Index 0 exists because DoInvalidate has left out entries without a material. Only this first
    // material is shown and counted.
    const ItemType stone = entry.priceInfo.materialItemTypes[0];
    const int32_t owned = mine().inventory.countMaterial(static_cast<int32_t>(stone));
    GUIHelper::setSprite(card.img, entry.img);
    IconManager::setIcon(card.stone, Data::GetItemData(stone));
    GUIHelper::setRate(card.stoneLabel, owned, entry.priceInfo.price, "ff3366", scarce());
    card.title->setText(textOf(kind, entry.id));
    // Having exactly the price is enough: 5 stones meet a price of 5, and 4 don't.
    offer(card.Btn_Summon, true, need(owned >= entry.priceInfo.price, kind + ".needmorestone"));
    // The callbacks refer to the store's own entry, to which the pointers of DoInvalidate lead,
    // and not to its local vector, which is gone by the time of a tap.
    onClick(card.Btn_Summon, [this, &entry] { OnSummon(entry); });
    onClick(card.Btn_Chances, [&entry] { StoreProbabilityWindow::ShowEntry(entry); });
}

template <class Row>
void CompanionSummonWindow<Row>::OnSummon(const StoreData& entry) {
    // Lack of room is told only for an entry that is open. A locked or disabled one goes on to
    // DoBuy even with a full list, so the player isn't told to make room for what he can't buy
    // anyway.
    const bool isClosed = StoreLockManager::isLock(entry.id) || StoreLockManager::isDisable(entry.id);
    if (!isClosed && std::ssize(Companions<Row>::owned()) >= Companions<Row>::most())
        return Toast::ShowMsg(Toast::Key("errormsgs", format("store.{0}full", Companions<Row>::name)));
    DoBuy(this, {.entry = entry, .saysWhy = false}, [](const NetMsg::BuyItem::Result& reply) {
        if (reply.result == BuyItemResultType::Ok) PelandroMgr::EventCheck(Companions<Row>::summoned);
    });
}

template <class Window>
static void closeWindow() {
    if (auto* const window = WindowManager::get<Window>(false)) window->Close();
}
// Ownership is asked at the moment of closing, so a pet summoned meanwhile keeps PetWindow open.
bool PetSummonWindow::Close() {
    if (!mine().hasPet()) closeWindow<PetWindow>();
    return CompanionSummonWindow::Close();
}
bool VehicleSummonWindow::Close() {
    if (!mine().hasVehicle()) closeWindow<VehicleWindow>();
    return CompanionSummonWindow::Close();
}

} // namespace game
