#pragma once

#include <string>
#include <vector>

#include "client/store/offers/SpecialOfferManager.h"
#include "client/ui/windows/Parts.h"
#include "client/widgets/labels/PriceWidget.h"

namespace game {

// What a special offer looks like, with what can be done about it.
class SpecialOfferPanel : public WidgetBase {
public:
    Ref<Label> tmp_title, tmp_desc;
    Ref<Image> offerBannerImg;
    Ref<PriceWidget> priceOffer; // may be absent, as all buttons
    Ref<Button> Btn_BuyIt, Btn_Detail, Btn_DontBuy, Btn_Close;

    void Set(const SpecialOfferPopupData& offer);
    COMPONENT
};

// One of the offers that run.
class SpecialOfferTabData : public Component {
public:
    Ref<TabMenu> tab;
    Ref<Label> tmp_text, remainTime;
    COMPONENT
};

// A new special offer, or those that run: what players find behind the button of the main menu.
class SpecialOfferWindow : public ModalWindow {
public:
    Ref<SpecialOfferPanel> panel1, panel2, panel3; // a new offer, one that runs, a way to the store
    Ref<SceneObject> tabs;                         // of those that run,
    Ref<SmartGrid> managedSpOffers;                // in this list

    // The next one that is due or, if so asked, those that run. None when there is nothing, and the open one
    // as it is.
    static SpecialOfferWindow* ShowOffer(bool showManaged);
    // Closes the offer of an entry that the player has bought in the store.
    static void closeOffer(const std::string& storeId);

    void OnBuy();
    void OnGotoStore();
    void OnDoNotBuy();
    void OnDoNotOpenToday();
    void OnShowDetail();

    void Show(bool show) override;
    bool Close() override; // one that comes once is refused first
    void DoInvalidate() override;
    void onCreate() override;
    void onEnable() override;
    COMPONENT

private:
    using Offer = SpecialOfferPopupData;

    void show(const SpecialOfferPanel* panel);
    void OnShowFirst(const Offer& offer);
    void OnShowRemains();
    void spOfferCancel(bool closeIt);
    void leave(); // the next one may come

    const Offer* target_ = nullptr;
    bool isNew_ = false;
};

// Beside the button of the main menu: it is there while offers run, with the time until the first one ends.
class SpecialOfferBadge : public Component {
public:
    Ref<Label> remainTime;

    void onCreate() override;
    COMPONENT

private:
    void show();
};

} // namespace game
