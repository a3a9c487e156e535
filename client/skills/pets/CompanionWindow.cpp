/*
 * Runs the window in which players look through their pets or vehicles, choose one, and lock,
 * sell, combine or feed it. One template serves both kinds, with Companions<Row> supplying what
 * differs. The shared state is _selected: taps change it, and DoInvalidate replaces it once it is
 * no longer owned, then passes it to the panel, the model viewer and an open feeding panel. While
 * a sale is active, taps go to the sale instead. The panels for selling, combining and feeding may
 * be null, so the code tests them before use.
 */
#include "client/skills/pets/CompanionWindow.h"

#include <algorithm>

#include "client/app/storage/HeroDependency.h"
#include "client/hud/tutorials/TutorialMgr.h"
#include "client/skills/pets/Companions.h"
#include "client/ui/windows/InnerPanel.h"
#include "client/ui/windows/Ways.h"
#include "client/ui/windows/Window.h"
#include "core/text/NumberText.h"
#include "core/text/TextUtil.h"

namespace game {

AUTHORED(CompanionWindowBase, WidgetWindow, optional(objSubBg), list, Tab_SortDesc, Tab_Lock, Btn_SummonStone,
         Btn_SummonShop, Btn_Sell, Btn_Combine, Btn_Feed, modelViewer)

using EngineHelper::setActive;

template <class Row>
void CompanionWindow<Row>::onCreate() {
    list->template useRows<typename Companions<Row>::Tile>();
    onClick(Btn_SummonStone, [] { leadTo({Companions<Row>::summonWindow}); });
    leads(Btn_SummonShop, {"StoreWindow"},
          [] { ButtonHandler::DoGoToShop(Companions<Row>::storeMenu, nullptr); });
    onClick(Btn_Sell, [this] { OnSell(); });
    onClick(Btn_Combine, [this] { OnCombine(); });
    onClick(Btn_Feed, [this] { OnFeed(); });
    // The casts give both panels one type, as the braced list requires. A kind without such a
    // panel yields null and is passed over.
    for (WidgetBase* const over :
         {static_cast<WidgetBase*>(combination()), static_cast<WidgetBase*>(feeding())}) {
        if (over) InnerPanel::on(over, [over] { over->Close(); });
    }
    Tab_Lock->callback = [this](TabMenu&) { OnLockToggle(); };
    // The tab is toggled before the redraw, since Sort reads its state. Tab_Lock above is not
    // toggled by hand; it follows the companion's flag.
    Tab_SortDesc->callback = [this](TabMenu& tab) {
        TabMenu::Toggle(tab);
        Invalidate();
    };
}

// The newest one that the player has seen in the window; 0 for none.
template <class Row>
static uint64_t latestOf(const TeamInfo& team) {
    uint64_t latest = 0;
    tryParse(ClientSaveData::HeroDependency::Get(team.Id(), Companions<Row>::saved), latest);
    return latest;
}
template <class Row>
static int32_t hasNew(const TeamInfo& team) {
    // The result is 1 or 0, not a count. With 40 saved and companions 38 and 41 owned, it is 1.
    // The saved id is read once, before the search starts.
    return std::ranges::any_of(Companions<Row>::owned(), [latest = latestOf<Row>(team)](const auto& each) {
        return each->Id > latest;
    });
}

// --- Shown and hidden ---

template <class Row>
void CompanionWindow<Row>::Show(bool show) {
    if (show) {
        // Closing the sale first leaves no filter, so the list below is sorted and drawn without
        // marks from an earlier sale.
        closeModes();
        // Has to be read before rememberLatest() overwrites the saved id. With 40 saved and 43 the
        // newest, 41 to 43 keep their badges during this visit, while 43 is saved for the next.
        latestSeen_ = latestOf<Row>(mine());
        _selected = Companions<Row>::usedOrFirst();
        InvalidateList();
        list->setPos(0);
        if (_selected) offerTutorials();
        rememberLatest();
        BGLayer* const behind = WindowManager::instance() ? WindowManager::instance()->bg.get() : nullptr;
        // Moves the background into the layer behind the windows, once; later openings find it
        // there already.
        if (objSubBg && behind && objSubBg->parent() != behind->object()) {
            objSubBg->setParent(behind->object(), false);
        }
    } else {
        modelViewer->Cleanup();
    }
    // After the move the background is no longer a child of this window, so it has to be switched
    // on and off separately.
    setActive(objSubBg, show);
    WidgetWindow::Show(show);
}

template <class Row>
void CompanionWindow<Row>::closeModes() {
    // The sale, the overlays and the details are all closed, so the window returns to plain
    // browsing.
    if (auto* const open = sale(); open && open->isActive()) open->Show(false);
    closeOverlays();
    setActive(panel().detailPanel, false);
}

// Closes the panels for combining and feeding, which lie where the sale is shown.
template <class Row>
void CompanionWindow<Row>::closeOverlays() {
    if (auto* const open = combination(); open && open->isActive()) open->Show(false);
    if (auto* const open = feeding(); open && open->isActive()) open->Show(false);
}

// Remembers the newest one that the player has seen. Later ones get a badge.
template <class Row>
void CompanionWindow<Row>::rememberLatest() const {
    uint64_t latest = 0;
    // The highest id counts as the newest, which matches the comparison in hasNew. With nothing
    // owned, 0 is saved.
    for (const Companion& each : Companions<Row>::owned()) latest = std::max(latest, each->Id);
    ClientSaveData::HeroDependency::Set(mine().Id(), Companions<Row>::saved, toText(latest));
    // Comes after the new id is stored, because hasNew reads the stored one.
    NotifierManager::Notify(Companions<Row>::news);
}

static const Notifier PetNotifier(NotifyType::Pet, hasNew<PetSchema>);
static const Notifier VehicleNotifier(NotifyType::Vehicle, hasNew<VehicleSchema>);

template <class Row>
void CompanionWindow<Row>::processEndPeriodCheck() {
    closeModes();
    // Null gets past the test for the same companion in Select, so the choice falls back to the
    // one in use or the first, and a redraw follows.
    Select(nullptr);
}

template <class Row>
void CompanionWindow<Row>::offerTutorials() {
    constexpr TutorialInfoType lesson = Companions<Row>::lesson;
    // The lesson is set up only for players who come from wayThere. Info_19 at the end is asked
    // for in both cases.
    if (TutorialMgr::curDoneTutorialType == Companions<Row>::wayThere) {
        TutorialMgr::ForceShowTutorial(object(), lesson);
        TutorialMgr::registerDynamicTransform(
            lesson, 1, [self = Ref(this)]() -> Rect* { return self ? &self->FindFirst() : nullptr; });
        TutorialMgr::registerLinkAction(lesson, 1, [self = Ref(this)] {
            // The first tile is looked up when the step runs, as the list may have been sorted or
            // filled anew since the registration.
            const SceneObject* const first = self ? self->list->getFirstActivated() : nullptr;
            if (first) self->Select(first->get<typename Companions<Row>::Tile>()->info());
        });
        TutorialMgr::registerLinkAction(lesson, 2, [self = Ref(this)] {
            if (self) self->panel().OnEquip();
        });
        TutorialMgr::registerLinkAction(lesson, 3, [self = Ref(this)] {
            if (self) self->panel().OnShowDetail();
        });
    }
    TutorialMgr::ShowTutorial(object(), TutorialInfoType::Info_19);
}

template <class Row>
Rect& CompanionWindow<Row>::FindFirst() const {
    // An empty list has no first tile, so the window itself serves as the place and the reference
    // stays valid.
    SceneObject* const first = list->getFirstActivated();
    return Rect::of(first ? *first : *object());
}

// --- What is shown ---

template <class Row>
void CompanionWindow<Row>::DoInvalidate() {
    // The chosen one may have been sold or used up since the last redraw. This has to come first,
    // as everything below relies on _selected.
    if (std::ranges::count(Companions<Row>::owned(), _selected) == 0)
        _selected = Companions<Row>::usedOrFirst();
    // Without any stores for summoning, the button for the shop takes the place of the one for
    // stones.
    const bool byStones = !Companions<Row>::summonStoreIds().empty();
    setActive(Btn_SummonStone, byStones);
    setActive(Btn_SummonShop, !byStones);
    setActive(Btn_Sell, sale());
    setActive(Btn_Combine, combination());
    setActive(Btn_Feed, feeding());
    // Has to run before the list is drawn, because Sort asks the filter which companions are
    // selected.
    if (ISelectedFilter* const over = filter()) over->releaseUnfit();
    InvalidateList();
    // A feeding panel that already holds the chosen companion is just redrawn; for another one it
    // is set up again.
    if (auto* const eats = feeding(); eats && eats->isActive())
        eats->fed() == _selected ? eats->Invalidate() : eats->Set(_selected);
    if (auto* const combining = combination(); combining && combining->isActive()) combining->Invalidate();
    setActive(Tab_Lock, _selected != nullptr);
    // With nothing owned there is no choice: the panel is hidden, the model removed, and the lines
    // below, which dereference _selected, are not reached.
    if (!setActive(panel().object(), _selected != nullptr)) return modelViewer->Cleanup();
    Tab_Lock->setSelected(_selected->GetFlag(PetVehicleFlag::Locked));
    panel().Set(_selected);
    Companions<Row>::show(*modelViewer, *_selected);
}

template <class Row>
void CompanionWindow<Row>::InvalidateList() {
    using Tile = typename Companions<Row>::Tile;
    const auto& owned = Companions<Row>::owned();
    // Sorts a copy, so the order of the owned companions themselves is untouched.
    const List sorted = Sort({owned.begin(), owned.end()});
    list->template SetData<Tile>(sorted, [this](const Companion& each, Tile& tile) {
        tile.callback = [this](const Companion& tapped) { onClicked(tapped); };
        tile.Set(each, true);
        tile.SetSelected(isMarked(each));
        // Compares with the id read at opening, not the saved one, which rememberLatest() has
        // already raised.
        tile.SetNews(each->Id > latestSeen_);
    });
    // The sale receives the same order that the list shows, without the companions that Sort took
    // out.
    if (auto* const selling = sale()) selling->sortedList = sorted;
}

template <class Row>
auto CompanionWindow<Row>::filter() const -> ISelectedFilter* {
    auto* const selling = sale();
    return selling && selling->IsActive() ? selling : nullptr;
}

// Sorts by grade and kind. Companions without a row in the table come last.
template <class Row>
auto CompanionWindow<Row>::Sort(List companions) const -> List {
    const ISelectedFilter* const over = filter();
    // A filter may want its selected companions out of the list; otherwise they stay in it.
    if (over && over->RemoveIfSelected()) {
        std::erase_if(companions, [&](const Companion& each) { return over->IsSelected(*each); });
    }
    const bool isTurned = Tab_SortDesc->selected();
    std::ranges::sort(companions, [=](const Companion& a, const Companion& b) {
        const auto *const x = a->data(), *const y = b->data();
        // Decided before the direction is looked at, so companions without data come last either
        // way.
        if (!x != !y) return x != nullptr;
        // Comparing with isTurned reverses the order: of grades valued 2 and 5, the 5 comes first
        // normally and the 2 when turned.
        if (x && x->grade != y->grade) return (x->grade < y->grade) == isTurned;
        const int order = x ? toLower(x->id).compare(toLower(y->id)) : 0;
        // Ids of kinds are compared without regard to case. Companions of the same kind go by
        // ascending Id in both directions, which gives equal ones a fixed order.
        return order != 0 ? (order < 0) == isTurned : a->Id < b->Id;
    });
    return companions;
}

// --- The one that is chosen ---

template <class Row>
void CompanionWindow<Row>::onClicked(const Companion& tapped) {
    ISelectedFilter* const over = filter();
    // During a sale a tap is passed to the sale, and the companion shown in the panel stays the
    // same.
    over ? over->AddSelected(tapped) : Select(tapped);
}

template <class Row>
void CompanionWindow<Row>::Select(const Companion& companion) {
    // Tapping the chosen one again changes nothing, which spares a redraw of the list and the
    // model.
    if (companion && _selected && companion->Id == _selected->Id) return;
    _selected = companion ? companion : Companions<Row>::usedOrFirst();
    Invalidate();
}

template <class Row>
void CompanionWindow<Row>::OnLockToggle() {
    if (!_selected) return;
    // Locking is asked for at once, while unlocking needs a confirmation first.
    if (!Tab_Lock->selected()) return panel().ReqLock(*_selected, true);
    MessageWindow::ShowYesNo("unlockconfirm",
                             [self = Ref(this), asked = _selected](MessageWindowResultType answer) {
                                 if (!self || answer != MessageWindowResultType::Yes) return;
                                 self->panel().ReqLock(*asked, false);
                             });
}

// --- Selling, combining and feeding ---

template <class Row>
void CompanionWindow<Row>::OnSell() {
    auto* const selling = sale();
    if (!selling) return;
    // The button works as a switch: a second tap closes the sale.
    if (selling->isActive()) return void(selling->Close());
    closeOverlays();
    selling->onSoldCallback = [this](const List& sold) { onSoldMany(sold); };
    selling->Show(true);
    // Now that the sale is open, filter() can return it, so the list has to be sorted and marked
    // again.
    Invalidate();
}

template <class Row>
void CompanionWindow<Row>::onSoldMany(const List& sold) {
    // If the chosen one was among those sold, another takes its place. Once nothing is left and
    // stones can summon, the player is led on to the summoning window.
    if (std::ranges::count(sold, _selected) > 0) Select(nullptr);
    const bool canSummon = !Companions<Row>::summonStoreIds().empty();
    if (Companions<Row>::owned().empty() && canSummon) leadTo({Companions<Row>::summonWindow});
}

template <class Row>
void CompanionWindow<Row>::OnCombine() {
    auto* const combining = combination();
    if (!combining || ContentLocks::get().isLock(Companions<Row>::combineLock, true)) return;
    closeModes();
    // The choice is kept if it survived the combining. Otherwise the first one owned is taken, or
    // null if there is none; unlike in Select, the one in use has no preference.
    combining->Set([this] {
        const auto& owned = Companions<Row>::owned();
        if (std::ranges::count(owned, _selected) > 0) return;
        _selected = owned.empty() ? nullptr : owned.front();
        Invalidate();
    });
}

template <class Row>
void CompanionWindow<Row>::OnFeed() {
    auto* const eats = feeding();
    if (!eats) return;
    // Has to be read before closeModes(), which closes this panel too. Read afterwards, it would
    // be false and a second tap would open the panel again instead of closing it.
    const bool isOpen = eats->isActive();
    closeModes();
    if (!isOpen) eats->Set(_selected);
}

// As the member functions are defined here, both kinds have to be instantiated in this file for
// others to link.
template class CompanionWindow<PetSchema>;
template class CompanionWindow<VehicleSchema>;

} // namespace game
