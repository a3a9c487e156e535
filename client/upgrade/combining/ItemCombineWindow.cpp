/*
 * Combines materials by a recipe: the player picks its tab, gathers materials and confirms, an
 * effect plays, and only then does the request go out. The selection in selectedMaterials_ is what
 * the rest hangs on. Each change to it ends in Invalidate, and DoInvalidate trims it to what the
 * player still owns before it shows tries, price, boost and button. The request carries copies, so
 * that a later change of the selection doesn't reach it. The reply empties the selection and opens
 * one of three panels.
 */
#include "client/upgrade/combining/ItemCombineWindow.h"

#include <algorithm>

#include "client/answers/Unanswered.h"
#include "client/inventory/rewards/RewardWidget.h"
#include "client/net/stores/IStore.h"
#include "client/news/events/GlobalDropManager.h"
#include "client/texts/ItemDescTool.h"
#include "client/texts/PetDescTool.h"
#include "client/texts/VehicleDescTool.h"
#include "client/ui/windows/Modal.h"
#include "client/ui/windows/Window.h"
#include "client/widgets/skills/LevelEffects.h"
#include "data/craft/ItemCombineTable.h"
#include "data/items/ItemData.h"
#include "engine/device/Input.h"
#include "engine/scene/Particles.h"
#include "records/team/items/ItemSchema.h"
#include "records/team/items/MaterialSchema.h"
#include "records/team/pets/PetSchema.h"
#include "records/team/pets/VehicleSchema.h"
#include "state/rewards/RewardInfo.h"
#include "state/rewards/RewardInfoUtil.h"

