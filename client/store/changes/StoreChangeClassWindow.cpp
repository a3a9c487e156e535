/*
 * Lets the player pick another class and a limited number of items to convert with it, shows both
 * prices and sends the purchase. The chosen items and the cached equivalents hold for one class,
 * so a new choice in the dropdown empties both. The item list asks GetState for the mark on each
 * icon, and a tap there adds or removes a change and redraws the window. After a successful
 * purchase, routines owned by the window manager and the login module carry on, as this window may
 * be closed by then.
 */
#include "client/store/changes/StoreChangeClassWindow.h"

#include <algorithm>

#include "client/app/options/OptionInfoWindow.h"
#include "client/net/login/LoginModule.h"
#include "client/store/rules/Purchase.h"
#include "client/texts/MonsterDescTool.h"
#include "client/ui/windows/Window.h"
#include "data/characters/ChrTable.h"
#include "data/characters/ClassChangeItemTable.h"
#include "data/store/StoreData.h"
#include "messages/login/Teams.h"
#include "records/team/SimpleTeamInfo.h"
#include "records/team/items/ItemSchema.h"
#include "state/bag/ClassChangeItems.h"

namespace game {

AUTHORED(StoreChangeClassItemWidget, WidgetBase, src, target)
AUTHORED(StoreChangeClassWindow, WidgetWindow, dropdown, selectFirst, beforeClass, targetClass, beforeImg,
         targetImg, itemSelectWidget, rows<StoreChangeClassItemWidget>(itemsToChange), several(2, agrees),
         price, priceItemChange, Btn_Confirm)

using AddIcon = ItemIconWidget::AddIcon;
using EngineHelper::setActive;

static const ClassChangeItemTable& prices() {
    return Data::LoadedTable<ClassChangeItemTable>();
}

// --- What goes along ---

void StoreChangeClassItemWidget::Set(const std::shared_ptr<ItemSchema>& item,
                                     const std::shared_ptr<ItemSchema>& changed) {
    src->Set(item, true);
    target->Set(changed, true);
    // Free places come with null for both items; they get neither the minus mark nor a new
    // callback.
    if (!item) return;
    src->addIcon.SetState(AddIcon::Minus);
    src->callback = [this](ItemIconWidget& tapped) { OnRemove(tapped); };
}
void StoreChangeClassItemWidget::OnRemove(const ItemIconWidget& tapped) {
    const std::shared_ptr<ItemSchema> taken = tapped.item(); // the icon may show another one by then
    if (auto* const window = getParent<StoreChangeClassWindow>()) window->RemoveItemChange(taken);
}

const ItemData* StoreChangeClassWindow::FindEquivalentItem(const ItemData& item) {
    // A new id starts with null, so "nothing like it" is remembered as well and looked up once.
    // The answers depend on selectedRaceType_, which is not part of the key.
    const auto [found, isNew] = cached_.try_emplace(item.id);
    if (isNew) found->second = ClassChangeItems::equivalentOf(item, selectedRaceType_);
    return found->second;
}

AddIcon StoreChangeClassWindow::GetState(const ItemSchema& item) {
    const ItemData* const data = item.data();
    // The class is tested first, so that nothing is cached while none is chosen.
    if (selectedRaceType_ == RaceType::None || !data || !data->isEquip() || data->isCostume())
        return AddIcon::None;
    const ItemData* const other = FindEquivalentItem(*data);
    // An item that is its own equivalent would not change, so it is not offered.
    if (other == data) return AddIcon::None;
    if (!other) return AddIcon::Disabled;
    // Compares the instance and not the type: of two equal swords, the one that was picked shows
    // Minus and the other Plus.
    const auto isIt = [&](const Change& each) { return each.source.get() == &item; };
    return std::ranges::any_of(changes_, isIt) ? AddIcon::Minus : AddIcon::Plus;
}

int32_t StoreChangeClassWindow::filter(const ItemSchema& item) {
    return GetState(item) == AddIcon::None ? 0 : 1;
}

void StoreChangeClassWindow::onSelected(const std::shared_ptr<ItemSchema>& item) {
    // Read once, before anything changes. Asked again after AddItemChange, the same item would be
    // Minus and be taken out at once.
    const AddIcon state = GetState(*item);
    if (state == AddIcon::Plus) AddItemChange(item);
    if (state == AddIcon::Minus) RemoveItemChange(item);
    if (state == AddIcon::Disabled) Toast::ShowMsg(Toast::Key("StoreWindow", "changeitem.disabled"));
}

void StoreChangeClassWindow::AddItemChange(const std::shared_ptr<ItemSchema>& item) {
    if (selectedRaceType_ == RaceType::None) return;
    const int32_t most = prices().GetMaxCount();
    if (static_cast<int32_t>(changes_.size()) >= most)
        return Toast::ShowMsg(Toast::KeyWithParam2("StoreWindow", "changeitem.maxcount", {most}));
    const ItemData* const other = FindEquivalentItem(*item->data());
    // Repeats part of GetState for callers that come here directly. Duplicates are kept out by
    // onSelected, which adds an item only in the state Plus.
    if (!other || other == item->data()) return;
    // The conversion is done on a copy, so the item in the bag stays as it is until the server has
    // sold the change.
    const auto preview = std::make_shared<ItemSchema>();
    preview->CopyFrom(*item);
    ClassChangeItems::change(*preview, *other);
    changes_.push_back({item, preview});
    InvalidateNow();
}

void StoreChangeClassWindow::RemoveItemChange(const std::shared_ptr<ItemSchema>& item) {
    // The parameter must not refer to a source inside changes_, because erasing moves the elements
    // while they are still being compared. OnRemove holds a pointer of its own.
    std::erase_if(changes_, [&](const Change& each) { return each.source == item; });
    InvalidateNow();
}

// --- The class ---

void StoreChangeClassWindow::onCreate() {
    dropdown->changed.add([this](int32_t index) { OnDropdownChanged(index); });
    itemSelectWidget->OnItemRefreshed = [this](const std::shared_ptr<ItemSchema>& item,
                                               ItemIconWidget& icon) {
        icon.addIcon.SetState(item ? GetState(*item) : AddIcon::None);
    };
    for (const auto& each : agrees) listen(each->changed, [this](bool) { Invalidate(); });
    onClick(Btn_Confirm, [this] { DoConfirm(); });
}

void StoreChangeClassWindow::Show(bool show) {
    if (show) {
        // raceTypes_ and the names must keep the same order, as the dropdown reports just an
        // index. The player's own class goes first, then each list gets its entry for "none" at 0,
        // so index 2 means the second class in both.
        raceTypes_ = Data::ChrTable()->heroDatas;
        std::erase(raceTypes_, mine().raceType());
        std::vector<std::string> names{textOf("StoreWindow", "selectclass")};
        for (const RaceType& each : raceTypes_) names.push_back(MonsterDescTool::BuildName(each));
        raceTypes_.insert(raceTypes_.begin(), RaceType());
        dropdown->clearOptions();
        dropdown->addOptions(names);
        dropdown->setValue(0);
    }
    WidgetWindow::Show(show);
    // Called directly, so that each opening begins without a class and without changes, whatever
    // was chosen last time.
    if (show) OnDropdownChanged(0);
}

void StoreChangeClassWindow::OnDropdownChanged(int32_t index) {
    // An index outside the list throws. Class, changes and cache are renewed before the item list
    // gets its handler, since filter and GetState rely on them.
    selectedRaceType_ = raceTypes_.at(static_cast<std::size_t>(index));
    changes_.clear();
    cached_.clear();
    itemSelectWidget->SetHandler(itemSelectWidget->Tab_All, this, {}, true);
    InvalidateNow();
}

void StoreChangeClassWindow::DoInvalidate() {
    // Must come first, because data() dereferences the parameter.
    if (!getParam<const StoreData*>()) return void(Close());
    // The bag has to give the same instance for the id, else the change is dropped. This precedes
    // showItems and showPrices, so neither counts an item that is gone.
    std::erase_if(changes_, [](const Change& each) { // some have their time
        return mine().findItem(each.source->Id) != each.source;
    });
    const bool isChosen = selectedRaceType_ != RaceType::None;
    setActive(selectFirst, !isChosen);
    beforeClass->Set(mine().raceType());
    beforeImg->SetRaceType(mine().raceType());
    if (setActive(targetClass, isChosen)) targetClass->Set(selectedRaceType_);
    if (setActive(targetImg, isChosen)) targetImg->SetRaceType(selectedRaceType_);
    showItems();
    showPrices();
    itemSelectWidget->DoInvalidate();
}

void StoreChangeClassWindow::showItems() {
    std::vector<Change> places = changes_;
    // Filled up with empty changes so that free places are drawn: with 2 chosen and a maximum of
    // 5, three rows get null. Taking the larger size keeps the resize from cutting off a change.
    places.resize(std::max(places.size(), static_cast<std::size_t>(prices().GetMaxCount())));
    itemsToChange->SetData2<StoreChangeClassItemWidget>(
        places, [](const Change& each, StoreChangeClassItemWidget& cell, bool) {
            cell.Set(each.source, each.preview);
        });
}

void StoreChangeClassWindow::showPrices() {
    using Checker = ButtonHandler::Checker;
    List<std::shared_ptr<ItemSchema>> sources;
    for (const Change& each : changes_) sources.edit().push_back(each.source);
    const int64_t ofItems = prices().GetTotalPrice(sources);
    constexpr RewardType paidIn = ClassChangeItemTable::GetPriceType();
    const StorePriceInfo& ofEntry = data().priceInfo;
    price->SetStorePrice(data(), 0, 1);
    priceItemChange->Set(paidIn, ofItems);

    const bool areRead = std::ranges::all_of(agrees, [](const auto& each) { return each->isOn(); });
    // Paid in one currency, both prices have to be covered together: 300 for the class and 200 for
    // the items need 500, though 300 would pass either check alone. In different currencies each
    // is checked by itself.
    const bool isOneSum = ofEntry.paymentType == paidIn;
    GUIHelper::SetInteractable(
        Btn_Confirm,
        Checker(selectedRaceType_ != RaceType::None, Toast::Key("StoreConfirmWindow", "selectclass")),
        Checker(areRead, Toast::Key("StoreConfirmWindow", "changeclass.checkagree")), Checker(ofEntry, 1),
        Checker(paidIn, ofItems + (isOneSum ? ofEntry.price : 0)));
}

// Corrects the list of characters after the player has left: this client still has him there in his old
// class.
static Routine listAnew(std::shared_ptr<const NetMsg::GetTeamList::Result> latest) {
    // Taken before the wait, while the session still has the character that is meant.
    const uint64_t id = Session::teamId();
    co_await until([] { return !Session::getTeamInfo(); });
    const auto list = LoginModule::Instance->teamList();
    const auto isHe = [=](const auto& each) { return each && each->teamId == id; };
    // If the request was not answered, this list is empty and nothing is replaced.
    const auto now = std::ranges::find_if(latest->teamlist, isHe);
    if (!list || now == latest->teamlist.end()) co_return;
    const auto listed = std::ranges::find_if(list->teamlist, isHe);
    const bool isOld = listed != list->teamlist.end() && (*listed)->race != (*now)->race;
    if (isOld) list->Replace(*now); // else he has come back meanwhile, and may have changed since
}

// Leads to the list of characters as soon as the message is closed, in whatever way. The server has taken the
// character out of the field already.
static Routine goToNewClass() {
    // Shared, because the reply may come at any time while the routines wait. Asking before the
    // message appears gives it time to arrive.
    const auto latest = std::make_shared<NetMsg::GetTeamList::Result>();
    NetMsgExtension::Request(NetMsg::GetTeamList(),
                             [latest](const NetMsg::GetTeamList::Result& reply) { *latest = reply; });
    MessageWindow::ShowOk("store.changeClass.success");
    co_await until([] { return !MessageWindow::isMessageWindowActive(); });
    // Started before the way out, since listAnew first notes the id and then waits until the
    // session is left.
    if (LoginModule::Instance) LoginModule::Instance->startForLife(listAnew(latest));
    OptionInfoWindow::DoGoToChrSelect();
}

void StoreChangeClassWindow::DoConfirm() {
    List<uint64_t> items;
    for (const Change& each : changes_) items.edit().push_back(each.source->Id);
    // The class travels as text in the field for the name.
    const Purchase wanted{.entry = data(), .name = selectedRaceType_.ToString(), .items = items};
    const auto answered = [](const NetMsg::BuyItem::Result& reply) {
        if (reply.result == BuyItemResultType::Ok) WindowManager::instance()->startForLife(goToNewClass());
    };
    // The purchase is bound to the window manager, because this window closes right after sending.
    // If DoBuy returns false, it stays open with all that was chosen.
    if (DoBuy(WindowManager::instance(), wanted, answered)) Close();
}

} // namespace game
