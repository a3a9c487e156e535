/*
 * Shows special offers in one window with three panels and carries out what the player decides.
 * ShowOffer passes the next waiting offer as the window's parameter, or null for those that run.
 * DoInvalidate reads that parameter at each redraw and leads to OnShowFirst, with panel1 or
 * panel3, or to OnShowRemains, with panel2 and its tabs. Both set target_, the offer that the
 * buttons act on. leave() clears it, closes the window and asks the manager for the next, so
 * waiting offers come up one after the other.
 */
#include "client/store/offers/SpecialOfferWindow.h"

#include <algorithm>

#include "client/assets/text/LocalData.h"
#include "client/platform/services/PelandroMgr.h"
#include "client/store/chances/StoreProbabilityWindow.h"
#include "client/store/rules/Purchase.h"
#include "client/store/rules/StoreHelper.h"
#include "client/texts/StoreDescTool.h"
#include "client/ui/windows/Window.h"

namespace game {

AUTHORED(SpecialOfferPanel, WidgetBase, tmp_title, tmp_desc, offerBannerImg, optional(priceOffer),
         optional(Btn_BuyIt), optional(Btn_Detail), optional(Btn_DontBuy), optional(Btn_Close))
AUTHORED(SpecialOfferTabData, Component, tab, tmp_text, remainTime)
AUTHORED(SpecialOfferWindow, ModalWindow, panel1, panel2, panel3, tabs,
         rows<SpecialOfferTabData>(managedSpOffers))
AUTHORED(SpecialOfferBadge, Component, remainTime)

using EngineHelper::setActive;
using OfferType = SpecialOfferManager::OfferType;

// Null without an offer or when the store has no such row. Callers then show no price, buy nothing
// or leave.
static const StoreData* entryOf(const SpecialOfferPopupData* offer) {
    return offer ? Data::LoadedTable<StoreTable>().Get(offer->storeId.get()) : nullptr;
}
static std::string titleOf(const SpecialOfferPopupData& offer) {
    return LocalData::ParseLocalizedString(offer.specialOfferTitle.get());
}

// --- What it shows ---

void SpecialOfferPanel::Set(const SpecialOfferPopupData& offer) {
    tmp_title->setText(titleOf(offer));
    GUIHelper::setSprite(offerBannerImg, offer.img);
    const StoreData* const entry = entryOf(&offer);
    std::string contents;
    if (entry) {
        const std::string desc = StoreDescTool::BuildDesc(*entry, true);
        contents = StoreDescTool::BuildName(*entry) + (desc.empty() ? "" : "\n" + desc);
    }
    tmp_desc->setText(contents);
    // SetStorePrice needs both the optional widget and the entry, and the result of setActive
    // guards both.
    if (setActive(priceOffer, entry)) priceOffer->SetStorePrice(*entry, 0, 1);
}

void SpecialOfferWindow::onCreate() {
    for (SpecialOfferPanel* const each : {panel1.get(), panel2.get()}) {
        onClick(each->Btn_BuyIt, [this] { OnBuy(); });
        onClick(each->Btn_DontBuy, [this] { OnDoNotBuy(); });
    }
    onClick(panel3->Btn_BuyIt, [this] { OnGotoStore(); });
    onClick(panel3->Btn_DontBuy, [this] { OnDoNotOpenToday(); });
    for (SpecialOfferPanel* const each : {panel1.get(), panel2.get(), panel3.get()}) {
        // This is the window's own Close, which may ask a question instead of closing.
        onClick(each->Btn_Close, [this] { Close(); });
        onClick(each->Btn_Detail, [this] { OnShowDetail(); });
    }
}

void SpecialOfferWindow::onEnable() {
    ModalWindow::onEnable();
    listen(SpecialOfferManager::changed, [this] { Invalidate(); }); // the one that he looks at may be over
}

// Only the panel that is shown gets filled, from target_, so the caller must have set that before.
void SpecialOfferWindow::show(const SpecialOfferPanel* panel) {
    for (SpecialOfferPanel* const each : {panel1.get(), panel2.get(), panel3.get()}) {
        if (setActive(each, each == panel)) each->Set(*target_);
    }
    setActive(tabs, panel == panel2.get());
}

// Shows the new offer that the window was opened with; without one, as players open it, all that run.
void SpecialOfferWindow::DoInvalidate() {
    const auto* const offer = getParam<const Offer*>();
    offer ? OnShowFirst(*offer) : OnShowRemains();
}

void SpecialOfferWindow::OnShowFirst(const Offer& offer) {
    // True only for the first drawing of an offer. The manager's changed event draws the window
    // again with the same parameter, and without this each redraw would count and report the offer
    // once more.
    isNew_ = std::exchange(target_, &offer) != &offer;
    if (offer.offerType == OfferType::OpenStore) return show(panel3);
    const StoreData* const entry = entryOf(&offer);
    if (!entry) return leave();
    show(panel1);
    // With a limit of 1 the player has to buy or refuse, so there is no close button and the offer
    // is counted only on refusal. With a limit of 3 he may simply close it, and it is counted as
    // soon as it is seen.
    const bool comesOnce = entry->restrictLimit <= 1;
    setActive(panel1->Btn_Close, !comesOnce);
    setActive(panel1->Btn_DontBuy, comesOnce);
    if (isNew_ && !comesOnce) spOfferCancel(false);
}

void SpecialOfferWindow::OnShowRemains() {
    const auto& offers = SpecialOfferManager::GetManageList();
    if (offers.empty()) return leave();
    // The offer on view may have ended since the last drawing. Then the first in the list takes
    // its place.
    if (std::ranges::count(offers, target_) == 0) target_ = offers.front();
    show(panel2);
    managedSpOffers->SetData<SpecialOfferTabData>(
        offers, [this](const Offer* offer, SpecialOfferTabData& row) {
            row.tmp_text->setText(titleOf(*offer));
            UITimeUpdater::SetRemainTimeToEnd(row.remainTime, SpecialOfferManager::getRemainTime(*offer),
                                              true, false);
            row.tab->setSelected(offer == target_);
            // The window's parameter is still null here, so the redraw comes back to OnShowRemains
            // and keeps the chosen offer as long as it runs.
            row.tab->callback = [this, offer](TabMenu&) {
                target_ = offer;
                InvalidateNow();
            };
        });
}

// --- What is done about it ---

void SpecialOfferWindow::OnBuy() {
    if (const StoreData* const entry = entryOf(target_)) DoBuy(nullptr, {*entry});
}

// A publishing partner counts three of them, by the number in their ids.
static void reportWayToStore(const std::string& offerId) {
    using enum PelandroMgr::AddEventType;
    // The digits are tried in this order anywhere in the id, and the first hit wins: an id with 1
    // and 2 counts as 1, one with only 3 as 3. An id without any of them counts as 1.
    for (const auto& [number, event] :
         {std::pair('1', AE_ClickBanner_1), {'2', AE_ClickBanner_2}, {'3', AE_ClickBanner_3}}) {
        if (offerId.find(number) != offerId.npos) return PelandroMgr::EventCheck(event);
    }
    PelandroMgr::EventCheck(AE_ClickBanner_1);
}
static void reportPurchase(const std::string& storeId) {
    using enum PelandroMgr::AddEventType;
    if (storeId == "id_popup_store_01") PelandroMgr::EventCheck(AE_BuyBanner_1);
    if (storeId == "id_popup_store_02") PelandroMgr::EventCheck(AE_BuyBanner_2);
    if (storeId == "id_popup_store_03") PelandroMgr::EventCheck(AE_BuyBanner_3);
}

void SpecialOfferWindow::OnGotoStore() {
    reportWayToStore(target_->specialOfferId);
    // Read before leave(), which sets target_ to null.
    const StoreMenuCategory menu = target_->targetMenu;
    // Emptied before leave() asks for the next offer, so that no waiting one comes up over the
    // store.
    if (SpecialOfferManager* const offers = SpecialOfferManager::Instance) offers->ClearSpecialOffers();
    leave();
    StoreHelper::ShowStoreWindowForPoint(menu);
}

void SpecialOfferWindow::OnDoNotBuy() {
    // The answer arrives later, when the window may be gone or show another offer. So the question
    // remembers which one it was about.
    const auto answered = [self = Ref(this), asked = target_](MessageWindowResultType answer) {
        const bool isThere = self && self->target_ == asked; // else he has it by now, or it is over
        if (isThere && answer == MessageWindowResultType::Yes) self->spOfferCancel(true);
    };
    MessageWindow::ShowYesNo("specialofferclose", answered);
}

void SpecialOfferWindow::OnDoNotOpenToday() {
    SpecialOfferManager::DoNotOpenToday(target_->specialOfferId);
    leave();
}

void SpecialOfferWindow::OnShowDetail() {
    if (const StoreData* const entry = entryOf(target_)) StoreProbabilityWindow::ShowEntry(*entry);
}

// Having seen an offer counts as a purchase of it, whatever the server says. So it comes up once, and its
// time begins.
void SpecialOfferWindow::spOfferCancel(bool closeIt) {
    using NetMsg::SpOfferCancel;
    const StoreData* const entry = entryOf(target_);
    if (!entry) return leave();
    if (closeIt && mustWait<SpOfferCancel>()) return;
    // Counted before the request is sent, so the manager can treat the offer as running without
    // waiting for an answer.
    StoreHelper::countPurchase(mine(), *entry, 1, TimeUtil::GetCurrentUSec());
    SpOfferCancel request;
    request.spOfferId = target_->specialOfferId;
    // The next offer may come up before the server has answered about this one.
    if (!closeIt) return NetMsgExtension::RequestWithLock(request, [](const SpOfferCancel::Result&) {});
    // It is no longer his to refuse where the server does not know it: the last answer was lost, or it is
    // over.
    ask(
        this, request, [this](const SpOfferCancel::Result&) { leave(); },
        [this](const ReqError& error) {
            // After other errors the window stays open, and the player can answer again.
            if (error.errType == ReqError::Type::ServerError) leave();
        });
}

// --- Open and closed ---

SpecialOfferWindow* SpecialOfferWindow::ShowOffer(bool showManaged) {
    auto* const open = WindowManager::get<SpecialOfferWindow>(false);
    SpecialOfferManager* const offers = SpecialOfferManager::Instance;
    // Tested before popNewOffer, which takes the offer out of the queue: it would be lost if the
    // open window stayed as it is.
    if (open && open->isActive()) return open;
    const Offer* const next = offers ? offers->popNewOffer() : nullptr;
    if (!next && (!showManaged || !SpecialOfferManager::isShowAbleSpOffers())) return nullptr;
    SoundPlayer::PlaySfx("message_box");
    return WindowManager::open<SpecialOfferWindow>(false, next);
}

void SpecialOfferWindow::closeOffer(const std::string& storeId) {
    auto* const open = WindowManager::get<SpecialOfferWindow>(false);
    SpecialOfferManager* const offers = SpecialOfferManager::Instance;
    if (!offers) return;
    // Brings the list up to date first, as the redraw below reads it.
    offers->forcedRrefresh();
    if (!open || !open->isActive()) return offers->showNext();
    reportPurchase(storeId);
    // The player bought something other than what is on view, so the window keeps its offer.
    if (!open->target_ || open->target_->storeId.get() != storeId) return;
    // Without the parameter, DoInvalidate turns to the running offers, and leaves if there are
    // none.
    open->clearParam();
    open->InvalidateNow();
}

void SpecialOfferWindow::Show(bool show) {
    // Forgotten when hidden, so an offer that is shown again later counts as new to the window.
    if (!show) target_ = nullptr;
    ModalWindow::Show(show);
}

// False means that the window is still open and a question has been asked instead. Only a new
// offer with a limit of exactly 1 does that. A yes ends in leave(), not here, so it is not asked
// twice.
bool SpecialOfferWindow::Close() {
    const StoreData* const entry = entryOf(target_);
    const bool isAsked = isActive() && panel1->isActive() && entry && entry->restrictLimit == 1;
    if (isAsked) {
        OnDoNotBuy();
        return false;
    }
    leave();
    return true;
}

void SpecialOfferWindow::leave() {
    target_ = nullptr;
    // The base class is named on purpose: the window's own Close calls leave(), and the two would
    // call each other without end.
    ModalWindow::Close();
    if (SpecialOfferManager* const offers = SpecialOfferManager::Instance) offers->showNext();
}

// --- The way there ---

void SpecialOfferBadge::onCreate() {
    listen(SpecialOfferManager::changed, [this] { show(); });
    // changed fires only when something differs, so a badge created later has to fetch the present
    // state itself.
    show();
}

void SpecialOfferBadge::show() {
    object()->parent()->setActive(SpecialOfferManager::isShowAbleSpOffers());
    UITimeUpdater::SetRemainTimePlane(remainTime, SpecialOfferManager::getNextRemainTime(), true, "!!!!!");
}

} // namespace game
