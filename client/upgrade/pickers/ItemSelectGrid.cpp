/*
 * Shows things of several kinds in one grid and, if the layout has a second grid, the chosen ones
 * there. A supplier for each kind fetches its list from a handler and keeps what is chosen; the
 * window part adds up their counts and turns the place of a cell into a supplier and an index. A
 * tap changes the choice inside a supplier, which then calls onChanged on the handler and leaves
 * the redraw to it. Changes made through ItemSelectGrid itself redraw at once and do not call
 * onChanged. Init comes first, since it binds the grids to the suppliers.
 */
#include "client/upgrade/pickers/ItemSelectGrid.h"

#include <algorithm>
#include <unordered_set>

#include "client/inventory/icons/ItemIconWidget.h"
#include "client/inventory/picking/ItemSplitWidget.h"
#include "client/ui/motion/AlphaTween.h"
#include "client/ui/windows/Window.h"
#include "records/team/items/ItemSchema.h"
#include "records/team/items/MaterialSchema.h"
#include "records/team/pets/PetSchema.h"
#include "records/team/pets/VehicleSchema.h"

namespace game {

AUTHORED(ItemSelectGrid, WidgetBase, rows<ItemIconWidget>(listGrid), optional(selectedGrid))

using AddIcon = ItemIconWidget::AddIcon;
using Thing = std::shared_ptr<TeamUniqueElementSchemaBase>;

// The things of one kind: what there is, and what is chosen.
class ItemSelectGrid::IListSupplier {
public:
    virtual ~IListSupplier() = default;
    virtual int32_t GetSelectedCount() const = 0;
    virtual int32_t GetNotSelectedCount() const = 0; // all in the list, the chosen ones too
    virtual void RefreshList() = 0;
    virtual void ClearSelected() = 0;
    virtual void ReleaseMissing() = 0; // what the list has not
    virtual void SetNotSelectedIcon(ItemIconWidget& icon, int32_t place) = 0;
    virtual void SetSelectedIcon(ItemIconWidget& icon, int32_t place) = 0;
    virtual bool IsSelected(uint64_t id) const = 0;
    virtual void GetSelected(Selected& all) const = 0;
    // Only for items. Materials have nothing to do here.
    virtual int32_t SetDefaultSelect(int32_t /*maxCount*/) { return 0; } // how many are chosen then
    virtual void AddSelecteds(const std::unordered_set<uint64_t>& /*ids*/) {}
    virtual void RemoveSelected(uint64_t /*id*/) {}
    virtual void GetSelectableItems(std::vector<Thing>& /*all*/) const {}
    virtual void SetSelectedCount(int32_t /*count*/) {} // only of materials

protected:
    // Shows whether the thing can be selected. If a check fails, a tap tells why.
    static void enable(ItemIconWidget& icon, const ButtonHandler::Checkers& checkers, bool isSelected) {
        const bool enabled = std::ranges::all_of(checkers, [](const auto& each) { return each->Check(); });
        GUIHelper::SetInteractable(icon.object(), checkers);
        // The mark for release wins over the checks, so a selected thing shows Minus even if it
        // could not be added now.
        icon.addIcon.SetState(isSelected ? AddIcon::Minus : enabled ? AddIcon::Plus : AddIcon::Disabled);
    }
};

// What both kinds of things have: a list from the window, and what is chosen of it.
template <class T>
class ItemSelectGrid::ListOf : public IListSupplier {
public:
    explicit ListOf(Handler<T>* handler) : handler_(handler) {}

    int32_t GetSelectedCount() const override { return static_cast<int32_t>(selecteds_.size()); }
    int32_t GetNotSelectedCount() const override { return static_cast<int32_t>(items_.size()); }
    void RefreshList() override {
        // Emptied before the handler is tested, so a handler that has gone leaves an empty list
        // and not an old one. The choice is not touched here.
        items_.clear();
        if (handler_) handler_->RefreshItems(items_);
    }
    void ClearSelected() override { selecteds_.clear(); }

protected:
    Ref<Handler<T>> handler_;
    // items_ is refilled at a refresh while selecteds_ outlives it, so a chosen thing may be
    // missing from the list until ReleaseMissing runs.
    std::vector<std::shared_ptr<T>> items_, selecteds_;
};

// --- Things with an id of their own ---

static void show(ItemIconWidget& icon, const std::shared_ptr<ItemSchema>& item) {
    icon.Set(item, true);
}
static void show(ItemIconWidget& icon, const auto& companion) {
    icon.Set(companion);
}

template <class T>
class ItemSelectGrid::ListSupplier : public ListOf<T> {
    using ListOf<T>::handler_, ListOf<T>::items_, ListOf<T>::selecteds_;

public:
    using ListOf<T>::ListOf, ListOf<T>::GetSelectedCount, ListOf<T>::GetNotSelectedCount;

