/*
 * Lets the player pick equipment and food for a pet or vehicle, previews the growth and sends the
 * meal to the server in batches. The selection lives in selectGrid->accumList; OnAccum turns it
 * into accumExp_, and a redraw lets the gauge run to the new amount. Confirming copies the
 * selection into meal_, which shrinks with each answered request until nothing is left to pack.
 * Code that changes the selection must count it again, or the preview and the limit no longer fit
 * what is chosen.
 */
#include "client/skills/pets/PetLevelUpWidget.h"

#include <algorithm>

#include "client/answers/Unanswered.h"
#include "client/inventory/filter/ItemFilterTab.h"
#include "client/skills/pets/Companions.h"
#include "client/ui/motion/ScaleTween.h"
#include "client/ui/toasts/Hint.h"
#include "client/ui/windows/Window.h"
#include "client/widgets/skills/LevelEffects.h"
#include "data/characters/levels/LevelTable.h"
#include "data/items/ItemData.h"
#include "engine/scene/Particles.h"
#include "records/team/items/ItemMaterialList.h"
#include "records/team/items/ItemSchema.h"
#include "state/companions/CompanionGrowth.h"
#include "state/companions/CompanionMeal.h"

namespace game {

AUTHORED(PetLevelUpWidget, WidgetBase, icon, expSlider, expSliderAdded, tmp_expLabel, tmp_levelBefore,
         tmp_levelAfter, selectGrid, rows<ItemIconWidget>(selectedGrid), btn_Ok, btn_Reset,
         optional(levelUpEff), optional(expUpEff), optional(filterTab))
AUTHORED(VehicleLevelUpWidget, WidgetBase, icon, expSlider, expSliderAdded, tmp_expLabel, tmp_levelBefore,
         tmp_levelAfter, selectGrid, rows<ItemIconWidget>(selectedGrid), btn_Ok, btn_Reset,
         optional(levelUpEff), optional(expUpEff), optional(filterTab))

using EngineHelper::setActive;

// A null effect counts as false here, so widgets without the optional effect skip it.
static void play(SceneObject* effect) {
    if (setActive(effect, effect)) LevelEffects::playAnew(effect->getInTree<Particles>(true));
}

template <class Row>
void CompanionLevelUpWidget<Row>::onCreate() {
    onClick(btn_Ok, [this] { OnConfirm(); });
    onClick(btn_Reset, [this] { OnReset(); });
    if (filterTab) filterTab->containAction = [this] { onClickAutoAllExp(); };
}

// A null companion just hides the panel. Otherwise the gauge and the level start at the
// companion's present values, so the first drawing has no run and no level animation.
template <class Row>
void CompanionLevelUpWidget<Row>::Set(const Companion& companion) {
    if (!companion) return Show(false);
    fed_ = companion;
    accumExp_ = 0;
    meal_.clear();
    fromExp_ = shownExp_ = fed_->exp;
    shownLevel_ = growth().level();
    selectGrid->Init(this, [this] { SetSelectItemList(); });
    setActive(levelUpEff, false);
    setActive(expUpEff, false);
    Show(true);
}

template <class Row>
void CompanionLevelUpWidget<Row>::Show(bool show) {
    // Dropping the meal stops the chain of requests: the next answer finds nothing left to send.
    if (!show) meal_.clear();
    WidgetBase::Show(show);
}

// --- What it may get ---

template <class Row>
CompanionGrowth CompanionLevelUpWidget<Row>::growth() const {
    // Starts from the present experience on each call, so callers get a fresh sum to add to. A
    // companion must be set.
    return {Companions<Row>::name, gradeOf(*fed_), fed_->exp};
}

// Counts single pieces, as each chosen piece of a material is an entry of its own.
static int32_t countOf(const MaterialAccumGrid::Things& things, int32_t type) {
    return static_cast<int32_t>(std::ranges::count_if(things, [=](const auto& each) {
        const auto* const piece = dynamic_cast<const MaterialSchema*>(each.get());
        return piece && piece->type() == type;
    }));
}

// Lists what can be eaten: equipment, and stacks piece by piece. Of very large stacks only a part is listed.
template <class Row>
void CompanionLevelUpWidget<Row>::SetSelectItemList() {
    constexpr int32_t mostPieces = 1000;
    const Inventory& bag = mine().inventory;
    const Things& taken = selectGrid->accumList;
    std::vector<std::shared_ptr<ItemSchema>> items;
    std::ranges::copy_if(bag.items, std::back_inserter(items), [&](const auto& item) {
        // Equipment is compared by pointer, so an item already chosen is not offered again.
        // Materials are handled by number below.
        return CompanionMeal::isSpare(mine(), *item) && std::ranges::find(taken, item) == taken.end();
    });
    std::vector<std::shared_ptr<MaterialSchema>> pieces;
    for (const auto& stack : bag.stackables) {
        const ItemData* const data = stack->data();
        if (!data || data->kindType != ItemKindType::ExpPet || !CompanionMeal::isFood(*data)) continue;
        // With 5 in the stack and 2 chosen, 3 are listed; with 1500 and 20 chosen, 1000 of the
        // remaining 1480. A result of zero or less lists none.
        const int32_t left = std::min(stack->num - countOf(taken, stack->type()), mostPieces);
        for (int32_t i = 0; i < left; ++i) {
            pieces.push_back(std::make_shared<MaterialSchema>(stack->teamId, stack->type(), 1));
        }
    }
    selectGrid->SetListUpdate(std::move(items), std::move(pieces));
}

// The chosen things as a list: equipment first, then each material once with its number.
static ItemMaterialList listOf(const MaterialAccumGrid::Things& things) {
    ItemMaterialList list;
    for (const auto& each : things) {
        if (const auto item = std::dynamic_pointer_cast<ItemSchema>(each)) list.AddItem(item, 0);
    }
    for (const auto& each : things) {
        const auto piece = std::dynamic_pointer_cast<MaterialSchema>(each);
        // The first piece of a material brings the number of all its pieces, so later ones are
        // skipped. The pieces A, B, A become A with 2 and B with 1.
        if (!piece || list.hasMaterial(*piece, 1)) continue;
        list.AddMaterial(piece, countOf(things, piece->type()), true, 0);
    }
    return list;
}

// Adds up the experience in the order in which things are eaten: what one brings may depend on the level
// reached by then.
static void eatAll(CompanionGrowth& growth, const MaterialAccumGrid::Things& things) {
    listOf(things).forEach([&](int32_t type, int32_t num) {
        if (const ItemData* const data = Data::GetItemData(type)) growth.eat(*data, num);
    });
}

// Returns whether more can be eaten; callers here pass that on to MaxExpCheck. The sum is made
// anew from the whole list, so it is right after removals too.
template <class Row>
bool CompanionLevelUpWidget<Row>::OnAccum(const Things& accumList) {
    CompanionGrowth grown = growth();
    eatAll(grown, accumList);
    accumExp_ = grown.gained();
    this->Invalidate();
    return !grown.isGrownUp();
}
template <class Row>
void CompanionLevelUpWidget<Row>::AccumFinish() {
    play(expUpEff);
}

// Fills up on top of what is already chosen. It reads filterTab without a test, which holds
// because that tab is what calls it.
template <class Row>
void CompanionLevelUpWidget<Row>::onClickAutoAllExp() {
    if (!fed_) return;
    if (selectGrid->isMaxExp) return Toast::ShowMsg(hint("feed.enough"));
    Things& taken = selectGrid->accumList;
    CompanionGrowth grown = growth();
    eatAll(grown, taken);
    const std::size_t before = taken.size();
    const auto take = [&](const auto& things) {
        for (const auto& each : things) {
            // Tested before each thing, so the last one taken may bring more than was needed, but
            // none follows it.
            if (grown.isGrownUp()) return;
            grown.eat(*each->data());
            taken.push_back(each);
        }
    };
    take(filterTab->GetItemList(selectGrid->pieces()));
    take(filterTab->GetItemList(selectGrid->items()));
    // Counts once more in the order of eating, with equipment first, whereas the loop above took
    // food first. This count is the one shown.
    selectGrid->MaxExpCheck(OnAccum(taken));
    if (taken.size() > before) return AccumFinish();
    if (selectGrid->isMaxExp) Toast::ShowMsg(hint("feed.enough"));
}

// Erases by pointer, so one piece goes and others of the same material stay. The new count can
// lift the limit again.
template <class Row>
void CompanionLevelUpWidget<Row>::remove(const std::shared_ptr<ISchema>& thing) {
    std::erase(selectGrid->accumList, thing);
    selectGrid->MaxExpCheck(OnAccum(selectGrid->accumList));
}
template <class Row>
void CompanionLevelUpWidget<Row>::OnReset() {
    accumExp_ = 0;
    selectedGrid->setPos(0);
    selectGrid->ResetAccum();
    this->Invalidate();
}

// --- What is shown ---

// Unselects things that were sold, used up or put on meanwhile.
template <class Row>
void CompanionLevelUpWidget<Row>::leaveOutWhatIsGone() {
    const Inventory& bag = mine().inventory;
    std::map<int32_t, int32_t> taken; // pieces of each material
    // Pieces are counted as they are met: with 3 chosen and 2 left in the bag, the third goes. The
    // map is captured by reference, so copies of the predicate made by the algorithm share one
    // count.
    const auto isGone = [&](const std::shared_ptr<ISchema>& each) {
        if (const auto* const item = dynamic_cast<const ItemSchema*>(each.get()))
            return !bag.findItem(item->Id) || !CompanionMeal::isSpare(mine(), *item);
        const int32_t type = dynamic_cast<const MaterialSchema&>(*each).type();
        return ++taken[type] > bag.countMaterial(type);
    };
    if (std::erase_if(selectGrid->accumList, isGone) > 0) OnAccum(selectGrid->accumList);
}

template <class Row>
void CompanionLevelUpWidget<Row>::DoInvalidate() {
    if (!fed_) return;
    // Comes first, so that the grids, the buttons and the gauge below show the cleaned selection.
    leaveOutWhatIsGone();
    icon->Set(fed_, true);
    setActive(icon->riding, false);
    selectGrid->DoInvalidate();
    showFed();
    GUIHelper::SetInteractable(btn_Ok, !selectGrid->accumList.empty());
    GUIHelper::SetInteractable(btn_Reset, !selectGrid->accumList.empty());
    // The new run starts at the amount on display. A change in the middle of a run therefore goes
    // on from there without a jump.
    fromExp_ = shownExp_;
    progress_ = 0;
    showProgress(shownExp_);
}

template <class Row>
void CompanionLevelUpWidget<Row>::showFed() {
    selectedGrid->SetData2<ItemIconWidget>(
        selectGrid->accumList, [this](const std::shared_ptr<ISchema>& thing, ItemIconWidget& tile, bool) {
            if (const auto item = std::dynamic_pointer_cast<ItemSchema>(thing)) {
                tile.Set(item, true);
            } else {
                tile.Set(std::dynamic_pointer_cast<MaterialSchema>(thing), 1, true);
                // Each tile stands for one piece, so a number would say nothing.
                setActive(tile.tmp_num, false);
            }
            // The tile holds its own reference to the thing, so it knows what to take back without
            // relying on its position in the list.
            tile.callback = [this, thing](ItemIconWidget&) { remove(thing); };
        });
}

template <class Row>
void CompanionLevelUpWidget<Row>::onFrame() {
    WidgetBase::onFrame();
    if (progress_ >= 1 || !fed_) return;
    constexpr float seconds = 1;
    progress_ = std::min(progress_ + FrameLoop::deltaTime() / seconds, 1.0f);
    // Widened before adding, as the sum of two 32-bit amounts may not fit. It is read anew in each
    // frame, so a change of the experience during the run is followed.
    const int64_t to = int64_t{fed_->exp} + accumExp_;
    // From 100 to 300, a progress of 0.25 shows 150. The last step takes the exact end, since the
    // float product may be rounded.
    showProgress(
        progress_ < 1 ? fromExp_ + static_cast<int64_t>(progress_ * static_cast<float>(to - fromExp_)) : to);
}

template <class Row>
void CompanionLevelUpWidget<Row>::showProgress(int64_t exp) {
    constexpr std::string_view curve = Companions<Row>::name;
    const GradeType grade = gradeOf(*fed_);
    const int32_t before = growth().level(), after = Data::LevelTable()->GetLevel(curve, exp, grade);
    shownExp_ = exp;
    GUIHelper::setInt(tmp_levelBefore, before);
    GUIHelper::setInt(tmp_levelAfter, after);
    // The label moves just when the shown level rises above the last one shown, not on the way
    // down or on a redraw at the same level.
    if (before < after && shownLevel_ < after) {
        ScaleTween::Play(tmp_levelAfter->object(), 1.3f, 1, 0.3f, false, EaseValue::Method::EaseInOut);
    }
    shownLevel_ = after;
    // Within the same level, one gauge shows what is there and the other what would be added. Once
    // a higher level is reached, the old share belongs to a level already passed, so its gauge is
    // emptied.
    after == before ? GUIHelper::SetExp(curve, grade, fed_->exp, nullptr, expSlider)
                    : GUIHelper::setValue(expSlider, 0);
    GUIHelper::SetExp(curve, grade, exp, tmp_expLabel, expSliderAdded);
}

// --- The meal ---

template <class Row>
void CompanionLevelUpWidget<Row>::OnConfirm() {
    if (!fed_ || selectGrid->accumList.empty()) return;
    // A copy: the selection stays visible until the answers take things out of it.
    meal_ = selectGrid->accumList;
    feedNextBatch();
}

// The two requests name their id field differently; these overloads let the template below fill
// either.
static uint64_t& fedId(NetMsg::LevelUpPet& request) {
    return request.petId;
}
static uint64_t& fedId(NetMsg::LevelUpVehicle& request) {
    return request.vehicleId;
}

// Feeds as much as one request may name, and then the rest while the panel is open. What is eaten leaves the
// list, also when a later request is refused.
template <class Row>
void CompanionLevelUpWidget<Row>::feedNextBatch() {
    using Request = typename Companions<Row>::FeedRequest;
    Request request;
    fedId(request) = fed_->Id;
    // At least 1, so that a table value of zero or less still lets the meal go forward.
    const int32_t most = std::max(1, Data::LoadedTable<GameParameters>().MaxSellItemCount);
    // A negative result means that nothing was packed. This is the regular end of the chain as
    // well as the way out for an empty meal.
    if (listOf(meal_).pack(&request.itemUids.edit(), &request.materials.edit(), 0, most) < 0)
        return endMeal();
    // Holds a copy of the request, because the answer comes after this function has returned.
    // Equipment is matched by id, but materials by type, so all pieces of a packed type leave the
    // list together.
    const auto isEaten = [request](const std::shared_ptr<ISchema>& each) {
        const auto* const item = dynamic_cast<const ItemSchema*>(each.get());
        if (item) return std::ranges::count(request.itemUids, item->Id) > 0;
        const int32_t type = dynamic_cast<const MaterialSchema&>(*each).type();
        return std::ranges::any_of(request.materials,
                                   [=](const auto& eaten) { return eaten->type() == type; });
    };
    // The companion and its level are kept from the time of asking. If another one is being fed by
    // now, its selection is left alone; otherwise a risen level plays the effect and the next
    // batch follows.
    const auto answered = [this, isEaten, fed = fed_, before = fed_->GetLevel()](const auto&) {
        std::erase_if(meal_, isEaten);
        if (fed != fed_) return;
        std::erase_if(selectGrid->accumList, isEaten);
        if (before < fed_->GetLevel()) play(levelUpEff);
        feedNextBatch();
    };
    const auto refused = [this, isEaten](const ReqError&) {
        if (isLineLost()) std::erase_if(selectGrid->accumList, isEaten); // it may be, and would get more
        // The rest of the meal is given up, but what was not sent stays selected, so the player
        // can confirm again.
        meal_.clear();
        endMeal();
    };
    ask(this, request, answered, refused);
}

// Counts what is still selected, possibly nothing, so that the preview and the limit fit the
// companion's new state.
template <class Row>
void CompanionLevelUpWidget<Row>::endMeal() {
    selectGrid->MaxExpCheck(OnAccum(selectGrid->accumList));
    selectGrid->DoInvalidate();
    selectedGrid->setPos(0);
}

// The member functions are defined here and not in the header, so both kinds must be instantiated
// here. Another Row would need a line of its own.
template class CompanionLevelUpWidget<PetSchema>;
template class CompanionLevelUpWidget<VehicleSchema>;

} // namespace game
