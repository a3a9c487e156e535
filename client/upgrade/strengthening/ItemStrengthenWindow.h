#pragma once

#include <vector>

#include "client/inventory/details/ItemAbilityWidget.h"
#include "client/ui/routines/GlobalRoutine.h"
#include "client/upgrade/ItemUpgradeWindow.h"
#include "client/upgrade/pickers/MaterialSelectGrid.h"
#include "data/growth/ItemStrengthenResult.h"
#include "engine/ui/Canvas.h"
#include "messages/growth/StrengthenItem.h"

namespace game {

// Raises the strengthen level of an item by one. The player chooses the stone for it and, where that can go
// wrong, one that guards the item. How it went is told by ItemStrengthenResultEff or, in short, here.
class ItemStrengthenWindow : public ItemUpgradeWindow, public MaterialSelectGrid::Handler {
public:
    std::vector<Ref<Canvas>> canvas_array; // drawn over the HUD
    Ref<Label> tmp_name, tmp_before, tmp_after, tmp_successRate;
    // What a failure may do: how likely it is, and whether the guard makes that less.
    Ref<Label> damageProb, downProb, destroyProb;
    Ref<SceneObject> damageProbGuarded, downProbGuarded, destroyProbGuarded;
    Ref<MaterialSelectGrid> selectGrid, guardGrid;
    Ref<ItemIconWidget> durabledownGuardItem; // the chosen guard
    Ref<Label> tmp_durabledownGuardItem;      // its name; may be absent
    Ref<ItemAbilityWidget> abilBefore, abilAfter;

    // --- How it went, in short. A tap on what covers the window ends that ---
    Ref<TabMenu> tabShortMode;
    Ref<SceneObject> successEff, failEff;
    Ref<Label> tmp_success, tmp_fail, damagedEff, downEff, destroyEff;
    Ref<SceneObject> btnSuccess, btnDamaged, btnDown, btnDestoryed;
    float delayForDestroyEffect = 1; // seconds until a destroyed item vanishes

    ItemType GetStrengthenStoneType() const { return selectGrid->GetSelected(); } // None for none
    ItemType GetGuardStoneType() const { return guardGrid->GetSelected(); }

    // Its param is the item.
    void Show(bool show) override;
    bool Close() override;
    void DoInvalidate() override;
    void OnBtn() override;
    void onChanged() override;
    void onCreate() override;
    COMPONENT

private:
    using Result = NetMsg::StrengthenItem::Result;

    void offerStones();
    void offerTutorials();
    bool ShowStrengthenBeginnerTutorial();
    ItemIconWidget* FindSelectableStone() const;
    void press();

    bool isMax() const;
    bool IsGuardItemAvailable() const; // one helps at the next level
    ItemType usableGuard() const;      // the chosen one if it helps, else None
    void ShowCannotGuardWarning();     // also when there is none left
    void OnDurabledownGuardClicked();

    void showLevels(bool there);
    void showChances(bool there);
    void showGuard();
    void offerButton(bool there);

    void SendRequest();
    GlobalRoutine answered(const Result& reply, int32_t before, ItemType stone);
    void shortResult(int32_t before, const ItemSchema& after);
    void showResult(bool shown);
    void onClickBlock();
    void OnResultEffClosed();

    ItemStrengthenResult result_ = ItemStrengthenResult::Success; // the last one since it was opened
    int64_t destroyAfterTick_ = 0;                                // then a destroyed item vanishes
    bool isGuardUsedUp_ = false; // by the last attempt: he may not be asked before the next one
};

} // namespace game