    void SetNotSelectedIcon(ItemIconWidget& icon, int32_t place) override {
        const auto& entry = items_[place];
        show(icon, entry);
        this->enable(icon, handler_->GetCheckers(*entry), IsSelected(entry->Id));
        icon.callback = [this](ItemIconWidget& tapped) { OnListItemClicked(tapped.ID()); };
    }
    // Shows a selected thing. If the list does not have it any more, its place stays empty.
    void SetSelectedIcon(ItemIconWidget& icon, int32_t place) override {
        const auto& chosen = selecteds_[place];
        const bool isThere = std::ranges::find(items_, chosen) != items_.end();
        show(icon, isThere ? chosen : nullptr);
        icon.addIcon.SetState(AddIcon::Minus);
        // The id is copied, because chosen refers into selecteds_ and release erases that entry.
        icon.callback = [this, id = chosen->Id](ItemIconWidget&) { release(id); };
    }

    void ReleaseMissing() override {
        // This compares pointers, not ids: if the handler lists a new object with the same id, the
        // old one counts as missing and is released.
        std::erase_if(selecteds_, [this](const auto& each) { return std::ranges::count(items_, each) == 0; });
    }
    bool IsSelected(uint64_t id) const override {
        return std::ranges::find(selecteds_, id, &T::Id) != selecteds_.end();
    }
    void GetSelected(Selected& all) const override {
        all.things.insert(all.things.end(), selecteds_.begin(), selecteds_.end());
    }
    void GetSelectableItems(std::vector<Thing>& all) const override {
        all.insert(all.end(), items_.begin(), items_.end());
    }

