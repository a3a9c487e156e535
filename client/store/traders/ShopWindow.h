#pragma once

#include <vector>

#include "client/field/npcs/LobbyNpc.h"
#include "client/hud/dialogs/Dialog.h"
#include "client/ui/windows/Parts.h"

namespace game {

class ShopDetailWidget;
class StoreData;

// What somebody in the field offers, whose id is the parameter. It stays closed when he is not there or is no
// such person, and closes when the hero walks away from him.
class ShopWindow : public WidgetWindow {
public:
    // --- From the template; all but the first may be absent ---
    Ref<Dialog> dialog; // what he says
    Ref<Button> btnClose;
    Ref<SmartGrid> grid;             // of StoreListItem
    Ref<ShopDetailWidget> detailWnd; // what was tapped in it

    LobbyNpc* Seller() const { return seller_; } // null before the first time, and once he has gone

    bool closeOthers() const override { return false; }
    bool shouldBeOnCloseBtnList() const override { return true; }
    void Show(bool show) override;
    bool Close() override;
    void onCreate() override;
    void onFrame() override;
    COMPONENT

protected:
    virtual bool FilterError(const LobbyNpc& seller) const = 0; // he is not of the kind that this is for
    static bool isTrader(const LobbyNpc& seller);               // who always stands there, with goods
    bool talks() const;                                         // he has something to say
    void talk();                                                // he begins anew
    std::vector<const StoreData*> goods() const;                // that he has now
    bool FindSeller(); // that of the parameter; false when there is none

private:
    bool isNear() const;

    Ref<LobbyNpc> seller_;
};

} // namespace game
