/*
 * Runs the combining of pets or vehicles, from the choice of a grade to the display of the result.
 * Set picks a grade and shows the widget; the grid then asks back through RefreshItems and
 * GetCheckers what to list and what may be selected. Changes of selection or scroll lead to
 * DoInvalidate, which recomputes the tries, the button's conditions and the chance. onCombine
 * sends only full groups, and its reply rebuilds the grid and puts the remainder back. The
 * selection lives in the grid and the scroll in the client's saved data, so both are read afresh
 * where they are needed.
 */
#include "client/skills/pets/PetCombineWidget.h"

#include <algorithm>

#include "client/app/storage/ClientSaveData.h"
#include "client/news/events/GlobalDropManager.h"
#include "client/skills/pets/Companions.h"
#include "client/store/results/StoreResultWindow.h"
#include "client/ui/tabs/ItemTabs.h"
#include "client/ui/windows/Window.h"
#include "data/items/ItemData.h"
#include "data/parameters/GameParameters.h"

namespace game {

AUTHORED(PetCombineWidget, WidgetBase, gradeTabs, selectGrid, rows<PetBtn>(selecteds), tmp_reqnum,
         tmp_selectgrade, probDist, Btn_AutoSelect, btn_combine, boostObj, boostScrollObj,
         rows<ItemIconWidget>(boostScrollGrid), boostIcon, boostNum, sufficientColor, insufficientColor)
AUTHORED(VehicleCombineWidget, WidgetBase, gradeTabs, selectGrid, rows<VehicleBtn>(selecteds), tmp_reqnum,
         tmp_selectgrade, probDist, Btn_AutoSelect, btn_combine, boostObj, boostScrollObj,
         rows<ItemIconWidget>(boostScrollGrid), boostIcon, boostNum, sufficientColor, insufficientColor)

using EngineHelper::setActive;

template <class Row>
static std::string toastOf(const char* what) {
    return format("{0}combine.{1}", Companions<Row>::name, what);
}

template <class Row>
void CompanionCombineWidget<Row>::onCreate() {
    onClick(btn_combine, [this] { onCombine(); });
    onClick(Btn_AutoSelect, [this] { onAutoSelect(); });
}

// --- The grade ---

template <class Row>
const CombineInfo* CompanionCombineWidget<Row>::rule() const {
    // A rule that requires no material counts as none. Callers divide by reqNum once they have a
    // rule, so it must be above 0.
    const CombineInfo* const rule = Companions<Row>::combining(selectedGrade_);
    return rule && rule->reqNum > 0 ? rule : nullptr;
}

template <class Row>
void CompanionCombineWidget<Row>::Set(std::function<void()> onCombined) {
    TabDataGrade::List offered = TabDataGrade::Grades();
    std::erase_if(offered, [](const auto& each) { return !Companions<Row>::combining(each->grade); });
    const auto isSelected = [this](const auto& each) { return each->grade == selectedGrade_; };
    const auto found = std::ranges::find_if(offered, isSelected);
    const auto place = found == offered.end() ? 0 : static_cast<int32_t>(found - offered.begin());
    gradeTabs->init<TabDataGrade>(
        [this](const std::shared_ptr<TabDataGrade>& tab) { SelectGrade(tab->grade); }, place, offered);
    // A grade chosen earlier is kept if it is still offered. Otherwise, as on the first opening
    // when it is None, the first offered grade is taken, which matches tab 0 above. C merely
    // stands in when nothing is offered.
    if (found == offered.end()) selectedGrade_ = offered.empty() ? GradeType::C : offered.front()->grade;
    SelectGrade(selectedGrade_);
    combineResultCallback_ = std::move(onCombined);
    this->Show(true);
}

template <class Row>
void CompanionCombineWidget<Row>::SelectGrade(GradeType grade) {
    // Must be stored before the grid is initialized, since rule() and the filter behind
    // RefreshItems both depend on it.
    selectedGrade_ = grade;
    selectGrid->template Init<Row>(this);
    if (setActive(tmp_reqnum, rule())) GUIHelper::setFormat(tmp_reqnum, rule()->reqNum);
    GUIHelper::setFormat(tmp_selectgrade, toText(grade));
    this->Invalidate();
}

// --- What may be combined ---

template <class Row>
bool CompanionCombineWidget<Row>::filter(const Row& companion) const {
    // Shared by the grid's list and GetCombineableCount, so that both judge companions by the same
    // conditions.
    return gradeOf(companion) == selectedGrade_ && canCombine(mine(), companion);
}
template <class Row>
void CompanionCombineWidget<Row>::RefreshItems(std::vector<Companion>& items) {
    std::ranges::copy_if(Companions<Row>::owned(), std::back_inserter(items),
                         [this](const Companion& each) { return filter(*each); });
}

template <class Row>
ButtonHandler::Checkers CompanionCombineWidget<Row>::GetCheckers(const Row& companion) {
    using Checker = ButtonHandler::Checker;
    if (!rule()) return {std::make_shared<Checker>(false)};
    // One that is already selected passes even when the selection is full, or it could not be
    // tapped to take it out again. With a maximum of 12 and 12 selected, a thirteenth is refused,
    // but those 12 still respond.
    const bool fits =
        selectGrid->isSelected(companion.Id) || selectGrid->GetSelectedCount() < rule()->MaxMaterialNum();
    return {
        std::make_shared<Checker>(need(companion.Id != Companions<Row>::usedId(), toastOf<Row>("equipped"))),
        std::make_shared<Checker>(need(fits, toastOf<Row>("full")))};
}

template <class Row>
void CompanionCombineWidget<Row>::onAutoSelect() {
    if (!rule()) return;
    selectGrid->SetDefaultSelect(rule()->MaxMaterialNum());
    // Done at once and not deferred, because DoRecombine presses the combine button right after
    // this, and the button's conditions are set in DoInvalidate.
    this->InvalidateNow();
}

// --- What is shown ---

template <class Row>
std::vector<ItemType> CompanionCombineWidget<Row>::offeredScrolls() const {
    const bool isLocked = ContentLocks::get().isLock(Companions<Row>::boostLock, false);
    return rule() && !isLocked ? *rule()->boostScrolls : std::vector<ItemType>();
}

static int32_t countOf(ItemType type) {
    return type == ItemType::None ? 0 : mine().inventory.countMaterial(static_cast<int32_t>(type));
}

template <class Row>
void CompanionCombineWidget<Row>::DoInvalidate() {
    const std::vector<ItemType> scrolls = offeredScrolls();
    ItemType chosen{Companions<Row>::savedScroll.get()};
    // Forgets a saved scroll that this grade does not offer, or that is locked. onCombine takes
    // the scroll from the saved value, so clearing only the local variable would still send it.
    if (std::ranges::count(scrolls, chosen) == 0 && chosen != ItemType::None) {
        chosen = ItemType::None;
        Companions<Row>::savedScroll.set(0);
    }
    // The grid is brought up to date before its count is read, as the tries and the button depend
    // on that count.
    selectGrid->InvalidateAndRelease();
    const int32_t count = selectGrid->GetSelectedCount(), required = rule() ? rule()->reqNum : 0;
    // Rounds down to full groups: with 4 required and 11 selected there are 2 tries. Each try uses
    // one scroll, so the button then asks for at least 2 of the chosen kind.
    const int32_t tries = required > 0 ? count / required : 0;
    GUIHelper::SetInteractable(
        btn_combine, need(tries > 0, toastOf<Row>("needmaterial")),
        ButtonHandler::Checker(chosen == ItemType::None || countOf(chosen) >= tries,
                               Toast::Key("errormsgs", "insufficient_combineboostitem")));
    showSelected();
    showScrolls(scrolls, chosen, tries);
    const ItemData* const scroll = Data::GetItemData(chosen);
    const float bonus = GlobalDropManager::hotTimes().of(Companions<Row>::hotTime);
    // The hot-time bonus and the scroll's exp.val are added up before the rule computes the
    // chance. Without a scroll only the bonus counts, and without a rule the chance shown is 0.
    const float chance = rule() ? rule()->CalcProb(bonus + (scroll ? scroll->exp.val : 0)) : 0;
    GUIHelper::setPercentWithAutoPlaces(probDist, chance);
}

template <class Row>
void CompanionCombineWidget<Row>::showSelected() {
    using Tile = typename Companions<Row>::Tile;
    std::vector<Companion> chosen;
    for (const uint64_t id : selectGrid->GetSelectedItemIds()) {
        // An id that no longer belongs to one of the player's companions is left out of the tiles.
        if (const auto each = Companions<Row>::find(mine(), id)) chosen.push_back(each);
    }
    selecteds->SetData<Tile>(chosen, [this](const Companion&, Tile& tile) {
        tile.callback = [this](const Companion& tapped) {
            selectGrid->RemoveSelected(tapped->Id);
            this->Invalidate();
        };
    });
}

template <class Row>
void CompanionCombineWidget<Row>::showScrolls(const std::vector<ItemType>& offered, ItemType chosen,
                                              int32_t need) {
    setActive(boostObj, !ContentLocks::get().isLock(Companions<Row>::boostLock, false));
    if (setActive(boostScrollObj, !offered.empty())) {
        // The values are captured by copy, because the callback set on a tile runs at a later tap,
        // when this call and its arguments are gone.
        boostScrollGrid->SetData2<ItemIconWidget>(
            offered, [=, this](ItemType each, ItemIconWidget& tile, bool) {
                tile.Set(static_cast<int32_t>(each), countOf(each));
                tile.SetSelected(each == chosen);
                tile.callback = [=, this](ItemIconWidget&) { SelectBoostScroll(each); };
            });
    }
    const bool isUsed = chosen != ItemType::None;
    if (setActive(boostIcon, isUsed)) boostIcon->Set(chosen, true);
    if (!setActive(boostNum, isUsed)) return;
    GUIHelper::setRate(boostNum, countOf(chosen), need);
    // With 2 tries and 1 scroll owned, the number takes insufficientColor. With nothing selected
    // need is 0, so it is never short.
    boostNum->color = countOf(chosen) < need ? insufficientColor : sufficientColor;
}

template <class Row>
void CompanionCombineWidget<Row>::SelectBoostScroll(ItemType scroll) {
    const auto type = static_cast<int32_t>(scroll);
    // Choosing the saved scroll again stores 0, which means none. The tiles and the icon follow in
    // the next DoInvalidate.
    Companions<Row>::savedScroll.set(Companions<Row>::savedScroll.get() == type ? 0 : type);
    this->Invalidate();
}

// --- The work ---

static void fill(NetMsg::CombinePet& request, List<uint64_t> ids, ItemType scroll) {
    request.materialPets = std::move(ids);
    request.boostItemScroll = scroll;
}
static void fill(NetMsg::CombineVehicle& request, List<uint64_t> ids, ItemType scroll) {
    request.materialVehicles = std::move(ids);
    request.boostScrollType = scroll;
}

// A reply without a reward counts as 0 gains. The number goes only to the combine event.
static int32_t gainsOf(const NetMsg::CombinePet::Result& reply) {
    return reply.reward ? static_cast<int32_t>(reply.reward->pets->size()) : 0;
}
static int32_t gainsOf(const NetMsg::CombineVehicle::Result& reply) {
    return reply.reward ? static_cast<int32_t>(reply.reward->vehicles->size()) : 0;
}

// Combines as many groups as there are. The rest, too few for another group, stay selected.
template <class Row>
void CompanionCombineWidget<Row>::onCombine() {
    using Request = typename Companions<Row>::CombineRequest;
    if (!rule() || ContentLocks::get().isLock(Companions<Row>::combineLock, true)) return;
    std::vector<uint64_t> ids = selectGrid->GetSelectedItemIds();
    // Cuts off the remainder: with 4 required and 11 ids, 11 % 4 is 3, so the last 3 go to rest, 8
    // are sent and tries is 2. The rest is copied before the erase, which removes those ids and
    // invalidates the iterator.
    const auto end = ids.end() - std::ssize(ids) % rule()->reqNum;
    const std::vector<uint64_t> rest(end, ids.end());
    ids.erase(end, ids.end());
    if (ids.empty()) return;
    // Counted before the ids are moved into the request, which leaves the vector without a
    // dependable size.
    const auto tries = static_cast<int32_t>(ids.size()) / rule()->reqNum;
    Request request;
    fill(request, std::move(ids), ItemType{Companions<Row>::savedScroll.get()});
    ask(this, request, [this, rest, tries](const typename Request::Result& reply) {
        Companions<Row>::combined(static_cast<int32_t>(selectedGrade_), tries, gainsOf(reply));
        // The player may have closed this by now. After repeated tries it is hidden behind the last result.
        const bool wasOpen = this->isActive() || WindowManager::isOpened<StoreResultWindow>(false);
        this->Show(false);
        // Runs when the result window is closed, perhaps long after this reply. The Ref is tested
        // because the widget may be gone by then, and wasOpen keeps a widget that the player had
        // closed from reappearing.
        const auto closed = [self = Ref(this), wasOpen] {
            if (self && wasOpen) self->Show(true);
        };
        const uint64_t mailbox = reply.mailId == 0 ? 0 : Session::teamId();
        const SystemMsgConfigs& news = Data::LoadedTable<GameParameters>().systemMsgConfigs;
        const auto isMaterial = [](const StoreResultElem& each) { return each.material != nullptr; };
        auto* const result = StoreResultWindow::showResultEff(
            reply.reward, mailbox, {.config = &news.combine, .onClosed = closed, .checkBottom = isMaterial});
        // The order matters: the grid is first rebuilt from what the player owns now, then the
        // unused ids are selected again, and only then are the numbers and the button recomputed
        // from that selection.
        SelectGrade(selectedGrade_);
        selectGrid->AddSelecteds(rest);
        this->InvalidateNow();
        if (result) result->SetRecombine(this);
        if (combineResultCallback_) combineResultCallback_();
    });
}

// Works from all that the player owns and not from the selection, rounding down: 11 that fit with
// 4 required give 2. It is 0 for a grade without a rule.
template <class Row>
int32_t CompanionCombineWidget<Row>::GetCombineableCount() const {
    if (!rule()) return 0;
    const auto there = std::ranges::count_if(Companions<Row>::owned(),
                                             [this](const Companion& each) { return filter(*each); });
    return static_cast<int32_t>(there) / rule()->reqNum;
}

// Selects and presses the button as the player does, with all the checks of that.
template <class Row>
void CompanionCombineWidget<Row>::DoRecombine() {
    // The selection has to come first, since the button's conditions are judged by it. The press
    // then reaches onCombine through the handler set in onCreate.
    onAutoSelect();
    if (auto* const button = btn_combine->object()->template get<ButtonHandler>()) button->onClick();
}

// The member functions are defined in this source file, so both versions are instantiated here for
// other files that include just the header. Another Row would need its own line.
template class CompanionCombineWidget<PetSchema>;
template class CompanionCombineWidget<VehicleSchema>;

} // namespace game