    int32_t SetDefaultSelect(int32_t maxCount) override {
        // Tries the first maxCount entries of the list and adds to what is chosen already. With a
        // maxCount of 3, nothing chosen and the second entry refused by CheckToAdd, the first and
        // third are taken and 2 is returned. A maxCount of 0 or less adds nothing.
        for (int32_t i = 0; i < std::min(maxCount, GetNotSelectedCount()); ++i) {
            if (GetSelectedCount() >= maxCount) break;
            if (!IsSelected(items_[i]->Id) && handler_->CheckToAdd(*items_[i]))
                selecteds_.push_back(items_[i]);
        }
        return GetSelectedCount();
    }
    void AddSelecteds(const std::unordered_set<uint64_t>& ids) override {
        // Walking the list and not the ids means that unknown ids are ignored and the choice
        // follows the order of the list. CheckToAdd is not asked here.
        for (const auto& each : items_) {
            if (ids.contains(each->Id) && !IsSelected(each->Id)) selecteds_.push_back(each);
        }
    }
    void RemoveSelected(uint64_t id) override {
        std::erase_if(selecteds_, [id](const auto& each) { return each->Id == id; });
    }

private:
    void OnListItemClicked(uint64_t id) {
        if (IsSelected(id)) return release(id);
        // The entry is looked up by id, since the list may have been refilled after the icon was
        // drawn.
        const auto found = std::ranges::find(items_, id, &T::Id);
        if (found == items_.end()) return;
        // A copy of the pointer keeps the entry alive even if items_ is refilled during the check.
        const auto entry = *found;
        if (!handler_->CheckToAdd(*entry)) return;
        selecteds_.push_back(entry);
        handler_->onChanged();
    }
    void release(uint64_t id) {
        // RemoveSelected alone is silent, as the grid uses it too and redraws by itself; after a
        // tap the handler has to be told.
        RemoveSelected(id);
        handler_->onChanged();
    }
};

// --- Materials, with the number that is chosen of each ---

class ItemSelectGrid::ListSupplierMaterial : public ListOf<MaterialSchema>,
                                             public std::enable_shared_from_this<ListSupplierMaterial> {
public:
    using ListOf::ListOf;

    void SetNotSelectedIcon(ItemIconWidget& icon, int32_t place) override {
        const auto& stack = items_[place];
        // Shows what is left of the stack: with 3 chosen out of 10 the icon says 7.
        icon.Set(stack, unchosenOf(*stack), true);
        // A stack is passed as not selected even if some of it is chosen, because another tap here
        // adds more. Releasing is done in the grid of chosen things.
        enable(icon, handler_->GetCheckers(*stack), false);
        icon.callback = [this](ItemIconWidget& tapped) { OnListItemClicked(tapped.material()); };
    }
    void SetSelectedIcon(ItemIconWidget& icon, int32_t place) override {
        const auto& chosen = selecteds_[place];
        // The chosen entry is an object of its own with its own number, so the stack to draw is
        // found by type. If it has gone, null is passed.
        const auto stack = std::ranges::find(items_, chosen->type(), &MaterialSchema::type);
        icon.Set(stack == items_.end() ? nullptr : *stack, chosen->num, true);
        icon.addIcon.SetState(AddIcon::Minus);
        // Releases the whole chosen number of this type at once. The type is copied because the
        // tap erases the entry that chosen refers to.
        icon.callback = [this, type = chosen->type()](ItemIconWidget&) {
            std::erase_if(selecteds_, [type](const auto& each) { return each->type() == type; });
            handler_->onChanged();
        };
    }

    void ReleaseMissing() override {
        std::erase_if(selecteds_, [this](const auto& each) {
            const auto stack = std::ranges::find(items_, each->type(), &MaterialSchema::type);
            // The test also corrects the number: 5 chosen from a stack that has shrunk to 3 become
            // 3. A stack that has gone gives 0, and the entry is erased.
            each->num = stack == items_.end() ? 0 : std::min(each->num, (*stack)->num);
            return each->num < 1;
        });
    }
    // For materials the id is taken to be the type, as stacks are told apart by type throughout
    // this class.
    bool IsSelected(uint64_t id) const override { return selectedOf(static_cast<int32_t>(id)) != nullptr; }
    void GetSelected(Selected& all) const override {
        all.materials.insert(all.materials.end(), selecteds_.begin(), selecteds_.end());
    }
    void SetSelectedCount(int32_t count) override {
        selecteds_.clear();
        for (const auto& stack : items_) {
            // The count applies to each stack and not to the sum: a count of 5 takes 3 from a
            // stack of 3 and 5 from a stack of 8. A count of 0 leaves nothing chosen.
            const int32_t chosen = std::min(count, stack->num);
            if (chosen > 0) selecteds_.push_back(std::make_shared<MaterialSchema>(0, stack->type(), chosen));
        }
    }

private:
    std::shared_ptr<MaterialSchema> selectedOf(int32_t type) const {
        const auto found = std::ranges::find(selecteds_, type, &MaterialSchema::type);
        return found == selecteds_.end() ? nullptr : *found;
    }
    int32_t unchosenOf(const MaterialSchema& stack) const {
        const auto chosen = selectedOf(stack.type());
        return stack.num - (chosen ? chosen->num : 0);
    }

    void OnListItemClicked(const std::shared_ptr<MaterialSchema>& stack) {
        // The handler says how many of the unchosen rest may be added. If it is more than one, the
        // player is asked for a number; a single one is added at once if CheckToAdd agrees; with 0
        // the tap does nothing.
        const int32_t most = stack ? handler_->CountToAdd(*stack, unchosenOf(*stack)) : 0;
        if (most > 1) {
            // The supplier may be gone when the player answers, so it is held weakly.
            // weak_from_this needs a shared_ptr as owner, which supplierOf provides.
            ItemSplitWidget::Ask(stack, 1, most, [self = weak_from_this(), stack](int32_t count) {
                if (const auto there = self.lock()) there->AddToSelected(*stack, count);
            });
        } else if (most == 1 && handler_->CheckToAdd(*stack)) {
            AddToSelected(*stack, 1);
        }
    }
    // Some of the stack may have gone while the player was asked.
    void AddToSelected(const MaterialSchema& stack, int32_t count) {
        count = std::min(count, unchosenOf(stack));
        // The number is now cut to what is left, so it may have become 0, and the handler may have
        // gone since the question was asked.
        if (count < 1 || !handler_) return;
        if (const auto chosen = selectedOf(stack.type())) {
            chosen->num += count;
        } else {
            // A new object is made and the stack itself is not stored, because num of a chosen
            // entry is changed later and the stack has to keep its own number.
            selecteds_.push_back(std::make_shared<MaterialSchema>(0, stack.type(), count));
        }
        handler_->onChanged();
    }
};

template <class T>
std::shared_ptr<ItemSelectGrid::IListSupplier> ItemSelectGrid::supplierOf(Handler<T>* handler) {
    if constexpr (std::is_same_v<T, MaterialSchema>) {
        return std::make_shared<ListSupplierMaterial>(handler);
    } else {
        return std::make_shared<ListSupplier<T>>(handler);
    }
}
// The supplier classes are defined in this file, so the template has to be instantiated here.
// Another kind of thing needs a line of its own, or its callers will not link.
template std::shared_ptr<ItemSelectGrid::IListSupplier> ItemSelectGrid::supplierOf(Handler<ItemSchema>*);
template std::shared_ptr<ItemSelectGrid::IListSupplier> ItemSelectGrid::supplierOf(Handler<PetSchema>*);
template std::shared_ptr<ItemSelectGrid::IListSupplier> ItemSelectGrid::supplierOf(Handler<VehicleSchema>*);
template std::shared_ptr<ItemSelectGrid::IListSupplier> ItemSelectGrid::supplierOf(Handler<MaterialSchema>*);

// --- Both grids ---

void ItemSelectGrid::Init(Suppliers suppliers) {
    suppliers_ = std::move(suppliers);
    const auto bind = [this](SmartGrid& grid, bool chosen, auto count) {
        grid.useRows<ItemIconWidget>();
        // A function and not a number is handed over, so the total can be asked for again after
        // the suppliers have changed. count is a pointer to a member function, which lets one
        // binding serve both grids.
        const auto all = [this, count] {
            int32_t sum = 0;
            for (const auto& each : suppliers_) sum += (*each.*count)();
            return sum;
        };
        grid.SetData3(all, [=, this](int32_t idx, SceneObject& cell, bool) { showCell(cell, idx, chosen); });
    };
    // Cells that still fade belong to the former contents, so they are reset before the grids are
    // bound anew.
    clearTween();
    bind(*listGrid, false, &IListSupplier::GetNotSelectedCount);
    if (selectedGrid) bind(*selectedGrid, true, &IListSupplier::GetSelectedCount);
    DoInvalidate();
}

// Fills a cell. The things of all kinds are listed one kind after the other.
void ItemSelectGrid::showCell(SceneObject& cell, int32_t place, bool chosen) {
    auto* const icon = cell.get<ItemIconWidget>();
    cell.setActive(icon);
    if (!icon) return;
    // Looping over a copy keeps the suppliers alive and the loop valid even if drawing an icon
    // leads to another Init.
    for (const auto& each : Suppliers(suppliers_)) {
        const int32_t count = chosen ? each->GetSelectedCount() : each->GetNotSelectedCount();
        if (place < count) {
            return chosen ? each->SetSelectedIcon(*icon, place) : each->SetNotSelectedIcon(*icon, place);
        }
        // Makes the place relative to the next supplier. With 4 items followed by 3 pets, place 5
        // is not below 4, becomes 1 and means the second pet.
        place -= count;
    }
}

void ItemSelectGrid::DoInvalidate() {
    // Fetches the lists but keeps the choice, even of things that have gone; InvalidateAndRelease
    // is the one that drops those.
    for (const auto& each : suppliers_) each->RefreshList();
    draw();
}

void ItemSelectGrid::InvalidateAndRelease() {
    if (!tweenObjs_.empty()) return; // what was given is seen to the end
    for (const auto& each : suppliers_) {
        // The list has to be fresh before ReleaseMissing compares the choice with it.
        each->RefreshList();
        each->ReleaseMissing();
    }
    draw();
}

void ItemSelectGrid::draw() {
    listGrid->Refresh(true);
    if (selectedGrid) selectedGrid->Refresh(true);
}

void ItemSelectGrid::Show(bool show) {
    if (show) listGrid->Init();
    WidgetBase::Show(show);
}

bool ItemSelectGrid::Close() {
    clearTween();
    return WidgetBase::Close();
}

// --- What is chosen ---

int32_t ItemSelectGrid::GetSelectedCount() const {
    int32_t sum = 0;
    for (const auto& each : suppliers_) sum += each->GetSelectedCount();
    return sum;
}
bool ItemSelectGrid::isSelected(uint64_t id) const {
    return std::ranges::any_of(suppliers_, [id](const auto& each) { return each->IsSelected(id); });
}

ItemSelectGrid::Selected ItemSelectGrid::GetSelectedIdsAndMats() const {
    Selected all;
    for (const auto& each : suppliers_) each->GetSelected(all);
    return all;
}
std::vector<uint64_t> ItemSelectGrid::GetSelectedItemIds() const {
    std::vector<uint64_t> ids;
    for (const auto& each : GetSelectedIdsAndMats().things) ids.push_back(each->Id);
    return ids;
}
std::vector<std::shared_ptr<ItemSchema>> ItemSelectGrid::GetSelectedItems() const {
    std::vector<std::shared_ptr<ItemSchema>> items;
    for (const auto& each : GetSelectedIdsAndMats().things) {
        items.push_back(std::dynamic_pointer_cast<ItemSchema>(each));
        // A chosen pet or vehicle ends up here, so this method is meant for grids whose things are
        // items. Materials do not matter, as they are kept apart from things.
        if (!items.back()) throw InvalidCastException("Specified cast is not valid.");
    }
    return items;
}
std::vector<Thing> ItemSelectGrid::GetSelectableItems() const {
    std::vector<Thing> all;
    for (const auto& each : suppliers_) each->GetSelectableItems(all);
    return all;
}

void ItemSelectGrid::SetDefaultSelect(int32_t maxCount) {
    // Things are picked from the lists, so these are fetched first; the handler may have other
    // things by now.
    for (const auto& each : suppliers_) each->RefreshList();
    // The suppliers share the limit in their order. With a maxCount of 5 and 3 chosen in the
    // first, the second gets 2. Earlier choices count too, and materials return 0 and so use up
    // nothing.
    for (const auto& each : suppliers_) maxCount -= each->SetDefaultSelect(maxCount);
    DoInvalidate();
}
void ItemSelectGrid::ClearSelected() {
    for (const auto& each : suppliers_) each->ClearSelected();
    DoInvalidate();
}
void ItemSelectGrid::AddSelecteds(const std::vector<uint64_t>& ids) {
    const std::unordered_set<uint64_t> wanted(ids.begin(), ids.end());
    for (const auto& each : suppliers_) each->AddSelecteds(wanted);
    DoInvalidate();
}
void ItemSelectGrid::RemoveSelecteds(const std::vector<uint64_t>& ids) {
    for (const auto& each : suppliers_) {
        for (const uint64_t id : ids) each->RemoveSelected(id);
    }
    DoInvalidate();
}

void ItemSelectGrid::SetSelectedCount(int32_t count) {
    for (const auto& each : suppliers_) each->RefreshList();
    // Suppliers of things with an id ignore this; those of materials replace their whole choice.
    for (const auto& each : suppliers_) each->SetSelectedCount(count);
    DoInvalidate();
}

// --- Fading ---

void ItemSelectGrid::SetStartImprinting(float seconds) {
    // A layout without the grid of chosen things has no fading at all, not even in the list.
    if (!selectedGrid) return;
    // Ends a fade that is still under way, so that no cell is entered twice.
    clearTween();
    for (SceneObject* each : selectedGrid->Objs()) tweenObjs_.push_back(each);
    // A chosen thing is seen in both grids, so its cell in the list has to fade along with the
    // other.
    for (SceneObject* each : listGrid->Objs()) {
        const auto* const icon = each->get<ItemIconWidget>();
        if (icon && isSelected(icon->ID())) tweenObjs_.push_back(each);
    }
    for (const auto& each : tweenObjs_) {
        auto& fade = each->need<AlphaTween>();
        fade.autoPlay = false; // the cell comes again
        fade.duration = seconds;
        fade.Play();
    }
}

void ItemSelectGrid::clearTween() {
    // The exchange empties tweenObjs_, which also lets InvalidateAndRelease work again, as it does
    // nothing while cells are listed there. A cell may have been destroyed in the meantime, hence
    // the test.
    for (const auto& each : std::exchange(tweenObjs_, {})) {
        if (!each) continue;
        each->get<AlphaTween>()->Reset();
        // The cell stays hidden after its reset, so the thing does not flash up again; showCell
        // switches it on when it is next filled.
        each->setActive(false);
    }
}

} // namespace game