namespace game {

AUTHORED(ItemCombineWindow, WidgetWindow, MatCountForTry, MaxTryCount, MaxMaterialType, combineEffDuration,
         tabs, itemSelect, rows<ItemIconWidget>(selectedMaterialGrid), probability, combineCount,
         boostItemNum, priceWidget, targetIcon, boostItem, btnConfirm, Btn_AutoSelect, itemCombineEff,
         itemCombineTouchBlock, within(failedRoot, Btn_CloseFailed),
         within(resultRoot, result, resultName, Btn_CloseResult),
         within(multiResultObj, multiResultGrid, Btn_CloseMultiResult))

using EngineHelper::setActive;

std::string ItemCombineWindow::TabData::getText() const {
    return textOf("combinetabs", data.id);
}

void ItemCombineWindow::onCreate() {
    onClick(btnConfirm, [this] { OnConfirm(); });
    onClick(Btn_AutoSelect, [this] { OnAutoSelect(); });
    onClick(Btn_CloseFailed, [this] { setActive(failedRoot, false); });
    onClick(Btn_CloseResult, [this] { setActive(resultRoot, false); });
    onClick(Btn_CloseMultiResult, [this] { setActive(multiResultObj, false); });
}

void ItemCombineWindow::Show(bool show) {
    // Opening and closing both reset the window, so that no panel, effect or touch block of an
    // earlier visit remains.
    works_ = false;
    for (SceneObject* const each : {failedRoot.get(), resultRoot.get(), multiResultObj.get(),
                                    itemCombineEff.get(), itemCombineTouchBlock.get()}) {
        setActive(each, false);
    }
    if (show) {
        std::vector<std::shared_ptr<TabData>> recipes;
        for (const ItemCombineData* const each : Data::LoadedTable<ItemCombineTable>().GetAll()) {
            recipes.push_back(std::make_shared<TabData>(*each));
        }
        tabs->init<TabData>([this](const std::shared_ptr<TabData>& tab) { OnTabSelected(*tab); }, 0, recipes);
    }
    WidgetWindow::Show(show);
}

// Changing the recipe empties the selection, because materials chosen for one recipe need not be
// valid for another.
void ItemCombineWindow::OnTabSelected(const TabData& tab) {
    selected_ = &tab.data;
    Clear();
}
void ItemCombineWindow::Clear() {
    selectedMaterials_.clear();
    itemSelect->SetHandler(itemSelect->Tab_All, {}, this, false);
    Invalidate();
}

// --- Materials ---

int32_t ItemCombineWindow::GetMaterialCount() const {
    int32_t sum = 0;
    for (const auto& each : selectedMaterials_) sum += each->num;
    return sum;
}
int32_t ItemCombineWindow::GetMaterialCount(int32_t type) const {
    // The first match is the whole count, since add keeps a single entry for each type.
    const auto found = std::ranges::find(selectedMaterials_, type, &MaterialSchema::type);
    return found == selectedMaterials_.end() ? 0 : (*found)->num;
}

// Tells how many of a stack can still be chosen: 20 for a stack of 50 when 30 of that type are
// selected, and 0 for a material that the recipe doesn't take.
int32_t ItemCombineWindow::filter(const MaterialSchema& material) {
    const ItemData* const data = material.data();
    const bool fits = selected_ && data && selected_->IsValidMaterial(*data);
    return fits ? material.num - GetMaterialCount(material.type()) : 0;
}
bool ItemCombineWindow::isSelectedOnlyOne(const MaterialSchema& material) {
    return material.num == 1;
}

// Fails only for a new type when MaxMaterialType types are already chosen. A type that is in the
// list just grows, even when the list is full.
bool ItemCombineWindow::add(int32_t type, int32_t count) {
    const auto found = std::ranges::find(selectedMaterials_, type, &MaterialSchema::type);
    if (found != selectedMaterials_.end()) {
        (*found)->num += count;
        return true;
    }
    if (std::ssize(selectedMaterials_) >= MaxMaterialType) return false;
    // This is a record of its own, so that changing its count leaves the player's stack as it is.
    selectedMaterials_.push_back(std::make_shared<MaterialSchema>(0, type, count));
    return true;
}

// Cuts the total down to MaxMatCount, beginning with the type chosen last, and tells whether there
// was anything to cut. With a limit of 100 and counts of 98, 4 and 3 the excess is 5: the last
// entry goes, the 4 becomes 2, and 98 and 2 remain.
bool ItemCombineWindow::ReduceSelectedMat() {
    int32_t excess = GetMaterialCount() - MaxMatCount();
    const bool wasTooMuch = excess > 0;
    while (excess > 0) {
        MaterialSchema& last = *selectedMaterials_.back();
        const int32_t cut = std::min(excess, last.num);
        last.num -= cut;
        excess -= cut;
        if (last.num == 0) selectedMaterials_.pop_back();
    }
    return wasTooMuch;
}

// Adds a material, at most one more than all tries together can take, so that sums stay small.
void ItemCombineWindow::onSelected(const std::shared_ptr<MaterialSchema>& material) {
    // The one extra is what makes the excess visible. With a limit of 100, a stack of 500 adds
    // 101, is cut back to 100 and brings up the notice; an amount capped at 100 would be cut
    // without a word.
    if (!add(material->type(), std::min(material->num, MaxMatCount() + 1))) {
        return Toast::ShowMsg(Toast::KeyWithParam("combine.maxitemtype", {MaxMaterialType}));
    }
    if (ReduceSelectedMat()) Toast::ShowMsg(Toast::KeyWithParam("combine.maxtrycount", {MaxMatCount()}));
    Invalidate();
}

void ItemCombineWindow::OnAutoSelect() {
    for (const auto& each : std::vector(itemSelect->getFullResMaterials())) {
        // What is already chosen is subtracted, so that pressing the button again doesn't count it
        // twice: of 30 owned with 10 chosen, 20 are added.
        const int32_t left = mine().inventory.countMaterial(each->type()) - GetMaterialCount(each->type());
        // Stops at the first type that finds no place, or once the total passes the limit. In the
        // second case the excess is already cut when the loop ends.
        if (!add(each->type(), std::min(left, MaxMatCount() + 1)) || ReduceSelectedMat()) break;
    }
    Invalidate();
}

void ItemCombineWindow::removeSelected(const std::shared_ptr<MaterialSchema>& material) {
    std::erase(selectedMaterials_, material);
    Invalidate();
}

// --- What is shown ---

// Unselects materials that were sold or used up meanwhile.
void ItemCombineWindow::leaveOutWhatIsGone() {
    for (const auto& each : selectedMaterials_) {
        // With 30 chosen and 12 left the entry falls to 12; with none left it falls to 0 and is
        // erased below.
        each->num = std::min(each->num, mine().inventory.countMaterial(each->type()));
    }
    std::erase_if(selectedMaterials_, [](const auto& each) { return each->num < 1; });
}

void ItemCombineWindow::DoInvalidate() {
    if (!selected_) return;
    // This comes first because the tries, and with them price, boost and button, depend on the
    // selection. The list of materials follows, since its filter subtracts what is selected.
    leaveOutWhatIsGone();
    itemSelect->DoInvalidate();
    // Must precede the probability, as it can switch useBoost_ off.
    showBoost();
    const float hotTime = GlobalDropManager::hotTimeItemCombineRate();
    GUIHelper::setPercent(probability, selected_->CalcSuccessProb(useBoost_, hotTime), -1, true);
    targetIcon->Set(selected_->icon, 0);
    GUIHelper::setFormat(combineCount, tries());
    // With no tries yet the price of a single one is shown.
    priceWidget->Set(PriceInfo(selected_->priceType, selected_->price), std::max(tries(), 1));
    offerButton();
    showSelected();
}

void ItemCombineWindow::showSelected() {
    // One place more than the chosen types, up to the maximum: with a maximum of 5, two types give
    // three places and five types give five.
    const auto places = [this] {
        return std::min(static_cast<int32_t>(selectedMaterials_.size()) + 1, MaxMaterialType);
    };
    selectedMaterialGrid->SetData3(places, [this](int32_t idx, SceneObject& cell, bool) {
        auto* const tile = cell.get<ItemIconWidget>();
        cell.setActive(tile);
        if (!tile) return;
        if (idx >= std::ssize(selectedMaterials_)) return tile->Clear(ItemIconWidget::State::Empty1);
        // The callback below holds this pointer rather than the index, which would mean another
        // material once an earlier entry is removed.
        const auto chosen = selectedMaterials_[idx];
        tile->Set(chosen, chosen->num, true);
        tile->callback = [this, chosen](ItemIconWidget&) { removeSelected(chosen); };
    });
    selectedMaterialGrid->setPos(places() - 1);
}

void ItemCombineWindow::showBoost() {
    const int32_t type = ItemCombining::boostItem(), owned = mine().inventory.countMaterial(type);
    // Only a stock of zero switches the boost off here. If some are left but too few for the
    // tries, it stays on and offerButton objects.
    if (owned == 0) useBoost_ = false;
    boostItem->Set(ItemType{type}, true);
    boostItem->SetSelected(useBoost_);
    boostItem->callback = [this](ItemIconWidget&) { OnBoostClicked(); };
    GUIHelper::setGrayScale(boostItem->icon, !useBoost_);
    GUIHelper::setRate(boostItemNum, owned, tries());
}

static StoreMenuCategory boostMenu() {
    return IStore::get().FindMenuCategory(ItemType{ItemCombining::boostItem()},
                                          StoreMenuCategory::Consumption);
}

void ItemCombineWindow::OnBoostClicked() {
    const int32_t owned = mine().inventory.countMaterial(ItemCombining::boostItem());
    // Each try takes one boost, so that 3 tries with 2 owned lead to the shop. Switching it off is
    // possible with any stock.
    if (!useBoost_ && owned < tries()) {
        ButtonHandler::OnGoToShop("gotoshop_combineboost", boostMenu());
        return;
    }
    useBoost_ = !useBoost_;
    Invalidate();
}

// Needs a selected recipe, which DoInvalidate has made sure of. The conditions are materials,
// boost and price, and the last two each bring a way to the shop.
void ItemCombineWindow::offerButton() {
    using Checker = ButtonHandler::Checker;
    const RewardType type = selected_->priceType;
    const int32_t owned = mine().inventory.countMaterial(ItemCombining::boostItem());
    GUIHelper::SetInteractable(
        btnConfirm, need(tries() > 0, "combine.insufficient_materials"),
        Checker(!useBoost_ || owned >= tries(), Toast::Key("combine.insufficient_boost"),
                [] { return ButtonHandler::OnGoToShop_Material(boostMenu()); }),
        Checker(type, int64_t{selected_->price} * tries(), Toast::Key(format("Insufficient{0}", type)),
                [type] { return ButtonHandler::OnGoToShop(type); }));
}

// --- The work ---

void ItemCombineWindow::OnConfirm() {
    // While the effect runs, works_ turns down a second press. After that, mustWait does so until
    // the request is answered.
    if (works_ || !selected_ || ContentLocks::get().isLock(ContentLockType::ItemCombine, true)) return;
    if (mustWait<NetMsg::CombineItem>()) return; // the answer may come while he watches the next work
    NetMsg::CombineItem request;
    request.combineId = selected_->id;
    for (const auto& each : selectedMaterials_) { // he may choose others while it is under way
        request.materials.edit().push_back(std::make_shared<MaterialSchema>(*each));
    }
    request.useBoost = useBoost_;
    start(CoOnConfirm(std::move(request)));
}

// Takes the request by value, because the routine goes on after OnConfirm has returned and a
// reference to its local would then be dead.
Routine ItemCombineWindow::CoOnConfirm(NetMsg::CombineItem request) {
    // Counted before the first wait, so that the boost check and the choice of the result panel
    // use the number of tries at the start.
    const int32_t count = tries();
    works_ = true;
    setActive(itemCombineTouchBlock, true);
    setActive(itemCombineEff, true);
    LevelEffects::playAnew(itemCombineEff->getInTree<Particles>(true));
    co_await nextFrame(); // the press that has begun it skips nothing
    float elapsed = 0;
    // Ends when combineEffDuration has passed or the pointer goes down, whichever is first. Either
    // way the request follows, so a press shortens the effect but doesn't cancel the work.
    while (elapsed < combineEffDuration && !Input::wentDown(Key::pointer)) {
        co_await nextFrame();
        elapsed += FrameLoop::deltaTime();
    }
    works_ = false;
    setActive(itemCombineEff, false);
    setActive(itemCombineTouchBlock, false);
    // The stock may have shrunk during the effect. If 5 tries find only 4 boosts, nothing is sent
    // and the selection stays as it is.
    if (request.useBoost && mine().inventory.countMaterial(ItemCombining::boostItem()) < count) {
        Toast::ShowMsg(Toast::Key("combine.insufficient_boost"));
        co_return;
    }
    const auto answered = [this, count](const NetMsg::CombineItem::Result& reply) {
        // Empties the selection before the result is shown, so that the same materials aren't
        // still offered for the next work.
        Clear();
        showResult(reply.reward.get(), count > 1);
    };
    ask(this, request, answered, [this](const ReqError& error) {
        // After any other error the selection is kept, and the player can try again with it.
        if (isLineLost()) Clear(); // it may be done, and would be done with as many others
        tellsIfLost(Toast::Key("unanswered"))(error);
    });
}

// --- How it went ---

void ItemCombineWindow::showResult(const RewardInfo* reward, bool multi) {
    if (reward && RewardInfoUtil::IsEmpty(reward, RewardFlag::All))
        return; // it comes by mail, as he was told
    // No reward at all means failure, whatever the number of tries. Otherwise several tries open
    // the grid, even if just one of them brought something, and a single try opens the panel with
    // one icon.
    SceneObject* const panel = !reward ? failedRoot.get() : multi ? multiResultObj.get() : resultRoot.get();
    if (reward && multi) RewardWidget::Set(reward, multiResultGrid, RewardWidget::GridOption::All, true);
    if (reward && !multi) showFirst(*reward);
    Modal::instance()->Show(*panel, object());
}

// Shows the first thing of the result, which is a material in most cases.
void ItemCombineWindow::showFirst(const RewardInfo& reward) {
    // The kinds are tried in a fixed order, and the first that isn't empty supplies both icon and
    // name. A reward with a pet and points therefore shows the pet alone.
    std::string name;
    if (!reward.materials->empty()) {
        const auto& stack = reward.materials->front();
        result->Set(stack, stack->num, true);
        name = ItemDescTool::BuildName(ItemType{stack->type()}, true);
    } else if (!reward.items->empty()) {
        result->Set(reward.items->front(), true);
        name = ItemDescTool::BuildName(ItemType{reward.items->front()->type}, true);
    } else if (!reward.pets->empty()) {
        result->Set(reward.pets->front());
        name = PetDescTool::buildName(*reward.pets->front()->type);
    } else if (!reward.vehicles->empty()) {
        result->Set(reward.vehicles->front());
        name = VehicleDescTool::buildName(*reward.vehicles->front()->type);
    } else if (const auto& points = *reward.points->vals; !points.empty()) {
        result->SetPoint(points.front().type, points.front().point);
        name = textOf("pointnames", points.front().type);
    }
    resultName->setText(name);
}

} // namespace game
